// Buying stories, for the lobby's screens.
#pragma once

#include <string>

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "model/bag/LootList.h"

namespace Tolvane {

class StorySystemManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "StorySystemManager";

  // Whoever sets one of these, or gives notice of a story or group, makes the screens of stories redraw.
  engine::Property<int64_t> CurrentUnlockStoryGroup{this, "CurrentUnlockStoryGroup"};
  engine::Property<int64_t> CurrentUnlockStory{this, "CurrentUnlockStory"};
  engine::Property<int64_t> CurrentCanUnlockStory{this, "CurrentCanUnlockStory"};
  engine::Command<int64_t> NoticeStoryGroupUnlock{this, "NoticeStoryGroupUnlock"};
  engine::Command<int64_t> NoticeStorynlock{this, "NoticeStorynlock"};
  engine::Command<int64_t> NoticeStoryCanUnlock{this, "NoticeStoryCanUnlock"};

  engine::Command<int64_t> BuyStory{this, "BuyStory"};
  engine::Command<> FinishBuyStory{this, "FinishBuyStory"};
  engine::Command<int64_t> BuyStoryByItem{this, "BuyStoryByItem"};  // one of an activity that is over
  engine::Command<> FinishBuyStoryByItem{this, "FinishBuyStoryByItem"};
};

// A story that the server has sold is played at once. The player gets what it brings when it ends, also if he skips it.
class StorySystemManagerController : public LobbyController<StorySystemManagerViewModel> {
  using ViewModel = StorySystemManagerViewModel;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override { KeepWithPlayer(vm); }

  void BuyStory(ViewModel& vm, int64_t storyID);
  void BuyStoryByItem(ViewModel& vm, int64_t storyID);
  void Buy(int64_t storyID, const std::string& refusal, engine::Command<>& finish);
  static void AfterBuyStory(int64_t storyID, const Mirel::Data::Entity::LootObjects& reward);
};

class StorySystemManagerViewBase : public engine::View<StorySystemManagerViewModel> {
 public:
  void ExecuteNoticeStoryGroupUnlock(int64_t id) { Model().NoticeStoryGroupUnlock(id); }
  void ExecuteNoticeStorynlock(int64_t id) { Model().NoticeStorynlock(id); }
  void ExecuteNoticeStoryCanUnlock(int64_t id) { Model().NoticeStoryCanUnlock(id); }
  void ExecuteBuyStory(int64_t id) { Model().BuyStory(id); }
  void ExecuteFinishBuyStory() { Model().FinishBuyStory(); }
  void ExecuteBuyStoryByItem(int64_t id) { Model().BuyStoryByItem(id); }
  void ExecuteFinishBuyStoryByItem() { Model().FinishBuyStoryByItem(); }
};

// Redraws the panels of its object after every command and change.
class StorySystemManagerView : public StorySystemManagerViewBase {
  void Bind(StorySystemManagerViewModel& vm) override;
};

}  // namespace Tolvane
