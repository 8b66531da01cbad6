// An achievement as its screen shows it.
#pragma once

#include <string>
#include <vector>

#include "model/bag/DrawResultData.h"

namespace Tolvane::Mirel::Data::Entity {

struct AchievementMeta;

struct ProgressingAchieveDetail {
  explicit ProgressingAchieveDetail(const AchievementMeta& clone);  // one under way
  explicit ProgressingAchieveDetail(int64_t ID);                    // a finished one

  // An achievement goes on with the next one when it is finished: the one to show, with its texts and rewards.
  void SetCurrentID(int64_t currentID);
  std::string ArgsToStr() const;  // "5|"

  int64_t HeadID = 0, CurrentID = 0;
  int AchieveType = 0;
  std::vector<std::string> Args;  // how far it is
  int Status = 0;                 // -1: not finished, 0: its reward waits, 1: that was taken
  std::string Icon, Name, AchievementDescription, DescriptionIcon, Tips;
  int Limit1 = 0, Limit2 = 0;  // what it asks for
  int64_t Limit3 = 0;
  std::vector<DrawResultData> Rewards;

  static Value SetNulltoZero(const Value& o);  // 0 for what has no text
};

}  // namespace Tolvane::Mirel::Data::Entity
