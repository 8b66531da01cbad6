#include "battle/requests/CombatRequests.h"

#include <nlohmann/json.hpp>

#include "battle/levels/PlayModeMngr.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "core/UtilLog.h"
#include "engine/data/Json.h"
#include "model/UserInfo.h"
#include "net/requests/GameReply.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/combat_table.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

using Field = NetMsgField;
constexpr NetMsgType kNoType = NetMsgType::unassign;

// The start

StartBattleLogic::StartBattleLogic(const std::string& instID, const std::string& targetWeapon)
    : GameRequestBase(30058, kNoType, {{Field::instid, instID}, Role(), {Field::wantweapon, targetWeapon}}),
      instID_(instID) {}
ReBattleLogic::ReBattleLogic(const std::string& instID)
    : GameRequestBase(30059, kNoType, {{Field::instid, instID}, Role()}), instID_(instID) {}

// The level

GetMobJsonLogic::GetMobJsonLogic(const std::string& instID)
    : LoadInRequest(30104, kNoType, {{Field::instid, instID}, Role()}), instID_(instID) {}

void GetMobJsonLogic::OnProtoBufData(const engine::Bytes& bytes) {
  constexpr const char* kNoJson = "传输的json 数据格式异常:";
  const auto json = engine::ParseJson(getDataAsText(bytes));
  if (!json || json->is_null()) {
    UtilLog::LogError(kNoJson);
    return OnFail(kNoJson);
  }
  if (auto* mode = Playmode::PlayModeMngr::GetInstance().GetCurrPlayMode())
    mode->ParseInstanceSettingData(engine::WriteJson(*json));
  OnSuccess();
}

namespace Combat {

// Constants

GetConstTableLogic::GetConstTableLogic() : GameRequest(30100) {}

void GetConstTableLogic::Apply(const combatmod::CombatTable& reply) { ConstTable::Instance().Store(reply); }

void GetConstTableLogic::OnInternalError(const std::string& detail) {
  UtilLog::LogError("新协议内 不该出发此流程");
  GameRequest::OnInternalError(detail);
}

// The player's side

namespace {

// What stands in the filled places.
std::vector<int64_t> Filled(std::span<const int64_t> servants, std::span<const int64_t> values) {
  std::vector<int64_t> filled;
  for (size_t place = 0; place < servants.size(); ++place) {
    if (servants[place] != 0) filled.push_back(place < values.size() ? values[place] : 0);
  }
  return filled;
}

int64_t Outfit() { return Entity::UserInfo::GetInstance().FashionID(); }

}  // namespace

GetRoleInfoLogic::GetRoleInfoLogic(int64_t intanceId, std::span<const int64_t> svCardIDArr,
                                   std::span<const int64_t> svWeaponIDArr)
    : RoleInfoRequest(30101, kNoType,
                      {{Field::svcardids, Filled(svCardIDArr, svCardIDArr)},
                       {Field::wpids, Filled(svCardIDArr, svWeaponIDArr)},
                       {Field::fashioncardid, Outfit()},
                       {Field::instid, intanceId}}) {
  if (svCardIDArr.size() == svWeaponIDArr.size() && !svCardIDArr.empty()) return;
  UtilLog::LogError("入参错误");
  GiveUp();
}

std::string GetRoleInfoLogic::offlineValue() const { return std::to_string(Outfit()); }

GetRestrictedRoleInfoLogic::GetRestrictedRoleInfoLogic(int64_t, int64_t challengeID,
                                                       std::span<const int64_t> svCardIDArr,
                                                       std::span<const int64_t> svWeaponIDArr)
    : RoleInfoRequest(30106, kNoType,
                      {{Field::challengeid, challengeID},
                       {Field::svcardids, Filled(svCardIDArr, svCardIDArr)},
                       {Field::wpids, Filled(svCardIDArr, svWeaponIDArr)},
                       {Field::fashioncardid, Outfit()}}) {}

void RoleInfoRequest::Apply(const combatmod::RoleCombatInfoProto& reply) {
  BattleDataStore::GetInstance().StoreRoleCombatInfo(reply);
}

// The other side

GetMobInfoLogic::GetMobInfoLogic(const std::string& instID)
    : MobInfoRequest(30102, kNoType, {{Field::instid, instID}, Role()}), instID_(instID) {}

GetSingleMobInfoLogic::GetSingleMobInfoLogic(int64_t mobID, int mobType, int mobLv)
    : MobInfoRequest(30103, kNoType, {{Field::mobid, mobID}, {"mobtype", mobType}, {Field::moblv, mobLv}, Role()}),
      stored_(fmt::format("mob_{}_{}_{}", mobID, mobType, mobLv)) {}

void MobInfoRequest::Apply(const combatmod::Basket& reply) { BattleDataStore::GetInstance().StoreBasket(reply); }

}  // namespace Combat
}  // namespace Tolvane::Mirel::Data::NetIO
