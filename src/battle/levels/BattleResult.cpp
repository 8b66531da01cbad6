#include "battle/levels/BattleResult.h"

#include "core/UtilLog.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"

namespace Tolvane {

void BattleResult::Parse(const levelmod::BattleResult* result) {
  isAssignedValue = result != nullptr;
  if (!result) return UtilLog::LogError("战斗结果为 NULL，");

  lootList.PlayerExpInc = result->addedexp();
  RoleStamina = result->stamina();
  try {
    lootList.Parse(result->lootresult());
    weaponSpecifiedLootList.Parse(result->specifiedloot());
    for (const lootmod::LootObject& loot : result->randomloot()) weaponRandomLootList.push_back(loot.id());
    if (!result->has_oneofrandom()) return;
    currentRandomLootID = result->oneofrandom().id();
    UserReceiveRandomItem.push_back(currentRandomLootID);
  } catch (const std::out_of_range& error) {
    std::string loots;
    for (const lootmod::LootObject& loot : result->lootresult())
      loots += fmt::format("{} {} {} ", loot.type(), loot.value(), loot.num());
    UtilLog::Log("处理掉落转换异常:{}", loots);
    UtilLog::Log("处理掉落转换异常:{}", error.what());
  }
}

void BattleResult::ParseForExpeditionAndAP(const lootmod::LootResult* lootResult) {
  isAssignedValue = false;
  if (!lootResult) return UtilLog::LogError("战斗结果为 NULL，");
  lootList.Parse(lootResult->lootobjects());
  isAssignedValue = true;
}

void BattleResult::AddRMBForChallenge(int diamond) {
  lootList.RmbInc += diamond;
  isAssignedValue = true;
}

}  // namespace Tolvane
