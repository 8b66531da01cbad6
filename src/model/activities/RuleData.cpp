#include "model/activities/RuleData.h"

#include <unordered_set>

#include "proto/Reading.h"
#include "proto/activity_play.pb.h"
#include "proto/extra_info.pb.h"

namespace Tolvane::Mirel::Data::Entity {

using BuffType = ActivityPlayModeBuffType;

R1Data::R1Data(const actionmod::R1DataExtra& data)
    : FreeCount(data.freecount()), RestCost(data.resetcost()), Floor(data.floor()), MaxFloor(data.maxfloor()) {
  std::unordered_set<int64_t> assigned;
  for (const auto& level : data.levels()) {
    const auto finished = data.finished().find(level.levelid());
    const bool passed = finished != data.finished().end();
    if (passed) assigned.insert(finished->second);
    CurrentFloorLevels.push_back({.LevelId = level.levelid(),
                                  .Passed = passed,
                                  .MobEnhance = level.mobenhance(),
                                  .GetReward = level.rewarddone(),
                                  .BattleScore = level.battlescore()});
  }
  for (int64_t buff : data.buffs()) {
    CurrentFloorBuffs.push_back({.BuffId = buff});
    BuffsFinishState.push_back(assigned.contains(buff));
  }
}

// The other rules come in two forms, with the same fields under different types.

namespace {

template <class Message>
void Fill(R3Data& record, const Message& data) {
  record.FreeCount = data.freecount();
  record.RestCost = data.resetcost();
  record.Floor = data.floor();
  record.MaxFloor = data.maxfloor();
  record.MobEnhance = data.mobenhance();
  for (const auto& level : data.levels()) {
    const bool isBuffLevel = level.lowlevel();
    const ActivityPlayModeBuffInfo buff{.BuffId = level.levelbuff(),
                                        .buffType = isBuffLevel ? BuffType::LevelLootBuff : BuffType::bossLeveBuff,
                                        .Count = isBuffLevel ? level.wincount() : 1};
    record.CurrentFloorLevels.push_back({.LevelId = level.levelid(),
                                         .Passed = level.wincount() > 0,
                                         .BattleCount = isBuffLevel ? level.wincount() : 0,
                                         .IsBuffLevel = isBuffLevel,
                                         .RelatedBuff = {buff}});
    record.CurrentFloorBuffs.push_back(buff);
  }
}

template <class Message>
void FillClimb(ClimbData& record, const Message& data) {
  record.Floor = record.MaxFloor = data.floor();
  record.RoundType = data.roundtype();
  record.ProfitFloor = data.profitfloor();
  record.RoundLootModulus = data.roundlootmodulus();
  record.ExtraLootLayer = data.extralootlayer();
  record.ExtraLootType = data.extraloottype();
  record.CurProfit = data.curprofit();
  for (int i = 0; i < data.instances_size(); ++i) {
    record.CurrentFloorLevels.push_back(
        {.LevelId = data.instances(i), .RelatedBuff = {{.BuffId = proto::At(data.mobbuffs(), i)}}});
  }
}

template <class Ids, class Layers>
ActivityPlayModeData::Buffs Layered(const Ids& ids, const Layers& layers) {
  ActivityPlayModeData::Buffs buffs;
  for (int i = 0; i < ids.size(); ++i) buffs.push_back({.BuffId = ids[i], .Count = proto::At(layers, i)});
  return buffs;
}

template <class Message>
void Fill(R4Data& record, const Message& data) {
  FillClimb(record, data);
  for (int i = 0; i < data.instances_size(); ++i)
    record.CurrentFloorLevels[i].MobEnhance = proto::At(data.mobenhance(), i);
  record.CurrentFloorBuffs = Layered(data.buffs(), data.bufflayers());
}

template <class Message>
void Fill(R5RoundData& record, const Message& data) {
  FillClimb(record, data);
  record.CurBattleScore = data.curbattlescore();
  record.RandomBuffs = Layered(data.randombuffs(), data.randombufflayers());
}

}  // namespace

R3Data::R3Data(const apmod::R3Data& data) { Fill(*this, data); }
R3Data::R3Data(const actionmod::R3DataExtra& data) { Fill(*this, data); }

R4Data::R4Data(const apmod::R4Data& data) { Fill(*this, data); }
R4Data::R4Data(const actionmod::R4DataExtra& data) { Fill(*this, data); }

R5RoundData::R5RoundData(const apmod::R5RoundData& data) { Fill(*this, data); }
R5RoundData::R5RoundData(const actionmod::R5RoundDataExtra& data) { Fill(*this, data); }

R5BaseData::R5BaseData(const apmod::R5BaseData& data)
    : CommonRound(data.commonround()), FinalRound(data.finalround()), FinalUnlock(data.finalunlock()) {}
R5BaseData::R5BaseData(const actionmod::R5BaseDataExtra& data)
    : CommonRound(data.commonround()), FinalRound(data.finalround()), FinalUnlock(data.finalunlock()) {}

R5Data::R5Data(const apmod::R5Data& data)
    : R5DataLower(data.r5datalower()), R5DataUpper(data.r5dataupper()), UpperUnlock(data.upperunlock()) {}
R5Data::R5Data(const actionmod::R5DataExtra& data)
    : R5DataLower(data.r5datalower()), R5DataUpper(data.r5dataupper()), UpperUnlock(data.upperunlock()) {}

}  // namespace Tolvane::Mirel::Data::Entity
