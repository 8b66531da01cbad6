// The whole game as a player walks it: by touches alone, from an empty data folder to a won battle and back.
#include <gtest/gtest.h>

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "net/ProtocolManager.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/SampleBattle.h"

namespace Tolvane {
namespace {

using Mirel::Playmode::PlayModeMngr;
using Mirel::Playmode::PlayModeState;

constexpr int64_t kNextLevel = 3110002003;
constexpr int64_t kRewardItem = 3001;
constexpr double kLongestFight = 180;  // seconds
constexpr Vec2 kStick{260, 200};       // where the left thumb rests

bool IsFighting() { return PlayModeMngr::CurrentMode()->GetState() == PlayModeState::CoreCombat; }
Vec2 PixelOf(Ref<SceneObject> object) { return engine::Camera::Main()->WorldToScreen(object->Position()); }

bool HasEnemies() {
  return std::ranges::any_of(EntityPool::GetInstance().GetAllEnemies(),
                             [](const auto& enemy) { return enemy && !enemy->isDead(); });
}

Ref<SceneObject> NextZone() {
  for (int zone : {0, 1}) {
    if (const auto trigger = engine::Find(Mirel::NameUtil::CombineDefaultTriggerName(0, zone))) return trigger;
  }
  return {};
}

class RoadTest : public testing::Test {
 protected:
  RoadTest() {
    player.EnterLobby();
    gold = CurrentPlayer().Gold();
  }

  void StartBattle() {
    player.Tap("Adventure");
    player.Tap("2-2");
    player.Tap("Choose team");
    if (!std::exchange(hasTeam, true)) {
      for (const char* control : {"team/servant1", "Grey Fox", "Heron", "Continue"}) player.Tap(control);
    }
    player.Tap("Fight!");
    AwaitFight();
  }
  void AwaitFight() { player.WaitUntil(&IsFighting, "the fight", 30); }

  void RunTo(Ref<SceneObject> place) {
    const Vec2 way = PixelOf(place) - PixelOf(HeroEntity::instance->Owner());
    player.FingerDown(kStick);
    player.FingerMove(kStick + way * (90 / std::max(1.0f, std::hypot(way.x, way.y))));
    player.Wait(0.5f);
    player.FingerUp(kStick);
  }

  void Press(const char* button) {
    const Ref<SceneObject> control = OnScreen::FindControl(button);
    if (!control) return;
    const Vec2 point = OnScreen::TapPointOf(control);
    player.FingerDown(point);
    player.FingerUp(point);
    player.Wait(0.2f);
  }

  // Runs from zone to zone, and in a fight presses these buttons in turn. Returns the seconds that it took.
  double Fight(std::initializer_list<const char*> buttons = {"btnAtk", "btnSkill_0", "btnAtk", "btnSkill_1"}) {
    const double start = engine::Time::Now();
    const double deadline = engine::Time::UnscaledNow() + kLongestFight;
    while (IsFighting() && engine::Time::UnscaledNow() < deadline) {
      if (HasEnemies()) {
        for (const char* button : buttons) Press(button);
      } else if (const Ref<SceneObject> zone = NextZone()) {
        RunTo(zone);
      }
      player.Wait(0.1f);
    }
    EXPECT_FALSE(IsFighting());
    return engine::Time::Now() - start;
  }

  void Settle(const char* button) {
    player.WaitFor("Tap to go on", 20);
    player.Tap("Tap to go on");
    player.WaitFor(button);
    player.Tap(button);
  }

  void GoHome() {
    player.WaitFor("2-2", 20);
    player.Tap("home");
    EXPECT_TRUE(player.WaitFor("Adventure"));
    EXPECT_FALSE(Mirel::Data::NetIO::ProtocolManager::GetInstance().IsAngNormalMsgNotHandled());
  }

  static const auto& Level(int64_t id) { return *CurrentUser().GetProgress().GetLevelByID(id); }

  Player player;
  int64_t gold = 0;
  bool hasTeam = false;
};

TEST_F(RoadTest, LeadsFromTheSignInToAWonBattleAndBack) {
  const int64_t items = CurrentUser().GetPackage().GetItemNum(kRewardItem);
  const int64_t experience = CurrentPlayer().Exp();
  StartBattle();
  RecordProperty("seconds", static_cast<int>(Fight()));
  Settle("Continue");
  GoHome();

  EXPECT_EQ(CurrentPlayer().Gold(), gold + 300);
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kRewardItem), items + 2);
  EXPECT_GT(CurrentPlayer().Exp(), experience);
  EXPECT_TRUE(Level(SampleBattle::kLevel).IsClear());
  EXPECT_TRUE(Level(kNextLevel).UnLocok());
}

TEST_F(RoadTest, WhoStandsStillLosesAndMayFightAgain) {
  StartBattle();
  Fight({});
  Settle("Fight again");
  AwaitFight();
  player.Tap("UIBattleTime/pause");
  player.Tap("Leave");
  player.Tap("btnYes");
  GoHome();

  EXPECT_EQ(CurrentPlayer().Gold(), gold);
  EXPECT_FALSE(Level(SampleBattle::kLevel).IsClear());
}

}  // namespace
}  // namespace Tolvane
