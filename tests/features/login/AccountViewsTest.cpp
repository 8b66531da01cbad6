#include <gmock/gmock.h>

#include "engine/ui/TextLayout.h"
#include "features/login/IdCardCheckControl.h"
#include "features/login/LoginFormal.h"
#include "features/login/SelectAccView.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetMsgBase.h"
#include "net/ProtocolManager.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/TestLog.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr auto Escape = &engine::TextLayout::Escape;
using Data::Entity::UserLoginType;
using Data::Local::UserAccCacheMngr;
using Data::NetIO::ProtocolConstant;
using Data::NetIO::ProtocolManager;

constexpr const char* kPassword = "lantern7";
constexpr const char* kPhone = "13012345678";
constexpr float kTip = 3;  // seconds that a tip stays

bool IsEnabled(std::string_view path) { return OnScreen::Find(path).at(0)->Get<ButtonEx>()->IsEnabled(); }

// An input shows its clear button while the player is in it.
void Clear(Player& player, const std::string& input) {
  player.Tap(input);
  player.Tap(input + "/clear");
}

// All by touches, from the entry options on.
struct AccountViewsTest : testing::Test {
  static Ref<LoginFormal> Screen() { return LoginFormal::GetInstance(); }
  void SetUp() override {
    player.WaitFor("gameNotice");
    player.Tap("Continue");
  }
  void Refuses(std::string_view button, std::string_view tip) {
    player.Tap(button);
    EXPECT_TRUE(player.Sees(tip)) << tip;
    player.Wait(kTip);
  }
  void ExpectSignedIn(const std::string& name, UserLoginType type) {
    ASSERT_TRUE(player.WaitFor("role/enter"));
    const Data::Entity::UserAccCache* account = UserAccCacheMngr::GetInstance().GetCurrUser();
    ASSERT_TRUE(account);
    EXPECT_EQ(account->name, name);
    EXPECT_EQ(account->logintype, type);
    EXPECT_EQ(log.Count(kPassword), 0);
    EXPECT_EQ(log.Count(kPhone), 0);
  }
  // Lets the server refuse the request that this tap sends.
  void TapAndRefuse(std::string_view button, const std::string& code) {
    const Vec2 point = OnScreen::TapPointOf(OnScreen::FindControl(button));
    player.FingerDown(point);
    player.FingerUp(point);
    ASSERT_EQ(ProtocolManager::GetInstance().getNormalMsgCount(), 1);
    player.Expect(code);
    ProtocolManager::GetInstance().MsgPool.begin()->second->OnInternalError(code);
    player.Settle();
  }

  Player player;
  engine::TestLog log;
};

TEST_F(AccountViewsTest, APasswordSignsIn) {
  player.Tap("Sign in");
  player.Type("popup/account", "keeper ");
  EXPECT_FALSE(IsEnabled("popup/signIn"));
  player.Type("popup/password", kPassword);
  Refuses("popup/signIn", "Enter a phone number or an e-mail address.");

  player.Type("popup/password", "890123456789");
  EXPECT_TRUE(IsEnabled("popup/signIn")) << "the longest that a registration takes";
  Clear(player, "popup/account");
  player.Type("popup/account", "ann@example.org ");
  player.Tap("popup/signIn");
  ExpectSignedIn("ann@example.org", UserLoginType::email);
  EXPECT_EQ(ProtocolConstant::Instance().LoginMail, "ann@example.org") << "he is no guest";
}

TEST_F(AccountViewsTest, ThePasswordIsReadableOnlyThroughTheEye) {
  player.Tap("Sign in");
  EXPECT_TRUE(player.Sees("Password")) << "what to enter stays readable";
  player.Type("popup/password", kPassword);
  EXPECT_FALSE(player.Sees(kPassword));
  player.Tap("popup/password/eye");
  EXPECT_TRUE(player.Sees(kPassword));
  player.Tap("popup/password/eye");
  EXPECT_TRUE(player.Sees("********"));

  player.Tap("popup/password/eye");
  player.Tap("popup/close");
  player.Tap("Sign in");
  EXPECT_FALSE(player.Sees(kPassword)) << "nor when the player comes back";
}

TEST_F(AccountViewsTest, ACodeIsAskedForOnceAMinute) {
  player.Tap("Sign in");
  player.Tap("Sign in by text message");
  player.Type("number/phone", "1301234567 ");
  Refuses("Next", "A phone number has 11 digits.");
  Clear(player, "number/phone");
  player.Type("number/phone", kPhone);
  player.Tap("Next");
  ASSERT_TRUE(player.WaitFor("code/signIn"));
  EXPECT_FALSE(IsEnabled("code/resend"));
  EXPECT_FALSE(IsEnabled("code/signIn"));

  player.Tap("Back");
  player.Tap("Next");
  EXPECT_EQ(log.Count("SendSMS4Regist >> send"), 1) << "the first code is still good";
  player.Tap("Back");
  Clear(player, "number/phone");
  player.Type("number/phone", "13087654321");
  Refuses("Next", "Wait a moment before you ask for another code.");

  player.Wait(60);
  player.Tap("Next");
  ASSERT_TRUE(player.WaitFor("code/signIn"));
  player.Wait(60);
  EXPECT_TRUE(player.Sees("Send again"));
  player.Tap("code/resend");
  EXPECT_FALSE(IsEnabled("code/resend"));
  EXPECT_EQ(log.Count("SendSMS4Regist >> send"), 3);
  player.Type("code/code", "4711");
  player.Tap("code/signIn");
  ExpectSignedIn("13087654321", UserLoginType::phone);
}

TEST_F(AccountViewsTest, RegisteringNeedsTheConsentToTheTerms) {
  player.Tap("Register");
  player.Type("address/email", "ann.example.org");
  Refuses("Next", "That is no e-mail address.");
  Clear(player, "address/email");
  player.Type("address/email", "a.very.long.name@example.org");
  player.Tap("Next");
  EXPECT_TRUE(player.Sees("Account a.very.long.name..."));
  player.Type("secret/password", "letters");
  Refuses("secret/register", "A password has 6 to 20 letters and digits with one of each.");
  player.Type("secret/password", "7");
  player.Tap("terms/agree");
  Refuses("secret/register", "Accept the user agreement first.");

  player.Tap("the user agreement");
  player.Tap("agreement/popup/done");
  player.Tap("terms/agree");
  player.Tap("secret/register");
  ExpectSignedIn("a.very.long.name@example.org", UserLoginType::email);
}

TEST_F(AccountViewsTest, ANumberIsRegisteredWithItsCode) {
  player.Tap("Register");
  player.Tap("Use a phone number");
  player.Type("number/phone", kPhone);
  player.Tap("Next");
  player.WaitFor("secret/register");
  player.Tap("No code has come");
  player.Tap("contactUs/popup/back");
  player.Type("secret/code", "4711");
  player.Type("secret/password", kPassword);
  player.Tap("secret/register");
  ExpectSignedIn(kPhone, UserLoginType::phone);
}

TEST_F(AccountViewsTest, AForgottenPasswordIsReplaced) {
  player.Tap("Sign in");
  player.Tap("Password forgotten?");
  for (const char* account : {"ann@example.org", kPhone}) {
    player.Type("account/name", account);
    player.Tap("Next");
    player.WaitFor("change");
    player.Type("code", "4711");
    player.Type("password", "letters");
    Refuses("change", "A password has 6 to 20 letters and digits with one of each.");
    player.Tap("Back");
    Clear(player, "account/name");
  }
  player.Type("account/name", kPhone);
  player.Tap("Next");
  player.Type("byPhone/password", "7");
  player.Tap("change");
  ASSERT_TRUE(player.WaitFor("Your password has been changed. Sign in with the new one."));
  player.Tap("resetDone/popup/ok");
  EXPECT_TRUE(player.Sees("Play as guest"));
}

TEST_F(AccountViewsTest, AnAccountAtRiskGetsANewPasswordFirst) {
  struct Case {
    const char* account;
    const char* view;
  };
  for (const Case& each : {Case{"ann@example.org", "resetByEmail"}, {kPhone, "resetByPhone"}}) {
    player.Tap("Sign in");
    player.Type("popup/account", each.account);
    player.Type("popup/password", kPassword);
    TapAndRefuse("popup/signIn", "CH0040");
    player.Tap("New password");
    ASSERT_TRUE(player.WaitFor(each.view));
    EXPECT_TRUE(player.Sees("New password for " + Escape(each.account)));
    player.Tap("Back");
    EXPECT_TRUE(player.Sees("Password forgotten?")) << "where the player came from";
    Clear(player, "signIn/popup/password");
    Clear(player, "signIn/popup/account");
    player.Tap("signIn/popup/close");
  }
}

TEST_F(AccountViewsTest, WhoHasGoneBackIsNotCalledToANewPassword) {
  player.Tap("Sign in");
  player.Type("popup/account", kPhone);
  player.Type("popup/password", kPassword);
  player.Touch("popup/signIn");
  const auto request = ProtocolManager::GetInstance().MsgPool.begin()->second;
  Screen()->accLoginByPWView->ReturnBack2PrevView();
  player.Expect("CH0040");
  request->OnInternalError("CH0040");
  player.Settle();
  EXPECT_TRUE(player.Sees("Play as guest"));
}

TEST_F(AccountViewsTest, ARefusedSignInCanBeTriedAgain) {
  player.Tap("Sign in");
  player.Type("popup/account", kPhone);
  player.Type("popup/password", kPassword);
  TapAndRefuse("popup/signIn", "AE0010");
  EXPECT_TRUE(player.Sees("That name and password do not match."));
  player.Wait(kTip);
  player.Tap("popup/signIn");
  ExpectSignedIn(kPhone, UserLoginType::phone);
}

TEST_F(AccountViewsTest, TheListSwitchesBetweenAccounts) {
  constexpr const char* kMarked = "[b]ann@isle.org";  // shown as it was typed
  UserAccCacheMngr& accounts = UserAccCacheMngr::GetInstance();
  for (const char* name : {kMarked, kPhone}) {
    ProtocolConstant::Instance().Account = name;
    accounts.SetLastLoginAccCache(name, "token", name == kPhone ? "1" : "2", "");
    accounts.AddLastLoginAccCache();
  }
  Screen()->LoginProgress();
  player.WaitFor("role/enter");
  EXPECT_TRUE(player.Sees(Escape(kPhone)));

  const auto choose = [this] {
    player.Tap("corner/account");
    player.Tap("popup/accounts");
    player.Tap(Escape(kMarked));
    EXPECT_TRUE(player.Sees(Escape(kMarked)));
  };
  choose();
  player.Tap("accounts/popup/close");
  player.WaitFor("role/enter");
  EXPECT_TRUE(player.Sees(Escape(kPhone))) << "the choice was dropped without a sign-in";
  choose();
  player.Tap("accounts/popup/signIn");
  ExpectSignedIn(kMarked, UserLoginType::email);
  EXPECT_EQ(accounts.GetCacheList()->size(), 2);

  player.Tap("corner/account");
  player.Tap("popup/accounts");
  player.Back();
  EXPECT_TRUE(player.Sees("accounts/popup/signIn")) << "the key closes only the list";
  for (int account = 0; account < 2; ++account) Screen()->selectAccView.As<SelectAccView>()->OnDeleteAccout(0);
  EXPECT_FALSE(IsEnabled("accounts/popup/signIn"));
  player.Tap("accounts/popup/close");
  EXPECT_TRUE(player.Sees("Play as guest")) << "nobody is signed in any more";
}

TEST(IdentityCheckTest, AGuestBindsANumberAndIsRewarded) {
  Player player;
  player.EnterLobby();
  ProtocolConstant& session = ProtocolConstant::Instance();
  session.RegistUserType = 3;
  session.Account = session.LoginThirdParty = "guest";
  int purchases = 0;
  const auto open = [&] { IdCardCheckControl::GetInstance()->OpenIdCardRemindPanel([&] { ++purchases; }); };
  open();
  player.Tap("Not now");
  EXPECT_EQ(purchases, 1);

  open();
  player.Tap("Remind/popup/check");
  player.Tap("E-mail");
  player.Tap("Phone");
  player.Type("phone/target", kPhone);
  player.Tap("Send a code");
  player.Wait(1);
  EXPECT_FALSE(player.Sees("Send a code"));
  player.Wait(60);
  EXPECT_TRUE(player.Sees("Send a code"));

  player.Type("phone/code", "4711");
  player.Type("phone/password", kPassword);
  player.Type("identity/name", "Ann");
  player.Type("identity/number", "110105194912310021");
  player.Tap("popup/bind");
  EXPECT_TRUE(player.Sees("That is no valid identity number."));
  player.Wait(kTip);
  Clear(player, "identity/number");
  player.Type("identity/number", "11010519491231002X");
  player.Tap("popup/bind");
  player.Tap("Take reward");
  EXPECT_TRUE(player.WaitFor("GetAwardsPanel"));
  EXPECT_EQ(session.LoginPhone, kPhone);
  EXPECT_TRUE(session.IsRealNameUser);
  EXPECT_EQ(purchases, 1);
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
