// Rewards that no reply spells out.
#include "config/NeededRow.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvSpecialService.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "core/GlobalEnum.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "proto/loot_info.pb.h"
#include "rules/ItemContents.h"
#include "rules/LootSteps.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using ResType = GlobalEnum::ResType;

lootmod::LootObject Loot(int type, int64_t id, int64_t value, int64_t num) {
  lootmod::LootObject loot;
  loot.set_type(type);
  loot.set_id(id);
  loot.set_value(value);
  loot.set_num(num);
  return loot;
}

// The way that it takes when a reply brings it.
void Grant(int type, int64_t id, int64_t value, int num) {
  LootObjects loots;
  *loots.Add() = Loot(type, id, value, num);
  LootList list;
  list.Parse(loots);
  UserInfoHelper::AddLoot(list);
}

}  // namespace

// Goods

namespace {

void AddWeapon(int64_t id) {
  UtilLog::LogError("人民币商店掉落英灵武器");
  const TypeCsvServantWeapon* weapon = NeededRow(&ManagerCsv::GetServantWeapon, id);
  if (!weapon) return;
  LootList loot;
  loot.LootSvCardIDList = {weapon->servant_id};  // who comes with it
  loot.LootSvWeaponDict = {id};
  UserInfoHelper::AddLoot(loot);
}

// Looks go by their id, or by their value as in replies.
void AddBought(const ItemContent& thing, int buy_num) {
  const auto& [type, id, value, num] = thing;
  const auto times = [buy_num](int number) { return GMath::Sum(0, int64_t{number} * buy_num); };
  switch (static_cast<ResType>(type)) {
    case ResType::Item:
    case ResType::Equip:
      return Grant(type, id, 0, times(num));
    case ResType::Weapon:
      return AddWeapon(id);
    case ResType::Gold:
    case ResType::VipPoint:
    case ResType::Diamond:
    case ResType::RealDiamond:
      return Grant(type, id, times(value), 0);
    case ResType::VipExp:
      return UserInfoHelper::AddVipExp(times(value));
    case ResType::MonthCard:
      return Grant(type, id, 0, 0);
    case ResType::Avatar:
    case ResType::AvatarFrame:
    case ResType::CharacterGesture:
    case ResType::ServantDisplayGesture:
    case ResType::Title:
      return Grant(type, 0, id != 0 ? id : value, 0);
    case ResType::ServantWeaponFashion:
      return Grant(type, id, value, 0);
    case ResType::ServantStandPaint:
      return LootSteps::UnlockServantImage(id, value);
    case ResType::ServantFashion:
      return;
    case ResType::Servant:
      return UtilLog::LogError("人民币商店不能直接给英灵");
    default:
      return UtilLog::LogError("shop wrong type");
  }
}

}  // namespace

void UserInfoHelper::AddShopGood(int type, int64_t goods_id, int goods_value, int goods_num, int buy_num) {
  UtilLog::Log("type:{}|goods_id{}|goods_value{}|goods_num{}|buy_num{}", type, goods_id, goods_value, goods_num,
               buy_num);
  for (const ItemContent& each : Unpacked({type, goods_id, goods_value, goods_num})) AddBought(each, buy_num);
}

// Chests of the bag

void UserInfoHelper::AddOpenChestLoot(int, int64_t id, int num, int64_t targetItem) {
  using Kind = GlobalConstant;
  const TypeCsvItem* chest = ManagerCsv::GetInstance().GetItem(id);
  const int type = chest ? chest->item_sub_type : 0;
  const bool givesItems =
      type == Kind::ITEM_SUB_TYPE_ITEM_CHEST || (type == Kind::ITEM_SUB_TYPE_CHOOSE_ITEM_CHEST && targetItem != 0);
  if (!givesItems && type != Kind::ITEM_SUB_TYPE_SV_FASHION_CHEST) return;
  LootObjects one;
  for (const ItemContent& each : ContentsOf(*chest, givesItems ? targetItem : 0)) {
    if (!givesItems)
      AddChestSVFashion(each.id, each.value);
    else
      *one.Add() = Loot(each.type, each.id, each.value, each.num);
  }
  LootList all;
  for (int i = 0; i < num; ++i) all.Parse(one);
  AddLoot(all);
}

// What quests and achievements give

void UserInfoHelper::AddAchieveReward(int64_t id) {
  const TypeCsvAchievement* row = NeededRow(&ManagerCsv::GetAchievement, id);
  for (int i = 1; row && i <= 5; ++i) {
    if (row->attachment_type(i) != 0)
      AddReward(id, row->attachment_type(i), row->attachment_id(i), row->attachment_value(i), row->attachment_num(i));
  }
}

void UserInfoHelper::AddReward(int64_t, int type, int64_t id, int value, int num) {
  switch (static_cast<ResType>(type)) {
    case ResType::VipExp:  // the side data bring it
      return UtilLog::LogError("不应该有vipex！！！！这里应该通过extrainfo同步 现在客户端不独立计算了");
    case ResType::MonthCard:
      return UtilLog::LogError("任务成就不掉落月卡");
    case ResType::ServantStandPaint:
      return LootSteps::UnlockServantImage(id, value);
    case ResType::Servant:
    case ResType::Weapon:
    case ResType::Fashion:
    case ResType::Rune:
    case ResType::Stamina:
    case ResType::RealDiamond:
      return;  // never given so
    default:
      return Grant(type, id, value, num);
  }
}

// Special services

LootObjects UserInfoHelper::GenerateLootObjectListBySpecialServiceID(int64_t id) {
  LootObjects loots;
  const TypeCsvSpecialService* row = NeededRow(&ManagerCsv::GetTypeCsvSpecialService, id);
  for (int i = 1; row && i <= 10; ++i) {
    *loots.Add() = Loot(row->result_type(i), row->result_id(i), row->result_value(i), row->result_num(i));
    if (row->result_type(i) != static_cast<int>(ResType::Weapon)) continue;
    const TypeCsvServantWeapon* weapon = ManagerCsv::GetInstance().GetServantWeapon(row->result_id(i));
    if (!weapon) throw std::runtime_error(fmt::format("Weapon id:{}", row->result_id(i)));
    *loots.Add() = Loot(static_cast<int>(ResType::Servant), weapon->servant_id, 0, 0);  // who comes with it
  }
  return loots;
}

void UserInfoHelper::DescribeGrants(engine::TypeInfo<UserInfoHelper>& type) {
  STATICS(AddShopGood, AddAchieveReward, GenerateLootObjectListBySpecialServiceID);
}

}  // namespace Tolvane::Mirel::Data::Entity
