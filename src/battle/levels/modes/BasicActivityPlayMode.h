// What all rules of the activity play have in common: floors, the choice of level and buff, the start, the rankings.
#pragma once

#include "battle/levels/modes/StoryModes.h"
#include "model/activities/ActivityPlayModeData.h"

namespace apmod {
class RankDatas;
}
namespace Tolvane::Mirel::Data::Entity {
struct RankData;
}

namespace Tolvane::Mirel::Playmode {

enum class ActivityPlayModeRuleType { rule1 = 1, rule2, rule3, rule4, rule5 };

//   BasicActivityPlayMode* mode = PlayModeMngr::GetInstance().GetNewActivityPlayMode();
//   mode->SetLevel(2, 0);
//   mode->SetBuff(1);
//   mode->OnShowDetailBegin();
//
// Queries read the player's record as it is now, and the lists that they return last until the next reply replaces it.
// `r5RoundType` counts as in ActivityPlayModeData; only rule 5 reads it.
class BasicActivityPlayMode : public NormalMode {
 public:
  using Levels = Data::Entity::ActivityPlayModeData::Levels;
  using Buffs = Data::Entity::ActivityPlayModeData::Buffs;

  ActivityPlayModeRuleType RuleType = ActivityPlayModeRuleType::rule1;

  // Where the player stands
  virtual int GetCurrentFloor(int r5RoundType) const;
  virtual int GetMaxFloor(int r5RoundType) const;
  const Levels& GetCurrentFloorLevelInfo() const { return Record().CurrentFloorLevels(); }
  const Buffs& GetBuffStatus() const { return Record().CurrentFloorBuffs(); }
  const std::vector<bool>& GetBuffFinishState() const { return Record().GetBuffFinishState(); }
  virtual const Buffs& CurrentLevelBuff(int r5RoundType) const;
  virtual ActionResult CanGetReward(int r5RoundType) const;
  virtual ActionResult CanGotoNextFloor(int r5RoundType) const;
  ActionResult CanReset() const { return ActionResult::succ; }
  int64_t GetResetCD() const;  // the time left, in ticks of 100 ns

  // The player's choice. Both numbers count from 1; a level that does not exist leaves the mode without one.
  virtual void SetLevel(int levelIndex, int r5RoundType);
  void SetBuff(int buffIndex) { currentBuffIndex = buffIndex - 1; }
  void ChooseCurrentLevelAndBuff(int levelIndex, int buffIndex);  // these count from 0, and the level's row stays
  void SetR5BuffID(int64_t buffID) { currentR5BuffID = buffID; }
  int APMultTimes() const;  // how many battles the next one counts for; remembered for each role
  void SetAPMultTimes(int times);

  // The choice as the requests name it
  virtual int GetFloor() const { return currentLevelIndex + 1; }
  virtual int64_t GetBuffID() const;  // 0 when none is chosen
  int CurrentR5RoundType() const { return currentR5RoundType; }
  int GetR5DifficultByRoundType(int r5RoundType) const;  // 1 for the lower tower, 2 for the upper, otherwise -1
  bool GetR5IsSpByType(int r5RoundType) const;           // it is a final round

  ActionResult IsAllow2Fight() const override;
  ActionResult IsAble2SelectCard() const override;
  void OnTryStartBegin() override { SendStart(MakeStartRequest()); }
  void OnCombatRestart() override { SendRestart(MakeStartRequest()); }
  void ParseInstanceSettingData(const std::string& jsonStr) override;

  // The rankings, which all rules share
  using RankPtr = std::shared_ptr<Data::Entity::RankData>;
  static const std::vector<RankPtr>& GetRankData();
  static RankPtr GetRankDataByType(int type);  // null when there is none
  static void SetRankDatas(const apmod::RankDatas& rawData);

  int currentLevelIndex = 0, currentBuffIndex = 0;       // from 0; -1 for none
  int FloorBeforeBattle = 0, BuffCountBeforeBattle = 0;  // as they stood at the last win, for the result screen

 protected:
  void Init() override;
  virtual const Levels& LevelsOf(int r5RoundType) const;
  virtual int MonsterLevel() const;
  static const Data::Entity::ActivityPlayModeData& Record();  // an empty one until a reply has brought it

  int currentR5RoundType = 0;
  int64_t currentR5BuffID = 0;

 private:
  Request MakeStartRequest() const;
};

// Its record has no levels, so there is nothing to play.
class Rule2ActivityPlayMode : public BasicActivityPlayMode {
 public:
  Rule2ActivityPlayMode() { RuleType = ActivityPlayModeRuleType::rule2; }
};

}  // namespace Tolvane::Mirel::Playmode
