// Requests for developers.
#pragma once

#include "net/requests/GameRequest.h"
#include "net/requests/PathRequest.h"

namespace Tolvane::LevelDesign {
struct SimulatedPlayer;
}

namespace Tolvane::Mirel::Data::NetIO {

// Gives the account the servants of a simulated player, which are to be fetched after it.
class ServantUpdate4Debug : public GameRequestBase {
 public:
  explicit ServantUpdate4Debug(const LevelDesign::SimulatedPlayer& cfgSimulator);
};

// The others go to paths. One that the server refuses outright fails a second time, with "-100".
class DebugPathRequest : public PathRequest {
 public:
  void OnInternalError(const std::string& detail) override;

 protected:
  using PathRequest::PathRequest;
};

class DebugNewProtocolRefresh : public DebugPathRequest {  // of the expedition
 public:
  DebugNewProtocolRefresh();
  void OnTextData(const std::string& text) override;
};

// An operation that the server knows by its name. All of them go to one address, without arguments.
class DebugCommonRequest : public DebugPathRequest {
 public:
  void AddArgumentsBeforeSend() override {}
  void OnTextData(const std::string& text) override;

 protected:
  DebugCommonRequest(int uniqueID, const char* name);
  Target Where() const override;
};

class DebugProtocolLevelUpdate : public DebugCommonRequest {
 public:
  DebugProtocolLevelUpdate();
};
class DebugProtocolSendResetCap : public DebugCommonRequest {
 public:
  DebugProtocolSendResetCap();
};

// What these two ask for comes by mail.
class DebugProtocolSendRMB : public DebugCommonRequest {
 public:
  DebugProtocolSendRMB();
};
class DebugProtocolSendVit : public DebugCommonRequest {
 public:
  DebugProtocolSendVit();
};

}  // namespace Tolvane::Mirel::Data::NetIO
