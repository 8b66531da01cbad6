// The login scene: shows its views one at a time, and leads from the opening to a signed-in account.
#pragma once

#include <memory>
#include <string>

#include "core/Function.h"
#include "features/login/YijieHelper.h"
#include "model/player/UserAccCacheMngr.h"
#include "platforms/OrvikHelper.h"

namespace engine {
enum class HttpState;
}  // namespace engine

namespace Tolvane {
class ButtonEx;
}
namespace Tolvane::Mirel::Data::NetIO {
class NetMsgBase;
}

namespace Tolvane::Mirel::View::Panel {

class GameNoticeView;
class JPSelectLoginView;
class LineUpView;
class NetworkWatingBoxBase;
class RegAndLoginSubView;
class RoleLoginView;

enum class LoginSubView {
  uninit,
  gameNoticeView,
  gameClauseView,
  accLoginErrorView,
  roleLoginView,
  selectServerView,
  selectAccView,
  zoneNoticeView,  // this and the next are the announcement window
  zoneNoticeListView,
  entryOptionView,
  passSafetyProblemView,
  resetCodeSuccessView,
  resetCodeView,
  resetCodePhonePassView,
  accLoginByPWView,
  accLoginBySMSView,
  contactUSView,
  forgetCodeView,
  accRegisterByPhoneView = 19,
  accRegisterByEmailView
};

// The road: game notice, state of the account server, sign-in by the build's route, zone notices, role login view.
class LoginFormal : public engine::Component, public YijieHelper::YijieLoginCallback {
 public:
  using Text = const std::string&;

  static Ref<LoginFormal> GetInstance();  // logs an error and returns null outside the login scene
  static bool Exists() { return bool(instance_); }

  // Views. A switch to one that the scene lacks changes nothing; on an empty screen it opens the entry options.
  void SwitchSubView(LoginSubView fromView, LoginSubView toView);
  void BackToPreView() { SwitchSubView(currView_, PreView); }
  LoginSubView CurrentView() const { return currView_; }
  void ChoosePlatform();  // the Japanese editions have this in place of the entry options
  void ShowTipsBox(Text text);
  void ShowConfrim(Text title, Text desc, Function yesCallback);
  void ShowGameClause();
  void ShowResetConfirm();
  void HideResetConfirm();
  void ResetAccounts();  // forgets those of this device and starts the game anew

  // The waits between two verification codes. They are kept here, so that they outlast a change of view.
  void SMSStartRegistCD();
  void SMSStartLoginCD();
  void StartMailCD();

  // The opening
  void CloseBlockWhenOP();  // acts once a run
  void EnterMainFlow() { ChechAccServerState(); }
  void OrvikUIEvent(OrvikHelper::OrvikUIEventType type);
  void AfterOrvikShowPermissionWindow();
  void AfterOrvikShowAnnouce() { ChechAccServerState(); }

  // The account server
  void ChechAccServerState();
  void AfterCheckServerState();
  void ChechAccServerStateFail(Text errorcode);
  void ChechAccServerStateError(Text code) { ChechAccServerStateFail(code); }
  void ChechAccServerTimeout(engine::HttpState) { ChechAccServerStateFail(""); }

  // The cached account
  void LoginProgress();
  void DefaultUserLoginSucc();
  void DefaultUserLoginFail(Text text);
  void DefaultUserLoginError(Text code);
  void DefaultUserLoginTimeout(engine::HttpState status);
  // For a refused token: a guest can type no password, but his is kept. Null for other accounts.
  static std::shared_ptr<Data::NetIO::NetMsgBase> GuestSignIn();

  // Sends a request whose handlers are bound. An error or a time-out ends it: the player may try again, or go another
  // way, and no late reply carries him off.
  static void Send(const std::shared_ptr<Data::NetIO::NetMsgBase>& request);

  // Handlers that the account views bind to their own requests.
  void LoginError(Text code);
  void LoginTimeout(engine::HttpState status);
  void loginFailed(Text text);

  // Accounts of other platforms. `token` is the player's id there.
  void OnLoginMessage(bool loginSucc, Text channelUserID, Text token, Text channelID, Text username) override;
  void YijieRegist(Text token, Text nickname);
  void QQRegist(Text token, Text nickname);
  void WeixinRegist(Text token, Text nickname);
  void successfulQQRegist();
  void successfulWeixinRegist() { DefaultUserLoginSucc(); }
  void OrvikLoginResult(bool isSucc, Text id, Text sign, Text msg);
  void OrvikRegistAndLoginThirdPart(Text id, Text sign);
  void OnJpFacebookLoginComplete(bool isSucc, Text id, Text name, Text msg);
  void OnJpGoogleLoginComplete(bool isSucc, Text id, Text name, Text msg);
  void OnTwitterLoginComplete(bool isSucc, Text id, Text name, Text msg);
  void OnIOSGameCenterLoginComplete(bool isSucc, Text id, Text name, Text msg);
  void JpRegist(Text token, Text name, Data::Entity::UserLoginType userLoginType);
  void finishJPRegist();

  // The last step of every route. Notices that cannot be fetched are skipped.
  void TryShowGameZoneNotice();
  void GetNoticeSuccessful();
  void GetNoticeFail(Text text);
  void GetNoticeError(Text error) { GetNoticeFail(error); }
  void GetNoticeTimeOutDelegate(engine::HttpState) { GetNoticeFail(""); }

  // For the scene's check boxes.
  void OnConnRemoteSelectionChanged();
  void OnSkipGuideSelectionChanged();
  void OnCreateRoleSkipGuideSelectionChanged();

  Ref<GameNoticeView> gameNoticeView;
  Ref<JPSelectLoginView> jPSelectLoginView;
  Ref<LineUpView> lineUpView;
  Ref<RoleLoginView> roleLoginView;
  Ref<RegAndLoginSubView> gameClauseView, zoneNoticeView, zoneNoticeListView, selectServerView;
  Ref<RegAndLoginSubView> entryOptionView, selectAccView, accLoginErrorView, accLoginByPWView, accLoginBySmsView;
  Ref<RegAndLoginSubView> accRegisterByPhoneView, accRegisterByEmailView, forgetCodeView, contactUSView;
  Ref<RegAndLoginSubView> passSafetyProblemView, resetCodeView, resetCodePhonePassView, resetCodeSuccessView;

  Ref<SceneObject> ResetConfirmPanel, ContactUsPanel, GRB_Logo_Kr, Title_Logo_Kr;
  Ref<ButtonEx> ContactUsButton, OrderButton, orvikButton, btnBlockWhenOP, clearSandboxButton;
  Ref<engine::Toggle> connRemoteCheckBox, CreateRoleSkipGuildCheckBox;
  Ref<engine::Label> appVersion;
  Ref<engine::TextureWidget> BGUITexture;

  // Which road the password-safety view offers, and the view that it returns to.
  static constexpr int currentSafetyProblemAccTypeMail = 1;
  static constexpr int currentSafetyProblemAccTypePhonePass = 2;
  static constexpr int currentSafetyProblemAccTypePhoneCode = 3;
  int CurrentSafetyProblemAccType = 0;
  LoginSubView LoginSubViewBeforeSafetyProblem = LoginSubView::uninit;
  LoginSubView PreView = LoginSubView::uninit;

  static constexpr int SMSRegistRegainCDMax = 60, MailRegainCDMax = 60, SMSLoginRegainCDMax = 60;
  int SMSRegistRegainCD = 0, MailRegainCD = 0, SMSLoginRegainCD = 0;  // seconds left
  bool isSMSRegistRegainInCD = false, isMailRegainInCD = false, isSMSLoginRegainInCD = false;

  void Awake() override;
  void Start() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<LoginFormal>& type);

 private:
  void ListenToPlatform();
  void WireButtons();
  void ShowBackground();
  void OnClickOrvikButton();
  void FetchGameNotice();

  Ref<RegAndLoginSubView> ViewOf(LoginSubView view) const;
  void OnMissingView(LoginSubView view);

  void StartCoolDown(const char* tick);
  void CountDown(int& seconds, bool& isRunning, const char* tick);
  void RefreshDuringSMSRegistCD();
  void RefreshDuringSMSLoginCD();
  void RefreshDuringMailCD();

  void StartYijieLogin();
  void StartOrvikLogin();
  void ShowSignInRefused(Text code);
  void OnJpLoginComplete(bool isSucc, Text id, Text name, Text msg, Data::Entity::UserLoginType type);
  void RegisterPlatformAccount(Data::Entity::UserLoginType type, Text id, Text nickname, Text sign, Function onSuccess,
                               Delegate<void(Text)> onRefusal = {});  // where the screen is empty meanwhile

  static inline Ref<LoginFormal> instance_;
  LoginSubView currView_ = LoginSubView::uninit;
};

// Lives in the loading scene, and logs how long that scene was shown.
class LoginLoading : public engine::Component {
 public:
  static Ref<LoginLoading> getInstance() { return instance_; }
  Ref<NetworkWatingBoxBase> GetNetworWatingBoxBase() const { return box; }

  Ref<NetworkWatingBoxBase> box;

  void Start() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<LoginLoading>& type);

 private:
  static inline Ref<LoginLoading> instance_;
};

}  // namespace Tolvane::Mirel::View::Panel
