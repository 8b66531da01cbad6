/*
 * Reports the cooldown between weapon changes and carries out the change itself. The total comes
 * from the constants table, while the time left and the change go through the hero's
 * BuildPowerAndSharp.
 */
#include "ui/hud/skills/UIBattleSkill.h"

#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "engine/base/Text.h"
#include "model/GameState.h"

namespace Tolvane {

float UIBattleSkill::CDWeaponTotal() {
  const TypeCsvConstant* row = GameTables().GetConstant("SWITCH_WEAPON_TIME");
  if (!row) return 1;
  // The cast makes the whole sum run in double; 500, 300 and 200 give 1 second, as does a missing
  // row.
  const double milliseconds = static_cast<double>(row->value2) + row->value3 + row->value4;
  return static_cast<float>(milliseconds / 1000);
}

float UIBattleSkill::CDWeapon() {
  return HeroEntity::instance ? HeroEntity::instance->GetBuildPowerAndSharp().changeWepaonCD : 0;
}

void UIBattleSkill::btnDurability(const std::vector<std::string>& args) {
  const auto& team = Mirel::Level::BattlePlayerSettingManager::GetInstance().GetCurrSvInfoList();
  // A missing argument and text that is no number both become -1, which the range check rejects.
  const int slot = args.empty() ? -1 : engine::Text::ToInt(args.front()).value_or(-1);
  if (!HeroEntity::instance || slot < 0 || slot >= std::ssize(team)) return;
  BuildPowerAndSharp& gauges = HeroEntity::instance->GetBuildPowerAndSharp();
  if (gauges.IsCanChangeWeapon() == BuildPowerAndSharp::kCanChange) gauges.ChangeWeapon(team[slot].svCardID);
}

}  // namespace Tolvane
