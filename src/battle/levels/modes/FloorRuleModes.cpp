#include "battle/levels/modes/FloorRuleModes.h"

#include "config/NeededRow.h"
#include "config/TypeCsvActivityGameData.h"
#include "core/GMath.h"
#include "proto/extra_info.pb.h"

namespace Tolvane::Mirel::Playmode {

using Data::Entity::ActivityPlayModeBuffType;
using Data::Entity::ActivityPlayModeLevelInfo;

int FloorRuleMode::MonsterLevel() const {
  const TypeCsvActivityGameData* floor = NeededRow(&ManagerCsv::GetActivityGameData, GetFloor());
  return floor ? floor->mob_level : BasicActivityPlayMode::MonsterLevel();
}

// Rule 1

ActionResult Rule1ActivityPlayMode::CanGetReward(int) const { return NeedPassedLevel(false); }
ActionResult Rule1ActivityPlayMode::CanGotoNextFloor(int) const { return NeedPassedLevel(true); }

ActionResult Rule1ActivityPlayMode::NeedPassedLevel(bool isRewardTaken) const {
  const auto fits = [&](const ActivityPlayModeLevelInfo& level) {
    return level.Passed && level.GetReward == isRewardTaken;
  };
  return std::ranges::any_of(GetCurrentFloorLevelInfo(), fits) ? ActionResult::succ
                                                               : ActionResult::actvitiyRule1NoLeveLPass;
}

void Rule1ActivityPlayMode::OnLoadOutBegin() {
  ChooseCurrentLevelAndBuff(-1, -1);
  FloorRuleMode::OnLoadOutBegin();
}

// Rule 3

bool Rule3ActivityPlayMode::isBuffLevel(int64_t levelID) const {
  return std::ranges::any_of(GetCurrentFloorLevelInfo(), [&](const ActivityPlayModeLevelInfo& level) {
    return level.LevelId == levelID && level.IsBuffLevel;
  });
}

ActionResult Rule3ActivityPlayMode::CanGetReward(int) const {
  const auto isOpenBoss = [](const ActivityPlayModeLevelInfo& level) { return !level.IsBuffLevel && !level.Passed; };
  return std::ranges::any_of(GetCurrentFloorLevelInfo(), isOpenBoss) ? ActionResult::actvitiyRule3BossStageNeedToWin
                                                                     : ActionResult::succ;
}

int Rule3ActivityPlayMode::CountBuffs() const {
  int layers = 0;
  for (const auto& buff : GetBuffStatus()) {
    if (buff.buffType == ActivityPlayModeBuffType::LevelLootBuff) layers = GMath::Sum(layers, buff.Count);
  }
  return layers;
}

void Rule3ActivityPlayMode::GenerateBuffLoot(const actionmod::ExtraInfo& extraInfo) {
  std::vector<Data::Entity::BuffLayers> buffs;
  for (const actionmod::R3LevelExtra& level : extraInfo.r3data().levels()) {
    if (level.lowlevel()) buffs.push_back({level.levelbuff(), level.wincount()});
  }
  SetBuffLoot(Data::Entity::BuffGain::Of(buffs, GetBuffStatus()));
}

std::vector<IPlayMode::Request> Rule3ActivityPlayMode::BuildRewardMsgList() {
  if (isBuffLevel(GetInstanceID())) return {};
  return FloorRuleMode::BuildRewardMsgList();
}

}  // namespace Tolvane::Mirel::Playmode
