#include "features/quests/achievements/AchievementInfo.h"

#include "model/progress/ProgressingAchieveDetail.h"

namespace Tolvane {

AchievementData::AchievementData(const Mirel::Data::Entity::ProgressingAchieveDetail& detail)
    : Icon_(detail.Icon),
      Name_(detail.Name),
      Limit1_(detail.Limit1),
      Type_(detail.AchieveType),
      ConditionText_(detail.AchievementDescription),
      Text_(detail.Tips),
      Id_(detail.CurrentID),
      ConditionSprite_(detail.DescriptionIcon),
      Limit2_(detail.Limit2),
      Limit3_(detail.Limit3),
      Status_(detail.Status),
      Rewards(detail.Rewards),
      Meta(detail.Args) {}

AchievementInProgressViewModel::Info AchievementInProgressViewModel::ComputeAchievementInProgressInfo() {
  return pro ? std::make_shared<AchievementData>(*pro) : nullptr;
}

}  // namespace Tolvane
