#include "net/requests/ProgressRequests.h"

#include "engine/base/Text.h"
#include "model/UserInfo.h"
#include "model/progress/Progress.h"
#include "net/requests/GameReply.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/rank.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

using Field = NetMsgField;
using Entity::UserInfo;

// How far the player is

UserAllProgressLogic::UserAllProgressLogic() : GameRequest(30050, NetMsgType::progress) {}

void UserAllProgressLogic::Apply(const levelmod::Chaps& reply) {
  std::vector<Entity::SingleProgress> chapters;
  for (const levelmod::Chap& chapter : reply.data()) {
    Entity::SingleProgress& progress = chapters.emplace_back();
    progress.chapterData.ID = chapter.id();
    for (const levelmod::Level& level : chapter.levels())
      progress.levelData.push_back({level.id(), level.pass(), level.stars(), level.battlecount(), level.resetcount(),
                                    level.status(), level.sweep()});
  }
  UserInfo::GetInstance().SetProgress(chapters, reply.materialloottimes());
}

// Levels

LevelSweep::LevelSweep(const std::string& chapid, const std::string& instanceid, const std::string& count)
    : GameRequest(30055, NetMsgType::unassign,
                  {{Field::chapid, chapid}, {Field::instid, instanceid}, {Field::count, count}}),
      instanceid_(instanceid),
      count_(count) {}

void LevelSweep::OnReply(const levelmod::SweepResult& reply) {
  ApplySideData(reply);
  const int64_t level = engine::Text::ToInt64(instanceid_).value_or(0);
  const int times = engine::Text::ToInt(count_).value_or(0);
  DearResult.CallGuarded(level, times, reply.exp(), reply.stamina(), reply.lootresult());
  OnSuccess();
}

LevelResetElites::LevelResetElites(const std::string& chapid, const std::string& instanceid)
    : GameRequest(30056, NetMsgType::unassign, {{Field::chapid, chapid}, {Field::instid, instanceid}}) {}

LevelRank::LevelRank(const std::string& sLevelID, FunctionListenerEvent sSuccessHD)
    : GameRequest(34013, NetMsgType::unassign, {{Field::levelid, sLevelID}}), successHD_(std::move(sSuccessHD)) {}

void LevelRank::OnReply(const rankmod::LevelRank& reply) {
  OnSuccess();
  GUtilListenerEvent event;
  event.eventTarget = Ref<LevelRank>(this);
  event.eventArgs = reply;
  if (const auto handler = std::exchange(successHD_, {})) handler(event);
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterProgressRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<UserAllProgressLogic>();
  types.Add<LevelSweep>();
  types.Add<LevelResetElites>();
  types.Add<LevelRank>();
}

}  // namespace Tolvane
