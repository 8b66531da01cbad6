#include "platforms/JPSDKHelper.h"

#include <nlohmann/json.hpp>

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/native/Native.h"
#include "platforms/AdjustJP.h"

namespace Tolvane {

using engine::Native;

namespace {

using Parameters = NativeBridge::Parameters;

bool Says(const char* kit, const char* question) {
  const std::optional<Value> answer = Native::Call(kit, question);
  return answer && answer->As<bool>();
}

bool IsTwitterSignedIn() { return Says(JPSDKHelper::kTwitterKit, "HasSession"); }

std::string AskTwitter(const char* question) {
  const std::optional<Value> answer = Native::Call(JPSDKHelper::kTwitterKit, question);
  return answer && !answer->IsNone() ? answer->Text() : "";  // ids may be numbers
}

std::string TextOr(const Parameters& reply, const std::string& name) {
  const std::string* member = reply.Find(name);
  return member ? *member : "";
}

}  // namespace

JPSDKHelper& JPSDKHelper::GetInstance() { return engine::Services::Get<JPSDKHelper>(); }

JPSDKHelper::JPSDKHelper() {
  Native::Call(kFacebookKit, Says(kFacebookKit, "IsInitialized") ? "ActivateApp" : "Init");
  Native::Call(kTwitterKit, "AwakeInit");
  Native::Call(kTwitterKit, "Init");
}

void JPSDKHelper::DoGoogleQueryInventory(const std::vector<std::string>& skuIds) {
  NativeBridge::Call("DoGoogleInvQuery", {engine::Text::Join(skuIds, ",")});
}

void JPSDKHelper::DoFacebookLogin() {
  if (Says(kFacebookKit, "IsLoggedIn")) DoFacebookLogout();
  Native::Call(kFacebookKit, "LogInWithReadPermissions", {"public_profile", "email", "user_friends"});
}

void JPSDKHelper::DoFacebookLogout() { Native::Call(kFacebookKit, "LogOut"); }

void JPSDKHelper::DoTwitterLogin() {
  if (IsTwitterSignedIn())
    OnTwitterLoginComplete(true, AskTwitter("SessionId"), AskTwitter("SessionName"), "");
  else
    Native::Call(kTwitterKit, "LogIn");
}

void JPSDKHelper::DoTwitterLogout() {
  if (IsTwitterSignedIn()) Native::Call(kTwitterKit, "LogOut");
}

void JPSDKHelper::DoTwitterShare(Text content, Text imgURL) {
  if (IsTwitterSignedIn()) Native::Call(kTwitterKit, "Compose", {imgURL, content});
}

void JPSDKHelper::TrackAdjustEvent() { GameAnalytics::GetInstance(GameAnalytics::JP_Adjust)->TriggerEvent("test00"); }

void JPSDKHelper::OnGoogleResult(const NativeBridge::Json& data) {
  const Parameters reply = NativeBridge::Flatten(data);
  const auto member = [&](const char* name) { return NativeBridge::Member(reply, name); };
  const std::string type = member("type");
  if (type.find("GOOGLE_PAY") != std::string::npos) {
    const bool paid = NativeBridge::Succeeded(reply);
    if (OnGooglePayResult.Count() == 0) return UtilLog::LogError("Nobody waits for the result of a Google payment");
    OnGooglePayResult(paid, paid ? member("token") : "");
    UtilLog::Log("Google payment {}", paid ? "succeeded" : "failed");
  } else if (type.find("GOOGLE_LOGIN") != std::string::npos) {
    if (NativeBridge::Succeeded(reply))
      OnGoogleLoginComplete(true, member("id"), member("email"), "");
    else
      OnGoogleLoginComplete(false, "", "", member("status"));
  }
}

void JPSDKHelper::OnFacebookResult(const NativeBridge::Json& data) {
  const auto found = data.find("result");
  if (found == data.end() || !found->is_object()) return UtilLog::Log("The Facebook login has no result");
  const Parameters result = NativeBridge::Flatten(*found);
  const auto fail = [this](const std::string& message) { OnFacebookLoginComplete(false, "", "", message); };

  if (const std::string error = TextOr(result, "error"); !error.empty()) return fail(error);
  if (TextOr(result, "cancelled") == "true") return fail("User Cancel");
  const std::string raw = TextOr(result, "raw");
  if (raw.empty()) return fail("Empty Response");
  const Parameters user = NativeBridge::Flatten(NativeBridge::Json::parse(raw, nullptr, false));
  OnFacebookLoginComplete(true, TextOr(user, "user_id"), "", "");
}

void JPSDKHelper::OnTwitterResult(const NativeBridge::Json& data) {
  const Parameters reply = NativeBridge::Flatten(data);
  const std::string& type = NativeBridge::Member(reply, "type");
  const std::string* error = reply.Find("error");
  if (type == "TWITTER_LOGIN") {
    if (error) return OnTwitterLoginComplete(false, "", "", *error);
    OnTwitterLoginComplete(true, NativeBridge::Member(reply, "id"), TextOr(reply, "name"), "");
  } else if (type == "TWITTER_SHARE") {
    if (error) return OnTwitterShareResult(false, *error);
    if (TextOr(reply, "cancelled") == "true") return OnTwitterShareResult(false, "user cancel");
    OnTwitterShareResult(true, NativeBridge::Member(reply, "id"));
  }
}

void JPSDKHelper::OnDestory() {
  for (LoginDelegate* login :
       {&OnGoogleLoginComplete, &OnFacebookLoginComplete, &OnTwitterLoginComplete, &OnIOSGameCenterLoginComplete})
    login->Clear();
  OnGooglePayResult.Clear();
  OnTwitterShareResult.Clear();
}

}  // namespace Tolvane
