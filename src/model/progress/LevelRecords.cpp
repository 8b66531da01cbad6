#include "model/progress/LevelRecords.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceMobList.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvMob.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "model/GameState.h"
#include "proto/loot_info.pb.h"

namespace Tolvane {
namespace {

using ResType = GlobalEnum::ResType;

constexpr int kMobColumns = 5;
constexpr int kItemColumns = 6;
constexpr int kEquipColumns = 3;

int AttemptLimit(const TypeCsvInstance& level) {
  if (!LevelTypes::IsDaily(level.instance_type)) return level.instance_enter_limit;
  const TypeCsvInstanceSet* chapter = GameTables().GetInstanceSet(level.instance_set_attached);
  return chapter ? chapter->instance_set_enter_limit : 0;
}

std::vector<Enemy> EnemiesOf(int64_t level) {
  std::vector<Enemy> enemies;
  const TypeCsvInstanceMobList* list = GameTables().GetInstanceMobList(level);
  for (int i = 1; list && i <= kMobColumns; ++i) {
    if (list->mob(i) == 0) continue;
    const TypeCsvMob* mob = GameTables().GetMob(list->mob(i));
    enemies.emplace_back(list->mob(i), mob ? mob->icon : "", list->mob_type(i));
  }
  return enemies;
}

std::vector<Loot> LootsOf(const TypeCsvInstance& level) {
  std::vector<Loot> loots;
  for (int i = 1; i <= kItemColumns; ++i) {
    if (const int64_t id = level.instance_loot_item(i)) loots.emplace_back(id, ResType::Item);
  }
  for (int i = 1; i <= kEquipColumns; ++i) {
    if (const int64_t id = level.instance_loot_equip(i)) loots.emplace_back(id, ResType::Equip);
  }
  return loots;
}

}  // namespace

SweepArgu::SweepArgu(int64_t chapter, int64_t level, int count)
    : SetID_(std::to_string(chapter)), InstanceID_(std::to_string(level)), Count_(std::to_string(count)) {}

Enemy::Enemy(int64_t mobID, std::string icon, int type)
    : enemyID_(std::to_string(mobID)), icon_(std::move(icon)), type_(type) {}

Rule5Argu::Rule5Argu(int roundType)
    : Rule5Argu(roundType == 3 || roundType == 4 ? 2 : 1, roundType == 2 || roundType == 4) {}

int Rule5Argu::RoundType() const {
  if (difficult_ != 1 && difficult_ != 2) return -1;
  return 2 * difficult_ - (isspecial_ ? 0 : 1);
}

Loot::Loot(int64_t id, ResType type) {
  if (id == 0 || (type != ResType::Item && type != ResType::Equip)) return;
  lootID_ = std::to_string(id);
  lootType_ = static_cast<int>(type);
  if (type == ResType::Item)
    ReadItem(id);
  else
    ReadEquip(id);
}

void Loot::ReadItem(int64_t id) {
  const TypeCsvItem* item = GameTables().GetItem(id);
  if (!item) return;
  ItemSubType_ = item->item_type;
  if (const TypeCsvItemClient* look = GameTables().GetItemClient(item->item_client_id)) {
    itemIcon_ = look->item_icon;
    itemQuality_ = look->item_quality;
  }
}

void Loot::ReadEquip(int64_t id) {
  const TypeCsvServantEquip* equip = GameTables().GetServantEquip(id);
  if (!equip) return;
  if (const TypeCsvServantEquipClient* look = GameTables().GetServantEquipClient(equip->client_id)) {
    itemIcon_ = look->icon;
    itemQuality_ = look->quality;
  }
}

LootInfo::LootInfo(const lootmod::LootObject& lootObject)
    : Num_(lootObject.num()), Loot_(lootObject.value(), static_cast<ResType>(lootObject.type())) {}

CurrentLevelDetailInfo::CurrentLevelDetailInfo(int64_t levelId) {
  const TypeCsvInstance* level = levelId == 0 ? nullptr : GameTables().GetInstance(levelId);
  if (!level) return;
  LevelName_ = GameTables().GetName(level->instance_name);
  LevelDescription_ = GameTables().GetName(level->instance_desc);
  stamina_ = level->instance_stamina_enter;
  BattleCountMax_ = AttemptLimit(*level);
  Enemys = EnemiesOf(levelId);
  Loots = LootsOf(*level);
}

}  // namespace Tolvane
