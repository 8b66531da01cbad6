#include "net/requests/CombatRequests.h"

#include <nlohmann/json.hpp>

#include "battle/levels/PlayModeMngr.h"
#include "battle/units/BattleDataStore.h"
#include "battle/units/ConstTable.h"
#include "battle/units/EntityPool.h"
#include "battle/units/HitRandom.h"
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

// The level

GetMobJsonLogic::GetMobJsonLogic(const std::string& instID)
    : LoadInRequest(30104, kNoType, {{Field::instid, instID}, Role()}), instID(instID) {}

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

void GetConstTableLogic::Apply(const combatmod::CombatTable& reply) {
  ConstTable& table = ConstTable::Instance();
  for (const auto& camp : reply.camp()) table.campList.push_back({camp.base(), camp.target(), camp.relationship()});
  EntityPool::GetInstance().CreateTable();

  constexpr auto kByLevel =
      std::array{&ConstTable::HLMDic,  &ConstTable::DLMDic,  &ConstTable::IPDLMDic, &ConstTable::IMDLMDic,
                 &ConstTable::PCLMDic, &ConstTable::MCLMDic, &ConstTable::PCMLMDic, &ConstTable::MCMLMDic};
  for (int level = 1; level <= reply.characterlevelinfoproto_size(); ++level) {
    const auto& constants = reply.characterlevelinfoproto(level - 1).attrlevelconst();
    for (int i = 0; i < std::ssize(kByLevel); ++i) (table.*kByLevel[i])[level] = proto::At(constants, i);
  }
  for (int i = 0; i < reply.commonspell_size(); ++i) table.COMSPELL[i] = reply.commonspell(i);

  int difference = -100;
  for (const auto& row : reply.levelmodify()) {
    table.HRLMDic[difference] = static_cast<float>(row.hitratelevelmodify());
    table.SPHRLMDic[difference] = static_cast<float>(row.spellhitratelevelmodify());
    table.CRLMDic[difference] = static_cast<float>(row.criticalratelevelmodify());
    ++difference;
  }
  for (const auto& row : reply.combatconsttypeinfo()) {
    const int type = row.modulustype();
    table.PDMDic[type] = static_cast<float>(row.physicaldamagemodulus());
    table.MDMDic[type] = static_cast<float>(row.magicaldamagemodulus());
    table.PDEFMDic[type] = static_cast<float>(row.physicaldefensemodulus());
    table.MDEFMDic[type] = static_cast<float>(row.magicaldefensemodulus());
    table.HMDic[type] = static_cast<float>(row.healmodulus());
  }

  HitRandom::table().clear();
  for (const auto& row : reply.combatrate())
    HitRandom::GenTableRow(row.rate(), row.times(), static_cast<float>(row.rateinit()),
                           static_cast<float>(row.rateincrease()));
  table.isCreated = true;
}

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
    : MobInfoRequest(30102, kNoType, {{Field::instid, instID}, Role()}), instID(instID) {}

GetSingleMobInfoLogic::GetSingleMobInfoLogic(int64_t mobID, int mobType, int mobLv)
    : MobInfoRequest(30103, kNoType, {{Field::mobid, mobID}, {"mobtype", mobType}, {Field::moblv, mobLv}, Role()}),
      stored(fmt::format("mob_{}_{}_{}", mobID, mobType, mobLv)) {}

void MobInfoRequest::Apply(const combatmod::Basket& reply) { BattleDataStore::GetInstance().StoreBasket(reply); }

}  // namespace Combat
}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterCombatRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<GetMobJsonLogic>();
  using namespace Combat;
  types.Add<GetConstTableLogic>();
  types.Add<GetRoleInfoLogic>();
  types.Add<GetRestrictedRoleInfoLogic>();
  types.Add<GetMobInfoLogic>();
  types.Add<GetSingleMobInfoLogic>();
}

}  // namespace Tolvane
