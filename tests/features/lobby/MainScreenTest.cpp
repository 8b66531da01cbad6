#include <gtest/gtest.h>

#include "battle/results/SUT_Item.h"
#include "config/ManagerCsv.h"
#include "core/GlobalObjects.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/chapters/retired/LevelDetailUI.h"
#include "features/lobby/HeroInfoControl.h"
#include "features/lobby/MainCameraController.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "features/lobby/retired/UIMainSenceAutoFlow.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "net/ProtocolManager.h"
#include "support/Player.h"
#include "support/TestLog.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/ArticleData.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace UIFrame;

UISceneManager& Screens() { return UISceneManager::getInstance(); }

class MainScreenTest : public testing::Test {
 protected:
  MainScreenTest() { player.EnterLobby(); }

  void ReloadLobby() {
    Screens().Dispose();
    engine::Scenes::Load("MainRework");
    player.Wait(1);
  }
  static float Yaw() {
    return std::remainder(GlobalObjects::MainUIRoot->control->Owner()->LocalEulerAngles().y, 360.f);
  }
  void DragBy(float pixelsPerFrame) {
    Vec2 finger{pixelsPerFrame > 0 ? 200 : 900, 160};
    player.FingerDown(finger);
    for (int frame = 0; frame < 120; ++frame) {
      finger.x += pixelsPerFrame;
      player.FingerMove(finger);
    }
  }

  Player player;
  engine::TestLog log;
};

TEST_F(MainScreenTest, OpensFirstUnlessScreensWaitOnTheStack) {
  EXPECT_TRUE(Screens().CheckSceneIsShow(UISceneID::MAIN_SCENE_NEW));
  Screens().PushUiSceneStacks(StateOf(UISceneID::LEVEL_SCENE));
  ReloadLobby();
  EXPECT_FALSE(Screens().CheckSceneIsShow(UISceneID::MAIN_SCENE_NEW));
  EXPECT_FALSE(GlobalObjects::MainUIRoot->_3Dobj->ActiveSelf());
}

TEST_F(MainScreenTest, CatchesUpOnALevelUpOncePerLogin) {
  EXPECT_EQ(log.Count("showLevelUp"), 0);
  CurrentPlayer().SetPreRoleLevel(11);
  Data::NetIO::ProtocolConstant::Instance().finishGetRoleLastLevel = false;  // as after a login
  ReloadLobby();
  EXPECT_EQ(log.Count("showLevelUp11AfterLv12"), 1);
  ReloadLobby();
  EXPECT_EQ(log.Count("showLevelUp"), 1);
}

TEST_F(MainScreenTest, ADragTurnsTheViewWithinItsLimitsAndSpringsBack) {
  struct Case {
    float speed, limit, rest;
  };
  for (const auto& [speed, limit, rest] : {Case{40, 25, 20}, Case{-40, -8, -5}}) {
    DragBy(speed);
    EXPECT_NEAR(Yaw(), limit, 0.01f);
    player.FingerUp({600, 160});
    player.Wait(0.5f);
    EXPECT_NEAR(Yaw(), rest, 0.01f);
  }
  MainScenePanel::current->CloseDrag();
  DragBy(40);
  EXPECT_NEAR(Yaw(), -5, 0.01f);
}

TEST_F(MainScreenTest, TheHeadBlockShowsLevelAndExperience) {
  struct Case {
    int level;
    int64_t exp;
    const char* percent;
    float fill;
  };
  player.Expect("player Tabledata null");
  const HeroInfoControl& block = *MainScenePanel::current->heroIconControl;
  for (const auto& [level, exp, percent, fill] :
       {Case{12, 599, "99%", 0.998f}, Case{12, 0, "0%", 0}, Case{12, 900, "150%", 1}, Case{999, 5, "0%", 0}}) {
    CurrentPlayer().ObservarLevel() = level;
    CurrentPlayer().ObservarExp() = exp;
    CurrentPlayer().SelfChange();
    MainScenePanel::current->SetHeroHeadInfo();
    EXPECT_EQ(block.expPercentLabel->Text(), percent);
    EXPECT_NEAR(block.expBar->FillAmount(), fill, 0.001f);
  }
}

TEST_F(MainScreenTest, EveryButtonLeadsToItsScreenAndBack) {
  const std::pair<const char*, UISceneID> routes[] = {{"Servants", UISceneID::HERO_LIST_SCENE},
                                                      {"Bag", UISceneID::PACKAGE_SCENE},
                                                      {"Quests", UISceneID::TASK_SCENE},
                                                      {"Shop", UISceneID::SHOP_SCENE},
                                                      {"Summon", UISceneID::LOTTERY_SCENE},
                                                      {"Options", UISceneID::SETTING_SCENE},
                                                      {"rank", UISceneID::VIP_SCENE},
                                                      {"Adventure", UISceneID::LEVEL_SCENE},
                                                      {"player/portrait", UISceneID::SETTING_SCENE}};
  const int closeActions = UIWindowsManager::GetInstance().Count();
  for (const auto& [button, screen] : routes) {
    player.Tap(button);
    player.Wait(1.5f);
    EXPECT_TRUE(Screens().CheckSceneIsShow(screen)) << button;
    player.Back();
    player.WaitFor("Summon");
    EXPECT_EQ(UIWindowsManager::GetInstance().Count(), closeActions) << button;
  }
}

TEST_F(MainScreenTest, CaptionsFollowTheLanguage) {
  ManagerCsv::SetLanguage(ManagerCsv::Language::cn);
  EXPECT_TRUE(player.Sees("从者"));
  ManagerCsv::SetLanguage(ManagerCsv::Language::en);
  EXPECT_FALSE(player.Sees("从者"));
  EXPECT_TRUE(player.Sees("Servants"));
}

TEST_F(MainScreenTest, ClosedFeaturesRefuseWithTheirTips) {
  auto expectTip = [&](const char* button, const char* tip) {
    player.Tap(button);
    player.WaitFor(tip);
    player.WaitUntil([&] { return !player.Sees(tip); }, "the end of the tip");
  };
  CurrentUser().GetGuild().SetIsOpen(false);
  expectTip("Guild", "Guilds have not opened yet.");
  CurrentPlayer().SetLevel(9);
  player.Tap("Explore");
  player.Wait(1);
  EXPECT_TRUE(GlobalObjects::MainUIRoot->daily1TextLock->ActiveSelf());
  expectTip("Trials", "The trials open at level 10.");
  expectTip("Tower", "The tower opens at level 25.");
  expectTip("Expedition", "Your level is too low for expeditions.");

  CurrentPlayer().SetLevel(10);
  player.Tap("Trials");
  player.Wait(1);
  EXPECT_TRUE(Screens().CheckSceneIsShow(UISceneID::TRIAL_SCENE));
  EXPECT_EQ(Screens().DailyType, UISceneManager::Daily::TASK);
}

TEST_F(MainScreenTest, TheMailIsMarkedWhileSomeIsUnread) {
  const Ref<SceneObject> mark = Mirel::View::Panel::MainScenePanel::current->MailBtn->Owner();
  for (const bool haveNew : {true, false, true}) {
    CurrentUser().GetMails().SetHaveNewMail(haveNew);
    EXPECT_EQ(mark->ActiveSelf(), haveNew);
  }
}

TEST_F(MainScreenTest, TheFestivalIsMarkedUntilThePlayerHasEnteredIt) {
  const Ref<SceneObject> mark = GlobalObjects::MainUIRoot->ActivityPlayModeRemind;
  EXPECT_TRUE(mark->ActiveSelf());
  player.Tap("Festival");
  player.WaitFor("Night of a Thousand Lanterns");
  player.Back();
  player.WaitFor("Summon");
  EXPECT_FALSE(mark->ActiveSelf());
  Data::NetIO::ProtocolConstant::Instance().RoleID = "another";
  EXPECT_TRUE(MainScenePanel::IsShowBigActivityLabel());
}

TEST_F(MainScreenTest, TheExploreModeLocksTheStraightViewUntilATapBesideIt) {
  const Ref<SceneObject> rig = GlobalObjects::MainUIRoot->control->Owner();
  rig->SetLocalEulerAngles({0, 20, 0});
  player.Tap("Explore");
  player.Wait(1);
  EXPECT_NEAR(rig->LocalRotation().y, 0, 0.001f) << "all entrances are in view";
  EXPECT_TRUE(GlobalObjects::MainUIRoot->control->IsFaghting);
  EXPECT_FALSE(player.Sees("Summon"));
  player.FingerDown({200, 200});
  player.FingerUp({200, 200});
  player.WaitFor("Summon");
  EXPECT_FALSE(GlobalObjects::MainUIRoot->control->IsFaghting);
}

TEST_F(MainScreenTest, AnOutfitLeadsIntoTheHeroPanelAndTheAnchorsAreMadeOnce) {
  player.Tap("Bag");
  Screens().GotoDirect(StateOf(UISceneID::MAIN_SCENE_NEW, std::make_shared<ClothUIData>(70000001)));
  EXPECT_TRUE(player.WaitFor("HeroClothPanel"));
  const Ref<SceneObject> point = engine::Find("HeroPoint");
  player.Back();
  player.WaitFor("Summon");
  player.Wait(1.5f);
  ASSERT_TRUE(point);
  engine::DestroyNow(point);
  engine::DestroyNow(engine::Find("LeadBtn"));
  EXPECT_FALSE(engine::Find("HeroPoint") || engine::Find("LeadBtn"));
}

TEST_F(MainScreenTest, UsedExperienceItemsAreReportedASecondAfterTheLast) {
  auto& requests = Data::NetIO::ProtocolManager::GetInstance();
  requests.addSvExpItemvSvId = "1001";
  requests.addSvExpItemDic[3001] = 2;
  for (int use = 0; use < 2; ++use) {
    GlobalObjects::MainUIRoot->AddUseSvItemCountClock();
    player.Wait(0.7f);
  }
  EXPECT_EQ(requests.addSvExpItemDic.size(), 1u);
  player.Wait(0.6f);
  EXPECT_EQ(requests.addSvExpItemDic.size(), 0u);
}

TEST_F(MainScreenTest, TheBlockerStaysForItsDelayOrUntilItIsClosed) {
  MainUIRoot& root = *GlobalObjects::MainUIRoot;
  root.Owner()->SendMessage("AddBlockInAnimation", {std::string("2")});  // as the scene's events do
  player.world.Steps(65);
  EXPECT_FALSE(root.BlockInAnimation->ActiveSelf());
  root.AddBlockInAnimation(0);
  player.world.Steps(65);
  EXPECT_TRUE(root.BlockInAnimation->ActiveSelf());
}

TEST_F(MainScreenTest, EventsOfTheSceneReachTheRoot) {
  MainUIRoot& root = *GlobalObjects::MainUIRoot;
  auto& lessons = Guide::GuideLessonProgressRecorder::GetInstance().recMap;
  const auto known = std::exchange(lessons, {});
  root.Owner()->SendMessage("CheckNewRole");
  player.world.Steps(2);
  lessons = known;
  player.world.Steps(2);
  EXPECT_EQ(log.Count(".*."), 3) << "it waits until the lessons are known";

  const auto window = SceneObject::Create("window")->Add<LevelDetailUI>();
  window->Owner()->SendMessage("ClickFight");
  EXPECT_FALSE(root.isFromLevelToHerolist);
}

TEST_F(MainScreenTest, ANarrowScreenWidensTheView) {
  const auto fieldOn = [&](int width, int height) {
    player.Resize(width, height);
    const Ref<engine::Camera> camera = SceneObject::Create("eye")->Add<engine::Camera>();
    camera->SetFieldOfView(40);
    camera->Owner()->Add<UIMainSenceAutoFlow>();
    player.Wait(0.1f);
    return camera->FieldOfView();
  };
  EXPECT_NEAR(fieldOn(1024, 768), 50, 0.1f);
  EXPECT_NEAR(fieldOn(1334, 750), 40, 0.1f);
  EXPECT_NEAR(fieldOn(2000, 1000), 40, 0.1f);
}

TEST_F(MainScreenTest, AMissionLineKeepsThePlaceOfItsMark) {
  const auto line = SceneObject::Create("line")->Add<SUT_Item>();
  line->desc = line->Owner()->Add<engine::Label>();
  line->SetData(std::make_shared<SUT_ItemData>("Win", false));
  EXPECT_EQ(line->desc->Text(), "[FFC24BFF]      [-]Win");
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
