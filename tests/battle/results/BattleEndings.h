// Short ways for the player to the end of a battle.
#pragma once

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/levels/modes/DailyModes.h"
#include "battle/levels/modes/StoryModes.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "support/Player.h"
#include "support/SampleBattle.h"

namespace Tolvane::BattleEndings {

using Mirel::Playmode::PlayModeMngr;
using Mirel::Playmode::PlayModeState;

inline bool IsIn(PlayModeState state) { return PlayModeMngr::CurrentMode()->GetState() == state; }

inline void AwaitCombat(Player& player) {
  player.WaitUntil([] { return IsIn(PlayModeState::CoreCombat); }, "core combat", 20);
}

inline void Enter(Player& player, Mirel::Playmode::IPlayMode& mode) {
  mode.OnShowDetailBegin();
  mode.OnSelectCardBegin();
  mode.SelectCards(std::array<int64_t, 2>{1001, 1002}, {});
  mode.OnTryStartBegin();
  AwaitCombat(player);
}

inline void Start(Player& player) { Enter(player, PlayModeMngr::GetInstance().GetNewStoryLine(SampleBattle::kLevel)); }

// Puts the hero into each zone in turn and fells whatever appears.
inline void Win(Player& player) {
  auto& field = Mirel::Level::BattleFieldManager::GetInstance();
  for (int zoneIdx = 0; zoneIdx < std::ssize(field.GetZonePool().at(0)); ++zoneIdx) {
    const auto zone = field.FindZone(0, zoneIdx);
    // A zone whose foes stand there from the start has no trigger any more.
    if (const auto trigger = engine::Find(Mirel::NameUtil::CombineDefaultTriggerName(0, zoneIdx)))
      HeroEntity::instance->Owner()->SetPosition(trigger->Position());
    player.WaitUntil([&] { return zone->IsInBattler(); }, "the zone's fight");
    const auto isCleared = [&] {
      for (const auto& enemy : EntityPool::GetInstance().GetAllEnemies()) {
        if (enemy && !enemy->isDead()) enemy->ExecKillMe();
      }
      return !zone->IsInBattler();
    };
    player.WaitUntil(isCleared, "a cleared zone", 30);
  }
  player.WaitFor("Tap to go on", 20);
}

inline void WinWeaponMaterial(Player& player) {
  constexpr int64_t kMaterialLevel = 50401;
  Enter(player, PlayModeMngr::GetInstance().GetNewWeaponDaily(kMaterialLevel));
  Win(player);
  player.Tap("Tap to go on");
  player.WaitFor("Continue");
}

inline void Lose(Player& player) {
  player.Wait(1.5f);
  HeroEntity::instance->ExecKillMe();
  player.WaitFor("Tap to go on", 20);
}

inline void AwaitLobby(Player& player) {
  player.WaitUntil([] { return !PlayModeMngr::IsPlayModeInCoreCombat(); }, "the lobby", 20);
}

}  // namespace Tolvane::BattleEndings
