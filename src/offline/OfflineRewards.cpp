// What battles and purchases bring. It follows from the tables and from the player's records.
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/DailyModes.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "battle/requests/SettlementRequests.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "engine/base/Text.h"
#include "features/activities/catchgame/MoneyGameOver.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/LotteryLootData.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/BattleResult.h"
#include "model/progress/Progress.h"
#include "net/NetMsgField.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/ShopRequests.h"
#include "offline/OfflineBooks.h"
#include "proto/extra_info.pb.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/shop.pb.h"
#include "rules/ItemContents.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Entity::LootObjects;
using Field = NetMsgField;
using ResType = GlobalEnum::ResType;

// Battles

// What is paid is experience as well, and each level that it ends brings stamina.
int StaminaAfter(int price) {
  const int rest = std::max(0, GMath::Difference(CurrentPlayer().Stamina(), price));
  return GMath::Sum(rest, Entity::UserInfoHelper::GrowthBy(price).stamina);
}

// Weapon material costs double once the day's wins are used up.
int PriceOfWin(const TypeCsvInstance& level, const Playmode::IPlayMode& battle) {
  const bool isDear =
      battle.GetModeType() == Playmode::ModeType::weaponDaily &&
      CurrentUser().GetProgress().ObservableSetWeaoponTime() >= Constants::Number("WEAPON_PIECE_LOOT_NUM");
  return isDear ? 2 * level.instance_stamina_victory : level.instance_stamina_victory;
}

// The client opens what follows in the main story by itself.
void OpenNext(const TypeCsvInstance& level, actionmod::ExtraInfo& told) {
  if (level.instance_type == GlobalConstant::INSTANCE_TYPE_MAIN) return;
  actionmod::LevelEvent& open = *told.add_levelevent();
  open.set_name("OpenLevel");
  for (const std::string& next : Entity::GameDataHelper::GetAccessableLevels(level.ID)) open.add_value(next);
}

// Those of the weapon that the player has paid for before the battle.
void AddPiecesOf(int64_t weapon, LootObjects& reward) {
  constexpr int kPieces = 2;
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(weapon);
  if (row) Add(reward, {static_cast<int>(ResType::Item), row->compose_item_id1, 0, kPieces});
}

template <class Report>
void Settle(const Report& request, levelmod::BattleResult& reply) {
  Playmode::IPlayMode* battle = Playmode::PlayModeMngr::CurrentMode();
  if (!battle || reply.ByteSizeLong() == 0) return;  // an empty reply settles nothing
  const TypeCsvInstance* level = NeededRow(&ManagerCsv::GetInstance, battle->GetInstanceID());
  const bool isWon = level && battle->GetBattleResult().Pass;
  const int price = isWon ? PriceOfWin(*level, *battle) : 0;
  reply.set_stamina(StaminaAfter(price));
  reply.set_addedexp(price);
  if (!isWon) return;
  OpenNext(*level, *reply.mutable_extrainfo());
  AddPiecesOf(Number(request, Field::wantweapon), *reply.mutable_specifiedloot());
  Bless(*reply.mutable_lootresult());
  if (!reply.has_oneofrandom()) AddLootOf(level->ID, *reply.mutable_lootresult());
}

// Each draw turns the next card.
void DrawCard(const ChooseMaterials&, levelmod::BattleResult& reply) {
  auto* battle = dynamic_cast<Playmode::WeaponDailyMode*>(Playmode::PlayModeMngr::CurrentMode());
  if (!battle) return;
  const std::vector<int64_t>& cards = battle->GetBattleResult().weaponRandomLootList;
  const int place = battle->ChooseMateriaTime - 2;  // the first draw came with the settlement
  if (place >= 0 && place < std::ssize(cards)) reply.mutable_oneofrandom()->set_id(cards[place]);
}

// The reply has one battle.
void Sweep(const LevelSweep& request, levelmod::SweepResult& reply) {
  const TypeCsvInstance* level = NeededRow(&ManagerCsv::GetInstance, Number(request, Field::instid));
  if (!level) return;
  const int times = static_cast<int>(Number(request, Field::count));
  lootmod::LootResult battle = proto::At(reply.lootresult(), 0);
  Bless(*battle.mutable_lootobjects());
  AddLootOf(level->ID, *battle.mutable_lootobjects());
  reply.clear_lootresult();
  for (int i = 0; i < times; ++i) *reply.add_lootresult() = battle;
  const int price = times * (level->instance_stamina_enter + level->instance_stamina_victory);
  reply.set_stamina(StaminaAfter(price));
  reply.set_exp(price);
}

// The reply has what each ticket brings to whoever catches nothing. Each point brings as much again.
void EndCoinRain(const MoneyGameOver& game, lootmod::LootResult& reply) {
  const int64_t times = game.count * (1 + Number(game, Field::bonusNum));
  for (lootmod::LootObject& loot : *reply.mutable_lootobjects()) loot.set_value(loot.value() * times);
}

// Purchases bring what the goods' page lists.
void Buy(const ShopBuy& request, shopmod::BuyResult& reply) {
  const TypeCsvGoods* row = NeededRow(&ManagerCsv::GetGoods, Number(request, Field::goodsid));
  if (!row) return;
  const std::vector<ItemContent> contents = ContentsOf(*row);
  for (int64_t i = 0; i < Number(request, Field::count); ++i) {
    for (const ItemContent& each : contents) Add(*reply.mutable_loots(), each);
  }
}

}  // namespace

void Add(LootObjects& reward, const ItemContent& thing) {
  lootmod::LootObject& loot = *reward.Add();
  loot.set_type(thing.type);
  loot.set_id(thing.id);
  loot.set_value(thing.value);
  loot.set_num(thing.num);
}

// Currencies among it have replies or records of their own.
void AddLootOf(int64_t level, LootObjects& reward) {
  constexpr int kItems = 2, kEquips = 1;
  for (const LotteryLootData& loot : Entity::GameDataHelper::GetInstanceLoots(level)) {
    const bool isItem = loot.rawType == ResType::Item;
    if (isItem || loot.rawType == ResType::Equip)
      Add(reward, {static_cast<int>(loot.rawType), loot.rawID, 0, isItem ? kItems : kEquips});
  }
}

void OfflineBooks::KeepRewards() {
  On(&Settle<PushStoryLineProgress>);
  On(&Settle<PushDailyProgress>);
  On(&Settle<PushActivityProgressLine>);
  On(&Settle<PushWeaponDailyProgress>);
  On(&Settle<PushGuideStoryProgress>);
  On(&Settle<PushChallengeProgress>);
  On(&Settle<ActivityStoryWin>);
  On(&Settle<ActivityStoryLose>);
  On(&DrawCard);
  On(&Sweep);
  On(&EndCoinRain);
  On(&Buy);
}

}  // namespace Tolvane::Mirel::Data::NetIO
