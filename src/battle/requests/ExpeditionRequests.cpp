#include "battle/requests/ExpeditionRequests.h"

#include <nlohmann/json.hpp>

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/units/records/BattleData.h"
#include "battle/units/records/BattleDataStore.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "engine/data/Json.h"
#include "engine/math/Math.h"
#include "engine/viewmodel/Member.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "net/requests/GameReply.h"
#include "proto/activity_play.pb.h"
#include "proto/basket.pb.h"
#include "proto/csc.pb.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

using Field = NetMsgField;
using Entity::ObservablePlayerGuild;
constexpr NetMsgType kExpedition = NetMsgType::CSC;

namespace {

Entity::Expedition& Expedition() { return Entity::UserInfo::GetInstance().GetExpedition(); }
int64_t Outfit() { return Entity::UserInfo::GetInstance().FashionID(); }
ObservablePlayerGuild& Guild() { return Entity::UserInfo::GetInstance().GetGuild(); }

Playmode::IPlayMode* Battle() { return Playmode::PlayModeMngr::GetInstance().TryGetCurrPlayMode(); }
Playmode::ExpeditionMode* ExpeditionBattle() { return dynamic_cast<Playmode::ExpeditionMode*>(Battle()); }

bool IsWhole(const cscmod::CscInstance& state) {
  constexpr int kPoints = 16;
  if (state.instanceids_size() == kPoints && state.instancelevels_size() == kPoints) return true;
  UtilLog::LogError(" Expedition Progress Count Error");
  return false;
}

bool Open(const cscmod::CscInstance& state) {
  if (!state.isopen()) return false;
  Expedition().SetIsOpen(true);
  if (!IsWhole(state)) return false;
  Expedition().UpdateExpeditionByProtoBuf(state);
  return true;
}

void GoOnFrom(const std::string& keptBattle) {
  Playmode::ExpeditionMode* battle = ExpeditionBattle();
  if (!battle) return;
  battle->UseLevelState = !keptBattle.empty();
  if (battle->UseLevelState) return battle->SetLevelState(keptBattle);
  UtilLog::Log("[GetCSCInstanceJson]没有可用进度");
}

}  // namespace

// The state

GetCSCInfo::GetCSCInfo(bool useClientData) : GameRequest(30704, kExpedition), useClientData_(useClientData) {}

void GetCSCInfo::OnReply(const cscmod::CscInstance& reply) {
  Apply(reply);
  useForDebug.CallGuarded(reply);
  OnSuccess();
}

void GetCSCInfo::Apply(const cscmod::CscInstance& reply) {
  if (!Open(reply)) return;
  auto& hired = Guild().HiredMercenaryList()[ObservablePlayerGuild::kExpedition];
  hired.clear();
  for (int i = 0; i < reply.servantinstanceproto_size(); ++i)
    hired.emplace_back(reply.servantinstanceproto(i), proto::At(reply.weaponinstance(), i));
  if (useClientData_) GoOnFrom(reply.clientdata());
}

ResetCSC::ResetCSC() : GameRequest(30707, kExpedition) {}

void ResetCSC::OnReply(const cscmod::CscInstance& reply) {
  if (Open(reply)) {
    if (auto* hired = Guild().GetHiredMercenaryListByMode(ObservablePlayerGuild::kExpedition)) hired->clear();
    if (auto* battle = ExpeditionBattle()) battle->ClearCache();
  }
  OnSuccess();
}

GetCSCRank::GetCSCRank() : GameRequest(30714, kExpedition) {}
void GetCSCRank::Apply(const apmod::RankDatas& reply) { Expedition().SetRankDatas(reply); }

CSCSvGroup::CSCSvGroup(const std::string& servantcardids, const std::string& mercenaryownerid,
                       const std::string& mercenarysvcardids, const std::string& garrisonTime)
    : GameRequest(33024, NetMsgType::guild,
                  {{Field::svcardids, servantcardids},
                   {Field::mercenaryownerids, mercenaryownerid},
                   {Field::mercenarysvcardids, mercenarysvcardids},
                   {Field::mercenarygarrisontimes, garrisonTime}}) {}
CSCEmployMercenary::CSCEmployMercenary(const std::string& mercenaryownerid, const std::string& mercenarysvcardids,
                                       const std::string& garrisonTime)
    : GameRequestBase(33024, NetMsgType::guild,
                      {{Field::mercenaryownerid, mercenaryownerid},
                       {Field::mercenarysvcardids, mercenarysvcardids},
                       {Field::mercenarygarrisontime, garrisonTime}}) {}

// What a battle is made of

GetCSCInstanceJson::GetCSCInstanceJson() : GameRequestBase(30703, kExpedition) {}

std::string GetCSCInstanceJson::offlineValue() const {
  return Battle() ? std::to_string(Battle()->GetInstanceID()) : "";
}

void GetCSCInstanceJson::OnProtoBufData(const engine::Bytes& bytes) {
  const std::string text = getDataAsText(bytes);
  UtilLog::Log("关卡json>>>>>>>>>>>>>>>>>>");
  UtilLog::Log(text);
  const auto json = engine::ParseJson(text);
  if (!json) throw std::runtime_error("no JSON");
  if (json->is_null())
    UtilLog::LogError("传输的json 数据格式异常:");
  else if (auto* battle = Battle())
    battle->ParseInstanceSettingData(engine::WriteJson(*json));
  OnSuccess();
}

namespace {

// Whole numbers of those who are there.
std::vector<int> Energies(std::span<const int64_t> servants, std::span<const float> energys) {
  std::vector<int> chosen;
  for (size_t i = 0; i < servants.size(); ++i) {
    if (servants[i] != 0) chosen.push_back(i < energys.size() ? engine::Truncate(energys[i]) : 0);
  }
  return chosen;
}

}  // namespace

GetCSCRoleInfo::GetCSCRoleInfo(Ids svccardids, Ids weaponsids, Ids mercenarysvcardids, Ids mercenaryweaponcardids,
                               int64_t intanceId)
    : GameRequest(30701, kExpedition,
                  {{Field::svcardids, Chosen(svccardids)},
                   {Field::weaponcardids, Chosen(weaponsids)},
                   {Field::fashioncardid, Outfit()},
                   {Field::mercenarysvcardids, Chosen(mercenarysvcardids)},
                   {Field::mercenaryweaponcardids, Chosen(mercenaryweaponcardids)},
                   {Field::instid, intanceId}}) {}

std::string GetCSCRoleInfo::offlineValue() const { return std::to_string(Outfit()); }

void GetCSCRoleInfo::Apply(const cscmod::CscCombatInfo& reply) {
  BattleDataStore& store = BattleDataStore::GetInstance();
  store.StoreRoleCombatInfo(reply.rolecombatinfoproto());
  Playmode::ExpeditionMode* battle = ExpeditionBattle();
  if (!battle) return;
  battle->ExpeditionInfo.UpdateForBattle(reply, battle->GetSelectedSvCardIDArr());
  const auto hp = static_cast<float>(reply.rolehp());
  if (hp > store.heroProperty.BHP.GetValue(0)) store.heroProperty.BHP.SetBasicValue(hp);
  GoOnFrom(reply.clientdata());
}

GetCSCMob::GetCSCMob() : GameRequest(30702, kExpedition) {}
void GetCSCMob::Apply(const combatmod::Basket& reply) { BattleDataStore::GetInstance().StoreBasket(reply); }

// How a battle has ended

namespace {

bool Settle(const cscmod::CscInstance& state) {
  if (!IsWhole(state)) return false;
  Expedition().UpdateExpeditionByProtoBuf(state);
  if (auto* battle = Battle()) battle->ParseBattleResult(nullptr);
  return true;
}

void ApplySideDataOf(const lootmod::LootResult& loot) {
  if (loot.has_extrainfo()) ProtocolManager::GetInstance().ParseExtraInfo(loot.extrainfo());
}

}  // namespace

void ExpeditionCommit::OnReply(const cscmod::CscCommit& reply) {
  if (Settle(reply.cscinstance())) {
    ApplySideData(reply);
    if (reply.has_cscloot()) OnLoot(reply.cscloot());
  }
  OnSuccess();
}

CSCNormalCommit::CSCNormalCommit(const std::string& levelid, float hp, const std::string& data, int state,
                                 std::span<const int64_t> svcardids, std::span<const float> energys)
    : ExpeditionCommit(30708, kExpedition,
                       {{Field::hp, hp},
                        {Field::data, data},
                        {Field::state, state},
                        {Field::svcardids, Chosen(svcardids)},
                        {Field::svid, Chosen(svcardids)},
                        {Field::energys, Energies(svcardids, energys)},
                        {Field::levelid, levelid}}),
      fashioncardid_(Outfit()),
      isWon_(state == 1) {}

void CSCNormalCommit::AddArgumentsBeforeSend() {
  ExpeditionCommit::AddArgumentsBeforeSend();
  BattleData::Instance().CombinDic(argumentDic);
  AddArgument(Field::fashioncardid, fashioncardid_);
}

CSCNormalCommit::dealBattleResult& CSCNormalCommit::DealGetCscBattleLootResult() {
  struct Handler {
    dealBattleResult handler;
  };
  return engine::Services::Get<Handler>().handler;
}

void CSCNormalCommit::OnLoot(const lootmod::LootResult& loot) {
  if (!DealGetCscBattleLootResult()) return;
  engine::CallGuarded(DealGetCscBattleLootResult(), loot);
  ApplySideDataOf(loot);
}

CscBonusCommit::CscBonusCommit() : ExpeditionCommit(30713, kExpedition) {}

void CscBonusCommit::OnLoot(const lootmod::LootResult& loot) {
  DealGetCscLootResult.CallGuarded(loot.lootobjects());
  DealGetCscBattleLootResult.CallGuarded(loot);
  ApplySideDataOf(loot);
}

// For developers

CSCDebug::CSCDebug(const std::string& debugInfo)
    : GameRequestBase(30710, NetMsgType::svList, {{Field::info, debugInfo}}) {}

CSCCommit::CSCCommit(float hp, const std::string& data, int state, std::span<const int64_t> svcardids,
                     std::span<const float> energys)
    : GameRequest(30706, kExpedition,
                  {{Field::hp, hp},
                   {Field::data, data},
                   {Field::state, state},
                   {Field::svcardids, Chosen(svcardids)},
                   {Field::energys, Energies(svcardids, energys)}}) {}

void CSCCommit::OnReply(const cscmod::CscInstance& reply) {
  if (Settle(reply)) ApplySideData(reply);
  OnSuccess();
}

GetCscLoot::GetCscLoot() : GameRequest(30705) {}

void GetCscLoot::Apply(const lootmod::LootResult& reply) {
  DealGetCscLootResult.CallGuarded(reply.lootobjects());
  DealGetCscBattleLootResult.CallGuarded(reply);
}

}  // namespace Tolvane::Mirel::Data::NetIO
