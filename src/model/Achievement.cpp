#include "model/Achievement.h"

namespace Tolvane::Mirel::Data::Entity {

void Achievement::UpdateAchievements(Jobs finishAchieve, Metas progressingAchieve) {
  achieveJob_ = std::move(finishAchieve);
  progressingAchieve_ = std::move(progressingAchieve);
  SelfChange();
}

void Achievement::ChangeAchievement(const Jobs& AchieveJob, const Metas& AchieveMeta) {
  for (const AchievementJob& job : AchieveJob) {
    const auto held = std::ranges::find(achieveJob_, job.ID, &AchievementJob::ID);
    if (held == achieveJob_.end())
      achieveJob_.push_back(job);
    else
      held->Status = job.Status;
  }
  for (const AchievementMeta& meta : AchieveMeta) {
    const auto held = std::ranges::find(progressingAchieve_, meta.HeadID, &AchievementMeta::HeadID);
    if (held == progressingAchieve_.end())
      progressingAchieve_.push_back(meta);
    else
      held->Args = meta.Args;
  }
  SelfChange();
}

}  // namespace Tolvane::Mirel::Data::Entity
