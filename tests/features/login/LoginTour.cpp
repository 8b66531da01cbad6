#include "assets/_DocumentFlow.h"
#include "engine/files/Settings.h"
#include "features/login/BindAccountControl.h"
#include "features/login/IdCardCheckControl.h"
#include "features/login/JPCustomerServiceWindow.h"
#include "features/login/LineUpView.h"
#include "features/login/LoginFormal.h"
#include "features/login/OtherEditions.h"
#include "features/login/RoleLoginView.h"
#include "model/player/ProtocolConstant.h"
#include "tour/Tour.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Touring {
namespace {

using Mirel::View::Panel::LoginFormal;
using Mirel::View::Panel::LoginSubView;
using Mirel::View::Panel::RoleLoginView;
using Mirel::View::Panel::UITool;

const Step kSignIn = &Player::SignIn;
const Step kQueue = [](Player&) { LoginFormal::GetInstance()->lineUpView->ShowLineUp(7); };
const Step kSlowCheck = [](Player&) {
  LoginFormal::GetInstance()->roleLoginView.As<RoleLoginView>()->waiting->SetActive(true);
};
const Step kEntry = [](Player& player) {
  player.WaitFor("gameNotice");
  player.Tap("Continue");
};

const Step kConsent = [](Player&) { engine::Settings::SetInt(_DocumentFlow::OPEN_ONCE_KEY, 1); };

// For views that only a refusal of the server opens.
Step Switch(LoginSubView view) {
  return [=](Player&) {
    const Ref<LoginFormal> screen = LoginFormal::GetInstance();
    screen->CurrentSafetyProblemAccType = LoginFormal::currentSafetyProblemAccTypePhonePass;
    Mirel::Data::NetIO::ProtocolConstant::Instance().Account = "13012345678";
    screen->SwitchSubView(screen->CurrentView(), view);
  };
}

const Step kIdentity = [](Player&) { IdCardCheckControl::GetInstance()->OpenIdCardRemindPanel({}); };
const Step kForm = [](Player&) { IdCardCheckControl::GetInstance()->OpenBindCheckPanel(); };
const Step kBinding = [](Player&) {
  UITool::GetPanel<BindAccountControl>("UI/Prefab/UserSetting/BindAccount", AssetsManager::AssetsType::UIPrefab)
      ->OpenPanel(nullptr);
};

Step Hold(const char* spot) {
  return [spot](Player& player) { player.Hold(spot, 4); };
}

// All is bound but who the player is.
const Step kUnchecked = [](Player&) {
  auto& session = Mirel::Data::NetIO::ProtocolConstant::Instance();
  session.LoginPhone = "13012345678";
  session.LoginMail = "ann@example.org";
  session.IsRealNameUser = false;
};

const Step kService = [](Player&) {
  JPCustomerServiceWindowManager::ShowJPCustomerServiceWindow(JPCustomerServiceWindowType::ConsumptionWindow);
};

const Tour kLogin({
    {"GameNotice", From::Start, {WaitFor("gameNotice")}, {"GameNoticeView"}, {Tap("Continue")}},
    {"SignIn", From::Start, {kEntry}, {"EntryOptionView"}, {}},
    {"SignInOnMainland",
     From::Start,
     {WaitFor("gameNotice"), Tap("gameNotice/popup/done")},
     {"EntryOptionView"},
     {},
     {.options = {{"channelId", "25"}}}},
    {"SignInInJapan",
     From::Start,
     {kConsent, WaitFor("platforms")},
     {"JPSelectLoginView"},
     {},
     {.options = {{"channelId", "70"}}}},
    {"AnotherAccountInJapan",
     From::Start,
     {kConsent, WaitFor("platforms"), Tap("platforms/guest"), Tap("gameNotice/popup/done"), WaitFor("role/enter"),
      Switch(LoginSubView::selectAccView), Tap("Another account")},
     {"JPSelectLoginView"},
     {Tap("Back")},
     {.options = {{"channelId", "70"}}}},
    {"RoleLogin", From::Start, {kSignIn}, {"RoleLoginView"}, {}},
    {"RoleLoginWaits", From::Start, {kSignIn, kSlowCheck}, {"RoleLoginView"}, {}},
    {"HiddenOptions", From::Start, {kSignIn, Hold("left/hiddenOption")}, {"HiddenOption"}, {}},
    {"HiddenReset", From::Start, {kSignIn, Hold("panel/hiddenReset")}, {"HiddenResetBtn"}, {}},
    {"ZoneNotices", From::Start, {kSignIn, Tap("Notices")}, {"UIAnnouncement"}, {Tap("Continue")}},
    {"Zones",
     From::Start,
     {kSignIn, Tap("role/zone")},
     {"SelectServerView", "SelectServerZoneItem"},
     {Tap("popup/close")}},
    {"LoginQueue", From::Start, {kSignIn, kQueue}, {"LineUpView"}, {Tap("Cancel")}},

    {"SignInByPassword", From::Start, {kEntry, Tap("Sign in")}, {"AccLoginByPWView"}, {Tap("popup/close")}},
    {"SignInBySms",
     From::Start,
     {kEntry, Tap("Sign in"), Tap("Sign in by text message")},
     {"AccLoginBySMSView"},
     {Tap("popup/close")},
     {},
     0},
    {"SmsCode",
     From::Start,
     {kEntry, Tap("Sign in"), Tap("Sign in by text message"), Type("number/phone", "13012345678"), Tap("Next"),
      WaitFor("code/signIn")},
     {"VerificationCodeStep"},
     {Tap("Back")}},
    {"RegisterByEmail", From::Start, {kEntry, Tap("Register")}, {"AccRegisterByEmailView"}, {Tap("Not now")}},
    {"RegisterPassword",
     From::Start,
     {kEntry, Tap("Register"), Type("address/email", "ann@example.org"), Tap("Next")},
     {"PasswordEye"},
     {Tap("Back")}},
    {"RegisterByPhone",
     From::Start,
     {kEntry, Tap("Register"), Tap("Use a phone number"), Type("number/phone", "13012345678"), Tap("Next"),
      WaitFor("secret/register")},
     {"AccRegisterByPhoneView"},
     {Tap("popup/close")},
     {},
     0},
    {"ForgottenPassword",
     From::Start,
     {kEntry, Tap("Sign in"), Tap("Password forgotten?")},
     {"ForgetCodeView"},
     {Tap("popup/close")}},
    {"ResetStep",
     From::Start,
     {kEntry, Tap("Sign in"), Tap("Password forgotten?"), Type("account/name", "ann@example.org"), Tap("Next"),
      WaitFor("change")},
     {"ResetStep"},
     {Tap("Back")}},
    {"Accounts", From::Start, {kSignIn, Tap("corner/account")}, {"SelectAccView"}, {Tap("Another account")}},
    {"SignInFailed",
     From::Start,
     {kSignIn, Switch(LoginSubView::accLoginErrorView)},
     {"AccLoginErrorView"},
     {Tap("popup/ok"), Tap("Another account")}},
    {"SafetyProblem",
     From::Start,
     {kEntry, Switch(LoginSubView::passSafetyProblemView)},
     {"PassSafetyProblemView"},
     {Tap("Back")}},
    {"ResetByPhone",
     From::Start,
     {kEntry, Switch(LoginSubView::resetCodePhonePassView)},
     {"ResetCodePhonePassView"},
     {}},
    {"ResetByEmail", From::Start, {kEntry, Switch(LoginSubView::resetCodeView)}, {"ResetCodeView"}, {}},
    {"ResetDone",
     From::Start,
     {kEntry, Switch(LoginSubView::resetCodeSuccessView)},
     {"ResetCodeSuccessView"},
     {Tap("Continue")}},
    {"ContactUs", From::Start, {kEntry, Switch(LoginSubView::contactUSView)}, {"ContactUSView"}, {Tap("Back")}},

    {"Agreement", From::Start, {kEntry, Switch(LoginSubView::gameClauseView)}, {"GameClauseView"}},
    {"IdentityReminder", From::Lobby, {kIdentity}, {"IdCardRemind", "IdCardCheckControl"}},
    {"IdentityCheck", From::Lobby, {kIdentity, kForm}, {"BindCheck"}, {Tap("popup/close")}, {}, 1},
    {"IdentityOfGuest",
     From::Lobby,
     {kIdentity, Tap("Remind/popup/check")},
     {"UnBindCheck"},
     {Tap("popup/close")},
     {},
     1},
    {"Settings", From::Lobby, {Tap("Options")}, {"UserSettingControl"}},
    {"SettingsFilms", From::Lobby, {Tap("Options"), Tap("options/opening")}, {"UserSettingControl"}},
    {"SettingsRecord", From::Lobby, {Tap("Options"), Tap("Record")}, {"UserSettingControl"}},
    {"SettingsAccount", From::Lobby, {Tap("Options"), Tap("tab2")}, {"UserSettingControl"}},
    {"SettingsIdentity", From::Lobby, {kUnchecked, Tap("Options"), Tap("tab2")}, {"UserSettingControl"}},
    {"SettingsHelp", From::Lobby, {Tap("Options"), Tap("tab3")}, {"UserSettingControl"}},
    {"SettingsPortrait",
     From::Lobby,
     {Tap("Options"), Tap("card/portrait")},
     {"ChangeHeadIcon"},
     {Tap("heads/popup/close")}},
    {"SettingsName",
     From::Lobby,
     {Tap("Options"), Tap("card/rename")},
     {"ChangeNameControl"},
     {Tap("names/popup/close")}},
    {"SettingsTitle",
     From::Lobby,
     {Tap("Options"), Tap("card/retitle")},
     {"ChangeTitleControl"},
     {Tap("titles/popup/close")}},
    {"CustomerService", From::Lobby, {kService}, {"JPCustomerServiceWindow"}, {Tap("popup/close")}},
    {"BindAccount", From::Lobby, {kBinding}, {"BindAccountControl"}},
    {"SettingsInJapan",
     From::Start,
     {kConsent, &OtherEditions::EnterLobbyInJapan, Tap("options"), Tap("tab3")},
     {"UserSettingControl"},
     {Back()},
     {.options = {{"channelId", "70"}}}},
    {"SettingsInKorea",
     From::Start,
     {&OtherEditions::EnterLobbyInKorea, Tap("options"), Tap("tab1")},
     {"UserSettingControl"},
     {Back()},
     {.options = {{"channelId", "80"}}}},
    {"Sharing",
     From::Start,
     {&OtherEditions::EnterLobbyInKorea, Tap("options"), Tap("card/post")},
     {"UIShare"},
     {Tap("Mask")},
     {.options = {{"channelId", "80"}}}},
});

const Tour kUnreached({}, {
                              {"ZoneNoticeView", "the announcement window stands in for it"},
                              {"ZoneNoticeListView", "the announcement window stands in for it"},
                          });

}  // namespace
}  // namespace Tolvane::Touring
