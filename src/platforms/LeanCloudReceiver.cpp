#include "platforms/LeanCloudReceiver.h"

#include <nlohmann/json.hpp>

#include "config/Edition.h"
#include "core/UtilLog.h"
#include "features/login/LoginFormal.h"
#include "net/ProtocolConstant.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"

namespace Tolvane {
namespace {

using Mirel::View::Panel::LoginFormal;

void Route(const std::string& text) {
  // The parser's own messages would quote the text, which may hold a token.
  const auto message = NativeBridge::Json::parse(text, nullptr, false);
  if (!message.is_object()) return UtilLog::LogError("A native message is no JSON object");
  const std::string type = message.value("type", "");
  if (type.starts_with("orvik")) return OrvikHelper::GetInstance().rec_android_data(message);
  if (type.starts_with("GOOGLE")) return JPSDKHelper::GetInstance().OnGoogleResult(message);
  if (type.starts_with("FACEBOOK")) return JPSDKHelper::GetInstance().OnFacebookResult(message);
  if (type.starts_with("TWITTER")) return JPSDKHelper::GetInstance().OnTwitterResult(message);

  if ((type != "QQLOGIN" && type != "WXLOGIN") || !LoginFormal::Exists()) return;
  const NativeBridge::Parameters login = NativeBridge::Flatten(message);
  const std::string& nickname = NativeBridge::Member(login, "nickname");
  if (type == "QQLOGIN")
    LoginFormal::GetInstance()->QQRegist(NativeBridge::Member(login, "openid"), nickname);
  else
    LoginFormal::GetInstance()->WeixinRegist(NativeBridge::Member(login, "unionid"), nickname);
}

}  // namespace

void LeanCloudReceiver::Awake() {
  Mirel::Data::NetIO::ProtocolConstant::Instance().cid = std::to_string(Edition::CID());
  if (_instance) return engine::Destroy(Owner());  // the login scene has been loaded again
  _instance = Ref<LeanCloudReceiver>(this);
  Owner()->KeepAcrossScenes();
}

void LeanCloudReceiver::Update() {
  if (MsgQueue.empty()) return;
  const std::string text = std::move(MsgQueue.front());
  MsgQueue.pop_front();
  try {
    Route(text);
  } catch (...) {
    UtilLog::LogCaught();
  }
}

void LeanCloudReceiver::Describe(engine::TypeInfo<LeanCloudReceiver>& type) {
  type.NativeMethod("ReceiveMsg", &LeanCloudReceiver::ReceiveMsg);
}

}  // namespace Tolvane
