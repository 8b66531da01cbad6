#include "battle/requests/ActivityBattleRequests.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/ActivityAcceleratePlayMode.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleData.h"
#include "battle/units/records/BattleDataStore.h"
#include "engine/math/Math.h"
#include "model/UserInfo.h"
#include "model/progress/BattleResult.h"
#include "net/requests/GameReply.h"
#include "proto/activity_play.pb.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/extra_info.pb.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

using Field = NetMsgField;
constexpr NetMsgType kActivity = NetMsgType::activePlay;

ActivityPlayStartBattle::ActivityPlayStartBattle(const std::string& levelid, const std::string& floor,
                                                 const std::string& buffid, const std::string& difficult,
                                                 const std::string& isspecial, const std::string& confirmbuff)
    : GameRequestBase(35012, kActivity,
                      {{Field::levelid, levelid},
                       {Field::buffid, buffid},
                       {Field::floor, floor},
                       {Field::difficult, difficult},
                       {Field::isspecial, isspecial},
                       {Field::confirmbuff, confirmbuff}}) {}

GetActivityPlayRoleInfo::GetActivityPlayRoleInfo(Ids svccardids, Ids weaponsids, Ids mercenarysvcardids,
                                                 Ids mercenaryweaponcardids, int ruleType, int64_t intanceId,
                                                 const std::string& buffid, const std::string& difficult,
                                                 const std::string& isspecial)
    : GameRequest(35011, kActivity,
                  {{Field::mode, ruleType},
                   {Field::svid, Chosen(svccardids)},
                   {Field::wpids, Chosen(weaponsids)},
                   {Field::mercenarysvcardids, Chosen(mercenarysvcardids)},
                   {Field::mercenaryweaponcardids, Chosen(mercenaryweaponcardids)},
                   {Field::levelid, intanceId},
                   {Field::buffid, buffid},
                   {Field::fashionid, Entity::UserInfo::GetInstance().FashionID()},
                   {Field::difficult, difficult},
                   {Field::isspecial, isspecial}}) {}

std::string GetActivityPlayRoleInfo::offlineValue() const {
  return std::to_string(Entity::UserInfo::GetInstance().FashionID());
}

void GetActivityPlayRoleInfo::Apply(const combatmod::RoleCombatInfoProto& reply) {
  BattleDataStore::GetInstance().StoreRoleCombatInfo(reply);
}

GetActivityPlayMobs::GetActivityPlayMobs(const std::string& floor, const std::string& mode, const std::string& levelid,
                                         const std::string& difficult, const std::string& isspecial)
    : GameRequest(35010, kActivity,
                  {{Field::floor, floor},
                   {Field::mode, mode},
                   {Field::levelid, levelid},
                   {Field::difficult, difficult},
                   {Field::isspecial, isspecial}}) {}

void GetActivityPlayMobs::Apply(const combatmod::Basket& reply) { BattleDataStore::GetInstance().StoreBasket(reply); }

void ActivityWinReport::Apply(const lootmod::LootResult& reply) {
  if (auto* mode = Playmode::PlayModeMngr::GetInstance().GetCurrPlayMode())
    mode->GetBattleResult().ParseForExpeditionAndAP(&reply);
}

namespace {

// In ten-thousandths of the hero's hit points without buffs: a buffed one may have more than 10000.
int HeroHealth() {
  const Ref<HeroEntity>& hero = HeroEntity::instance;
  return hero ? engine::Truncate(hero->GetHPRate() * 10'000) : 0;
}

}  // namespace

ActivityPlayWin::ActivityPlayWin(std::string floor, std::string mode, std::string levelid, std::string apMultTime,
                                 std::string buffid, std::string RemainningTime, std::string difficult,
                                 std::string isspecial)
    : ActivityWinReport(35013, kActivity),
      floor_(std::move(floor)),
      mode_(std::move(mode)),
      levelid_(std::move(levelid)),
      apMultTime_(std::move(apMultTime)),
      buffid_(std::move(buffid)),
      remainningTime_(std::move(RemainningTime)),
      difficult_(std::move(difficult)),
      isspecial_(std::move(isspecial)) {}

void ActivityPlayWin::AddArgumentsBeforeSend() {
  const Playmode::IPlayMode& battle = FoughtBattle();
  ActivityWinReport::AddArgumentsBeforeSend();
  AddArgument(Field::floor, floor_);
  AddArgument(Field::mode, mode_);
  AddArgument(Field::svid, battle.GetSelectedSvCardIDArrCompactStr());
  AddArgument(Field::levelid, levelid_);
  AddArgument(Field::count, apMultTime_);
  AddArgument(Field::buffid, buffid_);
  BattleData::Instance().CombinDic(argumentDic);
  AddArgument(Field::battletime, Level::BattleQuestManager::GetInstance().GetQuestRemainningTime());
  AddArgument(Field::leftTime, remainningTime_);
  AddArgument(Field::hp, HeroHealth());
  AddArgument(Field::difficult, difficult_);
  AddArgument(Field::isspecial, isspecial_);
}

void ActivityPlayWin::OnReply(const lootmod::LootResult& reply) {
  OnSuccess();
  Apply(reply);
  DearResult.CallGuarded(reply.extrainfo());
  ApplySideData(reply);
}

ActivityPlayAccelerateLevelWin::ActivityPlayAccelerateLevelWin(std::string levelid)
    : ActivityWinReport(35015, kActivity), levelid_(std::move(levelid)) {}

void ActivityPlayAccelerateLevelWin::AddArgumentsBeforeSend() {
  const auto& battle = dynamic_cast<const Playmode::ActivityAcceleratePlayMode&>(FoughtBattle());
  ActivityWinReport::AddArgumentsBeforeSend();
  AddArgument(Field::svid, battle.GetSelectedSvCardIDArrCompactStr());
  AddArgument(Field::levelid, levelid_);
  AddArgument(Field::ticketnum, battle.GetTicketUseNum());
  AddArgument(Field::cansweep, Level::BattleQuestManager::GetInstance().JudgeIfSwipeUnlocked(true));
  BattleData::Instance().CombinDic(argumentDic);
}

GetRank::GetRank() : GameRequest(35009, kActivity) {}
void GetRank::Apply(const apmod::RankDatas& reply) { Playmode::BasicActivityPlayMode::SetRankDatas(reply); }

// Battles of its story

ActivityStoryStartBattle::ActivityStoryStartBattle(const std::string& baseid, const std::string& serial)
    : GameRequest(40009, kActivity, {{Field::baseid, baseid}, {Field::serial, serial}}) {}
ActivityStoryWin::ActivityStoryWin(const std::string& baseid, const std::string& serial)
    : SettlementRequest(40010, kActivity, {{Field::baseid, baseid}, {Field::serial, serial}}) {}
ActivityStoryLose::ActivityStoryLose(const std::string& baseid, const std::string& serial)
    : SettlementRequest(40012, kActivity, {{Field::baseid, baseid}, {Field::serial, serial}}) {}

}  // namespace Tolvane::Mirel::Data::NetIO
