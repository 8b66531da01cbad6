// The player's achievements.
#pragma once

#include <string>
#include <vector>

#include "model/Properties.h"
#include "model/PropertyChangeedObservable.h"

namespace Tolvane::Mirel::Data::Entity {

struct AchievementJob {  // a finished one
  static constexpr int ALREADY_RECEIVE = 1;
  bool isAlreadyReceive() const { return Status == ALREADY_RECEIVE; }

  int64_t ID = 0;
  int Status = 0;  // 0: its reward waits

  static void Describe(engine::TypeInfo<AchievementJob>& type);
};

struct AchievementMeta {  // one under way
  int64_t HeadID = 0;     // its id
  int DailyAchieveOrTotalAchieve = 0;
  int AchieveType = 0;
  std::vector<std::string> Args;  // how far it is

  static void Describe(engine::TypeInfo<AchievementMeta>& type);
};

class Achievement : public PropertyChangeedObservable {
 public:
  using Jobs = std::vector<AchievementJob>;
  using Metas = std::vector<AchievementMeta>;

  void UpdateAchievements(Jobs finishAchieve, Metas progressingAchieve);     // all there are
  void ChangeAchievement(const Jobs& AchieveJob, const Metas& AchieveMeta);  // those that have changed
  void FinishAchievement(std::string_view id);                               // its reward was taken

  // Null: none. For the moment, not to keep.
  const AchievementJob* GetAchieveJobByID(int64_t ID) const;
  const AchievementMeta* GetProgressingAchieveByID(int64_t ID) const;
  const AchievementJob* GetAchieveJobByIndex(int i) const;
  const AchievementMeta* GetProgressingAchieveByIndex(int i) const;
  int GetAchieveJobLength() const { return static_cast<int>(AchieveJob_.size()); }
  int GetProgressingAchieveLength() const { return static_cast<int>(progressingAchieve_.size()); }
  bool IsAchievementFinished(int64_t AchieveID) const;  // and its reward waits

  KEPT_LIST(AchievementJob, AchieveJob);

  static void Describe(engine::TypeInfo<Achievement>& type);

 private:
  Metas progressingAchieve_;
};

}  // namespace Tolvane::Mirel::Data::Entity
