#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "audio/AudioManager.h"
#include "battle/units/MngrData.h"
#include "core/Edition.h"
#include "engine/files/Settings.h"
#include "engine/native/Native.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextLayout.h"
#include "features/login/OtherEditions.h"
#include "features/profile/ChangeHeadIcon.h"
#include "features/profile/ChangeTitleControl.h"
#include "features/profile/UserSettingControl.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProfileRecords.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/UserAccCacheMngr.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/TimeRequests.h"
#include "platforms/OrvikHelper.h"
#include "support/Player.h"
#include "support/Road.h"
#include "support/TestLog.h"
#include "support/TestNative.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Core::Manager::Audio::AudioManager;
using Data::Local::UserAccCacheMngr;
using ::testing::ElementsAre;
using ::testing::HasSubstr;

constexpr float kTip = 3;  // seconds until it is gone

Data::NetIO::ProtocolConstant& Session() { return Data::NetIO::ProtocolConstant::Instance(); }

void ExpectTip(Player& player, const char* text) {
  EXPECT_TRUE(player.Sees(text)) << text;
  player.Wait(kTip);
}

void TakeReward(Player& player) {
  player.WaitFor("GetAwardsPanel");
  player.Tap("Collect");
}

TEST(UserSettingTest, EachOptionReachesItsOwnerAtOnce) {
  Player player;
  player.EnterLobby();
  player.Tap("options");
  player.Tap("options/music");  // its middle
  EXPECT_NEAR(AudioManager::GetInstance().MusicVolume(), 0.5f, 0.01f);
  player.Tap("Best");
  EXPECT_EQ(MngrData::instance().Quality(), MngrData::QualityTypeEnum::Good);
  player.Tap("options/vsOpen");
  EXPECT_EQ(MngrData::instance().QualityVSyncCount(), 2);
  player.Tap("options/animClose");
  EXPECT_FALSE(MngrData::instance().IsSkillAnimShow());
  player.Tap("options/language");
  EXPECT_FALSE(player.Sees("日本語")) << "the tables have no texts for it";
  player.Tap("简体中文");
  EXPECT_EQ(Edition::language(), Edition::Language::cn);
  EXPECT_TRUE(player.Sees("音乐"));
  EXPECT_TRUE(player.Sees("简体中文"));

  player.Tap("left/back");
  EXPECT_NEAR(engine::Settings::GetFloat("com.dorn.volume.music.7000001", 1), 0.5f, 0.01f);
  player.Tap("options");
  EXPECT_FALSE(MngrData::instance().IsSkillAnimShow()) << "opening it changes nothing";
  EXPECT_EQ(MngrData::instance().Quality(), MngrData::QualityTypeEnum::Good);
}

TEST(UserSettingTest, TheLanguageStaysWhileARequestIsUnderWay) {
  Player player;
  player.EnterLobby();
  player.Tap("options");
  player.Tap("options/language");
  Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<Data::NetIO::GetServerTime>());
  player.Touch("简体中文");
  EXPECT_EQ(Edition::language(), Edition::Language::en);
  EXPECT_TRUE(player.Sees("English")) << "nor does the list say anything else";
}

TEST(UserSettingTest, TheBackKeyLeadsFromAPageToTheOptions) {
  Player player;
  player.EnterLobby();
  player.Tap("options");
  player.Tap("How payments are kept");
  EXPECT_TRUE(player.Sees("Open in browser"));
  player.Back();
  EXPECT_FALSE(player.Sees("Open in browser"));
  EXPECT_TRUE(player.Sees("Vertical sync"));
  player.Back();
  EXPECT_FALSE(player.Sees("Vertical sync"));
}

TEST(UserSettingTest, TheChosenFilmOpensTheNextStart) {
  const std::string folder = testing::TempDir() + "film-" + std::to_string(getpid());
  const auto start = [&](const std::function<void(Player&)>& play) {
    Player player({.persistent = folder});
    play(player);
  };
  const auto choose = [](const char* film) {
    return [=](Player& player) {
      player.EnterLobby();
      player.Tap("options");
      player.Tap("options/opening");
      player.Tap(film);
    };
  };
  start(choose("The Night the Lanterns Went Out"));
  start([&](Player& player) {
    player.WaitFor("Long ago the lighthouse kept the isles together.");
    player.Back();
    EXPECT_FALSE(player.Sees("VideoManager"));
    choose("None")(player);
  });
  start([](Player& player) {
    player.SignIn();
    EXPECT_FALSE(player.Sees("VideoManager"));
  });
  std::filesystem::remove_all(folder);
}

TEST(UserSettingTest, PicturesAndVolumesAreAsChosenFromTheNextStartOn) {
  const std::string folder = testing::TempDir() + "options-" + std::to_string(getpid());
  {
    Player player({.persistent = folder});
    player.EnterLobby();
    player.Tap("options");
    player.Tap("Fast");
    player.Tap("options/vsOpen");
    player.Tap("options/music");  // its middle
  }
  Player player({.persistent = folder});
  EXPECT_EQ(engine::Graphics::Instance().Quality(), 0);
  EXPECT_EQ(engine::Graphics::Instance().VSync(), 2);
  EXPECT_NEAR(AudioManager::GetInstance().MusicVolume(), 0.5f, 0.01f) << "before anybody signs in";
  std::filesystem::remove_all(folder);
}

TEST(UserSettingTest, ALookAtTheOptionsChangesNoPicture) {
  Player player;
  player.EnterLobby();
  const auto settings = [] {
    return std::pair(engine::Graphics::Instance().Quality(), engine::Graphics::Instance().VSync());
  };
  const auto before = settings();
  player.Tap("options");
  EXPECT_EQ(settings(), before);
}

TEST(UserSettingTest, SigningOutIsAskedForAndLeadsToTheAccountsUntilSomebodySignsIn) {
  const std::string folder = testing::TempDir() + "signed-out-" + std::to_string(getpid());
  const auto expectAccounts = [](Player& player) {
    player.WaitFor("gameNotice");
    EXPECT_EQ(engine::Scenes::Active(), "LoginFromal");
    player.Tap("gameNotice/popup/done");
    EXPECT_TRUE(player.WaitFor("Your accounts")) << "nobody is signed in by himself";
  };
  {
    Player player({.persistent = folder});
    player.EnterLobby();
    player.Tap("options");
    player.Tap("Account");
    player.Tap("signOut");
    player.Tap("btnNo");
    EXPECT_TRUE(player.Sees("signOut"));
    player.Tap("signOut");
    player.Tap("btnYes");
    expectAccounts(player);
  }
  {
    Player player({.persistent = folder});
    expectAccounts(player);
    player.Tap("Sign in");
    EXPECT_TRUE(player.WaitFor("role/enter"));
  }
  Player player({.persistent = folder});
  player.WaitFor("gameNotice");
  player.Tap("gameNotice/popup/done");
  EXPECT_TRUE(player.WaitFor("role/enter")) << "later starts sign him in again";
  std::filesystem::remove_all(folder);
}

TEST(UserSettingTest, VolumesStayForWhoSignsOutRightAway) {
  Player player({.options = {{"channelId", "80"}}});
  OtherEditions::EnterLobbyInKorea(player);
  player.Tap("options");
  player.Tap("options/music");                     // its middle
  OrvikHelper::GetInstance().OrvikLogoutResult();  // in the publisher's window
  player.Wait(5);
  EXPECT_EQ(engine::Scenes::Active(), "LoginFromal");
  EXPECT_NEAR(engine::Settings::GetFloat("com.dorn.volume.music.7000001", 1), 0.5f, 0.01f);
}

TEST(UserSettingTest, VolumesStayForWhoIsSentOutOfAPausedFight) {
  Player player;
  player.EnterLobby();
  Road::EnterBattle(player);
  player.Tap("UIBattleTime/pause");
  player.Tap("Settings");
  player.Tap("sliderMusic");  // its middle
  NetworkAlertUI::RestartGame();
  player.WaitFor("gameNotice");
  EXPECT_NEAR(AudioManager::GetInstance().MusicVolume(), 0.5f, 0.01f);
}

TEST(UserSettingTest, WhoSignsOutOfTheChannelSignsInAnew) {
  Player player({.options = {{"channelId", "62"}}});
  TestNative::SetClientVersion(GlobalConstant::CLIENT_VERSION_YIJIE);
  player.WaitFor("opening");
  player.Tap("cover/opening");
  player.Tap("gameNotice/popup/done");
  OtherEditions::Enter(player);
  player.Tap("options");
  player.Tap("Account");
  player.Tap("signOut");
  player.WaitFor("gameNotice");
  player.Tap("gameNotice/popup/done");
  EXPECT_TRUE(player.WaitFor("role/enter"));
}

TEST(UserSettingTest, AGuestBindsHisPhoneAndThenHisAddress) {
  Player player;
  player.EnterLobby();
  player.Tap("options");
  player.Tap("Account");
  player.Type("phone/form/rows/target", "1301234567");
  player.Tap("phone/form/rows/code/send");
  ExpectTip(player, "A phone number has 11 digits.");
  player.Type("phone/form/rows/target", "8");
  player.Tap("phone/form/rows/code/send");
  player.Wait(1);
  EXPECT_FALSE(player.Sees("Send a code"));
  player.Tap("phone/form/rows/bind");
  ExpectTip(player, "A password has at least 6 characters.");
  player.Type("phone/form/rows/password", "lantern7");
  player.Type("phone/form/rows/code", "4711");
  player.Tap("phone/form/rows/bind");
  TakeReward(player);
  EXPECT_EQ(Session().LoginPhone, "13012345678");
  EXPECT_TRUE(player.Sees(engine::TextLayout::Escape("130****5678")));
  EXPECT_FALSE(player.Sees("Reward")) << "binding has brought it already";

  EXPECT_FALSE(player.Sees("email/form/rows/password")) << "the account has one now";
  player.Type("email/form/rows/target", "annabel.of.the.lantern@harbour-company.example.org");
  player.Type("email/form/rows/code", "4711");
  player.Tap("email/form/rows/bind");
  EXPECT_TRUE(player.WaitFor(engine::TextLayout::Escape("a********************n@harbour-company.example.org")));
  EXPECT_FALSE(player.Sees("email/form"));
}

TEST(UserSettingTest, GiftsComeForACodeAndForAPhoneThatWasBoundElsewhere) {
  Player player;
  player.EnterLobby();
  Session().LoginPhone = "13012345678";
  player.Tap("options");
  player.Tap("Account");
  const engine::TestLog log;
  player.Touch("phone/reward");
  player.Touch("phone/reward");
  TakeReward(player);
  EXPECT_EQ(log.Count("ReceiveBindPhoneReward >> send"), 1);
  EXPECT_FALSE(player.Sees("phone/reward"));

  player.Type("gift/code", "  ");
  player.Tap("Redeem");
  ExpectTip(player, "Enter a gift code first.");
  const std::string power = UserSettingControl::current->Fighting->Text();
  player.Type("gift/code", "LANTERN ");
  player.Tap("Redeem");
  TakeReward(player);
  player.WaitFor("Level up");
  player.Tap("Splendid");
  EXPECT_TRUE(player.Sees("Lv.25")) << "the page follows";
  EXPECT_NE(UserSettingControl::current->Fighting->Text(), power);
  EXPECT_TRUE(player.Sees("Gift code")) << "the field is empty again";
}

TEST(UserSettingTest, ACodeThatBringsNothingOpensNoRewards) {
  Player player({.replies = {{"Redeem", ""}}});
  player.EnterLobby();
  player.Tap("options");
  player.Tap("Account");
  player.Type("gift/code", "LANTERN");
  player.Tap("Redeem");
  player.Wait(1);
  EXPECT_FALSE(player.Sees("GetAwardsPanel"));
}

TEST(UserSettingTest, APlayerChangesPortraitNameAndTitle) {
  Player player;
  player.EnterLobby();
  CurrentPlayer().GetTitleById(2)->Unlock = true;
  player.Tap("options");
  player.Tap("card/portrait");
  player.Tap("heads/popup/heads/view/grid/HeroIconItem#2");
  player.Tap("Locked");
  ExpectTip(player, "You have not unlocked this yet.");
  player.Tap("heads/popup/heads/view/grid/HeroIconItem#3");
  EXPECT_NE(ChangeHeadIcon::current->mainFrame->SpriteName(), "") << "the chosen portrait keeps its frame";
  player.Tap("heads/popup/confirm");
  EXPECT_EQ(CurrentPlayer().CurHead(), 3);

  player.Tap("card/rename");
  player.Type("names/popup/input", " A");  // the blank does not count
  player.Tap("names/popup/confirm");
  ExpectTip(player, "A name has at least 2 letters.");
  player.Type("names/popup/input", "nn");
  player.Tap("names/popup/confirm");
  player.WaitUntil([] { return CurrentPlayer().Rolename() == "Ann"; }, "the new name");
  EXPECT_FALSE(player.Sees("names/popup"));
  player.Wait(kTip);
  player.Tap("card/rename");
  player.Type("names/popup/input", "Mira");
  player.Tap("names/popup/confirm");
  ExpectTip(player, "You need a Renaming Card for that.");
  player.Back();

  player.Tap("card/retitle");
  EXPECT_FALSE(player.Sees("titles/popup/confirm")) << "he bears the first one";
  player.Tap("Guest of honour");
  player.Tap("titles/popup/confirm");
  EXPECT_FALSE(player.Sees("titles/popup"));
  EXPECT_TRUE(player.Sees("Guest of honour"));
  CurrentPlayer().SetCurTitle(0);
  player.Tap("card/retitle");
  EXPECT_EQ(ChangeTitleControl::current->titleDescText->Text(), "") << "none is chosen";
}

TEST(UserSettingTest, AJapaneseGuestBindsHisAccountToAPlatform) {
  Player player({.options = {{"channelId", "70"}}});
  OtherEditions::EnterLobbyInJapan(player);
  player.Tap("options");
  EXPECT_TRUE(player.Sees("Sign out")) << "the sample's texts are not translated";
  player.Tap("tab2");
  player.Tap("Bind your account");
  player.Tap("btnYes");
  player.Tap("binding/popup/google");
  EXPECT_TRUE(player.WaitFor("Bind Success"));
  EXPECT_FALSE(UserAccCacheMngr::GetInstance().GetCacheList());

  player.Wait(kTip);
  const auto mails = TestNative::ListenToGame("SendMail");
  player.Tap("options");
  player.Tap("tab3");
  player.Tap("services/fault");
  player.Tap("fault/confirm");
  EXPECT_THAT(*mails, ElementsAre(HasSubstr("my keeper 7000001")));
  EXPECT_FALSE(player.Sees("UserSettingPanel"));
}

TEST(UserSettingTest, TheKoreanPublisherHasWindowsOfItsOwn) {
  Player player({.options = {{"channelId", "80"}}});
  OtherEditions::EnterLobbyInKorea(player);
  const auto centre = TestNative::ListenToGame("OrvikOpenUserCenter");
  player.Tap("options");
  player.Tap("tab2");
  EXPECT_EQ(centre->size(), 1);
  EXPECT_FALSE(player.Sees("account/gift"));
  player.Tap("tab1");
  EXPECT_TRUE(player.Sees("koreanCode/redeem"));
  player.Tap("card/post");
  player.Tap("Mask");
  EXPECT_FALSE(player.Sees("UIShare"));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
