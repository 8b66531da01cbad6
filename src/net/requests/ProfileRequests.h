// Requests of the player's profile and of the session's side information.
#pragma once

#include "net/NetMsgBase.h"

namespace Tolvane::Mirel::Data::NetIO {

// Tells the server on what the game runs.
class UploadDeviceInfo : public NetMsgBase {
 public:
  explicit UploadDeviceInfo(std::string deviceInfo);
  void SetIsCommonAndContentName() override;
  void AddArgumentsBeforeSend() override;
  void SendMsg() override;
  void OnTextData(const std::string&) override { OnSuccess(); }

  const std::string deviceInfo;
};

}  // namespace Tolvane::Mirel::Data::NetIO
