// The player's quests.
#pragma once

#include "engine/viewmodel/Collection.h"
#include "engine/viewmodel/Property.h"

namespace achievemod {
class Result;
}

namespace Tolvane::Mirel::Data::Entity {

class ObservableJob;
class ObservableMetaInfo;

// Achievements share their table and message, and have a record of their own.
class Quest : public engine::Object {
 public:
  Quest();
  ~Quest() override;

  engine::Collection<std::shared_ptr<ObservableJob>> QuestJob;        // each quest with its state
  engine::Collection<std::shared_ptr<ObservableMetaInfo>> QuestMeta;  // how far one has got that counts something
  ObservableJob* GetJobByID(int64_t ID) const;                        // null when there is none
  ObservableMetaInfo* GetMetaByID(int64_t ID) const;                  // by the quest's id

  void UpdateQuest(const achievemod::Result& quests);  // all quests: others go
  void ChangeQuest(const achievemod::Result& quests);  // what an action has changed: none goes

  // The two halves of UpdateQuest
  void UpdateFinishQuest(const achievemod::Result& quests);
  void UpdateQuestInProgress(const achievemod::Result& quests);

  // A reward waits among the quests of one kind.
  engine::Property<bool> HaveNewDailyQuestReceive{false}, HaveNewMainStoryQuestReceive{false},
      HaveNewFavQuestReceive{false}, HaveNewGuideQuestReceive{false}, HaveNewAPQuestReceive{false},
      HaveNewApDailyQuestReceive{false};
  engine::Property<bool> HaveGuideQuestInProgressReceive{false};  // a guide quest is not finished
  void UpdateNewDailyQuest();
  void UpdateNewMainStoryQuest();
  void UpdateNewGuideQuest();
  void UpdateNewFavQuest();
  void UpdateNewAPDailyQuest();
  void UpdateNewAPQuest();

  static void Describe(engine::TypeInfo<Quest>& type);

 private:
  void UpdateFlags();
  bool HasReward(int type) const;  // waiting, among the quests of a QUEST_TYPE_
};

}  // namespace Tolvane::Mirel::Data::Entity
