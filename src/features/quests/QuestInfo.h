// One quest of the player, as its screens show it.
#pragma once

#include "features/lobby/LobbyController.h"
#include "model/NotifyingRecord.h"
#include "model/bag/DrawResultData.h"

namespace Tolvane {

// What the table says of the quest. The record of a quest without a row is empty.
class QuestData : public NotifyingRecord {
 public:
  QuestData() = default;
  explicit QuestData(int64_t id);

  NOTIFYING(std::string, Name);
  NOTIFYING(std::string, Desc);
  NOTIFYING(std::string, DescIcon);
  NOTIFYING(std::string, Tips);
  NOTIFYING(std::string, Icon);
  NOTIFYING(int, Argu1);  // how much it asks for
  NOTIFYING(int64_t, Argu2);
  NOTIFYING(int64_t, Argu3);
  NOTIFYING(int, Type);  // of its condition
  std::vector<DrawResultData> Rewards;
};

class QuestInfoViewModel : public engine::ViewModel {
 public:
  // The system that lists it; null once it is gone. The caller includes that class.
  template <class Owner = QuestSystemManagerViewModel>
  Owner* ParentQuestSystemManager() const {
    return Parent<Owner>();
  }

  engine::Property<int64_t> ID{this, "ID"};
  engine::Property<int> Status{this, "Status"};  // -1: under way, 0: its reward waits, others: that was claimed
  engine::Property<int> Valid{this, "Valid"};
  engine::Property<int> Meta{this, "Meta"};  // how far it is
  engine::Property<std::shared_ptr<const QuestData>> Info{this, "Info"};
  engine::Property<bool> Guide{this, "Guide"};  // the player has been led to it
};

class QuestInfoController : public LobbyController<QuestInfoViewModel> {
 public:
  std::shared_ptr<QuestInfoViewModel> CreateQuestInfo() { return Create(); }
};

}  // namespace Tolvane
