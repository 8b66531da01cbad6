// The player's achievements.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

struct AchievementJob {
  int64_t ID = 0;
  int Status = 0;  // -1 not finished, 0 its reward waits, 1 received
};

struct AchievementMeta {
  int64_t HeadID = 0;
  int AchieveType = 0;
  std::vector<std::string> Args;
};

class Achievement : public engine::Object {
 public:
  void UpdateAchievements(const std::vector<AchievementJob>& finished, const std::vector<AchievementMeta>&) {
    AchieveJob = finished;
  }

  std::vector<AchievementJob> AchieveJob;
};

}  // namespace Tolvane::Mirel::Data::Entity
