#include "net/requests/ActivityPlayRequests.h"

#include <nlohmann/json.hpp>

#include "core/UtilLog.h"
#include "engine/data/Json.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "net/requests/GameReply.h"
#include "net/requests/ProgressRequests.h"
#include "proto/activity_play.pb.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

using Field = NetMsgField;
constexpr NetMsgType kActivity = NetMsgType::activePlay;

// State

void ActivityStateRequest::OnReply(const apmod::ActivityGameInstance& reply) {
  Entity::UserInfo::GetInstance().SetActivityPlay(Entity::ActivityPlay(reply));
  OnSuccess();
}

GetActivityPlayInfo::GetActivityPlayInfo() : ActivityStateRequest(35001, kActivity) {}

// What the player does there

ActivityPlayEnter::ActivityPlayEnter() : GameRequestBase(35016, kActivity) {}

void ActivityPlayEnter::OnProtoBufData(const engine::Bytes&) {
  Entity::UserInfo::GetInstance().getActivityPlay().SetUnlockStory(true);
  OnSuccess();
}

GainActivityPlayInitStamina::GainActivityPlayInitStamina() : GameRequest(35002, kActivity) {}
GainActivityPlayDailyStamina::GainActivityPlayDailyStamina() : GameRequest(35003, kActivity) {}

ActivityPlayHireMercenary::ActivityPlayHireMercenary(const std::string& mercenarysvcardids,
                                                     const std::string& mercenaryownerids,
                                                     const std::string& mercenarygarrisontimes)
    : GameRequest(35017, kActivity,
                  {{Field::mercenarysvcardids, mercenarysvcardids},
                   {Field::mercenaryownerids, mercenaryownerids},
                   {Field::mercenarygarrisontimes, mercenarygarrisontimes}}) {}

ResetActivityPlay::ResetActivityPlay(int floor, int mode, const std::string& difficult, const std::string& isspecial,
                                     const std::string& giveup)
    : GameRequest(35005, kActivity,
                  {{Field::floor, floor},
                   {Field::mode, mode},
                   {Field::difficult, difficult},
                   {Field::isspecial, isspecial},
                   {Field::giveup, giveup}}) {}

ApAccelerateLevelSweep::ApAccelerateLevelSweep(int64_t levelid, int ticketnum)
    : GameRequest(35019, kActivity, {{Field::levelid, levelid}, {Field::ticketnum, ticketnum}}),
      levelid_(levelid),
      ticketnum_(ticketnum) {}

void ApAccelerateLevelSweep::Apply(const lootmod::LootResult& reply) {
  DearResult.CallGuarded(levelid_, ticketnum_, reply.lootobjects());
}

// For developers

namespace {

std::string Rule3State(const std::vector<Mode3LevelModData>& lvs, int floor, int enemyBuff) {
  constexpr auto kEnhancements = std::array{"", "hp", "attack", "defense"};
  const bool isKnown = enemyBuff >= 0 && enemyBuff < std::ssize(kEnhancements);
  engine::Json levels = engine::Json::array();
  for (const Mode3LevelModData& level : lvs) {
    levels.push_back({{"LowLevel", level.LowLevel},
                      {"levelID", level.levelID},
                      {"LevelBuff", level.LevelBuff},
                      {"WinCount", level.WinCount}});
  }
  const std::string state = engine::WriteJson(
      {{"Floor", floor}, {"MobEnhance", isKnown ? kEnhancements[enemyBuff] : ""}, {"Levels", std::move(levels)}});
  UtilLog::Log(state);
  return state;
}

}  // namespace

SetData::SetData(const std::vector<Mode3LevelModData>& lvs, int floor, int enemyBuff)
    : GameRequest(35018, kActivity, {{Field::mode, 3}, {Field::R3data, Rule3State(lvs, floor, enemyBuff)}}) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterActivityPlayRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<GetActivityPlayInfo>();
  types.Add<ActivityPlayEnter>();
  types.Add<GainActivityPlayInitStamina>();
  types.Add<GainActivityPlayDailyStamina>();
  types.Add<ActivityPlayHireMercenary>();
  types.Add<ResetActivityPlay>();
  types.Add<ApAccelerateLevelSweep>();
  types.Add<SetData>();
}

}  // namespace Tolvane
