// The bridge to the sign-in, billing and sharing services of the Japanese editions.
#pragma once

#include <string>
#include <vector>

#include "platforms/NativeBridge.h"

namespace Tolvane {

// Google is reached through the game's native class. The two social kits are native classes of their own, and answer
// with messages of these types:
//   FACEBOOK_LOGIN  "result": { "error", "cancelled", "raw" }
//   TWITTER_LOGIN   "id" and "name", or "error"
//   TWITTER_SHARE   "id", "error" or "cancelled"
class JPSDKHelper {
 public:
  using Text = const std::string&;
  using LoginDelegate = Signal<bool, Text, Text, Text>;  // success, platform id, name, message
  using PayDelegate = Signal<bool, Text>;                // success, purchase token
  using ShareDelegate = Signal<bool, Text>;              // success, the tweet's id or a message

  static constexpr const char* kFacebookKit = "Facebook";
  static constexpr const char* kTwitterKit = "Twitter";

  static JPSDKHelper& GetInstance();
  JPSDKHelper();  // starts the social kits

  void DoGoogleLogin() { NativeBridge::Call("DoGoogleLogin"); }
  void DoGoogleLogout() { NativeBridge::Call("DoGoogleLogout"); }
  bool DoGooglePay(Text skuID) { return NativeBridge::Call("DoGooglePay", {skuID}); }  // false if it cannot
  void DoGoogleQueryInventory(const std::vector<std::string>& skuIds);
  void DoFacebookLogin();
  void DoFacebookLogout();
  void DoTwitterLogin();  // succeeds at once if the kit is signed in
  void DoTwitterLogout();
  void DoTwitterShare(Text content, Text imgURL);  // does nothing unless the kit is signed in
  void DoGameCenterLogin() {}
  void HandleAuthenticated(bool success) {}

  void TrackAdjustEvent();                                          // a test event
  bool GameExit() { return NativeBridge::Call("ShowExitDialog"); }  // asks whether to quit; false if it cannot
  void SendEmail(Text email, Text title, Text body) { NativeBridge::Call("SendMail", {email, title, body}); }
  void GotoAppStore() { NativeBridge::Call("GoToMarket"); }

  // These throw for a malformed reply.
  void OnGoogleResult(const NativeBridge::Json& data);
  void OnFacebookResult(const NativeBridge::Json& data);
  void OnTwitterResult(const NativeBridge::Json& data);
  void OnDestory();  // drops all subscribers

  LoginDelegate OnGoogleLoginComplete, OnFacebookLoginComplete, OnTwitterLoginComplete, OnIOSGameCenterLoginComplete;
  PayDelegate OnGooglePayResult;
  ShareDelegate OnTwitterShareResult;
};

}  // namespace Tolvane
