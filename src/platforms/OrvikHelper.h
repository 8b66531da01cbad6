// The bridge to the publisher's platform of the Korean editions.
#pragma once

#include <string>

#include "platforms/NativeBridge.h"

namespace Tolvane {

// Calls reach the native side only in that publisher's client; elsewhere they are logged and skipped.
class OrvikHelper {
 public:
  using Text = const std::string&;

  struct OrvikEventType {
    static constexpr const char* ANNOUCE_WINDOW_CLOSE = "orvik_annouce_window_close";
    static constexpr const char* ADS_WINDOW_CLOSE = "orvik_ads_window_close";
    static constexpr const char* AUTH_WINDOW_CLOSE = "orvik_auth_window_close";
    static constexpr const char* LOGIN_RESULT = "orvik_login";
    static constexpr const char* PAY_RESULT = "orvik_pay";
    static constexpr const char* LOGOUT_RESULT = "orvik_logout";
    static constexpr const char* MESSAGE_QUERY = "orvik_messageQuery";
  };
  enum class OrvikUIEventType { AdsWallWindowClose, AnnouceWindowClose, AuthWindowClose };
  struct OrvikTrackEvent {
    static constexpr const char* CreateRoleEvent = "createdRole";
    static constexpr const char* UpgradeRoleEvent = "upgradeRole";
    static constexpr const char* FinishGuideEvent = "finishguide";
    static constexpr const char* PurchaseUser = "purchase_users";
  };

  using LoginDelegate = Signal<bool, Text, Text, Text>;  // success, user id, signature, error message
  using PayDelegate = Signal<bool>;
  using LogoutDelegate = Signal<>;
  using MessageQueryResultDelegate = Signal<bool>;  // there are unread messages
  using OrvikUIEvent = Signal<OrvikUIEventType>;

  static OrvikHelper& GetInstance();

  void OrvikLogin() { Call("OrvikLogin"); }
  void OrvikLogout() { Call("OrvikLogout"); }
  bool OrvikExit() { return Call("OrvikQuit"); }  // asks whether to quit; false if it cannot

  // The platform's windows
  void OrvikShowAds() { Call("OrvikShowAds"); }
  void OrvikShowAnnouce() { Call("OrvikShowAnnouce"); }
  void OrvikShowPermissionWindow() { Call("OrvikOpenPermissionPopwindow"); }
  void OrvikShowUserCenter(Text serverCode, Text serverName, Text roleId, Text roleName, int roleLevel, int vipLevel);
  void OrvikShowCustomerService(Text serverCode, Text serverName, Text roleId, Text roleName, int roleLevel,
                                int vipLevel);
  void OrvikOpenCafe(Text roleID);
  void GoURL(Text url) { Call("GoURL", {url}); }
  void ShareFacebook(Text imageFilePath) { Call("OrvikDoFacebookShare", {imageFilePath}); }
  void ShareKakao(Text title, Text text);
  void OrvikQueryMessageStatus() { Call("OrvikQueryMessage"); }

  // Has the platform charge one of its items; `remark` is the order's number. Returns false if that was not asked of
  // it.
  bool OrvikPay(Text serverCode, Text roleId, Text roleName, Text roleLevel, Text remark, Text payId, Text stone,
                Text money);

  void OrvikTrack(Text serverCode, Text serverName, Text roleId, Text roleName, int roleLevel, Text trackEvent);
  // These two only write to the log.
  void OrvikRoleLogin(Text serverCode, Text serverName, Text roleID, Text roleLevel, Text roleName, Text vipLevel);
  void OrvikRoleLogout();

  static std::string ParamDict2String(const NativeBridge::Parameters& param) { return NativeBridge::Join(param, '|'); }
  void rec_android_data(const NativeBridge::Json& data);  // throws for a login reply that lacks a member
  void OnDestroy();                                       // drops all subscribers

  LoginDelegate OrvikLoginResult;
  PayDelegate OrvikPayResult;
  LogoutDelegate OrvikLogoutResult;
  MessageQueryResultDelegate msgQueryResult;
  OrvikUIEvent OnUIEvent;

  std::string currentUserId, currentTimeStamp, currentSign;  // of the last login; the signature is never logged

 private:
  static bool Call(const char* method, const std::vector<Value>& arguments = {});
  void ProcessOrvikLoginResult(const NativeBridge::Parameters& reply);
  void ProcessOrvikPayResult(const NativeBridge::Parameters& reply);
  void ProcessMessageQuery(const NativeBridge::Parameters& reply);
};

}  // namespace Tolvane
