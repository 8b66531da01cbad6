// Where the player stands in the activity's rule mode.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace actionmod {
class R1DataExtra;
class R2DataExtra;
class R3DataExtra;
class R4DataExtra;
class R5DataExtra;
}  // namespace actionmod
namespace apmod {
class R2Data;
class R3Data;
class R4Data;
class R5Data;
}  // namespace apmod

namespace Tolvane::Mirel::Data::Entity {

class R1Data;
class R3Data;
class R4Data;
class R5Data;
class R5RoundData;

enum class ActivityPlayModeType {
  ActivityPlayMode1 = 1,
  ActivityPlayMode2,
  ActivityPlayMode3,
  ActivityPlayMode4,
  ActivityPlayMode5
};

enum class ActivityPlayModeBuffType {
  PlayerBuff2Assign,
  PlayerBuff,
  LevelBuff,
  Buff4Others,
  LevelLootBuff,
  bossLeveBuff
};

struct ActivityPlayModeBuffInfo {
  int64_t BuffId = 0;
  ActivityPlayModeBuffType buffType = ActivityPlayModeBuffType::PlayerBuff2Assign;
  int64_t relatedLevelId = 0;
  int Count = 0;  // layers or wins, by the rule
};

struct ActivityPlayModeLevelInfo {
  int64_t LevelId = 0;
  bool Passed = false;
  int BattleCount = 0;
  bool IsBuffLevel = false;
  std::string MobEnhance;  // what its monsters are better in: "hp", "attack" ...
  bool GetReward = false;  // was taken
  std::vector<ActivityPlayModeBuffInfo> RelatedBuff;
  int BattleScore = 0;
};

// One of five rules, and the record of that rule alone; the second has none. Each reply brings a new one.
class ActivityPlayModeData {
 public:
  using Ptr = std::shared_ptr<ActivityPlayModeData>;
  using Levels = std::vector<ActivityPlayModeLevelInfo>;
  using Buffs = std::vector<ActivityPlayModeBuffInfo>;

  explicit ActivityPlayModeData(ActivityPlayModeType modeType) : modeType_(modeType) {}
  static Ptr FromR1DataExtra(const actionmod::R1DataExtra& data);
  static Ptr FromRule2Data(const apmod::R2Data& data);
  static Ptr FromR2DataExtra(const actionmod::R2DataExtra& data);
  static Ptr FromRule3Data(const apmod::R3Data& data);
  static Ptr FromR3DataExtra(const actionmod::R3DataExtra& data);
  static Ptr FromRule4Data(const apmod::R4Data& data);
  static Ptr FromR4DataExtra(const actionmod::R4DataExtra& data);
  static Ptr FromRule5Data(const apmod::R5Data& data);
  static Ptr FromR5DataExtra(const actionmod::R5DataExtra& data);

  ActivityPlayModeType GetModeType() const { return modeType_; }

  // Rules 1, 3 and 4; for others -1, "" or an empty list
  int Floor() const;
  int MaxFloor() const;
  void SetFloor(int floor);
  const std::string& MobEnhance() const;
  const Buffs& CurrentFloorBuffs() const;
  const Levels& CurrentFloorLevels() const;
  const std::vector<bool>& GetBuffFinishState() const;  // rule 1: those that have been assigned

  // Rule 5. Rounds: 1 the common and 2 the final one of the lower tower, 3 and 4 those of the upper one
  R5RoundData* GetR5RoundDataByType(int r5RoundType) const;  // null: none
  bool GetR5RoundDataUnlockStateByType(int r5RoundType) const;

  std::shared_ptr<R1Data> Rule1Data;  // null unless it is that rule
  std::shared_ptr<R3Data> Rule3Data;
  std::shared_ptr<R4Data> Rule4Data;
  std::shared_ptr<R5Data> Rule5Data;

 private:
  ActivityPlayModeType modeType_;
};

}  // namespace Tolvane::Mirel::Data::Entity
