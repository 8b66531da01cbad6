#include <gmock/gmock.h>

#include "assets/AssetsBundleConfig.h"
#include "assets/_DocumentFlow.h"
#include "config/ManagerOfflineIO.h"
#include "core/Edition.h"
#include "core/GlobalConstant.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/http/Http.h"
#include "engine/native/Native.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "features/login/LineUpView.h"
#include "features/login/LoginFormal.h"
#include "features/login/NoticeViews.h"
#include "features/login/RoleLoginView.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/SystemNoticeMngr.h"
#include "model/player/ZoneRoleInfo.h"
#include "net/NetMsgBase.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "support/FullDisk.h"
#include "support/Player.h"
#include "support/TestLog.h"
#include "support/TestNative.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Data::Entity::UserLoginType;
using Data::Entity::ZoneRoleInfo;
using Data::Local::UserAccCacheMngr;
using Data::NetIO::ProtocolConstant;
using Data::NetIO::ProtocolManager;
using testing::ElementsAre;

constexpr const char* kEnter = "Enter the isles";
constexpr const char* kRoleCreation = "准备进入 创建role流程";
constexpr const char* kRoleLogin = "开始role登陆流程";

Ref<LoginFormal> Screen() { return LoginFormal::GetInstance(); }
Ref<RoleLoginView> RoleView() { return Screen()->roleLoginView.As<RoleLoginView>(); }
bool IsInLobby() { return engine::Scenes::Active() == "MainRework"; }

// Leaves the account with this one zone, and with a role there unless `rid` is empty.
void UseZone(const char* status, const std::string& rid) {
  ZoneRoleInfo& zones = ZoneRoleInfo::GetInstance();
  zones.Clear();
  zones.AddSvrZone({.zid = "9", .name = "Ninth", .status = status, .ip = "http://game.example.org"});
  if (!rid.empty()) zones.AddZRPair("9", rid);
  zones.SetSvrZone("9");
  RoleView()->Show();
}

ProtocolManager::Request Pending(std::string_view type) {
  for (const auto& [id, request] : ProtocolManager::GetInstance().MsgPool) {
    if (request->TypeName().ends_with(type)) return request;
  }
  return nullptr;
}

// Enters as a player does, and refuses one request on the way in the server's place.
void EnterAndRefuse(Player& player, const std::string& error, const char* type = "RoleLoginLogic") {
  player.Touch(kEnter);
  ASSERT_TRUE(player.WaitUntil([&] { return Pending(type) != nullptr; }, type));
  const ProtocolManager::Request request = Pending(type);
  request->OnSuccessfulDelegate.Clear();  // its canned reply is still to come
  request->DealErrorCode("co#" + error);
  player.Settle();
}

TEST(LoginTest, AGuestCreatesARoleOnceAndReturnsByToken) {
  const std::string folder = testing::TempDir() + "login-" + std::to_string(getpid());
  std::string guest;
  {
    Player player({.persistent = folder});
    const engine::TestLog log;
    player.EnterLobby();
    EXPECT_TRUE(IsInLobby());
    EXPECT_EQ(log.Count(kRoleCreation), 1);
    EXPECT_EQ(log.Count("sample-login"), 0);
    guest = ProtocolConstant::Instance().Account;
  }
  Player player({.persistent = folder});
  const engine::TestLog log;
  player.SignIn();
  EXPECT_THAT(RoleView()->switchAccLabel->Text(), testing::HasSubstr(guest));
  EXPECT_TRUE(player.Sees("First Light (last played)"));
  player.Tap(kEnter);
  player.WaitUntil(&IsInLobby, "the lobby");
  EXPECT_EQ(log.Count(kRoleCreation), 0);
  EXPECT_EQ(ProtocolConstant::Instance().RoleID, "7000001");
  engine::Files::Delete(folder + "/" + UserAccCacheMngr::FILE_NAME);
}

TEST(LoginTest, ARenewedTokenIsKeptForTheNextSignIn) {
  Player player({.replies = {{"AccountTokenLogin", R"({ "Ecode": "", "Value": {
      "UID": 1000001, "Token": "", "LoginToken": "renewed", "Phone": "", "Email": "", "ThirdParty": "",
      "UserType": 3, "IDCardStatus": 1,
      "ZoneInfo": [ { "ZID": "9", "ZoneName": "", "ZoneStatus": "10", "ServerIP": "", "Sort": 1, "Platform": "0" } ]
      } })"}}});
  player.SignIn();
  NetworkAlertUI::RestartGame();
  player.SignIn();
  EXPECT_EQ(UserAccCacheMngr::GetInstance().GetCurrUser()->token, "renewed");
}

// As after a reply that was lost on its way, with the next token in it.
TEST(LoginTest, AGuestWhoseTokenIsRefusedKeepsHisAccount) {
  Player player;
  player.SignIn();
  player.Expect("ASE0001");
  const std::string guest = ProtocolConstant::Instance().Account;
  const auto refuse = [&] {
    ASSERT_TRUE(player.WaitUntil([] { return Pending("AccountTokenLogin") != nullptr; }, "the sign-in"));
    Pending("AccountTokenLogin")->OnFail("ASE0001");
    EXPECT_TRUE(player.WaitFor("role/enter"));
    EXPECT_EQ(ProtocolConstant::Instance().Account, guest);
  };
  NetworkAlertUI::RestartGame();
  player.WaitFor("gameNotice");
  player.Touch("Continue");
  refuse();
  player.Tap("corner/account");
  player.Touch("accounts/popup/signIn");
  refuse();
}

TEST(LoginTest, AnErrorDoesNotCallAGuestBackWhoHasGoneOn) {
  Player player;
  player.SignIn();
  for (const char* expected : {"ASE0001", "F10"}) player.Expect(expected);
  player.Tap("corner/account");
  player.Touch("accounts/popup/signIn");
  ASSERT_TRUE(player.WaitUntil([] { return Pending("AccountTokenLogin") != nullptr; }, "the sign-in"));
  Pending("AccountTokenLogin")->OnFail("ASE0001");
  Screen()->SwitchSubView(LoginSubView::selectAccView, LoginSubView::entryOptionView);
  Pending("LoginByPassword")->OnError("F10");
  player.Settle();
  EXPECT_FALSE(player.Sees("accounts/popup"));
}

TEST(LoginTest, AGuestIsToldWhenHisAccountCannotBeKept) {
  Player player;
  player.WaitFor("gameNotice");
  player.Tap("Continue");
  for (const char* expected : {"cannot write", "cannot be written"}) player.Expect(expected);
  {
    const FullDisk full;
    player.Tap("Play as guest");
    player.Tap("Try again");
    EXPECT_TRUE(player.Sees("UIAlert"));
  }
  player.Tap("Try again");
  EXPECT_FALSE(player.Sees("UIAlert"));
  EXPECT_EQ(UserAccCacheMngr().GetCurrUser()->name, ProtocolConstant::Instance().Account) << "after a restart";

  const FullDisk full;
  NetworkAlertUI::RestartGame();
  player.SignIn();
  EXPECT_FALSE(player.Sees("UIAlert")) << "the disk has his account already";
}

TEST(LoginTest, WhoCannotBeSignedInForNowFindsHisAccountAgain) {
  using Data::NetIO::NetMsgBase;
  Player player;
  player.SignIn();
  for (const char* expected : {"ST0010", "F10"}) player.Expect(expected);
  const std::string guest = ProtocolConstant::Instance().Account;
  const std::function<void(NetMsgBase&)> ends[] = {
      [](NetMsgBase& request) { request.OnError("F10"); },
      [](NetMsgBase& request) { request.OnTimeOut(engine::HttpState::TimedOut); },
      [](NetMsgBase& request) { request.OnFail("ST0010"); }};
  for (const auto& end : ends) {
    NetworkAlertUI::RestartGame();
    player.WaitFor("gameNotice");
    player.Touch("Continue");
    player.WaitUntil([] { return Pending("AccountTokenLogin") != nullptr; }, "the sign-in");
    end(*Pending("AccountTokenLogin"));
    if (const auto byPassword = Pending("LoginByPassword")) end(*byPassword);
    player.Settle();
    if (player.Sees("signInFailed")) player.Tap("Continue");
    player.Tap("accounts/popup/signIn");
    ASSERT_TRUE(player.WaitFor("role/enter"));
    EXPECT_EQ(ProtocolConstant::Instance().Account, guest);
  }
}

TEST(LoginTest, OneViewIsShownAtATime) {
  Player player;
  player.SignIn();
  EXPECT_FALSE(player.Sees("Play as guest"));
  Screen()->Owner()->SendMessage("ShowGameClause");  // as an event does: over the present view
  EXPECT_TRUE(Screen()->gameClauseView->Owner()->ActiveSelf());
  Screen()->gameClauseView->Hide();
  player.Tap("role/zone");
  EXPECT_FALSE(player.Sees(kEnter));
  Screen()->BackToPreView();
  EXPECT_TRUE(player.Sees(kEnter));

  engine::DestroyNow(Screen()->forgetCodeView->Owner());
  Screen()->SwitchSubView(LoginSubView::roleLoginView, LoginSubView::forgetCodeView);
  EXPECT_TRUE(player.Sees(kEnter));
  Screen()->SwitchSubView(LoginSubView::roleLoginView, LoginSubView::uninit);
  Screen()->SwitchSubView(LoginSubView::uninit, LoginSubView::forgetCodeView);
  EXPECT_TRUE(player.Sees("Play as guest"));
}

TEST(LoginTest, CaptionsFollowTheLanguage) {
  Player player;
  player.WaitFor("gameNotice");
  player.Tap("Continue");
  Edition::SetLanguage(Edition::Language::cn);
  EXPECT_TRUE(player.Sees("游客登录"));
  player.Tap("entry/signIn");
  EXPECT_TRUE(player.Sees("密码"));
}

TEST(LoginTest, AFullZoneTakesOnlyItsOwnRoles) {
  Player player;
  player.SignIn();
  player.Tap("role/zone");
  player.Tap("Old Harbour");
  EXPECT_TRUE(player.Sees("This zone is full and takes no new keepers."));
  player.Wait(3);
  player.Tap("First Light");

  UseZone("99", "");
  player.Tap(kEnter);
  EXPECT_TRUE(player.WaitFor("This zone is full. Choose another one."));
  player.Wait(3);
  UseZone("99", "7000001");
  player.Tap(kEnter);
  player.WaitUntil(&IsInLobby, "the lobby");
}

TEST(LoginTest, WhatKeepsAPlayerOutIsShown) {
  Player player;
  player.SignIn();
  UseZone("12", "7000001");
  EXPECT_TRUE(player.Sees("Maintenance Ninth"));
  EXPECT_FALSE(RoleView()->enterGameBtn->IsEnabled());

  player.Expect("no zone server");
  player.Expect("currUserZone");
  UseZone("11", "");
  ZoneRoleInfo::GetInstance().Clear();
  RoleView()->Show();
  player.Tap(kEnter);
  EXPECT_TRUE(player.Sees("Choose a zone first."));

  engine::Files::Write(AssetsBundleConfig::Instance().VersionPath(), "1.0.0.0");  // as if a release had come out since
  UseZone("11", "7000001");
  player.Tap(kEnter);
  EXPECT_TRUE(player.WaitFor("A new version"));
}

TEST(LoginTest, EachRefusalOnTheWayInIsTold) {
  const struct {
    const char *role, *request, *error, *tip;
  } cases[] = {{"7000001", "GetGameSVState", "E7", "The server cannot be reached."},
               {"", "RoleCreateLogic", "E7", "Your keeper could not be created."},
               {"7000001", "RoleLoginLogic", "F10", "The connection was lost. Please try again."},
               {"7000001", "RoleLoginLogic", "CE10128", "This zone is full. Choose another one."}};
  Player player;
  player.SignIn();
  player.Expect("E7");
  for (const auto& each : cases) {
    UseZone("11", each.role);
    EnterAndRefuse(player, each.error, each.request);
    EXPECT_TRUE(player.Sees(each.tip)) << each.request;
    player.Wait(3);
    player.Tap("role/zone");
    player.Tap("Ninth");
  }
}

TEST(LoginTest, TheQueueCountsDownAndLetsThePlayerIn) {
  Player player;
  player.SignIn();
  UseZone("80", "7000001");
  for (const char* malformed : {"A7|x|10", "A7|5"}) {
    EnterAndRefuse(player, malformed);
    EXPECT_FALSE(player.Sees("queue")) << malformed;
  }
  EnterAndRefuse(player, "A7|3|10");
  EXPECT_FALSE(ProtocolManager::GetInstance().IsAngNormalMsgNotHandled()) << "it has had its answer";
  EXPECT_TRUE(player.Sees("Players ahead of you: 7"));
  Screen()->lineUpView->OnRoleLoginFail("A7|a|40");
  EXPECT_TRUE(player.Sees("Players ahead of you: 7"));
  Screen()->lineUpView->OnRoleLoginFail("A7|30|40");
  EXPECT_TRUE(player.Sees("Players ahead of you: 10"));
  player.WaitUntil(&IsInLobby, "the lobby");
}

TEST(LoginTest, LeavingTheQueueDropsTheAttemptInFlight) {
  Player player;
  player.SignIn();
  UseZone("80", "7000001");
  EnterAndRefuse(player, "A7|3|10");
  engine::TestLog log;
  player.WaitUntil([&] { return log.Count("RoleLoginLogic >> send") == 1; }, "the next attempt");
  player.Touch("Cancel");
  player.Wait(8);
  EXPECT_EQ(engine::Scenes::Active(), "LoginFromal");
  EXPECT_EQ(log.Count("RoleLoginLogic >> send"), 1);

  log.Clear();
  player.Tap(kEnter);
  player.WaitUntil(&IsInLobby, "the lobby");
  EXPECT_EQ(log.Count(kRoleLogin), 1);
}

TEST(LoginTest, TheNoticeListTurnsInBothDirections) {
  Player player;
  player.SignIn();
  Screen()->roleLoginView->Hide();
  for (int showing = 0; showing < 2; ++showing) {
    Screen()->zoneNoticeListView->Show();
    player.WaitFor("First steps");
    player.Tap("previous");
    EXPECT_TRUE(player.Sees("First Light has opened"));
    player.Tap("next");
    EXPECT_TRUE(player.Sees("First steps"));
    EXPECT_EQ(Screen()->Owner()->GetAllInChildren<NoticeBtn>().size(), 2);
  }
  ManagerOfflineIO::Answer("Tolvane.Mirel.Data.NetIO.GetGameZoneNotice", "[]");
  Screen()->zoneNoticeListView->Show();
  player.WaitFor("zoneNotices/popup/done");
  EXPECT_FALSE(player.Sees("First steps"));
  player.Tap("Continue");
  EXPECT_TRUE(player.Sees(kEnter));
}

TEST(LoginTest, NobodyHasToWaitForTheNotices) {
  Player player;
  player.SignIn();
  player.Touch("Notices");
  player.Touch("role/zone");
  player.Wait(1);
  player.Tap("First Light");
  player.Touch("Notices");
  player.Touch("role/enter");
  player.WaitUntil(&IsInLobby, "the lobby");
}

TEST(LoginTest, NoticesThatOpenByThemselvesStandBeforeTheEntry) {
  Player player;
  player.SignIn();
  auto& notices = Data::Entity::SystemNoticeMngr::GetInstance();
  notices.popZoneEntryNoticeList = {notices.zoneEntryNoticeList.front()};  // the second in the list of titles
  Screen()->GetNoticeSuccessful();
  EXPECT_TRUE(player.WaitFor(notices.zoneEntryNoticeList.front()->content));
  EXPECT_FALSE(player.Sees(kEnter));
  player.Tap("Continue");
  EXPECT_TRUE(player.Sees(kEnter));
}

TEST(LoginTest, ACoolDownLastsFiftyNineSecondsHoweverOftenItIsStarted) {
  Player player;
  player.WaitFor("gameNotice");
  Screen()->StartMailCD();
  Screen()->StartMailCD();
  player.Wait(58.5f);
  EXPECT_TRUE(Screen()->isMailRegainInCD);
  EXPECT_EQ(Screen()->MailRegainCD, 1);
  player.Wait(1);
  EXPECT_FALSE(Screen()->isMailRegainInCD);
}

// The other editions, on the shipped stand-ins for their native side.
struct EditionStart {
  EditionStart(const char* channel, int client) : player({.options = {{"channelId", channel}}}) {
    TestNative::SetClientVersion(client);
    engine::Settings::SetInt(_DocumentFlow::OPEN_ONCE_KEY, 1);  // the Japanese consent has been given
  }
  void SignInAsGuest() {
    player.WaitFor("platforms");
    player.Tap("platforms/guest");
    player.Tap("gameNotice/popup/done");
    player.WaitFor("role/enter");
  }
  void ExpectSignedIn(const std::string& name, UserLoginType type) {
    ASSERT_TRUE(player.WaitFor("role/enter"));
    EXPECT_EQ(UserAccCacheMngr::GetInstance().GetCurrUser()->name, name);
    EXPECT_EQ(UserAccCacheMngr::GetInstance().GetCurrUser()->logintype, type);
    EXPECT_EQ(ProtocolConstant::Instance().LoginThirdParty, name) << "he is no guest";
    EXPECT_EQ(log.Count("secret"), 0);
  }

  Player player;
  engine::TestLog log;
};

TEST(EditionLoginTest, TheKoreanPublisherIsAskedUntilItSignsIn) {
  EditionStart start("80", GlobalConstant::CLIENT_VERSION_ORVIK);
  const auto logins = TestNative::ListenToGame(
      "OrvikLogin", {R"({"type": "orvik_login", "error_msg": "cancelled"})",
                     R"({"type": "orvik_login", "user_id": "", "timestamp": 1, "sign": "secret"})",
                     R"({"type": "orvik_login", "user_id": 41, "timestamp": 1, "sign": "secret"})"});
  start.player.WaitFor("opening");
  start.player.Tap("cover/opening");
  start.ExpectSignedIn("41", UserLoginType::orvik);
  EXPECT_EQ(logins->size(), 3);
  EXPECT_EQ(ProtocolConstant::HaveShowAuthNoticeState(), 1);
}

TEST(EditionLoginTest, AnotherAccountEndsTheEntryOfTheOneBefore) {
  EditionStart start("80", GlobalConstant::CLIENT_VERSION_ORVIK);
  start.player.WaitFor("opening");
  start.player.Tap("cover/opening");
  start.player.WaitFor("role/enter");
  start.player.Touch("role/enter");
  start.player.Wait(0.1f);
  engine::Native::Send("LeanCloudReceiver", "ReceiveMsg",
                       R"({"type": "orvik_login", "user_id": 42, "timestamp": 1, "sign": "secret"})");
  start.player.Wait(5);
  EXPECT_EQ(engine::Scenes::Active(), "LoginFromal");
  start.ExpectSignedIn("42", UserLoginType::orvik);
}

TEST(EditionLoginTest, AJapanesePlayerChoosesAPlatform) {
  EditionStart start("70", GlobalConstant::CLIENT_VERSION_NORMAL);
  TestNative::Listen("Facebook", "LogInWithReadPermissions",
                     {R"({"type": "FACEBOOK_LOGIN", "result": {"raw": "{}"}})"});  // a success without an id
  start.player.WaitFor("platforms");
  start.player.Tap("Facebook");
  start.player.Tap("Google");
  start.player.Tap("gameNotice/popup/done");
  start.ExpectSignedIn("42", UserLoginType::jp_google);
}

TEST(EditionLoginTest, ATwitterAccountThatIsStillSignedInIsTaken) {
  EditionStart start("70", GlobalConstant::CLIENT_VERSION_NORMAL);
  const std::pair<const char*, Value> session[] = {{"HasSession", true}, {"SessionId", 44}, {"SessionName", "ann"}};
  for (const auto& [question, answer] : session) {
    engine::Native::Handle(std::string("Twitter.") + question, [answer](const auto&) { return answer; });
  }
  start.player.WaitFor("platforms");
  start.player.Tap("Twitter");
  start.player.Tap("gameNotice/popup/done");
  start.ExpectSignedIn("44", UserLoginType::jp_Twitter);
}

TEST(EditionLoginTest, AJapanesePlayerWhoHasSignedOutChoosesAnotherPlatform) {
  EditionStart start("70", GlobalConstant::CLIENT_VERSION_NORMAL);
  start.SignInAsGuest();
  UserAccCacheMngr::GetInstance().SignOut();
  NetworkAlertUI::RestartGame();
  start.player.WaitFor("gameNotice");
  start.player.Tap("gameNotice/popup/done");
  start.player.Tap("Another account");
  start.player.Tap("Back");
  EXPECT_TRUE(start.player.Sees("Your accounts")) << "he may keep his";
  start.player.Tap("Another account");
  start.player.Tap("Google");
  start.player.Tap("gameNotice/popup/done");
  start.ExpectSignedIn("42", UserLoginType::jp_google);
}

TEST(EditionLoginTest, WhoHasBoundHisAccountAndSignedOutSignsInByThePlatformAtOnce) {
  EditionStart start("70", GlobalConstant::CLIENT_VERSION_NORMAL);
  start.SignInAsGuest();
  UserAccCacheMngr::GetInstance().DeleteAllUserInfo();  // as binding it does
  UserAccCacheMngr::GetInstance().SignOut();
  NetworkAlertUI::RestartGame();
  start.player.WaitFor("platforms");
  start.player.Tap("Google");
  start.player.Tap("gameNotice/popup/done");
  start.ExpectSignedIn("42", UserLoginType::jp_google);
}

TEST(EditionLoginTest, ARefusedPlatformAccountLeavesAWayOn) {
  const struct {
    const char* channel;
    int client;
    const char* way;
  } editions[] = {{"70", GlobalConstant::CLIENT_VERSION_NORMAL, "platforms"},
                  {"62", GlobalConstant::CLIENT_VERSION_YIJIE, "Restart"}};
  for (const auto& [channel, client, way] : editions) {
    SCOPED_TRACE(channel);
    Player player({.options = {{"channelId", channel}},
                   .replies = {{"RegistUserByThirdParty", R"({"Ecode": "ST0010", "Value": null})"}}});
    TestNative::SetClientVersion(client);
    engine::Settings::SetInt(_DocumentFlow::OPEN_ONCE_KEY, 1);  // the Japanese consent has been given
    player.Expect("ST0010");
    engine::TestLog log;
    const auto signIn = [&] {
      for (const char* control : {"opening", "Continue", "Google"}) player.Touch(control);
      return log.Count("Not so fast!") > 0;
    };
    ASSERT_TRUE(player.WaitUntil(signIn, "the refusal"));
    EXPECT_TRUE(player.WaitFor(way));
  }
}

TEST(EditionLoginTest, AMainlandPlayerSignsInWithWeChat) {
  EditionStart start("25", GlobalConstant::CLIENT_VERSION_NORMAL);
  start.player.WaitFor("gameNotice");
  start.player.Tap("gameNotice/popup/done");
  engine::Native::Send("LeanCloudReceiver", "ReceiveMsg", R"({"type": "WXLOGIN", "unionid": "", "nickname": "Bob"})");
  start.player.Wait(1);
  EXPECT_EQ(Screen()->CurrentView(), LoginSubView::entryOptionView) << "nobody is signed in without an id";
  start.player.Tap("entry/wechat");
  start.ExpectSignedIn("47", UserLoginType::wechat);
  EXPECT_EQ(UserAccCacheMngr::GetInstance().GetCurrUser()->ShownName(), "Ann");
  EXPECT_EQ(ProtocolConstant::Instance().cid, "25");
}

TEST(EditionLoginTest, AMainlandPlayerSignsInWithQQ) {
  EditionStart start("25", GlobalConstant::CLIENT_VERSION_NORMAL);
  start.player.WaitFor("gameNotice");
  start.player.Tap("gameNotice/popup/done");
  engine::Native::Send("LeanCloudReceiver", "ReceiveMsg", R"({"type": "QQLOGIN", "openid": "46", "nickname": "Ann"})");
  start.ExpectSignedIn("46", UserLoginType::qq);
}

TEST(EditionLoginTest, AChannelLoginIsCheckedAndRegistered) {
  EditionStart start("62", GlobalConstant::CLIENT_VERSION_YIJIE);
  start.player.Wait(0.5f);
  Screen()->CloseBlockWhenOP();
  start.player.Tap("gameNotice/popup/done");
  start.ExpectSignedIn("45", UserLoginType::yijie);
}

TEST(EditionLoginTest, AChannelLoginNeedsNoName) {
  EditionStart start("62", GlobalConstant::CLIENT_VERSION_YIJIE);
  const auto logins = TestNative::Listen(YijieHelper::kKit, "login");
  start.player.Wait(0.5f);
  Screen()->CloseBlockWhenOP();
  start.player.Tap("gameNotice/popup/done");
  engine::Native::Send(YijieHelper::GAMEOBJ_NAME, "Yijie_LoginResult", R"({"result": "1", "userinfo": {"id": 45,
      "channelid": "1", "channeluserid": "45", "username": null, "token": "sample", "productcode": "1"}})");
  start.ExpectSignedIn("45", UserLoginType::yijie);
}

TEST(EditionLoginTest, AChannelLoginThatCannotBeCheckedFailsAndIsAskedAgain) {
  EditionStart start("62", GlobalConstant::CLIENT_VERSION_YIJIE);
  start.player.Expect("channel.example.org");
  const auto logins = TestNative::Listen(YijieHelper::kKit, "login");
  start.player.Wait(0.5f);
  Screen()->CloseBlockWhenOP();
  start.player.Tap("gameNotice/popup/done");
  engine::Native::Send(YijieHelper::GAMEOBJ_NAME, "Yijie_LoginResult", R"({"result": "1", "userinfo": {"id": 5,
      "channelid": "c", "channeluserid": "u", "username": "n", "token": "secret", "productcode": "p"}})");
  start.player.Wait(1);
  EXPECT_THAT(*logins, ElementsAre("Login", "Login"));
  EXPECT_FALSE(YijieHelper::GetInstance()->IsLogined());
  EXPECT_EQ(start.log.Count("secret"), 0);
}

TEST(EditionLoginTest, WhoLeavesHisChannelAccountIsAskedForAnother) {
  EditionStart start("62", GlobalConstant::CLIENT_VERSION_YIJIE);
  start.player.Wait(0.5f);
  Screen()->CloseBlockWhenOP();
  start.player.Tap("gameNotice/popup/done");
  start.ExpectSignedIn("45", UserLoginType::yijie);
  const auto logins = TestNative::Listen(YijieHelper::kKit, "login");
  const auto leave = [&] {
    engine::Native::Send(YijieHelper::GAMEOBJ_NAME, "Yijie_LoginResult", R"({"result": "0"})");
    start.player.Wait(1);
  };
  leave();
  EXPECT_THAT(*logins, ElementsAre("Login"));
  start.player.Tap(kEnter);
  start.player.ArriveInLobby();
  leave();
  EXPECT_EQ(engine::Scenes::Active(), "LoginFromal") << "the role is still that of the one who has left";
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
