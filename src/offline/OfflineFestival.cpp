// How far the player gets in the activity play.
#include <numeric>

#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGameData.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvActivityGamesBuff.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GlobalEnum.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "features/activities/RuleScreens.h"
#include "features/activities/activityplay/AttributeCost.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/RankData.h"
#include "net/NetMsgField.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/RuleRequests.h"
#include "offline/OfflineBooks.h"
#include "proto/activity_play.pb.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/extra_info.pb.h"
#include "proto/loot_info.pb.h"
#include "rules/ActivityScore.h"
#include "rules/ItemContents.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Entity::ActivityScore;
using Field = NetMsgField;

Entity::ActivityPlay& Festival() { return CurrentUser().getActivityPlay(); }

actionmod::ExtraInfo& Known() { return OfflineGames(); }

// What a row tells in ten-thousandths; 0 where there is none.
using Festive = TypeCsvActivityGameData;
template <class Parts>
double Factor(int64_t row, Parts Festive::* column) {
  const Festive* found = GameTables().GetActivityGameData(row);
  return found ? static_cast<double>(found->*column) / 10'000 : 0;
}

// The first reply tells how the player begins, any further one how far he is. States come in two forms, with the same
// fields under different types.
template <class Reply>
void Tell(Reply& reply, google::protobuf::MessageLite& known) {
  if (known.ByteSizeLong() > 0)
    proto::ParseInto(reply, known.SerializeAsString());
  else
    proto::ParseInto(known, reply.SerializeAsString());
}

void TellMaze(const GetRule1Data&, actionmod::R1DataExtra& reply) { Tell(reply, *Known().mutable_r1data()); }
void TellShrine(const GetRule3Data&, apmod::R3Data& reply) { Tell(reply, *Known().mutable_r3data()); }
void TellTower(const GetRule4Data&, apmod::R4Data& reply) { Tell(reply, *Known().mutable_r4data()); }
void TellTowers(const GetRule5Data&, apmod::R5Data& reply) { Tell(reply, *Known().mutable_r5data()); }

// Rule 5 has an easy tower and a hard one, each with a summit.

bool IsHard(const NetMsgBase& request) { return Argument(request, Field::difficult) == "2"; }
bool IsSummit(const NetMsgBase& request) { return Argument(request, Field::isspecial) == engine::Text::Of(true); }

actionmod::R5BaseDataExtra& TowerOf(const NetMsgBase& request) {
  actionmod::R5DataExtra& towers = *Known().mutable_r5data();
  return IsHard(request) ? *towers.mutable_r5dataupper() : *towers.mutable_r5datalower();
}
actionmod::R5RoundDataExtra& RoundOf(const NetMsgBase& request) {
  actionmod::R5BaseDataExtra& tower = TowerOf(request);
  return IsSummit(request) ? *tower.mutable_finalround() : *tower.mutable_commonround();
}

// A level's page tells what its foes are better in. Each of that is a buff of theirs.

int64_t BuffOf(const std::string& enhancement) {
  constexpr std::pair<std::string_view, int> kBuffs[] = {
      {"hp", 6124}, {"attack", 6122}, {"phydef", 6125}, {"magicdef", 6126}};
  const auto found = std::ranges::find(kBuffs, enhancement, &std::pair<std::string_view, int>::first);
  return found != std::end(kBuffs) ? found->second : 0;
}

int64_t BuffOfFoes(const GetActivityPlayMobs& request) {
  const int floor = static_cast<int>(Number(request, Field::floor)) - 1;
  switch (Number(request, Field::mode)) {
    case kMaze:
      for (const auto& level : Known().r1data().levels()) {
        if (level.levelid() == Number(request, Field::levelid)) return BuffOf(level.mobenhance());
      }
      return 0;
    case kShrine:
      return BuffOf(Known().r3data().mobenhance());
    case kTower:
      return proto::At(Known().r4data().mobbuffs(), floor);
    case kKeyTowers:
      return proto::At(RoundOf(request).mobbuffs(), floor);
    default:
      return 0;
  }
}

// The shrine's keeper has one of his own besides.
int64_t BuffOfKeeper(const GetActivityPlayMobs& request) {
  if (Number(request, Field::mode) != kShrine) return 0;
  for (const auto& level : Known().r3data().levels()) {
    if (level.levelid() == Number(request, Field::levelid) && !level.lowlevel()) return level.levelbuff();
  }
  return 0;
}

void EnhanceFoes(const GetActivityPlayMobs& request, combatmod::Basket& reply) {
  for (const int64_t buff : {BuffOfFoes(request), BuffOfKeeper(request)}) {
    if (buff == 0) continue;
    for (combatmod::MobInfo& foe : *reply.mutable_mobinfos()) foe.add_spawnbuffs(buff);
  }
}

// The keeper takes a potion into the maze. In shrine and towers the blessings count that she has won there.

using Blessings = std::map<int64_t, int>;  // and how often she has each

Blessings BlessingsOf(const GetActivityPlayRoleInfo& request) {
  Blessings won;
  const auto add = [&won](const auto& buffs, const auto& layers) {
    for (int i = 0; i < std::min<int>(buffs.size(), layers.size()); ++i) won[buffs[i]] += layers[i];
  };
  switch (Number(request, Field::mode)) {
    case kMaze:
      won[Number(request, Field::buffid)] = 1;
      break;
    case kShrine:
      for (const auto& level : Known().r3data().levels()) won[level.levelbuff()] += level.wincount();
      break;
    case kTower:
      add(Known().r4data().buffs(), Known().r4data().bufflayers());
      break;
    case kKeyTowers:  // and the one that she has chosen for this fight
      add(RoundOf(request).randombuffs(), RoundOf(request).randombufflayers());
      ++won[Number(request, Field::buffid)];
      break;
  }
  return won;
}

// The attribute kinds from hit on are rates, which grow by points; all others grow by their own share.
void RaiseAttribute(int kind, double share, combatmod::RoleCombatInfoProto& reply) {
  constexpr int kFirstRate = 5;
  if (kind >= reply.commonattr_size()) return;
  const double value = reply.commonattr(kind);
  reply.set_commonattr(kind, kind < kFirstRate ? value * (1 + share) : value + share);
}

void EnhanceKeeper(const GetActivityPlayRoleInfo& request, combatmod::RoleCombatInfoProto& reply) {
  using Kinds = std::vector<int>;
  const Kinds health{0}, attack{1, 2}, defence{3, 4}, dodge{6}, piercing{7, 8}, critical{9, 10}, criticalPower{11, 12};
  const std::map<int64_t, Kinds> raised{{6101, attack},   {6102, defence},  {6103, criticalPower}, {6104, health},
                                        {6105, piercing}, {6106, critical}, {6111, attack},        {6112, defence},
                                        {6113, dodge},    {6114, critical}, {6115, health},        {6116, piercing}};
  for (const auto& [blessing, count] : BlessingsOf(request)) {
    const auto kinds = raised.find(blessing);
    const auto* row = kinds != raised.end() ? NeededRow(&ManagerCsv::GetActivityGamesBuff, blessing) : nullptr;
    if (!row) continue;
    const int percent = engine::Text::ToInt(engine::Text::Replace(row->desc_argument1, "%", "")).value_or(0);
    for (const int kind : kinds->second) RaiseAttribute(kind, percent * count / 100.0, reply);
  }
}

// Resets

template <class Floors>
void GoBack(Floors& game, int floor) {
  game.set_floor(floor);
  game.set_freecount(std::max(game.freecount() - 1, 0));
}

template <class Tower>
void BeginAgain(Tower& tower) {
  tower.set_floor(1);
  tower.clear_curprofit();
}

// The next tower is of another kind, and hides another gift or key.
template <class Tower>
void BeginAnother(Tower& tower) {
  constexpr int kKinds = 5;
  BeginAgain(tower);
  tower.set_roundtype(tower.roundtype() % kKinds + 1);
  tower.set_extralootlayer(tower.instances_size() / 2);
}

// Each kind of tower has blessings of its own, and nobody has any of them yet.
void ListBlessings(int kind, int64_t (Festive::*blessingOf)(int) const, google::protobuf::RepeatedField<int64_t>& buffs,
                   google::protobuf::RepeatedField<int>& layers) {
  buffs.Clear();
  for (const Festive* row : GameTables().GetAllActivityGameData()) {
    if (const int64_t buff = (row->*blessingOf)(kind)) buffs.Add(buff);
  }
  layers.Clear();
  layers.Resize(buffs.size(), 0);
}

void Reset(const ResetActivityPlay& request) {
  const int floor = static_cast<int>(Number(request, Field::floor));
  switch (Number(request, Field::mode)) {
    case kMaze: {
      actionmod::R1DataExtra& maze = *Known().mutable_r1data();
      GoBack(maze, floor);
      maze.clear_finished();
      for (auto& level : *maze.mutable_levels()) level.clear_rewarddone();
      break;
    }
    case kShrine: {
      actionmod::R3DataExtra& shrine = *Known().mutable_r3data();
      GoBack(shrine, floor);
      for (auto& level : *shrine.mutable_levels()) level.clear_wincount();
      break;
    }
    case kTower: {
      actionmod::R4DataExtra& tower = *Known().mutable_r4data();
      tower.set_roundlootmodulus(Factor(tower.floor() - 1, &Festive::rule4_next_loot_modulus));
      BeginAnother(tower);
      ListBlessings(tower.roundtype(), &Festive::rule4_type_buff, *tower.mutable_buffs(), *tower.mutable_bufflayers());
      break;
    }
    case kKeyTowers: {  // or opens a summit, which stays of its kind
      const bool isGivenUp = Argument(request, Field::giveup) == engine::Text::Of(true);
      actionmod::R5RoundDataExtra& round = RoundOf(request);
      if (IsSummit(request)) {
        TowerOf(request).set_finalunlock(!isGivenUp);
        BeginAgain(round);
      } else {
        round.set_roundlootmodulus(Factor(round.floor() - 1, &Festive::rule5_next_loot_modulus));
        BeginAnother(round);
      }
      ListBlessings(round.roundtype(), &Festive::rule5_type_random_buff, *round.mutable_randombuffs(),
                    *round.mutable_randombufflayers());
      break;
    }
  }
}

// What is won

// One of the rankings counts the lamps that each player has won.
void CountLamps(int64_t lamps) {
  constexpr int kByLamps = 1;
  const auto ranking = Playmode::BasicActivityPlayMode::GetRankDataByType(kByLamps);
  if (ranking) ranking->Reach(ranking->Data + lamps, CurrentPlayer().RoleID());
}

// Badges add to the lamps, and a high rank as much as one more badge.
double TimesOfLamps() {
  constexpr int kHighRank = 3;
  RuleScreens::Badges badges = RuleScreens::Badges::Read();
  if (CurrentPlayer().Vip() >= kHighRank) ++badges.owned;
  return 1 + badges.Bonus() / 100;
}

// Stakes, tickets and towers bring so many times as much.
void Multiply(double times, lootmod::LootResult& reply) {
  const TypeCsvActivityGames* festival = GameTables().GetActivityGames(Festival().Serial());
  const double lamps = festival ? TimesOfLamps() : 1;
  for (lootmod::LootObject& loot : *reply.mutable_lootobjects()) {
    const bool isLamp = festival && loot.id() == festival->currency_id;
    const double factor = isLamp ? times * lamps : times;
    loot.set_value(std::llround(static_cast<double>(loot.value()) * factor));
    loot.set_num(std::llround(static_cast<double>(loot.num()) * factor));
    if (isLamp) CountLamps(loot.num());
  }
}

// A new tower brings the more the higher the last one was climbed.
double TimesOfTower(const NetMsgBase& request) {
  const int64_t game = Number(request, Field::mode);
  if (game == kTower) return 1 + Known().r4data().roundlootmodulus();
  return game == kKeyTowers ? 1 + RoundOf(request).roundlootmodulus() : 1;
}

// In the maze the reward grows with each victory on the floor.
double TimesOfMaze(const NetMsgBase& request) {
  if (Number(request, Field::mode) != kMaze) return 1;
  return Factor(Known().r1data().finished_size(), &Festive::rule1_victory_modulus) *
         Factor(Entity::APInfoHelper::GetCurrentApMultyTime(0), &Festive::loot_multi2);
}

template <class Request>
void UseTickets(const Request& request, lootmod::LootResult& reply) {
  Multiply(static_cast<double>(Number(request, Field::ticketnum)), reply);
}

// Wins

// Whoever has won the top floor stands above it, where its key and gift are found.
template <class Tower>
void Climb(Tower& tower, int floor) {
  constexpr int kProfit = 10;
  tower.set_curprofit(tower.curprofit() + kProfit);
  if (floor == tower.floor()) tower.set_floor(floor + 1);
}

// The ranking counts the player's three best together.
int Score(const NetMsgBase& request, int64_t handicap) {
  const ActivityScore won(Number(request, Field::floor), handicap, Number(request, Field::hp) / 10'000.f,
                          Number(request, Field::leftTime));
  const int score = GMath::Sum(0, won.Sum());
  constexpr int kByScore = 2, kBest = 3;
  const auto ranking = Playmode::BasicActivityPlayMode::GetRankDataByType(kByScore);
  if (!ranking) return score;
  std::vector<int>& best = ranking->DataArr;
  best.push_back(score);
  std::ranges::sort(best, std::greater());
  if (best.size() > kBest) best.resize(kBest);
  ranking->Reach(std::accumulate(best.begin(), best.end(), int64_t{0}), CurrentPlayer().RoleID());
  return score;
}

int64_t Sum(const google::protobuf::RepeatedField<int>& layers) {
  return std::accumulate(layers.begin(), layers.end(), int64_t{0});
}

void Win(const ActivityPlayWin& request, lootmod::LootResult& reply) {
  Multiply(TimesOfTower(request) * Factor(Number(request, Field::count), &Festive::loot_multi), reply);
  const int64_t won = Number(request, Field::levelid);
  const int floor = static_cast<int>(Number(request, Field::floor));
  actionmod::ExtraInfo& told = *reply.mutable_extrainfo();
  switch (Number(request, Field::mode)) {
    case kMaze: {
      actionmod::R1DataExtra& maze = *Known().mutable_r1data();
      const int score = Score(request, ActivityScore::OfAttributes());
      for (auto& level : *maze.mutable_levels()) {
        if (level.levelid() == won) level.set_battlescore(std::max(level.battlescore(), score));
      }
      (*maze.mutable_finished())[won] = Number(request, Field::buffid);
      *told.mutable_r1data() = maze;
      break;
    }
    case kShrine: {  // only the keeper brings a score
      int blessings = 0;
      for (auto& level : *Known().mutable_r3data()->mutable_levels()) {
        if (level.lowlevel()) blessings += level.wincount();
        if (level.levelid() != won) continue;
        level.set_wincount(level.wincount() + 1);
        if (!level.lowlevel()) Score(request, ActivityScore::kPerBuff * blessings);
      }
      *told.mutable_r3data() = Known().r3data();
      break;
    }
    case kTower:
      Score(request, ActivityScore::kPerBuff * Sum(Known().r4data().bufflayers()));
      Climb(*Known().mutable_r4data(), floor);
      *told.mutable_r4data() = Known().r4data();
      break;
    case kKeyTowers:
      if (IsSummit(request) && floor == RoundOf(request).instances_size()) {  // a summit ends with its last floor
        Known().mutable_r5data()->set_upperunlock(true);
        TowerOf(request).set_finalunlock(false);
      }
      Climb(RoundOf(request), floor);
      RoundOf(request).set_curbattlescore(
          Score(request, ActivityScore::kPerBuff * Sum(RoundOf(request).randombufflayers())));
      *told.mutable_r5data() = Known().r5data();
      break;
  }
}

// Rewards. In a tower the blessing with the fewest layers grows.

void AddBlessing(google::protobuf::RepeatedField<int>& layers) {
  const auto fewest = std::ranges::min_element(layers);
  if (fewest != layers.end()) ++*fewest;
}

void Reward(const FinishRoundGetReward& request, lootmod::LootResult& reply) {
  Multiply(TimesOfTower(request) * TimesOfMaze(request), reply);
  actionmod::ExtraInfo& told = *reply.mutable_extrainfo();
  switch (Number(request, Field::mode)) {
    case kMaze:
      for (auto& level : *Known().mutable_r1data()->mutable_levels()) {
        if (level.levelid() == Number(request, Field::levelid)) level.set_rewarddone(true);
      }
      *told.mutable_r1data() = Known().r1data();
      break;
    case kShrine: {  // opens the next floor
      actionmod::R3DataExtra& shrine = *Known().mutable_r3data();
      shrine.set_floor(shrine.floor() + 1);
      shrine.set_maxfloor(std::max(shrine.maxfloor(), shrine.floor()));
      for (auto& level : *shrine.mutable_levels()) level.clear_wincount();
      *told.mutable_r3data() = shrine;
      break;
    }
    case kTower: {
      actionmod::R4DataExtra& tower = *Known().mutable_r4data();
      tower.clear_curprofit();
      AddBlessing(*tower.mutable_bufflayers());
      *told.mutable_r4data() = tower;
      break;
    }
    case kKeyTowers:  // no fight follows in a summit that has ended
      RoundOf(request).clear_curprofit();
      if (!IsSummit(request) || TowerOf(request).finalunlock())
        AddBlessing(*RoundOf(request).mutable_randombufflayers());
      *told.mutable_r5data() = Known().r5data();
      break;
  }
}

void TakeBonus(const GetRule4ExtraBonus&, lootmod::LootResult& reply) {
  Known().mutable_r4data()->clear_extralootlayer();
  *reply.mutable_extrainfo()->mutable_r4data() = Known().r4data();
}

// Each kind of tower hides a key of its own.
void TakeBonusOfRound(const GetRule5ExtraBonus& request, lootmod::LootResult& reply) {
  actionmod::R5RoundDataExtra& round = RoundOf(request);
  round.clear_extralootlayer();
  const int64_t key = Constants::Id(fmt::format("ACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM{}", round.roundtype()));
  Add(*reply.mutable_lootobjects(), {static_cast<int>(GlobalEnum::ResType::Item), key, 0, 1});
  *reply.mutable_extrainfo()->mutable_r5data() = Known().r5data();
}

// The reply has the new floor's levels and potions.
void GoUp(const GotoNextFloorRule1&, actionmod::R1DataExtra& reply) {
  actionmod::R1DataExtra& maze = *Known().mutable_r1data();
  reply.set_floor(maze.floor() + 1);
  reply.set_maxfloor(std::max(maze.maxfloor(), reply.floor()));
  reply.set_freecount(maze.freecount());
  maze = reply;
}

// Attributes. The client has paid the tokens.

void Raise(const APAttributeAdd& request) {
  const auto& attributes = Festival().ActivityAttribute();
  const std::vector<std::string> levels = engine::Text::Split(Argument(request, Field::delta), "|");
  if (!attributes) return;
  int64_t price = 0;
  for (size_t i = 0; i < std::min(levels.size(), attributes->AttributeLevel.size()); ++i) {
    int& level = attributes->AttributeLevel[i];
    const int raised = level + engine::Text::ToInt(levels[i]).value_or(0);
    price += AttributeCost::PriceOfLevels(static_cast<int>(i) + 1, level, raised);
    level = raised;
  }
  attributes->AttributePointNow -= static_cast<int>(AttributeCost::Of(price, attributes->AttributePointNow).points);
}

void Lower(const APAttributeReset&) {
  const auto& attributes = Festival().ActivityAttribute();
  if (!attributes) return;
  std::ranges::fill(attributes->AttributeLevel, 0);
  attributes->AttributePointNow = attributes->AttributePointMax;
  attributes->LastTimeReset = GUtilTime::toUtcTimestamp();
  ++attributes->AttrResetCount;
}

}  // namespace

actionmod::ExtraInfo& OfflineGames() {
  struct Games {
    actionmod::ExtraInfo known;
  };
  return engine::Services::Get<Games>().known;
}

void OfflineBooks::KeepFestival() {
  On(&TellMaze);
  On(&TellShrine);
  On(&TellTower);
  On(&TellTowers);
  On(&EnhanceFoes);
  On(&EnhanceKeeper);
  On(&Reset);
  On(&Win);
  On(&Reward);
  On(&UseTickets<ActivityPlayAccelerateLevelWin>);
  On(&UseTickets<ApAccelerateLevelSweep>);
  On(&TakeBonus);
  On(&TakeBonusOfRound);
  On(&GoUp);
  On(&Raise);
  On(&Lower);
}

}  // namespace Tolvane::Mirel::Data::NetIO
