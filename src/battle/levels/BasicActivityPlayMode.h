// Battles of the activity play, by its rules.
// Incomplete: no floor, level or buff can be chosen; checks, requests and settlement are those of a story level.
#pragma once

#include "battle/levels/StoryModes.h"

namespace apmod {
class RankDatas;
}
namespace Tolvane::Mirel::Data::Entity {
struct RankData;
}

namespace Tolvane::Mirel::Playmode {

enum class ActivityPlayModeRuleType { rule1 = 1, rule2, rule3, rule4, rule5 };

// `r5RoundType` counts as in ActivityPlayModeData.
class BasicActivityPlayMode : public NormalMode {
 public:
  ActivityPlayModeRuleType RuleType = ActivityPlayModeRuleType::rule1;

  int APMultTimes() const { return APMultTimes_; }  // how many battles the next one counts for
  void SetAPMultTimes(int times) { APMultTimes_ = times; }

  virtual int GetMaxFloor(int r5RoundType) const;
  virtual ActionResult CanGetReward(int) const { return ActionResult::succ; }  // these two by r5RoundType
  virtual ActionResult CanGotoNextFloor(int) const { return ActionResult::succ; }

  // Who leads in the activity
  using RankPtr = std::shared_ptr<Data::Entity::RankData>;
  static const std::vector<RankPtr>& GetRankData();
  static void SetRankDatas(const apmod::RankDatas& rawData);

 protected:
  void Init() override { InitAs(ModeType::activity); }

 private:
  int APMultTimes_ = 1;
};

class Rule1ActivityPlayMode : public BasicActivityPlayMode {};

class Rule2ActivityPlayMode : public BasicActivityPlayMode {
 public:
  Rule2ActivityPlayMode() { RuleType = ActivityPlayModeRuleType::rule2; }
};

class Rule3ActivityPlayMode : public BasicActivityPlayMode {
 public:
  Rule3ActivityPlayMode() { RuleType = ActivityPlayModeRuleType::rule3; }
  bool isBuffLevel(int64_t levelId) const;  // of the present floor
};

class Rule4ActivityPlayMode : public BasicActivityPlayMode {
 public:
  Rule4ActivityPlayMode() { RuleType = ActivityPlayModeRuleType::rule4; }
};

class Rule5ActivityPlayMode : public BasicActivityPlayMode {
 public:
  Rule5ActivityPlayMode() { RuleType = ActivityPlayModeRuleType::rule5; }
};

}  // namespace Tolvane::Mirel::Playmode
