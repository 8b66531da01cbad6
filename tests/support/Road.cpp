#include "support/Road.h"

#include <gtest/gtest.h>

#include <random>

#include "battle/fx/WarningArea.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/units/EntityPool.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/paths/Paths.h"
#include "engine/render/Camera.h"
#include "support/OnScreen.h"
#include "support/Player.h"

namespace Tolvane::Road {
namespace {

using Mirel::Playmode::PlayModeMngr;
using Mirel::Playmode::PlayModeState;

constexpr const char *kLevel = "2-2", *kFight = "right/fight";
constexpr double kLongestFight = 300;  // seconds

bool IsFighting() { return PlayModeMngr::CurrentMode()->GetState() == PlayModeState::CoreCombat; }
void AwaitFight(Player& player) { player.WaitUntil(&IsFighting, "the fight", 30); }

Vec3 PlaceOfHero() { return HeroEntity::instance->Owner()->Position(); }

bool Covers(const WarningAreaCircle& area, Vec3 point) {
  const Vec3 way = Flat(area.Owner()->ToLocal(point));
  return glm::length(way) < area.radius && glm::degrees(std::abs(std::atan2(way.x, way.z))) <= area.halfSideAngles;
}

// Its object is scaled to the lane's size, and lies at the middle of the near edge.
bool Covers(const WarningAreaSqr& area, Vec3 point) {
  const Vec3 way = area.Owner()->ToLocal(point) * area.Owner()->LocalScale();
  return std::abs(way.x) < area.width / 2 && way.z > 0 && way.z < area.height;
}

template <class Area>
bool IsMarkedBy(Vec3 point) {
  return std::ranges::any_of(engine::FindAll<Area>(), [&](const Ref<Area>& area) { return Covers(*area, point); });
}

// The nearest place outside all marked areas that no wall keeps from him; his own if there is none.
Vec3 Refuge() {
  const Vec3 hero = PlaceOfHero();
  for (float distance = 1.5f; distance <= 9; distance += 1.5f) {
    for (float degrees = 0; degrees < 360; degrees += 45) {
      const Vec3 place = hero + Turned({0, 0, distance}, degrees);
      if (!IsMarked(place) && engine::Paths::IsFree(hero, place)) return place;
    }
  }
  return hero;
}

class Fighter {
 public:
  Fighter(Player& player, const Manner& manner) : player_(player), manner_(manner) {}

  void Run() {
    const double deadline = engine::Time::UnscaledNow() + kLongestFight;
    while (IsFighting() && engine::Time::UnscaledNow() < deadline) Act();
    EXPECT_FALSE(IsFighting()) << "the fight takes too long";
  }

 private:
  void Act() {
    if (MustFlee()) return RunTo(Refuge());
    if (HasEnemies()) return PressNext();
    RunOn();
  }

  bool MustFlee() {
    if (!IsMarked(PlaceOfHero())) {
      markedSince_.reset();
      return false;
    }
    if (!markedSince_) {
      markedSince_ = engine::Time::Now();
      heeds_ = std::bernoulli_distribution(manner_.heeds)(chance_);
    }
    return heeds_ && engine::Time::Now() >= *markedSince_ + manner_.hesitates;
  }

  void RunOn() {
    const Ref<SceneObject> zone = NextZone();
    const engine::PathPtr way = zone ? engine::Paths::Request(PlaceOfHero(), zone->Position(), {}) : nullptr;
    player_.Wait(0.2f);
    if (way && way->corners.size() > 1) RunTo(way->corners[1]);
  }

  static bool HasEnemies() {
    return std::ranges::any_of(EntityPool::GetInstance().GetAllEnemies(),
                               [](const auto& enemy) { return enemy && !enemy->isDead(); });
  }

  static Ref<SceneObject> NextZone() {
    for (int zone = 0; zone < kMostZones; ++zone) {
      if (const auto trigger = engine::Find(Mirel::NameUtil::CombineDefaultTriggerName(0, zone))) return trigger;
    }
    return {};
  }

  void RunTo(Vec3 place) {
    const auto camera = engine::Camera::Main();
    if (!camera) return player_.Wait(0.2f);  // a cut-in has its own
    const Vec2 way = camera->WorldToScreen(place) - camera->WorldToScreen(PlaceOfHero());
    player_.FingerDown(kStick);
    player_.FingerMove(kStick + way * (kPush / std::max(1.0f, glm::length(way))));
    player_.Wait(0.4f);
    player_.FingerUp(kStick);
  }

  void PressNext() {
    if (const Ref<SceneObject> button = OnScreen::FindControl(kButtons[turn_++ % std::size(kButtons)])) {
      const Vec2 point = OnScreen::TapPointOf(button);
      player_.FingerDown(point);
      // A short push casts a servant's skill where it is aimed by itself; a mere tap would only take up the weapon.
      for (const float push : kPushes) player_.FingerMove(point + Vec2(0, push));
      player_.FingerUp(point + Vec2(0, kPushes[1]));
    }
    player_.Wait(0.2f);
  }

  static constexpr const char* kButtons[] = {"btnAtk", "btnAtk", "btnSkill_0", "btnAtk", "btnAtk", "btnSkill_1"};
  static constexpr float kPushes[] = {15, 22};  // pixels: the second one selects, and is too short to steer
  static constexpr int kMostZones = 8;
  static constexpr Vec2 kStick{260, 200};  // where the left thumb rests
  static constexpr float kPush = 90;       // pixels

  Player& player_;
  const Manner manner_;
  std::minstd_rand chance_;  // of his own, so that his choices do not change the battle's dice
  std::optional<double> markedSince_;
  bool heeds_ = false;
  int turn_ = 0;
};

void LeaveResultBy(Player& player, const char* button) {
  player.WaitFor("Tap to go on", 20);
  player.Tap("Tap to go on");
  player.WaitFor(button);
  player.Tap(button);
}

}  // namespace

bool IsMarked(Vec3 place) { return IsMarkedBy<WarningAreaCircle>(place) || IsMarkedBy<WarningAreaSqr>(place); }
bool IsAnyMarked() {
  return !engine::FindAll<WarningAreaCircle>().empty() || !engine::FindAll<WarningAreaSqr>().empty();
}

void OpenMap(Player& player) {
  player.Tap("Adventure");
  player.WaitFor(kLevel);
}

void OpenLevel(Player& player) { player.Tap(kLevel); }
void OpenTeam(Player& player) { player.Tap("Choose team"); }

void Pick(Player& player, std::initializer_list<const char*> servants) {
  player.Tap("team/servant1");
  for (const char* name : servants) player.Tap(name);
  player.Tap("Continue");
}

void PickTeam(Player& player) {
  const bool isPicked = player.Sees(kFight);  // the team of the last battle stands there still
  if (!isPicked) Pick(player, {"Ember", "Lumi"});
}

void StartFight(Player& player) {
  player.Tap(kFight);
  AwaitFight(player);
}

void EnterBattle(Player& player) {
  for (auto step : {&OpenMap, &OpenLevel, &OpenTeam, &PickTeam, &StartFight}) step(player);
}

void Fight(Player& player, const Manner& manner) { Fighter(player, manner).Run(); }
void StandStill(Player& player) {
  player.WaitUntil([] { return !IsFighting(); }, "the end of the fight", kLongestFight);
}

void Quit(Player& player) {
  player.Tap("UIBattleTime/pause");
  player.Tap("Leave");
  player.Tap("btnYes");
}

void LeaveResult(Player& player) { LeaveResultBy(player, "Continue"); }

void FightAgain(Player& player) {
  LeaveResultBy(player, "Fight again");
  AwaitFight(player);
}

void GoHome(Player& player) {
  player.WaitFor(kLevel, 20);
  player.Tap("home");
  player.WaitFor("Adventure");
}

}  // namespace Tolvane::Road
