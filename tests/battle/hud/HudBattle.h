// The sample battle with its shipped HUD, for tests of what the HUD shows.
#pragma once

#include <gmock/gmock.h>

#include "battle/hud/BattleUI.h"
#include "battle/hud/bars/UIBattleHpEnemy.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "config/ManagerOfflineIO.h"
#include "engine/files/Files.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "support/SampleBattle.h"

namespace Tolvane {

class HudBattle : public testing::Test, protected SampleBattle {
 protected:
  void StartOn(const std::string& levelFile);  // one of the shipped replies

  // Starts the zone's fight, and returns the monster once it has its bar. The hero leaves that wave alone.
  Ref<unit::MonsterEntity> Meet(const std::string& name, int zoneIdx = 0);
  static Ref<UIBattleHpEnemy> BarOf(Ref<Entity> unit);
  static void SetHPRate(Ref<Entity> unit, float rate);

  template <class T = engine::Sprite>
  static Ref<T> Part(Ref<engine::Component> window, std::string_view path) {
    return window->Owner()->FindChild(path)->Get<T>();
  }
  static bool IsActive(Ref<engine::Component> window, std::string_view path) {
    return window->Owner()->FindChild(path)->ActiveSelf();
  }
  static std::string TextOf(Ref<engine::Component> window, std::string_view path) {
    return Part<engine::Label>(window, path)->Text();
  }
};

inline void HudBattle::StartOn(const std::string& levelFile) {
  UseLevel(*engine::Files::Read(ManagerOfflineIO::url() + "/" + levelFile));
  Start();
}

inline Ref<unit::MonsterEntity> HudBattle::Meet(const std::string& name, int zoneIdx) {
  EnterZone(zoneIdx);
  EXPECT_TRUE(StepUntil([&] { return BarOf(Find(name)) && !BattleUI::Screen()->isHide(); })) << name;
  for (const auto& enemy : Enemies()) enemy->ExecAbleSelect(false);
  HeroEntity::instance->ClearTarget();
  Steps(2);
  return Find(name);
}

inline Ref<UIBattleHpEnemy> HudBattle::BarOf(Ref<Entity> unit) {
  std::vector<Ref<UIBattleHpEnemy>> bars = GUtilUISuper::getUIs<UIBattleHpEnemy>();
  bars.push_back(GUtilUISuper::getUI<UIBattleHpBoss>());
  const auto found = std::ranges::find_if(bars, [&](const auto& bar) { return unit && bar && bar->entity() == unit; });
  return found == bars.end() ? nullptr : *found;
}

inline void HudBattle::SetHPRate(Ref<Entity> unit, float rate) {
  unit->SetHP(std::lround(unit->GetProperty()->BHP.GetValue() * rate));
}

}  // namespace Tolvane
