#include "model/progress/Achievement.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

template <class List, class Record>
auto* Find(List& list, int64_t Record::* id, int64_t wanted) {  // null when there is none
  const auto found = std::ranges::find(list, wanted, id);
  return found == list.end() ? nullptr : &*found;
}

template <class Record>
const Record* At(const std::vector<Record>& list, int i) {
  if (i >= 0 && i < std::ssize(list)) return &list[i];
  UtilLog::Log("there is no achievement {} among {}", i, list.size());
  return nullptr;
}

}  // namespace

// Changes

void Achievement::UpdateAchievements(Jobs finishAchieve, Metas progressingAchieve) {
  AchieveJob_ = std::move(finishAchieve);
  progressingAchieve_ = std::move(progressingAchieve);
  SelfChange();
}

void Achievement::ChangeAchievement(const Jobs& AchieveJob, const Metas& AchieveMeta) {
  for (const AchievementJob& job : AchieveJob) {
    if (AchievementJob* held = Find(AchieveJob_, &AchievementJob::ID, job.ID))
      held->Status = job.Status;
    else
      AchieveJob_.push_back(job);
  }
  for (const AchievementMeta& meta : AchieveMeta) {
    if (AchievementMeta* held = Find(progressingAchieve_, &AchievementMeta::HeadID, meta.HeadID))
      held->Args = meta.Args;
    else
      progressingAchieve_.push_back(meta);
  }
  SelfChange();
}

void Achievement::FinishAchievement(std::string_view id) {
  const std::optional<int64_t> number = engine::Text::ToInt64(id);
  if (!number) return UtilLog::LogError("\"{}\" is no achievement", id);
  ChangeAchievement({{*number, AchievementJob::ALREADY_RECEIVE}}, {});
}

// Questions

const AchievementJob* Achievement::GetAchieveJobByID(int64_t ID) const {
  return Find(AchieveJob_, &AchievementJob::ID, ID);
}

const AchievementMeta* Achievement::GetProgressingAchieveByID(int64_t ID) const {
  return Find(progressingAchieve_, &AchievementMeta::HeadID, ID);
}

const AchievementJob* Achievement::GetAchieveJobByIndex(int i) const { return At(AchieveJob_, i); }
const AchievementMeta* Achievement::GetProgressingAchieveByIndex(int i) const { return At(progressingAchieve_, i); }

bool Achievement::IsAchievementFinished(int64_t AchieveID) const {
  const AchievementJob* job = GetAchieveJobByID(AchieveID);
  return job && job->Status == 0;
}

// For scripts

void AchievementJob::Describe(engine::TypeInfo<AchievementJob>& type) {
  type.Constructor<>();
  FIELDS(ID, Status);
  METHODS(isAlreadyReceive);
}

void AchievementMeta::Describe(engine::TypeInfo<AchievementMeta>& type) {
  type.Constructor<>();
  FIELDS(HeadID, AchieveType, DailyAchieveOrTotalAchieve, Args);
}

void Achievement::Describe(engine::TypeInfo<Achievement>& type) {
  using Self = Achievement;
  PROPERTY(AchieveJob);
  METHODS(FinishAchievement, IsAchievementFinished, GetAchieveJobLength, GetProgressingAchieveLength);
}

}  // namespace Tolvane::Mirel::Data::Entity
