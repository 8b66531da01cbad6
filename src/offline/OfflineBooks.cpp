#include "offline/OfflineBooks.h"

#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "config/Constants.h"
#include "config/ManagerOfflineIO.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivity.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvShopSet.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GlobalEnum.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/RankData.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetMsgField.h"
#include "net/requests/ActivityRequests.h"
#include "net/requests/BagRequests.h"
#include "net/requests/DrawRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/TimeRequests.h"
#include "proto/extra_info.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/rate.pb.h"
#include "proto/role_resource.pb.h"
#include "proto/shop.pb.h"
#include "proto/timer.pb.h"
#include "rules/Possessions.h"
#include "rules/ShopInfoHelper.h"

namespace Tolvane::Mirel::Data::NetIO {

using Entity::ObservablePlayer;

OfflineBooks::OfflineBooks() {
  KeepTime();
  KeepShops();
  KeepDraws();
  KeepRankings();
  KeepQuests();
  KeepRewards();
  KeepPasses();
  KeepExpedition();
  KeepStrength();
  KeepGuild();
  KeepLetters();
  KeepFestival();
}

void OfflineBooks::Enter(const NetMsgBase& request, std::string& reply) {
  const auto& bookings = engine::Services::Get<OfflineBooks>().bookings_;
  const auto found = bookings.find(typeid(request));
  if (found == bookings.end()) return;
  for (const Booking& book : found->second) book(request, reply);
}

std::string Argument(const NetMsgBase& request, const char* name) {
  const auto* value = request.argumentDic.Find(name);
  return value ? value->value_or("") : "";
}
int64_t Number(const NetMsgBase& request, const char* name) {
  return engine::Text::ToInt64(Argument(request, name)).value_or(0);
}
void ForEach(const NetMsgBase& request, const char* names, const char* values,
             const std::function<void(int64_t, int64_t)>& use) {
  const std::vector<std::string> first = engine::Text::Split(Argument(request, names), "|"),
                                 second = engine::Text::Split(Argument(request, values), "|");
  for (size_t i = 0; i < std::min(first.size(), second.size()); ++i)
    use(engine::Text::ToInt64(first[i]).value_or(0), engine::Text::ToInt64(second[i]).value_or(0));
}

// Time

namespace {

constexpr int64_t kDay = 86'400;

void Begin(const RoleLoginLogic&) {
  ManagerOfflineIO::Forget();
  OfflineGames().Clear();
}

// The points that have come since the last one, which is moved on.
int64_t Grown(int64_t& last, const char* constant) {
  const int period = Constants::Number(constant);
  const int64_t points = period > 0 ? std::max<int64_t>(GUtilTime::toUtcTimestamp() - last, 0) / period : 0;
  last += points * period;
  return points;
}

void TellTime(const GetServerTime&, timermod::SyncTime& reply) {
  const ObservablePlayer& player = CurrentPlayer();
  int64_t last = player.Vittime(), lastOfActivity = player.ActivityStaminaTime();
  const int64_t points = Grown(last, "STAMINA_RESTORE_PERIOD");
  const TypeCsvCharacterLevelInfo* level = GameTables().GetCharacterLevelInfo(player.Level());
  const int64_t room = level ? std::max(level->stamina_cap - player.Stamina(), 0) : 0;
  reply.set_time(GUtilTime::toUtcTimestamp());
  reply.set_staminatime(last);
  reply.set_stamina(player.Stamina() + static_cast<int>(std::min(points, room)));
  reply.set_activitystamina(
      GMath::Sum(player.ActivityStamina(), Grown(lastOfActivity, "ACTIVITY_STAMINA_RESTORE_PERIOD")));
  reply.set_activitystaminatime(lastOfActivity);
}

// A day begins when the client asks whether it has, so that it begins once.
void TellNextDay(const TimerSync&, timermod::Timer& reply) {
  ObservablePlayer& player = CurrentPlayer();
  const int64_t passed = GUtilTime::toUtcTimestamp() - player.Time0();
  reply.set_second(kDay - passed);
  if (passed < kDay) return;
  player.SetTime0(player.Time0() + passed / kDay * kDay);
  Entity::ActivityPlay& festival = CurrentUser().getActivityPlay();
  festival.SetActivityStaminaDaily(false);
  festival.SetBattleCount(0);
  BeginDailyQuests();
  BeginDayOfPasses();
}

void Eat(const UseItem& request) {
  ForEach(request, NetMsgField::itemids, NetMsgField::itemnums, [](int64_t id, int64_t count) {
    ObservablePlayer& player = CurrentPlayer();
    const TypeCsvItem* item = GameTables().GetItem(id);
    if (!item) return;
    player.SetStamina(GMath::Sum(player.Stamina(), count * item->stamina));
    player.SetActivityStamina(GMath::Sum(player.ActivityStamina(), count * item->act_stamina));
  });
}

}  // namespace

void OfflineBooks::KeepTime() {
  On(&Begin);
  On(&TellTime);
  On(&TellNextDay);
  On(&Eat);
}

// Shops

namespace {

int64_t Period(int64_t set) {
  const TypeCsvShopSet* row = NeededRow(&ManagerCsv::GetShopSet, set);
  return row ? row->period : 0;
}

// A shop that passes comes back each week, for two days at most. Only its first visit may be longer.
void ComeBack(shopmod::SetInfo& set) {
  constexpr int64_t kWeek = 7 * kDay, kLongest = 2 * kDay;
  const int64_t absent = GUtilTime::toUtcTimestamp() - set.stoptime();
  if (set.stoptime() == 0 || absent < 0) return;
  const int64_t later = (absent / kWeek + 1) * kWeek;
  set.set_stoptime(set.stoptime() + later);
  set.set_starttime(std::max(set.starttime() + later, set.stoptime() - kLongest));
}

// The client asks each day how long it lasts, and then for the shops that have closed since.
void RenewPassingShops(const TimerSync&) {
  ProtocolConstant& session = ProtocolConstant::Instance();
  for (const auto& set : CurrentUser().GetShopAllSets().AllShopSetInfos()) {
    if (set->StopTime == 0 || GUtilTime::toUtcTimestamp() < set->StopTime) continue;
    session.NeedGetShopSet = true;
    session.NeedGetShopSetIds.push_back(set->SetID);
  }
}

// Only those that were asked for get new goods.
void Restock(const GetSetData& request, shopmod::AllSets& reply) {
  const std::vector<std::string> wanted = engine::Text::Split(Argument(request, NetMsgField::shopsetids), "|");
  auto& sets = *reply.mutable_data();
  sets.erase(std::remove_if(
                 sets.begin(), sets.end(),
                 [&](const shopmod::SetInfo& set) { return !std::ranges::count(wanted, std::to_string(set.setid())); }),
             sets.end());
  for (shopmod::SetInfo& set : sets) {
    set.set_timeleft(Period(set.setid()));
    ComeBack(set);
    for (shopmod::Shop& shop : *set.mutable_shops()) {
      for (shopmod::Goods& good : *shop.mutable_items())
        good.set_number(Entity::ShopInfoHelper::GetGoodNumInShop(shop.shopid(), good.id()));
    }
  }
}

// Every third of the goods is cheaper, and each time others. Those with prices of their own keep them.
void MakeOffers(shopmod::SetInfo& set) {
  constexpr int kDiscount = 2000;
  int place = set.refreshcount();
  for (shopmod::Shop& shop : *set.mutable_shops()) {
    for (shopmod::Goods& good : *shop.mutable_items()) {
      const TypeCsvGoods* row = NeededRow(&ManagerCsv::GetGoods, good.id());
      good.set_isdiscount(++place % 3 == 0 && row && row->price1 == 0);
      good.set_discount(good.isdiscount() ? kDiscount : 0);
    }
  }
}

// Whoever pays for new goods does not wait longer for the next free ones.
void Refresh(const ShopRefresh&, shopmod::SetInfo& reply) {
  const Entity::ShopSetInfo* set = CurrentUser().GetShopAllSets().GetShopSetByID(reply.setid());
  if (!set) return;
  reply.set_refreshcount(set->RefreshCount() + 1);
  reply.set_timeleft(set->TimeLeft);
  MakeOffers(reply);
}

// The recycling shop takes no more than the bag holds.
void Recycle(const GetCycleShopInfo&, resourcemod::RecycleInstance& reply) {
  int price = 0;
  auto& items = *reply.mutable_recycleitem();
  for (resourcemod::RecycleItem& item : items) {
    item.set_num(std::min(item.num(), CurrentUser().GetPackage().GetItemNum(item.id())));
    price += item.num() * item.price();
  }
  items.erase(std::ranges::remove(items, 0, &resourcemod::RecycleItem::num).begin(), items.end());
  reply.set_totalprice(price);
}

}  // namespace

void OfflineBooks::KeepShops() {
  On(&RenewPassingShops);
  On(&Restock);
  On(&Refresh);
  On(&Recycle);
}

// Draws

namespace {

struct Draws {
  int materials = 0;
};

// The reply lists first all materials that draws can bring. They come by turns.
void TakeMaterials(int count, lootmod::LootResult& reply) {
  auto& loots = *reply.mutable_lootobjects();
  const auto end = std::ranges::find(loots, static_cast<int>(GlobalEnum::ResType::Weapon), &lootmod::LootObject::type);
  const auto listed = static_cast<int>(end - loots.begin());
  if (listed < count) return;
  int& turn = engine::Services::Get<Draws>().materials;
  std::rotate(loots.begin(), loots.begin() + turn % listed, end);
  loots.erase(loots.begin() + count, end);
  turn += count;
}

// The client does this for servants and weapons that the player has already.
void TurnPicturesIntoPieces(lootmod::LootResult& reply) {
  using Type = GlobalEnum::ResType;
  constexpr int kPieces = 10;
  for (lootmod::LootObject& loot : *reply.mutable_lootobjects()) {
    if (loot.type() != static_cast<int>(Type::ServantStandPaint)) continue;
    const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, loot.id());
    if (!servant || !Possessions::Owns(Type::ServantStandPaint, loot.id(), loot.value()).value_or(false)) continue;
    loot.Clear();
    loot.set_type(static_cast<int>(Type::Item));
    loot.set_id(servant->item_id);
    loot.set_num(kPieces);
  }
}

template <class Request>
void DrawAny(const Request& request, lootmod::LootResult& reply) {
  constexpr int kAmongTen = 6;
  TakeMaterials(Number(request, NetMsgField::times) > 1 ? kAmongTen : 1, reply);
  TurnPicturesIntoPieces(reply);
}

// Of ten draws in a pool one brings the weapon that the pool is for, and its servant. Ten at once have it anyway.
void Draw(const ActivityDrawSpecial& request, lootmod::LootResult& reply) {
  constexpr int kCertain = 10;
  DrawAny(request, reply);
  const auto pools = GameTables().GetActivitys(Number(request, NetMsgField::baseid));
  const auto& rates = CurrentUser().RateInfos().ratemap();
  const auto known = pools.empty() ? rates.end() : rates.find(pools[0]->argument3);
  if (known == rates.end()) return;
  ratemod::RateInfo& rate = *reply.mutable_extrainfo()->mutable_rateinfo();
  rate = known->second;
  const int draws = static_cast<int>(Number(request, NetMsgField::times));
  rate.set_totaldrawnum(rate.totaldrawnum() + draws);
  rate.set_nextmaintarget(rate.nextmaintarget() - draws);
  if (rate.nextmaintarget() > 0) return;
  rate.set_nextmaintarget(kCertain);
  const TypeCsvServantWeapon* weapon = NeededRow(&ManagerCsv::GetServantWeapon, pools[0]->argument16);
  if (draws > 1 || !weapon) return;
  reply.clear_lootobjects();
  const auto add = [&reply](GlobalEnum::ResType type, int64_t id) {
    lootmod::LootObject& loot = *reply.add_lootobjects();
    loot.set_type(static_cast<int>(type));
    loot.set_id(id);
    loot.set_num(1);
  };
  add(GlobalEnum::ResType::Weapon, weapon->ID);
  add(GlobalEnum::ResType::Servant, weapon->servant_id);  // a weapon is shown with its servant only
}

}  // namespace

void OfflineBooks::KeepDraws() {
  On(&Draw);
  On(&DrawAny<GoldDrawSingle>);
  On(&DrawAny<GoldDrawTen>);
  On(&DrawAny<RmbDrawSingle>);
  On(&DrawAny<RmbDrawTen>);
  On(&DrawAny<ActivityPlayDraw>);
  On(&DrawAny<GuideDrawLogic>);
}

// Rankings

namespace {

// They name the player as he is now.
void NamePlayer(Entity::PropertyChangeedObservable&) {
  const ObservablePlayer& player = CurrentPlayer();
  std::vector<Entity::Expedition::RankPtr> rankings = CurrentUser().GetExpedition().GetRankData();
  std::ranges::copy(Playmode::BasicActivityPlayMode::GetRankData(), std::back_inserter(rankings));
  for (const auto& ranking : rankings) {
    for (Entity::RankInfo& leader : ranking->Top) {
      if (leader.RoldID != player.RoleID()) continue;
      leader.Name = player.Rolename();
      leader.Level = player.Level();
      leader.HeadId = player.CurHead();
      leader.HeadBgId = player.CurHeadBox();
      leader.Title = player.CurTitle();
    }
  }
}

void FollowPlayer(const RoleLoginLogic&) { CurrentUser().AddBinding(CurrentPlayer().Subscribe(&NamePlayer)); }

// A new name alone tells nobody.
void TakeName(const RoleRenameLogic& request) {
  CurrentPlayer().SetRolename(Argument(request, NetMsgField::rolename));
  CurrentPlayer().SelfChange();
}

}  // namespace

void OfflineBooks::KeepRankings() {
  On(&FollowPlayer);
  On(&TakeName);
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {
void ProvideOfflineBooks() { Mirel::Data::NetIO::NetMsgBase::EnterOffline = &Mirel::Data::NetIO::OfflineBooks::Enter; }
}  // namespace Tolvane
