// What battles, the expedition and purchases bring. It follows from the tables and from the player's records.
#include "battle/levels/BattleResult.h"
#include "battle/levels/PlayModeMngr.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvItem.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "engine/base/Text.h"
#include "engine/math/Math.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/bag/LotteryLootData.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/RankData.h"
#include "model/progress/Progress.h"
#include "net/NetMsgField.h"
#include "net/offline/OfflineBooks.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/ExpeditionRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/SettlementRequests.h"
#include "net/requests/ShopRequests.h"
#include "proto/csc.pb.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/shop.pb.h"
#include "rules/ItemContents.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Entity::LootObjects;
using Field = NetMsgField;
using ResType = GlobalEnum::ResType;

void Add(LootObjects& reward, const ItemContent& thing) {
  lootmod::LootObject& loot = *reward.Add();
  loot.set_type(thing.type);
  loot.set_id(thing.id);
  loot.set_value(thing.value);
  loot.set_num(thing.num);
}

// What the level's page lists. Currencies among it have replies or records of their own.
void AddLootOf(int64_t level, LootObjects& reward) {
  constexpr int kItems = 2, kEquips = 1;
  for (const LotteryLootData& loot : Entity::GameDataHelper::GetInstanceLoots(level)) {
    const bool isItem = loot.rawType == ResType::Item;
    if (isItem || loot.rawType == ResType::Equip)
      Add(reward, {static_cast<int>(loot.rawType), loot.rawID, 0, isItem ? kItems : kEquips});
  }
}

// Battles

int StaminaAfter(int price) { return std::max(0, GMath::Difference(CurrentPlayer().Stamina(), price)); }

// Weapon material costs double once the day's wins are used up.
int PriceOfWin(const TypeCsvInstance& level, const Playmode::IPlayMode& battle) {
  const bool isDear =
      battle.GetModeType() == Playmode::ModeType::weaponDaily &&
      CurrentUser().GetProgress().ObservableSetWeaoponTime() >= Constants::Number("WEAPON_PIECE_LOOT_NUM");
  return isDear ? 2 * level.instance_stamina_victory : level.instance_stamina_victory;
}

template <class Report>
void Settle(const Report&, levelmod::BattleResult& reply) {
  Playmode::IPlayMode* battle = Playmode::PlayModeMngr::CurrentMode();
  if (!battle || reply.ByteSizeLong() == 0) return;  // an empty reply settles nothing
  const TypeCsvInstance* level = NeededRow(&ManagerCsv::GetInstance, battle->GetInstanceID());
  const bool isWon = level && battle->GetBattleResult().Pass;
  const int price = isWon ? PriceOfWin(*level, *battle) : 0;
  reply.set_stamina(StaminaAfter(price));
  reply.set_addedexp(price);
  if (isWon && !reply.has_oneofrandom()) AddLootOf(level->ID, *reply.mutable_lootresult());
}

// The reply has one battle.
void Sweep(const LevelSweep& request, levelmod::SweepResult& reply) {
  const TypeCsvInstance* level = NeededRow(&ManagerCsv::GetInstance, Number(request, Field::instid));
  if (!level) return;
  const int times = static_cast<int>(Number(request, Field::count));
  lootmod::LootResult battle = proto::At(reply.lootresult(), 0);
  AddLootOf(level->ID, *battle.mutable_lootobjects());
  reply.clear_lootresult();
  for (int i = 0; i < times; ++i) *reply.add_lootresult() = battle;
  const int price = times * (level->instance_stamina_enter + level->instance_stamina_victory);
  reply.set_stamina(StaminaAfter(price));
  reply.set_exp(price);
}

// The expedition

Entity::Expedition& Walk() { return CurrentUser().GetExpedition(); }

// How the walk stands once the player has gone on by `steps` points.
void TellWalk(int hp, int steps, cscmod::CscInstance& state) {
  state.Clear();
  for (const Entity::ExpeditionNode& point : Walk().ExpeditionInfo()) {
    state.add_instanceids(static_cast<int64_t>(point.InstanceID));
    state.add_instancelevels(point.Level);
  }
  for (const Entity::ExpeditionServant& servant : Walk().ExpeditionServantInfo()) {
    state.add_servantcardids(servant.ServantCardID);
    state.add_servantenegys(static_cast<int>(servant.Energy));
  }
  const auto copy = [](const Entity::Expedition::Ids& ids, auto* list) { list->Assign(ids.begin(), ids.end()); };
  copy(Walk().ServantCardIDGroup, state.mutable_servantcardidgroup());
  copy(Walk().MercenaryCardIDGroup, state.mutable_mercenarycardidgroup());
  copy(Walk().FashionCardIDs, state.mutable_fashioncardids());
  state.set_curinstanceserial(Walk().Index() + steps);
  state.set_entercount(Walk().EnterCount());
  state.set_rolehp(hp);
}

void TellHp(const GetCSCRoleInfo&, cscmod::CscCombatInfo& reply) {
  if (Walk().Hp() > 0) reply.set_rolehp(Walk().Hp());
}

// A won level also moves the player up in the ranking.
void EndLevel(const CSCNormalCommit& request, cscmod::CscCommit& reply) {
  constexpr int kRanking = 1, kScore = 600;
  if (reply.ByteSizeLong() == 0) return;  // an empty reply settles nothing
  const std::vector<std::string> servants = engine::Text::Split(Argument(request, Field::svcardids), "|"),
                                 energies = engine::Text::Split(Argument(request, Field::energys), "|");
  for (size_t i = 0; i < std::min(servants.size(), energies.size()); ++i) {
    if (const auto id = engine::Text::ToInt64(servants[i]))
      Walk().UpdateExpeditionServantInfo({*id, engine::Text::ToInt64(energies[i]).value_or(0)});
  }
  const int64_t outfit = Number(request, Field::fashioncardid);
  if (std::ranges::count(Walk().FashionCardIDs, outfit) == 0) Walk().FashionCardIDs.push_back(outfit);

  const int hp = engine::Truncate(engine::Text::ToFloat(Argument(request, Field::hp)).value_or(0));
  const bool isWon = Argument(request, Field::state) == "1";
  TellWalk(hp, isWon ? 1 : 0, *reply.mutable_cscinstance());
  if (!isWon) return;
  AddLootOf(Number(request, Field::levelid), *reply.mutable_cscloot()->mutable_lootobjects());
  const auto ranking = Walk().GetRankDataByType(kRanking);
  if (ranking) ranking->Reach(ranking->Data + kScore, CurrentPlayer().RoleID());
}

// Whoever rests beside a chest has at least the hit points of the reply.
void OpenChest(const CscBonusCommit&, cscmod::CscCommit& reply) {
  TellWalk(std::max(Walk().Hp(), reply.cscinstance().rolehp()), 1, *reply.mutable_cscinstance());
}

// Purchases bring what the goods' page lists. A chest is opened at once.
void Buy(const ShopBuy& request, shopmod::BuyResult& reply) {
  const TypeCsvGoods* row = NeededRow(&ManagerCsv::GetGoods, Number(request, Field::goodsid));
  if (!row) return;
  const bool isItem = row->type == static_cast<int>(ResType::Item);
  const TypeCsvItem* item = isItem ? GameTables().GetItem(row->goods_id) : nullptr;
  const bool isChest = item && item->item_sub_type == GlobalConstant::ITEM_SUB_TYPE_CHEST;
  const std::vector<ItemContent> contents =
      isChest ? ContentsOf(*item) : std::vector<ItemContent>{{row->type, row->goods_id, row->goods_value, 1}};
  for (int64_t i = 0; i < Number(request, Field::count); ++i) {
    for (const ItemContent& each : contents) Add(*reply.mutable_loots(), each);
  }
}

}  // namespace

void OfflineBooks::KeepRewards() {
  On(&Settle<PushStoryLineProgress>);
  On(&Settle<PushDailyProgress>);
  On(&Settle<PushActivityProgressLine>);
  On(&Settle<PushWeaponDailyProgress>);
  On(&Settle<PushGuideStoryProgress>);
  On(&Settle<PushChallengeProgress>);
  On(&Settle<ActivityStoryWin>);
  On(&Settle<ActivityStoryLose>);
  On(&Sweep);
  On(&TellHp);
  On(&EndLevel);
  On(&OpenChest);
  On(&Buy);
}

}  // namespace Tolvane::Mirel::Data::NetIO
