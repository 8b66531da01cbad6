// One achievement of the player, as its screens show it.
#pragma once

#include "features/lobby/LobbyController.h"
#include "model/NotifyingRecord.h"
#include "model/bag/DrawResultData.h"
#include "ui/items/PlayerIcons.h"

namespace Tolvane {

namespace Mirel::Data::Entity {
struct ProgressingAchieveDetail;
}

class AchievementData : public NotifyingRecord {
 public:
  AchievementData() = default;
  explicit AchievementData(const Mirel::Data::Entity::ProgressingAchieveDetail& detail);

  NOTIFYING(std::string, Icon);
  NOTIFYING(std::string, Name);
  NOTIFYING(int, Limit1);  // how much it asks for
  NOTIFYING(int, Type);    // of its condition
  NOTIFYING(std::string, ConditionText);
  NOTIFYING(std::string, Text);
  NOTIFYING(int64_t, Id);
  NOTIFYING(std::string, ConditionSprite);
  NOTIFYING(int, Limit2);
  NOTIFYING(int64_t, Limit3);
  NOTIFYING(int, Status);  // -1: under way, 0: its reward waits, 1: that was claimed
  std::vector<DrawResultData> Rewards;
  std::vector<std::string> Meta;  // the first one tells how far it is
};

class AchievementInProgressViewModel : public engine::ViewModel {
 public:
  using Info = std::shared_ptr<const AchievementData>;

  // The system that lists it; null once it is gone. The caller includes that class.
  template <class Owner = AchievementSystemManagerViewModel>
  Owner* ParentAchievementSystemManager() const {
    return Parent<Owner>();
  }

  // What the properties below were taken from: to be set before them.
  std::shared_ptr<const Mirel::Data::Entity::ProgressingAchieveDetail> pro;

  engine::Property<int> Status{this, "Status"};
  engine::Property<std::string> Argus{this, "Argus"};  // how far it is, such as "7|"
  engine::Property<int64_t> CurrentID{this, "CurrentID"};
  engine::Property<int64_t> HeadID{this, "HeadID"};
  engine::Computed<Info> AchievementInProgressInfo{
      this,
      "AchievementInProgressInfo",
      {this, &AchievementInProgressViewModel::ComputeAchievementInProgressInfo},
      {&Argus, &Status, &CurrentID}};
  Info ComputeAchievementInProgressInfo();  // null without `pro`
};

// An entry of the list of finished achievements, which nothing fills.
class AchievementCompleteViewModel : public engine::ViewModel {
 public:
  template <class Owner = AchievementSystemManagerViewModel>
  Owner* ParentAchievementSystemManager() const {
    return Parent<Owner>();
  }

  engine::Property<std::shared_ptr<const FinishAchievementData>> Info{this, "Info"};
  engine::Property<int64_t> ID{this, "ID"};
};

class AchievementInProgressController : public LobbyController<AchievementInProgressViewModel> {
 public:
  std::shared_ptr<AchievementInProgressViewModel> CreateAchievementInProgress() { return Create(); }
};

class AchievementCompleteController : public LobbyController<AchievementCompleteViewModel> {
 public:
  std::shared_ptr<AchievementCompleteViewModel> CreateAchievementComplete() { return Create(); }
};

}  // namespace Tolvane
