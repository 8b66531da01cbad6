// Where the player stands in the rule modes of the activity play: a record for each rule but the second.
#pragma once

#include "model/activities/ActivityPlayModeData.h"

namespace actionmod {
class R5BaseDataExtra;
class R5RoundDataExtra;
}  // namespace actionmod
namespace apmod {
class R5BaseData;
class R5RoundData;
}  // namespace apmod

namespace Tolvane::Mirel::Data::Entity {

// Each is made from the reply to a fetch or from the side data of other replies, and replaced by the next.

class R1Data {
 public:
  explicit R1Data(const actionmod::R1DataExtra& data);

  int FreeCount = 0;  // resets that cost nothing
  int RestCost = 0;   // items for any further one
  int Floor = 0, MaxFloor = 0;
  std::string MobEnhance;  // empty: each level has its own
  ActivityPlayModeData::Levels CurrentFloorLevels;
  ActivityPlayModeData::Buffs CurrentFloorBuffs;  // to be assigned
  std::vector<bool> BuffsFinishState;             // in step with them: it has been
};

class R3Data {
 public:
  explicit R3Data(const apmod::R3Data& data);
  explicit R3Data(const actionmod::R3DataExtra& data);

  int FreeCount = 0, RestCost = 0;
  int Floor = 0, MaxFloor = 0;
  std::string MobEnhance;
  ActivityPlayModeData::Levels CurrentFloorLevels;
  ActivityPlayModeData::Buffs CurrentFloorBuffs;  // one for each level
};

// One climb: all of rule 4, and each round of rule 5.
struct ClimbData {
  int Floor = 0, MaxFloor = 0;
  std::string MobEnhance;  // none
  int RoundType = 0, ProfitFloor = 0;
  double RoundLootModulus = 0;
  int ExtraLootLayer = 0, ExtraLootType = 0;
  int CurProfit = 0;
  ActivityPlayModeData::Levels CurrentFloorLevels;

  bool IsBonusDue() const {
    return ExtraLootLayer != 0 && ExtraLootLayer < MaxFloor;
  }  // the extra one, behind its floor
};

class R4Data : public ClimbData {
 public:
  explicit R4Data(const apmod::R4Data& data);
  explicit R4Data(const actionmod::R4DataExtra& data);

  ActivityPlayModeData::Buffs CurrentFloorBuffs;  // the player's, with their layers
};

class R5RoundData : public ClimbData {
 public:
  explicit R5RoundData(const apmod::R5RoundData& data);
  explicit R5RoundData(const actionmod::R5RoundDataExtra& data);

  int CurBattleScore = 0;
  ActivityPlayModeData::Buffs RandomBuffs;  // the player's, with their layers
};

class R5BaseData {  // one tower
 public:
  explicit R5BaseData(const apmod::R5BaseData& data);
  explicit R5BaseData(const actionmod::R5BaseDataExtra& data);

  R5RoundData CommonRound, FinalRound;
  bool FinalUnlock = false;
};

class R5Data {
 public:
  explicit R5Data(const apmod::R5Data& data);
  explicit R5Data(const actionmod::R5DataExtra& data);

  R5BaseData R5DataLower, R5DataUpper;
  bool UpperUnlock = false;
};

}  // namespace Tolvane::Mirel::Data::Entity
