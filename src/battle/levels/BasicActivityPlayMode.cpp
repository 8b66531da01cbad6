#include "battle/levels/BasicActivityPlayMode.h"

#include "engine/core/Services.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/RankData.h"
#include "proto/activity_play.pb.h"

namespace Tolvane::Mirel::Playmode {

using Data::Entity::ActivityPlayModeData;
using Data::Entity::RankData;

namespace {

struct Rankings {
  std::vector<BasicActivityPlayMode::RankPtr> all;
};

const ActivityPlayModeData* Floors() {
  return Data::Entity::UserInfo::GetInstance().getActivityPlay().ActivityData().get();
}

}  // namespace

int BasicActivityPlayMode::GetMaxFloor(int) const {
  const ActivityPlayModeData* floors = Floors();
  return floors ? floors->MaxFloor() : -1;
}

const std::vector<BasicActivityPlayMode::RankPtr>& BasicActivityPlayMode::GetRankData() {
  return engine::Services::Get<Rankings>().all;
}

void BasicActivityPlayMode::SetRankDatas(const apmod::RankDatas& rawData) {
  auto& all = engine::Services::Get<Rankings>().all;
  all.clear();
  for (const apmod::RankData& data : rawData.datas()) {
    all.push_back(std::make_shared<RankData>(RankData::Of(data)));
    all.back()->RankPage = data.rankpage();
  }
}

bool Rule3ActivityPlayMode::isBuffLevel(int64_t levelId) const {
  const ActivityPlayModeData* floors = Floors();
  return floors && std::ranges::any_of(floors->CurrentFloorLevels(), [&](const auto& level) {
           return level.LevelId == levelId && level.IsBuffLevel;
         });
}

}  // namespace Tolvane::Mirel::Playmode
