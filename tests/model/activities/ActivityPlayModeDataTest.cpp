#include <gmock/gmock.h>

#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "model/activities/RuleData.h"
#include "proto/activity_play.pb.h"
#include "proto/extra_info.pb.h"
#include "support/TestMessage.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using Mode = ActivityPlayModeData;

std::string Told(const Mode::Buffs& buffs) {  // "id:kind*count"
  std::string told;
  for (const auto& buff : buffs)
    told +=
        fmt::format("{}{}:{}*{}", told.empty() ? "" : " ", buff.BuffId, static_cast<int>(buff.buffType), buff.Count);
  return told;
}

std::string Told(const Mode::Levels& levels) {
  std::string told;
  for (const auto& level : levels) {
    told += fmt::format("{}{}{}{}{}", told.empty() ? "" : ", ", level.LevelId, level.Passed ? " passed" : "",
                        level.GetReward ? " rewarded" : "", level.IsBuffLevel ? " for buffs" : "");
    if (level.BattleCount) told += fmt::format(" fought {}", level.BattleCount);
    if (level.BattleScore) told += fmt::format(" score {}", level.BattleScore);
    if (!level.MobEnhance.empty()) told += " " + level.MobEnhance;
    if (!level.RelatedBuff.empty()) told += " [" + Told(level.RelatedBuff) + "]";
  }
  return told;
}

TEST(ActivityPlayModeDataTest, Rule1KnowsWhichBuffsWereUsedOnPassedLevels) {
  const auto mode = Mode::FromR1DataExtra(MessageOf<actionmod::R1DataExtra>(
      "Floor: 3 MaxFloor: 5 freeCount: 1 resetCost: 20 resetCount: 9 Buffs: [11, 12, 13]"
      "Levels { LevelID: 101 MobEnhance: 'hp' Count: 4 } Levels { LevelID: 102 RewardDone: true battleScore: 70 }"
      "Finished { key: 102 value: 12 } Finished { key: 999 value: 13 }"));
  EXPECT_EQ(mode->GetModeType(), ActivityPlayModeType::ActivityPlayMode1);
  EXPECT_THAT((std::vector{mode->Floor(), mode->MaxFloor(), mode->Rule1Data->FreeCount, mode->Rule1Data->RestCost}),
              ElementsAre(3, 5, 1, 20));
  EXPECT_EQ(Told(mode->CurrentFloorLevels()), "101 hp, 102 passed rewarded score 70");
  EXPECT_EQ(Told(mode->CurrentFloorBuffs()), "11:0*0 12:0*0 13:0*0");
  EXPECT_THAT(mode->GetBuffFinishState(), ElementsAre(false, true, false));
}

// The other rules travel in two forms, which are to build the same.
TEST(ActivityPlayModeDataTest, Rule3HasLevelsForBuffsAndBosses) {
  const std::string text =
      "Floor: 2 MaxFloor: 4 MobEnhance: 'attack' freeCount: 1 resetCost: 30 Levels { LevelID: 1 LevelBuff: 61 }"
      "Levels { LowLevel: true LevelID: 2 LevelBuff: 62 WinCount: 2 }"
      "Levels { LowLevel: true LevelID: 3 LevelBuff: 63 } Levels { LevelID: 4 LevelBuff: 64 WinCount: 3 }";
  for (const auto& mode : {Mode::FromRule3Data(MessageOf<apmod::R3Data>(text)),
                           Mode::FromR3DataExtra(MessageOf<actionmod::R3DataExtra>(text))}) {
    EXPECT_EQ(mode->GetModeType(), ActivityPlayModeType::ActivityPlayMode3);
    EXPECT_THAT((std::vector{mode->Floor(), mode->MaxFloor(), mode->Rule3Data->FreeCount, mode->Rule3Data->RestCost}),
                ElementsAre(2, 4, 1, 30));
    EXPECT_EQ(mode->MobEnhance(), "attack");
    EXPECT_EQ(Told(mode->CurrentFloorLevels()),
              "1 [61:5*1], 2 passed for buffs fought 2 [62:4*2], 3 for buffs [63:4*0], 4 passed [64:5*1]");
    EXPECT_EQ(Told(mode->CurrentFloorBuffs()), "61:5*1 62:4*2 63:4*0 64:5*1");
  }
}

TEST(ActivityPlayModeDataTest, Rule4SharesOutParallelLists) {
  const std::string text =
      "Instances: [1, 2] MobEnhance: 'hp' MobBuffs: 71 Buffs: [81, 82] BuffLayers: 3 Floor: 7 RoundType: 1 "
      "ProfitFloor: 5 RoundLootModulus: 1.5 ExtraLootLayer: 6 ExtraLootType: 2 CurProfit: 40";
  for (const auto& mode : {Mode::FromRule4Data(MessageOf<apmod::R4Data>(text)),
                           Mode::FromR4DataExtra(MessageOf<actionmod::R4DataExtra>(text))}) {
    const R4Data& climb = *mode->Rule4Data;
    EXPECT_THAT((std::vector{mode->Floor(), mode->MaxFloor(), climb.RoundType, climb.ProfitFloor, climb.ExtraLootLayer,
                             climb.ExtraLootType, climb.CurProfit}),
                ElementsAre(7, 7, 1, 5, 6, 2, 40));
    EXPECT_EQ(climb.RoundLootModulus, 1.5);
    EXPECT_EQ(mode->MobEnhance(), "");
    EXPECT_EQ(Told(mode->CurrentFloorLevels()), "1 hp [71:0*0], 2 [0:0*0]");
    EXPECT_EQ(Told(mode->CurrentFloorBuffs()), "81:0*3 82:0*0");
    mode->SetFloor(8);
    EXPECT_EQ(mode->Floor(), 8);
    EXPECT_EQ(mode->MaxFloor(), 7);
  }
}

TEST(ActivityPlayModeDataTest, Rule5HasTwoTowersOfTwoRounds) {
  const std::string text =
      "R5DataLower { CommonRound { Floor: 1 RandomBuffs: [5, 6] RandomBuffLayers: [1, 3] Instances: 9 MobBuffs: 8 }"
      "              FinalRound { Floor: 2 CurBattleScore: 90 } }"
      "R5DataUpper { CommonRound { Floor: 3 } FinalRound { Floor: 4 } FinalUnlock: true }";
  for (const auto& mode : {Mode::FromRule5Data(MessageOf<apmod::R5Data>(text)),
                           Mode::FromR5DataExtra(MessageOf<actionmod::R5DataExtra>(text))}) {
    std::string floors, open;
    for (int round = 0; round <= 5; ++round) {
      const R5RoundData* data = mode->GetR5RoundDataByType(round);
      floors += data ? std::to_string(data->Floor) : "-";
      open += mode->GetR5RoundDataUnlockStateByType(round) ? '1' : '0';
    }
    EXPECT_EQ(floors, "-1234-");
    EXPECT_EQ(open, "010000") << "the upper tower is closed, whatever its final round says";
    mode->Rule5Data->UpperUnlock = mode->Rule5Data->R5DataLower.FinalUnlock = true;
    EXPECT_TRUE(mode->GetR5RoundDataUnlockStateByType(2) && mode->GetR5RoundDataUnlockStateByType(3) &&
                mode->GetR5RoundDataUnlockStateByType(4));

    EXPECT_EQ(Told(mode->GetR5RoundDataByType(1)->RandomBuffs), "5:0*1 6:0*3");
    EXPECT_EQ(Told(mode->GetR5RoundDataByType(1)->CurrentFloorLevels), "9 [8:0*0]");
    EXPECT_EQ(mode->GetR5RoundDataByType(2)->CurBattleScore, 90);
  }
}

TEST(ActivityPlayModeDataTest, RulesWithoutFloorsSaySo) {
  engine::World world;
  for (const auto& mode : {Mode::FromRule2Data({}), Mode::FromR2DataExtra({}), Mode::FromRule5Data({})}) {
    mode->SetFloor(3);
    EXPECT_EQ(UtilLog::Logs().back().myValue, "Wrong mode type");
    EXPECT_EQ(mode->Floor(), -1);
    EXPECT_EQ(mode->MaxFloor(), -1);
    EXPECT_TRUE(mode->CurrentFloorLevels().empty() && mode->CurrentFloorBuffs().empty() &&
                mode->GetBuffFinishState().empty() && mode->MobEnhance().empty());
  }
  EXPECT_EQ(Mode::FromRule2Data({})->GetR5RoundDataByType(1), nullptr);
  EXPECT_FALSE(Mode::FromRule2Data({})->GetR5RoundDataUnlockStateByType(1));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
