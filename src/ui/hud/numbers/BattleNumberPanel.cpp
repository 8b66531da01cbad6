/*
 * Gathers the damage records of a single frame in the current panel.
 */
#include "ui/hud/numbers/BattleNumberPanel.h"

#include "core/UtilLog.h"

namespace Tolvane {

Ref<BattleNumberPanel> BattleNumberPanel::current;

void BattleNumberPanel::Show(const DamageInfo& damageInfo) {
  if (!current) return;
  if (!damageInfo.player) return UtilLog::Log("主角为null");
  if (damageInfo.target.Id() == 0) return UtilLog::LogError("受击方为null！");
  // The first record of a new frame throws out the older ones, so the queue holds one frame only.
  if (std::exchange(current->frame_, engine::Time::Frame()) != engine::Time::Frame()) current->queued_.clear();
  current->queued_.push_back(damageInfo);
}

}  // namespace Tolvane
