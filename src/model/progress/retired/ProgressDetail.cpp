#include "model/progress/retired/ProgressDetail.h"

#include "config/NeededRow.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceMobList.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvMob.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "core/UtilLog.h"

namespace Tolvane::Mirel::Data::Entity {

using Detail = SingleProgressDetail;

const Detail* ProgressDetail::GetProgressDetailByIndex(int i) const {
  return i >= 0 && i < GetLength() ? &progressDetailList[i] : nullptr;
}

// A chapter

namespace {

Detail::InstanceSet Copy(const TypeCsvInstanceSet& row) {
  return {.InstanceSetChineseName = row.instance_set_chinesename,
          .InstanceSetEnglishName = row.instance_set_englishname,
          .InstaceSetType = row.instance_set_type,
          .InstanceSetEnterLimit = row.instance_set_enter_limit,
          .FirstInstance = row.first_instance,
          .InstanceSetPrefab = row.instance_set_prefab};
}

Detail::Instance Copy(const TypeCsvInstance& row) {
  return {.ID = row.ID,
          .InstanceName = row.instance_name,
          .InstanceDesc = row.instance_desc,
          .InstanceIcon = row.instance_icon,
          .InstanceType = row.instance_type,
          .InstanceEnterLimit = row.instance_enter_limit,
          .InstanceStaminaVictory = row.instance_stamina_victory,
          .InstanceStaminaEnter = row.instance_stamina_enter,
          .InstanceLootEquip1 = row.instance_loot_equip1,
          .InstanceLootEquip2 = row.instance_loot_equip2,
          .InstanceLootEquip3 = row.instance_loot_equip3,
          .InstanceLootItem1 = row.instance_loot_item1,
          .InstanceLootItem2 = row.instance_loot_item2,
          .InstanceLootItem3 = row.instance_loot_item3,
          .InstanceLootItem4 = row.instance_loot_item4,
          .InstanceLootItem5 = row.instance_loot_item5,
          .InstanceLootItem6 = row.instance_loot_item6};
}

}  // namespace

Detail::SingleProgressDetail(const SingleProgress& reply) : chapter(reply.chapterData) {
  const TypeCsvInstanceSet* set = ManagerCsv::GetInstance().GetInstanceSet(chapter.ID);
  if (!set) return;
  instanceSet = Copy(*set);
  levelsList = reply.levelData;
  for (const Level& level : levelsList) {
    const TypeCsvInstance* row = NeededRow(&ManagerCsv::GetInstance, level.ID);
    instancesList.push_back(row ? Copy(*row) : Instance{.ID = level.ID});
    instancesExtList.emplace_back(instancesList.back());
  }
}

// A level

namespace {

Detail::Equip Copy(const TypeCsvServantEquip& row) {
  Detail::Equip equip{.ID = row.ID, .ClientID = row.client_id};
  for (int i = 0; i < 5; ++i) {
    equip.attributeType[i] = row.attribute_type(i + 1);
    equip.attributeValue[i] = row.attribute_value(i + 1);
    equip.compoundEquip[i] = row.compound_equip(i + 1);
  }
  return equip;
}

Detail::EquipClient Copy(const TypeCsvServantEquipClient& row) {
  return {.Name = row.name,
          .Description = row.description,
          .Icon = row.icon,
          .Quality = row.quality,
          .EquipGainInstance1 = row.equip_gain_instance1,
          .EquipGainInstance2 = row.equip_gain_instance2,
          .EquipGainInstance3 = row.equip_gain_instance3};
}

}  // namespace

// What the tables lack is left out.
Detail::InstanceExtension::InstanceExtension(const Instance& level) {
  const TypeCsvInstanceMobList* mobs = ManagerCsv::GetInstance().GetInstanceMobList(level.ID);
  if (!mobs) UtilLog::LogError("InstanceMobListTable is null : {}", level.ID);
  for (int i = 1; mobs && i <= 5; ++i) {
    const TypeCsvMob* mob = mobs->mob(i) != 0 ? NeededRow(&ManagerCsv::GetMob, mobs->mob(i)) : nullptr;
    if (mob) enemiesInfo.push_back({.enemyID = mob->ID, .icon = mob->icon, .enemyType = mobs->mob_type(i)});
  }
  for (int64_t id : {level.InstanceLootItem1, level.InstanceLootItem2, level.InstanceLootItem3, level.InstanceLootItem4,
                     level.InstanceLootItem5, level.InstanceLootItem6}) {
    const TypeCsvItem* item = id != 0 ? NeededRow(&ManagerCsv::GetItem, id) : nullptr;
    const TypeCsvItemClient* look = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
    if (!look) continue;
    itemsList.push_back({.ID = item->ID, .ItemClientID = item->item_client_id, .ItemType = item->item_type});
    itemClientsList.push_back({.ItemIcon = look->item_icon, .ItemQuality = look->item_quality});
  }
  for (int64_t id : {level.InstanceLootEquip1, level.InstanceLootEquip2, level.InstanceLootEquip3}) {
    const TypeCsvServantEquip* equip = id != 0 ? NeededRow(&ManagerCsv::GetServantEquip, id) : nullptr;
    const auto* look = equip ? NeededRow(&ManagerCsv::GetServantEquipClient, equip->client_id) : nullptr;
    if (!look) continue;
    equipsList.push_back(Copy(*equip));
    equipClientsList.push_back(Copy(*look));
  }
}

}  // namespace Tolvane::Mirel::Data::Entity
