#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "features/login/AccountScreenRules.h"
#include "features/login/YijieHelper.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/UserAccCacheMngr.h"
#include "net/UserFileHelper.h"
#include "platforms/AdjustJP.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"
#include "support/TestNative.h"
#include "support/TestSession.h"

namespace Tolvane {
namespace {

using Mirel::Data::Local::UserAccCacheMngr;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

struct AccountCacheTest : testing::Test {
  void SignIn(const std::string& name, const std::string& nickname = "") {
    Mirel::Data::NetIO::ProtocolConstant::Instance().Account = name;
    cache.SetLastLoginAccCache(name, "token of " + name, "3", nickname);
    cache.AddLastLoginAccCache();
  }
  static std::string File() { return engine::Files::PersistentPath() + "/" + UserAccCacheMngr::FILE_NAME; }
  static std::vector<std::string> Stored() {
    const UserAccCacheMngr restarted;
    std::vector<std::string> entries;
    if (restarted.GetCacheList()) {
      for (const auto& each : *restarted.GetCacheList()) entries.push_back(each.token + each.nickName);
    }
    return entries;
  }

  engine::World world;
  UserAccCacheMngr cache;
};

TEST_F(AccountCacheTest, TheNewestFourSurviveARestartWithTheirTokensSealed) {
  for (const char* name : {"a", "b", "c", "d", "b"}) SignIn(name);
  SignIn("e", "|x\ny");
  EXPECT_THAT(Stored(), ElementsAre("token of e x y", "token of b", "token of d", "token of c"));
  EXPECT_THAT(*engine::Files::Read(File()), Not(HasSubstr("token")));
}

TEST_F(AccountCacheTest, AGuestsPasswordIsKeptBesideEachNewToken) {
  SignIn("a");
  cache.lastLoginUserAccCache->password = "word of a";
  cache.AddLastLoginAccCache();
  for (const char* name : {"b", "a"}) SignIn(name);
  const UserAccCacheMngr restarted;
  EXPECT_EQ(restarted.GetCurrUser()->token, "token of a");
  EXPECT_EQ(restarted.GetCurrUser()->password, "word of a");
  EXPECT_THAT(*engine::Files::Read(File()), Not(HasSubstr("word")));
}

TEST_F(AccountCacheTest, AnOldFileIsReadAndBrokenLinesAreSkipped) {
  engine::Files::Write(File(), "a|plain|2|\r\nno fields\nb|sealed:AAAA|3|\nc|x|3|n|more\nd|other|odd|\n");
  EXPECT_THAT(Stored(), ElementsAre("plain", "other"));
  UserAccCacheMngr().ChangeUserType("a", "8");
  EXPECT_THAT(*engine::Files::Read(File()), Not(HasSubstr("plain")));
  EXPECT_THAT(Stored(), ElementsAre("plain", "other"));
}

TEST_F(AccountCacheTest, DeletingAnotherAccountKeepsTheOneInUse) {
  for (const char* name : {"c", "b", "a"}) SignIn(name);
  EXPECT_FALSE(cache.SetCurrUserIndex(3));
  EXPECT_TRUE(cache.SetCurrUserIndex(2));
  cache.DeleteUserInfo(0);
  EXPECT_EQ(cache.GetCurrUser()->name, "c");
  cache.DeleteUserInfo("c");
  EXPECT_EQ(cache.GetCurrUser()->name, "b");
  cache.DeleteUserInfo(0);
  EXPECT_FALSE(cache.GetCurrUser());
  EXPECT_FALSE(cache.GetCacheList());
}

TEST(DeviceReportTest, IsSentOnceInFourHoursOfTheServersClock) {
  using Mirel::Data::NetIO::ProtocolConstant;
  using Mirel::Data::NetIO::UserFileHelper;
  TestSession test;
  ProtocolConstant& session = ProtocolConstant::Instance();
  session.URL_BASE_NEW_PROTOCOL = test.server.Url("/");
  UserFileHelper::UploadDeviceInfo();  // no role has logged in yet
  const engine::DateTime noon = *engine::DateTime::Of(2026, 1, 1, 12);
  for (const int secondsLater : {0, 14'400, 14'401, 14'500}) {
    session.LoginServerTime = noon.AddSeconds(secondsLater);
    session.TimeFromStartWhenGetLoginServerTime = static_cast<float>(engine::Time::Real());
    UserFileHelper::UploadDeviceInfo();
  }
  test.Arrive();
  EXPECT_EQ(test.server.Requests().size(), 2);
  engine::Files::Write(engine::Files::PersistentPath() + "/" + UserFileHelper::UPLOAD_TIME_FILE_NAME, "yesterday");
  UserFileHelper::UploadDeviceInfo();
  test.Arrive();
  EXPECT_EQ(test.server.Requests().size(), 3) << "a damaged file counts as none";
}

TEST(AccountScreenRulesTest, EachCheckNamesItsFirstFault) {
  using Rules = Mirel::View::Panel::AccountScreenRules;
  struct Case {
    const char* (*check)(const std::string&);
    const char* text;
    const char* tip;
  };
  for (const Case& each : {Case{&Rules::CheckPhone, "00012345678", nullptr},
                           {&Rules::CheckPhone, "1234567890", "CE10119"},
                           {&Rules::CheckEmail, "a@b.c", "CE10116"},
                           {&Rules::CheckEmail, "ann.example.org", "CE10117"},
                           {&Rules::CheckAccountName, "a@b.c", nullptr},
                           {&Rules::CheckAccountName, "13012345678", nullptr},
                           {&Rules::CheckAccountName, "ann", "CE10120"},
                           {&Rules::CheckPassword, "letters", "CE10115"}})
    EXPECT_STREQ(each.check(each.text), each.tip) << each.text;
}

TEST(PlatformBridgesTest, ANameCannotAddMembersToThePublishersList) {
  engine::World world;
  const auto calls = TestNative::ListenToGame("OrvikOpenUserCenter");
  const auto open = [] { OrvikHelper::GetInstance().OrvikShowUserCenter("1", "East", "7", "a|vipLevel=9", 7, 0); };
  open();  // in another client
  TestNative::SetClientVersion(2);
  open();
  EXPECT_THAT(*calls,
              ElementsAre("serverCode=1|serverName=East|roleId=7|roleName=a vipLevel 9|roleLevel=7|vipLevel=0"));
}

TEST(PlatformBridgesTest, FacebookResultsBecomeEvents) {
  engine::World world;
  std::string heard;
  JPSDKHelper& bridge = JPSDKHelper::GetInstance();
  bridge.OnFacebookLoginComplete +=
      [&](bool succ, const auto& id, const auto&, const auto& message) { heard = succ ? "id " + id : message; };
  const std::pair<const char*, const char*> cases[] = {{R"({})", ""},
                                                       {R"({"result": {"error": "down"}})", "down"},
                                                       {R"({"result": {"cancelled": true}})", "User Cancel"},
                                                       {R"({"result": {"raw": ""}})", "Empty Response"},
                                                       {R"({"result": {"raw": "{\"user_id\": 5}"}})", "id 5"}};
  for (const auto& [reply, event] : cases) {
    bridge.OnFacebookResult(NativeBridge::Json::parse(reply));
    EXPECT_EQ(heard, event);
  }
}

TEST(PlatformBridgesTest, OnlyPurchasesCarryRevenue) {
  engine::World world;
  const auto events = TestNative::AnalyticsEvents();
  GameAnalytics& analytics = *GameAnalytics::GetInstance(GameAnalytics::JP_Adjust);
  for (int diamonds : {56, 57, 0}) analytics.TriggerEventPay(diamonds);
  for (int step : {-1, 11, 12}) analytics.TriggerEventGuide(step);
  analytics.TriggerEvent(AdjustJP::JP_ADJUST_EVENT_FAIL_PURCHASE_56());
  EXPECT_THAT(*events, ElementsAre("y2ztkm 480 JPY", "v8jxty", "v6ntqz"));
}

TEST(PlatformBridgesTest, TheChannelsLoginCheckEscapesItsValues) {
  engine::World world;
  EXPECT_EQ(YijieUtil::CreateLoginURL({.channelId = "a b", .channelUserId = "\n", .token = "&é", .productCode = "P1"}),
            "https://channel.example.org/login/check.html?app=P1&sdk=a%20b&uin=%0a&sess=%26%c3%a9");
  EXPECT_EQ(YijieUtil::HexToStr("41 4x " + YijieUtil::StrToHex("é")), std::string("A\0é", 4));
}

}  // namespace
}  // namespace Tolvane
