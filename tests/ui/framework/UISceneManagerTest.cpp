#include "ui/framework/UISceneManager.h"

#include <gmock/gmock.h>

#include "audio/AudioManager.h"
#include "engine/input/Screen.h"
#include "engine/ui/EventList.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/TestScripts.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/MngrUI.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/framework/screens/MoneyUIData.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/framework/screens/UIScene.h"
#include "ui/items/ArticleData.h"
#include "ui/widgets/ConfirmPanel.h"

namespace Tolvane::Mirel::View::UIFrame {
namespace {

using Core::Manager::Audio::AudioManager;
using enum UISceneID;
using Panel::UIDataPtr;
using testing::ElementsAre;

class UISceneManagerTest : public testing::Test {
 protected:
  UISceneManagerTest() { player.EnterLobby(); }

  // The full screens whose objects are active.
  std::vector<UISceneID> Shown() const {
    std::vector<UISceneID> shown;
    for (UISceneID id : {MAIN_SCENE_NEW, LEVEL_SCENE, PACKAGE_SCENE, SHOP_SCENE, SETTING_SCENE}) {
      if (Ref<SceneObject> object = screens.GetUIScene(id)->go; object && object->ActiveSelf()) shown.push_back(id);
    }
    return shown;
  }
  void Go(UISceneID id, Panel::UIDataPtr args = nullptr) {
    screens.Goto(screens.GetCurrentUISceneState(), StateOf(id, std::move(args)));
    player.Wait(1);
  }

  Player player;
  UISceneManager& screens = UISceneManager::getInstance();
  UIWindowsManager& windows = UIWindowsManager::GetInstance();
};

TEST_F(UISceneManagerTest, TheShopReplacesTheBagOnTheWayBack) {
  player.Tap("Bag");
  EXPECT_THAT(Shown(), ElementsAre(PACKAGE_SCENE));
  EXPECT_FALSE(player.Sees("home"));
  Go(SHOP_SCENE);
  EXPECT_EQ(screens.GetUiSceneStacksCount(), 1);
  player.Tap("back");
  EXPECT_THAT(Shown(), ElementsAre(MAIN_SCENE_NEW));

  Go(PACKAGE_SCENE);
  Go(SHOP_SCENE, std::make_shared<Panel::ShopData>(true));
  player.Back();
  EXPECT_THAT(Shown(), ElementsAre(PACKAGE_SCENE));
  Go(SHOP_SCENE, std::make_shared<Panel::ShopData>(true));
  Go(PACKAGE_SCENE);
  player.Back();
  EXPECT_THAT(Shown(), ElementsAre(MAIN_SCENE_NEW)) << "the bag does not lie below itself";
  Go(LEVEL_SCENE);
  player.Tap("home");
  EXPECT_THAT(Shown(), ElementsAre(MAIN_SCENE_NEW));
  EXPECT_EQ(screens.GetUiSceneStacksCount(), 0);
  EXPECT_EQ(windows.Count(), 1);
}

TEST_F(UISceneManagerTest, MusicAndResourceBarFollowTheScreen) {
  const auto screenOfBar = [] {
    return engine::FindFirst<Panel::ResBarPanelController>()->DataAs<Panel::MoneyUIData>()->uiscene;
  };
  Go(LEVEL_SCENE);
  EXPECT_EQ(AudioManager::GetInstance().GetCurrPlayingBgmID(), AudioManager::RES_ID_PLAYMODE_NORMAL_BGM);
  EXPECT_EQ(screenOfBar(), screens.GetUIScene(LEVEL_SCENE));
  player.Back();
  player.Wait(1);
  EXPECT_EQ(AudioManager::GetInstance().GetCurrPlayingBgmID(), AudioManager::RES_ID_MAIN_UI_BGM);
  EXPECT_EQ(screenOfBar(), screens.GetUIScene(MAIN_SCENE_NEW));
}

TEST_F(UISceneManagerTest, AScriptOpensAScreenWithARecordOfItsOwn) {
  StartScripts(player.world);
  RunScript(R"(
    local frame = Tolvane.Mirel.View.UIFrame
    local screens = frame.UISceneManager.getInstance()
    local outfit = Tolvane.Mirel.View.Panel.ClothUIData(40)
    screens:Goto(screens:GetCurrentUISceneState(), frame.UISceneState(frame.UISceneID.PACKAGE_SCENE, outfit)))");
  player.Wait(1);
  EXPECT_THAT(Shown(), ElementsAre(PACKAGE_SCENE));
  const auto outfit = std::dynamic_pointer_cast<Panel::ClothUIData>(screens.GetCurrentUISceneState()->SceneArgs);
  ASSERT_TRUE(outfit);
  EXPECT_EQ(outfit->ClothID, 40);

  EXPECT_EQ(RunScript("return tostring(Tolvane.MngrUI.uiRoot ~= nil)"), "true");
  RunScript("Tolvane.UIWindowsManager.GetInstance():DoCloseAction()");
  player.Wait(1);
  EXPECT_THAT(Shown(), ElementsAre(MAIN_SCENE_NEW));
}

TEST_F(UISceneManagerTest, ScriptsSetByTheClassWhatTheNextScreenReads) {
  StartScripts(player.world);
  RunScript(R"(
    manager = Tolvane.Mirel.View.UIFrame.UISceneManager
    manager.DailyType, manager.backLua = 2, "Events.Open")");
  EXPECT_EQ(screens.DailyType, UISceneManager::Daily::Game);
  EXPECT_EQ(screens.backLua, "Events.Open");
  EXPECT_EQ(RunScript("return manager.getInstance().backLua"), "Events.Open");
}

TEST_F(UISceneManagerTest, AControlOpensWhatItsTemplateNames) {
  const auto open = [this](const std::string& path) {
    engine::EventList onClick;
    onClick.calls = {{screens.GetUIScene(MAIN_SCENE_NEW)->go, "OpenScreen", {path}}};
    onClick.Execute();
    player.Wait(1);
  };
  for (int i = 0; i < 2; ++i) {
    open("Common/ConfirmPanel");
    EXPECT_TRUE(Panel::ConfirmPanel::GetInstance()->IsOpen()) << "code and templates share one copy";
    EXPECT_EQ(engine::FindAll<Panel::ConfirmPanel>().size(), 1u);
    player.Back();
  }
  player.Expect("lost/lost");
  player.Expect("Lost/Lost");
  open("Lost/Lost");
  EXPECT_THAT(Shown(), ElementsAre(MAIN_SCENE_NEW));
  open("Package/PackageRework");
  EXPECT_THAT(Shown(), ElementsAre(PACKAGE_SCENE));
  player.Back();
  EXPECT_THAT(Shown(), ElementsAre(MAIN_SCENE_NEW));
}

TEST_F(UISceneManagerTest, OneScreenRemainsOfSwitchesThatOverlap) {
  const UISceneStatePtr main = screens.GetCurrentUISceneState();
  screens.Goto(main, StateOf(PACKAGE_SCENE));
  screens.Goto(main, StateOf(LEVEL_SCENE));  // a second tap is dropped
  player.Wait(0.1f);
  EXPECT_EQ(screens.GetCurrentUISceneState(), main) << "it waits for the closing animation";
  screens.GotoDirect(StateOf(SHOP_SCENE));
  player.Wait(1);
  EXPECT_THAT(Shown(), ElementsAre(SHOP_SCENE));
  EXPECT_EQ(screens.GetUiSceneStacksCount(), 1);
}

// As a lesson leaves it behind.
TEST_F(UISceneManagerTest, AScreenThatLiesBelowItselfCanBeLeft) {
  screens.PushUiSceneStacks(screens.GetCurrentUISceneState());
  player.Tap("Bag");
  EXPECT_THAT(Shown(), ElementsAre(PACKAGE_SCENE));
  player.Back();
  EXPECT_THAT(Shown(), ElementsAre(MAIN_SCENE_NEW));
}

TEST_F(UISceneManagerTest, ALargeScreenFirstOpensBehindTheWipe) {
  const auto presentations = MngrAntMethod::instance();
  const std::string wipe = "mask/wipe/area";
  screens.Goto(screens.GetCurrentUISceneState(), StateOf(LEVEL_SCENE));
  player.Wait(0.2f);
  EXPECT_TRUE(player.Sees(wipe));
  EXPECT_FALSE(presentations->Run());
  EXPECT_THAT(Shown(), ElementsAre(MAIN_SCENE_NEW)) << "until the leaves have closed";
  player.Wait(1.5f);
  EXPECT_THAT(Shown(), ElementsAre(LEVEL_SCENE));
  EXPECT_FALSE(player.Sees(wipe));
  EXPECT_TRUE(presentations->Run());

  player.Back();
  screens.Goto(screens.GetCurrentUISceneState(), StateOf(LEVEL_SCENE));
  player.Wait(0.1f);
  EXPECT_FALSE(player.Sees(wipe)) << "it is there already";
}

// As when the back key is pressed again and again after a fight.
TEST_F(UISceneManagerTest, AnotherLargeScreenMayFollowBehindTheWipe) {
  screens.TryGotoWithMask(StateOf(LEVEL_SCENE));
  EXPECT_TRUE(player.WaitUntil([&] { return !screens.CheckSceneIsShow(MAIN_SCENE_NEW); }, "the leaves to close"));
  screens.TryGotoWithMask(StateOf(SETTING_SCENE));
  player.Wait(2);
  EXPECT_THAT(Shown(), ElementsAre(SETTING_SCENE));
  EXPECT_FALSE(player.Sees("mask/wipe/area"));
}

// Fails after it has appeared, or sends the player back at once.
struct BrokenPanel : Panel::UIPanelSingle {
  static inline bool goesBack = false;
  void OpenPanel(UIDataPtr data) override {
    UIPanelSingle::OpenPanel(std::move(data));
    if (!goesBack) throw std::runtime_error("a broken screen");
    UISceneManager::getInstance().BackPreScene();
  }
};

class BrokenScreensTest : public UISceneManagerTest {
 protected:
  BrokenScreensTest() {
    engine::TypeRegistry::Instance().Add<BrokenPanel>("Test.BrokenPanel");
    player.Expect("a broken screen");
    BrokenPanel::goesBack = false;
  }

  // From now on, nothing but a broken panel.
  void Break(UISceneID id) {
    const std::string path = UISceneGlobalConstant::UIPrefabPath + UISceneGlobalConstant::UIScenePrefabPath(id);
    const Ref<SceneObject> source = AssetsManager::LoadResources(path, AssetsManager::AssetsType::UIPrefab);
    if (!source) return;
    for (const Ref<SceneObject>& child : source->Children()) engine::DestroyNow(child);
    for (const Ref<engine::Component>& component : source->Components()) engine::DestroyNow(component);
    source->Add<BrokenPanel>();
  }
  void ExpectToStandOn(UISceneID id, int remembered) {
    player.Settle();
    EXPECT_EQ(screens.GetCurrentUISceneState()->SceneID, id);
    EXPECT_THAT(Shown(), ElementsAre(id));
    EXPECT_EQ(screens.GetUiSceneStacksCount(), remembered);
    EXPECT_TRUE(MngrAntMethod::instance()->Run());
    EXPECT_FALSE(player.Sees("mask/wipe/area"));
  }
};

// Behind the wipe or not.
TEST_F(BrokenScreensTest, EachLeavesThePlayerWhereHeWas) {
  constexpr std::pair<UISceneID, const char*> kScreens[] = {
#define SCREEN(id, name, ...) {id, #name},
#include "ui/framework/screens/Screens.inc"
#undef SCREEN
  };
  player.Expect(".ab");  // the sample has no template for some
  for (const auto& [id, name] : kScreens) {
    if (id == MAIN_SCENE_NEW || id == MONEY_PANEL) continue;
    SCOPED_TRACE(name);
    Break(id);
    screens.Goto(screens.GetCurrentUISceneState(), StateOf(id));
    ExpectToStandOn(MAIN_SCENE_NEW, 0);
    EXPECT_TRUE(OnScreen::IsReachable(OnScreen::FindControl("corner/adventure")));
  }
}

TEST_F(BrokenScreensTest, TheWayBackLeadsPastThem) {
  Go(PACKAGE_SCENE);
  Go(LEVEL_SCENE);
  Go(SETTING_SCENE);
  engine::DestroyNow(screens.GetUIScene(LEVEL_SCENE)->go);
  Break(LEVEL_SCENE);
  player.Back();
  ExpectToStandOn(SETTING_SCENE, 2);
  player.Back();
  ExpectToStandOn(PACKAGE_SCENE, 1);
}

TEST_F(BrokenScreensTest, OneThatSendsThePlayerBackDoesNotHoldHim) {
  BrokenPanel::goesBack = true;
  for (UISceneID id : {LEVEL_SCENE, TRIAL_SCENE}) {  // only the first opens behind the wipe
    Break(id);
    Go(id);
    ExpectToStandOn(MAIN_SCENE_NEW, 0);
  }
}

TEST_F(UISceneManagerTest, AScreenThatCannotOpenChangesNothing) {
  player.Expect("activityrule5panel");
  player.Expect("GotoActionDic not contain 16");
  for (UISceneID id : {ACTIVITY_PLAY_RULE_5_LEVEL_SCENE, BG_SCENE}) Go(id);
  EXPECT_THAT(Shown(), ElementsAre(MAIN_SCENE_NEW));
  EXPECT_EQ(screens.GetUiSceneStacksCount(), 0);
}

TEST_F(UISceneManagerTest, AScreenThatUnloadsOnCloseLoadsAgain) {
  AssetsManager::SetMemoryUnloadOnClose(true);
  Go(PACKAGE_SCENE);
  Ref<SceneObject> first = screens.GetUIScene(PACKAGE_SCENE)->go;
  const std::string name = first->Name();
  EXPECT_TRUE(name.ends_with("___Temp_PackageRework___UnloadOnClose"));
  screens.GetUIScene(PACKAGE_SCENE)->Show(nullptr);
  EXPECT_EQ(first->Name(), name);
  player.Back();
  EXPECT_FALSE(first);
  EXPECT_FALSE(screens.GetUIScene(PACKAGE_SCENE)->GetIsInited());
  Go(PACKAGE_SCENE);
  EXPECT_THAT(Shown(), ElementsAre(PACKAGE_SCENE));
}

TEST_F(UISceneManagerTest, APanelThatOpensWhileItClosesStaysOpen) {
  Ref<Panel::UIPanelSingle> panel = screens.GetUIScene(MAIN_SCENE_NEW)->go->Get<Panel::UIPanelSingle>();
  for (float closing : {0.0f, 0.1f}) {
    panel->ClosePanel({});
    player.Wait(closing);
    panel->OpenPanel(nullptr);
    player.Wait(1);
    EXPECT_THAT(Shown(), ElementsAre(MAIN_SCENE_NEW)) << closing;
    EXPECT_FALSE(panel->IsLock());
  }
}

TEST_F(UISceneManagerTest, TheBackKeyRunsTheTopLivingActionUnlessItIsHeld) {
  int closed = 0;
  windows.AddCloseAction([&] { ++closed; });
  windows.AddCloseAction({std::make_unique<engine::Object>().get(), [] { ADD_FAILURE(); }});
  windows.DoCloseAction();
  EXPECT_EQ(closed, 1);

  Guide::GuideLessonExecutor::GetInstance().isLessonRunning = true;
  windows.DoCloseAction();
  Guide::GuideLessonExecutor::GetInstance().isLessonRunning = false;
  windows.ChangeGameState(UIWindowsManager::GameState::GameStateInBattle);
  windows.DoCloseAction();
  EXPECT_EQ(closed, 1);
}

TEST_F(UISceneManagerTest, GoingHomeGivesUpOnWindowsThatKeepOpening) {
  player.Expect("windows are still opening");
  std::function<void()> open = [&] { windows.AddCloseAction(open); };
  open();
  windows.CloseAllAndGoBackMain();
  EXPECT_EQ(windows.Count(), 1);
}

struct CountingPanel : Panel::UIPanelBase {
  void UpdatePanel() override { ++redraws; }
  int redraws = 0;
};

TEST(UIPanelBaseTest, RefreshRequestsOfAFrameGiveOneRedraw) {
  engine::TypeRegistry::Instance().Add<CountingPanel>("Test.CountingPanel");
  engine::World world;
  Ref<CountingPanel> panel = SceneObject::Create("panel")->Add<CountingPanel>();
  for (int i = 0; i < 3; ++i) panel->UpdatePanelDelay();
  EXPECT_EQ(panel->redraws, 0);
  world.Steps(2);
  panel->Owner()->SetActive(false);
  panel->UpdatePanelDelay();
  world.Steps(2);
  EXPECT_EQ(panel->redraws, 1);
}

TEST(MngrUITest, KnowsTheScreenInUnits) {
  engine::World world;
  const struct {
    int width, height;
    Vec2 units;
  } cases[] = {
      {1334, 750, {1334, 750}}, {1920, 1080, {1334, 751}}, {1024, 768, {1334, 1001}}, {2340, 1080, {1625, 750}}};
  for (const auto& [width, height, units] : cases) {
    engine::Screen::Set(width, height);
    EXPECT_EQ(Vec2(MngrUI::screenWidth(), MngrUI::screenHeight()), units) << width;
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::View::UIFrame
