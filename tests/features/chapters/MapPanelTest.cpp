#include <gtest/gtest.h>

#include "assets/AssetsManager.h"
#include "battle/levels/PlayModeMngr.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Sprite.h"
#include "features/chapters/map/LevelIcons.h"
#include "features/chapters/map/MapPanelControl.h"
#include "features/chapters/progress/CurrentLevelDetail.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/progress/Story.h"
#include "net/NetworkAlertUI.h"
#include "support/Player.h"
#include "ui/framework/UISceneManager.h"
#include "ui/widgets/SceneDecor.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace UIFrame;

constexpr int64_t kFirstChapter = 3010001, kSecondChapter = 3010002;
constexpr int64_t kEarly = 3110001002, kCleared = 3110002001, kNewest = 3110002002, kLocked = 3110002003;
constexpr int64_t kElite = 3110002004;

class MapPanelTest : public testing::Test {
 protected:
  MapPanelTest() { player.EnterLobby(); }

  void Open() {
    player.Tap("Adventure");
    player.Wait(1.5f);
  }
  void Reopen() {
    player.Back();
    Open();
  }
  static MapPanelControl& map() { return *MapPanelControl::current; }
  static bool IsLit(int64_t level) {
    const auto path = engine::Find("paths/belfry/" + std::to_string(level));
    return path->Get<engine::MeshRenderer>()->SharedMaterial() == map().pathLightMat_Unlock;
  }

  Player player;
};

TEST_F(MapPanelTest, OpensAtTheLatestChapterWithIconsByState) {
  Open();
  EXPECT_TRUE(player.Sees("Chapter 2: The Old Belfry"));
  EXPECT_FALSE(player.Sees("1-1"));
  EXPECT_FALSE(player.Sees("2-4"));
  EXPECT_FALSE(player.Sees("Next"));
  EXPECT_TRUE(map().IconOf(kCleared)->clearIcon->Owner()->ActiveInHierarchy());
  EXPECT_FALSE(map().IconOf(kNewest)->clearIcon->Owner()->ActiveInHierarchy());
  EXPECT_FALSE(map().IconOf(kNewest)->blackMask->Owner()->ActiveInHierarchy());
  EXPECT_TRUE(map().IconOf(kLocked)->blackMask->Owner()->ActiveInHierarchy());
  EXPECT_EQ(map().newUnlockTip->Parent(), map().IconOf(kNewest)->point);
  EXPECT_TRUE(IsLit(kNewest));
  EXPECT_FALSE(IsLit(kLocked));
}

TEST_F(MapPanelTest, TheHeroStandsAtTheNewestLevelInTheChosenOutfit) {
  const auto shapeOf = [](const Ref<SceneObject>& figure) {
    return figure->GetInChildren<engine::MeshRenderer>()->Shape();
  };
  const auto wornShape = [&](const char* body) {
    return shapeOf(AssetsManager::LoadResources(body, AssetsManager::AssetsType::UIPrefab));
  };
  const auto hero = [] { return map().newUnlockTip->FindChild("hero"); };
  Open();
  EXPECT_EQ(shapeOf(hero()), wornShape("characters/1_b/player_101"));
  player.Back();
  CurrentUser().SetFashionID(70000002);
  Open();
  EXPECT_EQ(shapeOf(hero()), wornShape("characters/1_b/player_102"));
  EXPECT_NE(wornShape("characters/1_b/player_101"), wornShape("characters/1_b/player_102"));
}

TEST_F(MapPanelTest, NoPanelCoversTheHerosHead) {
  constexpr float kHeroHeight = 110;
  const auto bottomOf = [](int64_t level) {
    const Ref<BMLevelIcon> icon = map().IconOf(level);
    return icon->Owner()->ToLocal(icon->detailsPanel->WorldCorners()[0]).y;
  };
  Open();
  EXPECT_GT(bottomOf(kNewest), kHeroHeight);
  EXPECT_LT(bottomOf(kLocked), kHeroHeight);
  auto& progress = CurrentUser().GetProgress();
  progress.GetLevelByID(kNewest)->SetIsClear(true);
  progress.GetLevelByID(kLocked)->SetUnLocok(true);
  progress.UpdateNewUnLockMainLevel();
  Reopen();
  EXPECT_LT(bottomOf(kNewest), kHeroHeight);
  EXPECT_GT(bottomOf(kLocked), kHeroHeight);
}

TEST_F(MapPanelTest, ALevelOpensItsDetailAndTheMapReturnsToIt) {
  Open();
  player.Tap("Previous");
  player.Wait(1.5f);
  EXPECT_FALSE(player.Sees("Hard"));
  player.Tap("1-2");
  EXPECT_TRUE(UISceneManager::getInstance().CheckSceneIsShow(UISceneID::LEVEL_DETAIL_SCENE));
  EXPECT_EQ(engine::ViewModelContainer::Current().Find<CurrentLevelDetailViewModel>()->LevelId, kEarly);
  EXPECT_EQ(Playmode::PlayModeMngr::CurrentMode()->GetModeType(), Playmode::ModeType::storyline);

  player.Back();
  player.WaitFor("1-2");
  player.Wait(1.5f);
  EXPECT_EQ(map().CurrentChapter(), kFirstChapter);
  Reopen();
  EXPECT_EQ(map().CurrentChapter(), kSecondChapter);
}

TEST_F(MapPanelTest, WhoeverSignsInNextBeginsAtHisLatestChapter) {
  Open();
  player.Tap("Previous");
  player.Wait(1.5f);
  player.Tap("1-2");
  NetworkAlertUI::RestartGame();
  player.EnterLobby();
  Open();
  EXPECT_EQ(map().CurrentChapter(), kSecondChapter);
}

TEST_F(MapPanelTest, AFocusChoosesChapterAndDifficulty) {
  struct Case {
    int64_t level, chapter;
    bool isNormal;
  };
  constexpr int64_t kDaily = 50301, kFirstChallenge = 3100005001;
  for (const auto& [level, chapter, isNormal] :
       {Case{kElite, kSecondChapter, false}, Case{kEarly, kFirstChapter, true}, Case{kDaily, kSecondChapter, true},
        Case{404, kSecondChapter, true}, Case{kFirstChallenge, kFirstChapter, true}}) {
    UISceneManager::getInstance().Goto(StateOf(UISceneID::MAIN_SCENE_NEW),
                                       StateOf(UISceneID::LEVEL_SCENE, std::make_shared<UIDataBase>(level)));
    player.Wait(2);
    EXPECT_EQ(map().CurrentChapter(), chapter) << level;
    EXPECT_EQ(map().IsNormal(), isNormal) << level;
    player.Back();
    player.WaitFor("Adventure");
  }
}

TEST_F(MapPanelTest, LocksRefuseWithTheirTips) {
  Open();
  player.Tap("2-3");
  player.WaitFor("Clear the levels before this one first.");

  player.Tap("Hard");
  EXPECT_EQ(map().IconOf(kElite).As<BMHardLevelIcon>()->BattleCount(), 3);
  player.Tap("Previous");
  player.WaitFor("The first chapter has no hard levels.");
  EXPECT_EQ(map().CurrentChapter(), kSecondChapter);

  player.Tap("Normal");
  player.Tap("Previous");
  player.Wait(1.5f);
  CurrentPlayer().SetLevel(4);
  player.Tap("Next");
  player.WaitFor("Reach level 5 to open chapter 2.");
  EXPECT_EQ(map().CurrentChapter(), kFirstChapter);
}

TEST_F(MapPanelTest, TheWayToTheHardLevelsTellsOfOneThatWaits) {
  const auto isMarked = [this] { return player.Sees("modes/switch/new"); };
  const auto elite = CurrentUser().GetProgress().GetLevelByID(kElite);
  elite->SetUnLocok(false);
  Open();
  EXPECT_FALSE(isMarked());
  elite->SetUnLocok(true);
  Reopen();
  EXPECT_TRUE(isMarked());
  player.Tap("Hard");
  EXPECT_FALSE(isMarked());
  elite->SetIsClear(true);
  Reopen();
  EXPECT_FALSE(isMarked());
}

TEST_F(MapPanelTest, ALevelBehindAStoryOffersToGoThere) {
  constexpr int64_t kGroup = 6010001, kStory = 6010001003;
  const_cast<TypeCsvInstance*>(GameTables().GetInstance(kNewest))->need_story = kStory;
  ASSERT_FALSE(CurrentUser().getStory().GetStoryGroupById(kGroup)->GetStoryById(kStory)->Unlock);
  Open();
  player.Tap("2-2");
  EXPECT_TRUE(player.Sees("Go to the story"));
  EXPECT_TRUE(UISceneManager::getInstance().CheckSceneIsShow(UISceneID::LEVEL_SCENE));
}

TEST_F(MapPanelTest, ItStaysClosedWhenItIsLeftAsTheDifficultyChanges) {
  Open();
  map().SwitchDifficulty();
  UISceneManager::getInstance().BackPreScene();
  player.Wait(1);
  EXPECT_FALSE(map().Owner()->ActiveInHierarchy());
}

TEST_F(MapPanelTest, AnIconShrinksWithItsDistance) {
  Open();
  BMLevelIcon& icon = *map().IconOf(kNewest);
  const std::pair<float, float> scales[] = {{10, 1}, {32.5f, 0.5f}, {60, 0.01f}, {-1, 0.01f}};
  for (const auto& [distance, scale] : scales) {
    icon.positionSync->rawDistance = distance;
    icon.Update();
    EXPECT_FLOAT_EQ(icon.detailsPanel->Owner()->LocalScale().x, scale) << distance;
    EXPECT_EQ(icon.detailsPanel->Alpha(), scale > 0.01f ? 1 : 0) << distance;
  }
}

TEST(PortalButtonTest, ThePortalShowsItsState) {
  using enum PortalButton::ProgressTypes;
  Player player;
  const Ref<SceneObject> portal = SceneObject::Create("portal");
  const Ref<SceneObject> swirl = SceneObject::Create("chixv", SceneObject::Create("open", portal));
  const auto gate = SceneObject::Create("chuansongmen", portal)->Add<engine::MeshRenderer>();
  gate->SetMaterials({std::make_shared<engine::Material>(engine::Shader::Find("Engine/Model"))});

  struct Case {
    PortalButton::ProgressTypes state;
    bool swirls, isRed;
  };
  for (const auto& [state, swirls, isRed] :
       {Case{Lock, false, true}, Case{Unlock, true, false}, Case{Clear, false, true}}) {
    PortalButton::ChangeProtalModel(portal, state);
    EXPECT_EQ(swirl->ActiveInHierarchy(), swirls);
    EXPECT_EQ(gate->OwnMaterial()->GetColor("_TintColor").r > 0, isRed);
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
