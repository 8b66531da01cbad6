// Steps that bring a Player into the sample battle, for tests and tours of the HUD's controls.
#pragma once

#include <gmock/gmock.h>

#include "battle/hud/BattleUI.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/levels/modes/StoryModes.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/PausePool.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/SampleBattle.h"

namespace Tolvane::Played {

using Layout = MngrData::UIBattleSkillTypeEnum;
using State = Mirel::Playmode::PlayModeState;

// Their skills are aimed at a spot and along a lane.
constexpr int64_t kFox = 1001, kHeron = 1002;
constexpr int64_t kFoxWeapon = 2001, kHeronWeapon = 2201;

inline Mirel::Playmode::IPlayMode& Mode() { return *Mirel::Playmode::PlayModeMngr::CurrentMode(); }
inline BuildPowerAndSharp& Gauges() { return HeroEntity::instance->GetBuildPowerAndSharp(); }
inline Vec2 PointOf(std::string_view control) { return OnScreen::TapPointOf(OnScreen::FindControl(control)); }
inline void FillPower(int64_t servant) { Gauges().ChangeServantPower(servant, BuildPowerAndSharp::POWER_MAX); }

template <class T>
Ref<T> Shown(std::string_view path) {
  return OnScreen::Find(path).at(0)->Get<T>();
}

inline void AwaitState(Player& player, State state) {
  player.WaitUntil([&] { return Mode().GetState() == state; }, "the play mode's next state", 20);
}

inline void AwaitLobby(Player& player) {
  player.WaitUntil([] { return !Mirel::Playmode::PlayModeMngr::IsPlayModeInCoreCombat(); }, "the lobby", 30);
}

// From the lobby, until the start presentation.
inline void LoadBattle(Player& player, Layout layout = Layout::Line, std::vector<int64_t> team = {kFox, kHeron},
                       int64_t level = SampleBattle::kLevel) {
  MngrData::instance().SetUIBattleSkillType(layout);
  auto& mode = Mirel::Playmode::PlayModeMngr::GetInstance().GetNewStoryLine(level);
  mode.OnShowDetailBegin();
  mode.OnSelectCardBegin();
  mode.SelectCards(team, {});
  mode.OnTryStartBegin();
  player.WaitUntil([] { return engine::Find("GameBeginAni(Clone)") || engine::Find("GameBeginAni"); }, "the start", 20);
}

inline void StartBattle(Player& player, Layout layout = Layout::Line, std::vector<int64_t> team = {kFox, kHeron},
                        int64_t level = SampleBattle::kLevel) {
  LoadBattle(player, layout, std::move(team), level);
  AwaitState(player, State::CoreCombat);
}

// Does nothing in a zone that the hero has entered already: the first one begins around him.
inline void EnterZone(int zoneIdx) {
  const Ref<SceneObject> trigger = engine::Find(Mirel::NameUtil::CombineDefaultTriggerName(0, zoneIdx));
  if (trigger) HeroEntity::instance->Owner()->SetPosition(trigger->Position());
}

inline void KillEnemies() {
  for (const auto& enemy : EntityPool::GetInstance().GetAllEnemies()) {
    if (!enemy->isDead()) enemy->ExecKillMe();
  }
}

// The monsters of the first zone appear, and stand still.
inline void MeetEnemies(Player& player) {
  EnterZone(0);
  player.Wait(4);  // the first foes come after two seconds
  EntityPool::GetInstance().StopAllEntityAIs();
}

inline void ReachBoss(Player& player) {
  EnterZone(0);
  for (int second = 0; second < 9; ++second) {
    player.Wait(1);
    KillEnemies();
  }
  EnterZone(1);
}

inline void Win(Player& player) {
  ReachBoss(player);
  const auto killUntilWon = [] {
    KillEnemies();
    return Mode().GetState() == State::PostCombatWin;
  };
  player.WaitUntil(killUntilWon, "the victory", 30);
}

}  // namespace Tolvane::Played
