// The player's quests, for the lobby's screens.
#pragma once

#include <array>
#include <span>

#include "engine/viewmodel/View.h"
#include "features/quests/QuestInfo.h"
#include "model/bag/LootList.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableJob;
class ObservableMetaInfo;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane::Mirel::Data::NetIO {
class LootRequest;
}

namespace Tolvane {

// Follows the player's record. A quest's kind is the `quest_type` of its row in the table Achievement.
class QuestSystemManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "QuestSystemManager";
  using Quests = engine::Children<QuestInfoViewModel>;

  // What the last claim has changed
  engine::Property<int> BeforeLv{this, "BeforeLv"};
  engine::Property<int> AfterLv{this, "AfterLv"};
  engine::Property<int> BeforeStamina{this, "BeforeStamina"};
  engine::Property<int> AfterStamina{this, "AfterStamina"};

  // A reward waits among the quests of one kind, or the achievements.
  engine::Property<bool> NewNormalQuest{this, "NewNormalQuest"};
  engine::Property<bool> NewGuideQuest{this, "NewGuideQuest"};
  engine::Property<bool> NewStoryQuest{this, "NewStoryQuest"};
  engine::Property<bool> InProgressGuideQuest{this, "InProgressGuideQuest"};  // a guide quest is not finished
  engine::Property<int> QuestResult{this, "QuestResult"};  // of the last claim: 0, or -1 until its reward has come
  engine::Property<bool> NewAPQuest{this, "NewAPQuest"};
  engine::Property<bool> NewAPDailyQuest{this, "NewAPDailyQuest"};
  engine::Property<bool> NewAchieve{this, "NewAchieve"};

  Quests DailyQuests{this, "DailyQuests"};
  Quests SideQuests{this, "SideQuests"};
  Quests RandomQuests{this, "RandomQuests"};
  Quests GuideQuest{this, "GuideQuest"};
  Quests StoryQuest{this, "StoryQuest"};
  Quests ActivityQuest{this, "ActivityQuest"};
  engine::Collection<DrawResultData> QuestLoots{this, "QuestLoots"};  // the rewards of the last claim
  Quests ActivityDailyQuest{this, "ActivityDailyQuest"};

  Quests* ListOf(int kind);  // null for a kind that no list shows
  std::array<Quests*, 7> Lists();
  QuestInfoViewModel* Find(int64_t id);  // null if no list has it

  engine::Command<int64_t> FinishiQuest{this, "FinishiQuest"};    // claims the reward of a quest
  engine::Command<int64_t> OpenGuide{this, "OpenGuide"};          // leads the player to a guide quest, by its lesson
  engine::Command<> AfterFinishQuest{this, "AfterFinishQuest"};   // The claim has ended, well or not.
  engine::Command<int> ReceiveAllQuest{this, "ReceiveAllQuest"};  // claims all rewards of a kind
  engine::Command<> FinishReceiveAllQuest{this, "FinishReceiveAllQuest"};
};

// Claimed quests count as such at once, and get their state back if the server refuses.
class QuestSystemManagerController : public LobbyController<QuestSystemManagerViewModel> {
  using ViewModel = QuestSystemManagerViewModel;
  using JobPtr = std::shared_ptr<Mirel::Data::Entity::ObservableJob>;
  using MetaPtr = std::shared_ptr<Mirel::Data::Entity::ObservableMetaInfo>;
  using Jobs = std::vector<JobPtr>;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;

  // The lists
  void AddQuestJob(const JobPtr& job);
  void RemoveQuestJob(const JobPtr& job);
  void AddQuestMeta(const MetaPtr& meta);
  void FollowFlags(ViewModel& vm);

  // The commands
  void FinishiQuest(ViewModel& vm, int64_t id);
  void ReceiveAllQuest(ViewModel& vm, int kind);
  void Claim(ViewModel& vm, const Jobs& jobs, const std::shared_ptr<Mirel::Data::NetIO::LootRequest>& request,
             engine::Command<>& ended);
  void dealNormalQuestResult(ViewModel& vm, const Mirel::Data::Entity::LootObjects& reward);
  void OpenGuide(ViewModel& vm, int64_t id);
  void SuccessfulOpenGuide();

  int64_t targetJobId_ = 0;  // the quest to whose guide the player is being led
  engine::Inject<QuestInfoController> questController_{this};
};

class QuestSystemManagerViewBase : public engine::View<QuestSystemManagerViewModel> {
 public:
  void ExecuteFinishiQuest(int64_t id) { Model().FinishiQuest(id); }
  void ExecuteOpenGuide(int64_t id) { Model().OpenGuide(id); }
  void ExecuteAfterFinishQuest() { Model().AfterFinishQuest(); }
  void ExecuteReceiveAllQuest(int kind) { Model().ReceiveAllQuest(kind); }
  void ExecuteFinishReceiveAllQuest() { Model().FinishReceiveAllQuest(); }
};

}  // namespace Tolvane
