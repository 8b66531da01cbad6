#include "net/requests/CannedReplies.h"

#include "battle/levels/BattleResult.h"
#include "battle/levels/IPlayMode.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvItem.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/bag/LotteryLootData.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/RankData.h"
#include "model/progress/Progress.h"
#include "proto/Reading.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/shop.pb.h"
#include "rules/ItemContents.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Entity::LootObjects;
using ResType = GlobalEnum::ResType;

void Add(LootObjects& reward, const ItemContent& thing) {
  lootmod::LootObject& loot = *reward.Add();
  loot.set_type(thing.type);
  loot.set_id(thing.id);
  loot.set_value(thing.value);
  loot.set_num(thing.num);
}

// Currencies among them have replies or records of their own.
void AddLootOf(int64_t level, LootObjects& reward) {
  constexpr int kItems = 2, kEquips = 1;
  for (const LotteryLootData& loot : Entity::GameDataHelper::GetInstanceLoots(level)) {
    const bool isItem = loot.rawType == ResType::Item;
    if (isItem || loot.rawType == ResType::Equip)
      Add(reward, {static_cast<int>(loot.rawType), loot.rawID, 0, isItem ? kItems : kEquips});
  }
}

int StaminaAfter(int price) { return std::max(0, GMath::Difference(CurrentPlayer().Stamina(), price)); }

// Weapon material costs double once the day's wins are used up.
int PriceOfWin(const TypeCsvInstance& level, Playmode::IPlayMode& battle) {
  const bool isDear =
      battle.GetModeType() == Playmode::ModeType::weaponDaily &&
      CurrentUser().GetProgress().ObservableSetWeaoponTime() >= Constants::Number("WEAPON_PIECE_LOOT_NUM");
  return isDear ? 2 * level.instance_stamina_victory : level.instance_stamina_victory;
}

}  // namespace

// Battles

void CannedReplies::Complete(levelmod::BattleResult& reply, Playmode::IPlayMode& battle) {
  const TypeCsvInstance* level = NeededRow(&ManagerCsv::GetInstance, battle.GetInstanceID());
  const bool isWon = level && battle.GetBattleResult().Pass;
  const int price = isWon ? PriceOfWin(*level, battle) : 0;
  reply.set_stamina(StaminaAfter(price));
  reply.set_addedexp(price);
  if (isWon && !reply.has_oneofrandom()) AddLootOf(level->ID, *reply.mutable_lootresult());
}

void CannedReplies::Complete(lootmod::LootResult& reply, int64_t level) {
  AddLootOf(level, *reply.mutable_lootobjects());
}

void CannedReplies::Complete(levelmod::SweepResult& reply, int64_t level, int times) {
  const TypeCsvInstance* row = NeededRow(&ManagerCsv::GetInstance, level);
  if (!row) return;
  lootmod::LootResult battle = proto::At(reply.lootresult(), 0);
  Complete(battle, level);
  reply.clear_lootresult();
  for (int i = 0; i < times; ++i) *reply.add_lootresult() = battle;
  const int price = times * (row->instance_stamina_enter + row->instance_stamina_victory);
  reply.set_stamina(StaminaAfter(price));
  reply.set_exp(price);
}

void CannedReplies::CountExpeditionWin() {
  constexpr int kRanking = 1, kScore = 600;
  const auto ranking = CurrentUser().GetExpedition().GetRankDataByType(kRanking);
  if (ranking) ranking->Reach(ranking->Data + kScore, CurrentPlayer().RoleID());
}

// Purchases

void CannedReplies::Complete(shopmod::BuyResult& reply, int64_t goods, int count) {
  const TypeCsvGoods* row = NeededRow(&ManagerCsv::GetGoods, goods);
  if (!row) return;
  const bool isItem = row->type == static_cast<int>(ResType::Item);
  const TypeCsvItem* item = isItem ? GameTables().GetItem(row->goods_id) : nullptr;
  const bool isChest = item && item->item_sub_type == GlobalConstant::ITEM_SUB_TYPE_CHEST;
  const std::vector<ItemContent> contents =
      isChest ? ContentsOf(*item) : std::vector<ItemContent>{{row->type, row->goods_id, row->goods_value, 1}};
  for (int i = 0; i < count; ++i) {
    for (const ItemContent& each : contents) Add(*reply.mutable_loots(), each);
  }
}

}  // namespace Tolvane::Mirel::Data::NetIO
