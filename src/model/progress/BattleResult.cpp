#include "model/progress/BattleResult.h"

#include "core/UtilLog.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"

namespace Tolvane {
namespace {

using Mirel::Data::Entity::LootList;
using Mirel::Data::Entity::LootObjects;

// An entry that cannot be read must not cost the player the others.
void AddReadable(LootList& list, const LootObjects& entries) {
  for (const lootmod::LootObject& loot : entries) {
    LootObjects single;
    *single.Add() = loot;
    try {
      list.Parse(single);
    } catch (const std::out_of_range& error) {
      UtilLog::Log("处理掉落转换异常:{} {} {} ", loot.type(), loot.value(), loot.num());
      UtilLog::Log("处理掉落转换异常:{}", error.what());
    }
  }
}

}  // namespace

void BattleResult::Parse(const levelmod::BattleResult* result) {
  isAssignedValue = result != nullptr;
  if (!result) return UtilLog::LogError("战斗结果为 NULL，");

  lootList.PlayerExpInc = result->addedexp();
  RoleStamina = result->stamina();
  AddReadable(lootList, result->lootresult());
  AddReadable(weaponSpecifiedLootList, result->specifiedloot());
  for (const lootmod::LootObject& loot : result->randomloot()) weaponRandomLootList.push_back(loot.id());
  if (!result->has_oneofrandom()) return;
  currentRandomLootID = result->oneofrandom().id();
  UserReceiveRandomItem.push_back(currentRandomLootID);
}

void BattleResult::ParseForExpeditionAndAP(const lootmod::LootResult* lootResult) {
  isAssignedValue = false;
  if (!lootResult) return UtilLog::LogError("战斗结果为 NULL，");
  AddReadable(lootList, lootResult->lootobjects());
  isAssignedValue = true;
}

void BattleResult::AddRMBForChallenge(int diamond) {
  lootList.RmbInc += diamond;
  isAssignedValue = true;
}

}  // namespace Tolvane
