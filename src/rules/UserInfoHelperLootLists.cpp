// What the reward screens show.
#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GMath.h"
#include "core/GlobalEnum.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/LootList.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "proto/loot_info.pb.h"
#include "rules/Duplicates.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using ResType = GlobalEnum::ResType;
using Ids = std::vector<int64_t>;

DrawResultData Entry(ResType kind, int64_t id, int64_t value = 0, int num = 0) {
  return {.LootType = static_cast<int>(kind), .LootID = id, .Value = value, .Num = num};
}

// Tells first ones from duplicates: the player has one of those, or it came earlier in the same reward.
class Judge {
 public:
  Judge(const Ids& weapons, Ids& seenServants, Ids& seenWeapons, Ids& seenFashions)
      : duplicates_(weapons), seenServants_(seenServants), seenWeapons_(seenWeapons), seenFashions_(seenFashions) {}

  bool Servant(DrawResultData& entry) {  // false: there is no such servant
    const ObservableSingleServant* sv =
        UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(entry.LootID);
    if (!sv) {
      UtilLog::LogError("sv is null:{}", entry.LootID);
      return false;
    }
    entry.isFirstGet = IsFirst(sv->IsExist(), entry.LootID, seenServants_);
    const auto pieces = entry.isFirstGet ? std::nullopt : duplicates_.TakeServant(entry.LootID);
    if (pieces) entry.Pieces = {*pieces};
    return true;
  }

  void Weapon(DrawResultData& entry) {
    const TypeCsvServantWeapon* row = ManagerCsv::GetInstance().GetServantWeapon(entry.LootID);
    const ServantCore& servants = UserInfo::GetInstance().GetServantInfo();
    const ObservableSingleServant* sv = row ? servants.GetObservableServantsByID(row->servant_id) : nullptr;
    const ObservableServantWeapon* weapon =
        sv && sv->IsExist() ? servants.GetObservableServantWeaponByID(row->servant_id, entry.LootID) : nullptr;
    entry.isFirstGet = IsFirst(weapon && weapon->IsUnLock(), entry.LootID, seenWeapons_);
    if (entry.isFirstGet || !row) return;
    const auto pieces = Duplicates::OfWeapon(*row);
    entry.Pieces.assign(pieces.begin(), pieces.end());
  }

  void Fashion(DrawResultData& entry) {
    const bool owned = UserInfo::GetInstance().GetPlayer().GetFashionByID(entry.LootID) != nullptr;
    entry.isFirstGet = IsFirst(owned, entry.LootID, seenFashions_);
    const auto pieces = entry.isFirstGet ? std::nullopt : Duplicates::OfFashion(entry.LootID);
    if (pieces) entry.Pieces = {*pieces};
  }

 private:
  static bool IsFirst(bool owned, int64_t id, Ids& seen) {
    const bool isFirst = !owned && std::ranges::count(seen, id) == 0;
    seen.push_back(id);
    return isFirst;
  }

  Duplicates duplicates_;
  Ids &seenServants_, &seenWeapons_, &seenFashions_;
};

// Everything that can be no duplicate.
void AddPlainEntries(const LootList& lootList, bool needShowStamina, std::vector<DrawResultData>& DrawLoot) {
  const auto amount = [&](ResType kind, int64_t value) {
    if (value > 0) DrawLoot.push_back(Entry(kind, 0, GMath::Sum(0, value)));
  };
  const auto ids = [&](ResType kind, const Ids& list) {
    for (int64_t id : list) DrawLoot.push_back(Entry(kind, id));
  };
  amount(ResType::Gold, lootList.GoldInc);
  amount(ResType::Guild, lootList.LootGuildInc);
  amount(ResType::Csc, lootList.CscInc);
  amount(ResType::VC_Red, lootList.RedInc);
  amount(ResType::VC_Yellow, lootList.YellowInc);
  amount(ResType::VC_Blue, lootList.BlueInc);
  amount(ResType::VC_Green, lootList.GreenInc);
  amount(ResType::VipExp, lootList.VipExp);
  amount(ResType::VipPoint, lootList.VipPoint);
  amount(ResType::DrawCurrency, lootList.DrawCurrencyInc);
  for (const auto& [servant, favour] : lootList.FavInc)
    DrawLoot.push_back(Entry(ResType::ServantFavor, servant, favour));
  amount(ResType::StoryCurrency, lootList.StoryInc);
  amount(ResType::ActivityStoryCurrency, lootList.ActivityStoryInc);
  amount(ResType::GuildVitality, lootList.LootGuildvitalityInc);
  ids(ResType::Avatar, lootList.LootHeadList);
  ids(ResType::AvatarFrame, lootList.LootHeadFrameList);
  ids(ResType::MonthCard, lootList.LootMonthCardList);
  if (!lootList.LootMonthCardList.empty()) UtilLog::LogError("待增加月卡掉落");
  ids(ResType::CharacterGesture, lootList.LootCharactorGestureList);
  ids(ResType::ServantDisplayGesture, lootList.LootSvDisplayGestureList);
  for (const auto& [servant, serial] : lootList.LootServantImageList)
    DrawLoot.push_back(Entry(ResType::ServantStandPaint, servant, serial));
  for (const auto& [weapon, serial] : lootList.LootSvWeaponFashionList)
    DrawLoot.push_back(Entry(ResType::ServantWeaponFashion, weapon, serial));
  ids(ResType::Title, lootList.LootTitleList);
  amount(ResType::Diamond, lootList.RmbInc);
  amount(ResType::RealDiamond, lootList.RealRmbInc);
  amount(ResType::ActivityStamina, lootList.LootActivityStaminaInc);
  amount(ResType::RoleExp, lootList.PlayerExpInc);
  if (lootList.ServantExpInc > 0) UtilLog::LogError("不应该出现英灵经验掉落");
  if (needShowStamina) amount(ResType::Stamina, lootList.LootStaminaInc);
}

}  // namespace

// A reward by kinds. What duplicates turn into is also counted among the items.
void UserInfoHelper::LootToDrawResultData(const LootList& lootList, std::vector<DrawResultData>& DrawLoot,
                                          std::vector<DrawResultData>& ExtraWeapon, Ids& currentSvLoots,
                                          Ids& currentWpLoots, Ids& currentFashionLoots, bool needShowStamina) {
  Judge judge(lootList.LootSvWeaponDict, currentSvLoots, currentWpLoots, currentFashionLoots);
  OrderedMap<int64_t, int> items;
  const auto countPieces = [&](const DrawResultData& entry) {
    for (const auto& [id, count] : entry.Pieces) {
      if (id != 0) items[id] = GMath::Sum(items[id], count);
    }
  };

  for (int64_t id : lootList.LootFashionList) {
    DrawResultData entry = Entry(ResType::Fashion, id);
    judge.Fashion(entry);
    countPieces(entry);
    if (entry.isFirstGet) DrawLoot.push_back(entry);
  }
  for (int64_t id : lootList.LootSvCardIDList) {
    DrawResultData entry = Entry(ResType::Servant, id);
    if (!judge.Servant(entry)) continue;
    countPieces(entry);
    DrawLoot.push_back(entry);
  }
  for (int64_t id : lootList.LootSvWeaponDict) {
    DrawResultData entry = Entry(ResType::Weapon, id);
    judge.Weapon(entry);
    countPieces(entry);
    ExtraWeapon.push_back(entry);
  }
  for (const auto& [id, count] : lootList.LootItemsDict) items[id] = GMath::Sum(items[id], count);
  for (const auto& [id, count] : items) DrawLoot.push_back(Entry(ResType::Item, id, 0, count));
  for (const auto& [id, count] : lootList.LootSvEquipDict) DrawLoot.push_back(Entry(ResType::Equip, id, 0, count));
  AddPlainEntries(lootList, needShowStamina, DrawLoot);
}

// A draw, loot by loot. The stones that come with a duplicate weapon are part of it.

namespace {

bool IsKnifeStone(const lootmod::LootObject& loot) {
  if (loot.type() != static_cast<int>(ResType::Item)) return false;
  const TypeCsvItem* row = ManagerCsv::GetInstance().GetItem(loot.id());
  return row && row->item_sub_type == static_cast<int>(GlobalEnum::ResConsumableItemType::SPWeaponExp);
}

DrawResultData EntryOf(const lootmod::LootObject& loot) {
  return Entry(static_cast<ResType>(loot.type()), loot.id(), loot.value(), GMath::Sum(0, loot.num()));
}

bool TakeStones(std::vector<lootmod::LootObject>& stones, int64_t weapon) {
  const TypeCsvServantWeapon* row = ManagerCsv::GetInstance().GetServantWeapon(weapon);
  auto found = std::ranges::find_if(stones, [&](const lootmod::LootObject& stone) {
    return row && stone.id() == row->knife_stone_id && stone.num() == row->knife_stone_num;
  });
  if (found == stones.end()) return false;
  stones.erase(found);
  return true;
}

}  // namespace

void UserInfoHelper::DrawtListToDrawResultData(LootObjects& loots, std::vector<DrawResultData>& DrawLoot,
                                               std::vector<DrawResultData>& ExtraWeapon, Ids& currentSvLoots,
                                               Ids& currentWpLoots, Ids& currentFashionLoots) {
  std::vector<lootmod::LootObject> stones;
  std::ranges::copy_if(loots, std::back_inserter(stones), IsKnifeStone);
  loots.erase(std::remove_if(loots.begin(), loots.end(), IsKnifeStone), loots.end());
  Ids weapons;
  for (const lootmod::LootObject& loot : loots) {
    if (loot.type() == static_cast<int>(ResType::Weapon)) weapons.push_back(loot.id());
  }

  Judge judge(weapons, currentSvLoots, currentWpLoots, currentFashionLoots);
  for (const lootmod::LootObject& loot : loots) {
    DrawResultData entry = EntryOf(loot);
    switch (static_cast<ResType>(loot.type())) {
      case ResType::Servant:
        if (!judge.Servant(entry)) continue;
        break;
      case ResType::Weapon:
        judge.Weapon(entry);
        entry.HaveKnifeStone = !entry.isFirstGet && TakeStones(stones, entry.LootID);
        ExtraWeapon.push_back(entry);
        continue;
      case ResType::Fashion:
        judge.Fashion(entry);
        break;
      case ResType::Rune:
        UtilLog::LogError("待增加Rune掉落处理");
        continue;
      default:
        break;
    }
    DrawLoot.push_back(entry);
  }
  for (const lootmod::LootObject& stone : stones) DrawLoot.push_back(EntryOf(stone));
}

// Scripts get both lists as the result: the entries, and those of weapons.

namespace {

using Lists = std::vector<std::vector<DrawResultData>>;

Lists EntriesOfLoot(const LootList& loot, bool needShowStamina) {
  Lists lists(2);
  Ids servants, weapons, fashions;
  UserInfoHelper::LootToDrawResultData(loot, lists[0], lists[1], servants, weapons, fashions, needShowStamina);
  return lists;
}

Lists EntriesOfDraw(LootObjects loots) {
  Lists lists(2);
  Ids servants, weapons, fashions;
  UserInfoHelper::DrawtListToDrawResultData(loots, lists[0], lists[1], servants, weapons, fashions);
  return lists;
}

}  // namespace

void UserInfoHelper::DescribeLoot(engine::TypeInfo<UserInfoHelper>& type) {
  STATICS(AddLoot);
  type.Static("LootToDrawResultData", &EntriesOfLoot).Static("DrawtListToDrawResultData", &EntriesOfDraw);
}

}  // namespace Tolvane::Mirel::Data::Entity
