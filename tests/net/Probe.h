// A request that tests send, and whose reply they see.
#pragma once

#include "assets/servers/NetMsgRouter.h"
#include "engine/data/Json.h"
#include "net/NetMsgBase.h"

namespace Tolvane::Mirel::Data::NetIO {

class Probe : public NetMsgBase {
 public:
  static constexpr int kGame = 20002, kAccount = 10002, kNotice = 9001;  // codes of such servers
  explicit Probe(std::string& told, int code = kGame) : told(told) {
    InitParams(code);
    OnSuccessfulDelegate += [&told] { told += "success\n"; };
    OnFailedDelegate += [&told](const std::string& why) { told += "failed " + why + "\n"; };
    OnInternalErrorDelegate += [&told](const std::string& why) { told += "refused " + why + "\n"; };
    OnErrorDelegate += [&told](const std::string& why) { told += "error " + why + "\n"; };
    OnTimeOutDelegate += [&told](engine::HttpState state) { told += "time-out\n"; };
  }
  void AddArgumentsBeforeSend() override {
    for (const auto& [name, value] : arguments) AddArgument(name, value);
  }
  void OnProtoBufData(const engine::Bytes& bytes) override { Read(bytes); }
  void OnJsonData(const Json& json) override { Read(engine::WriteJson(json)); }
  void OnTextData(const std::string& text) override { Read(text); }

  std::vector<std::pair<std::string, std::string>> arguments = {{"roleid", "7"}};
  std::string& told;

 private:
  void Read(const std::string& reply) {
    told += "reply " + reply + "\n";
    if (reply == "broken") throw std::runtime_error("a broken reply");
    if (reply != "wait") OnSuccess();
  }
};

}  // namespace Tolvane::Mirel::Data::NetIO
