// Stories that come with an activity: the server is asked for one, it is played, and then shows what it has brought.
#include "core/UtilLog.h"
#include "model/progress/Story.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::Entity {

void Story::CheckAndUnlockActivityStory(int64_t groupID, int64_t storyID, int64_t activityID,
                                        Delegate<void()> luaFunc) {
  CheckAndUnlockStory(groupID, storyID, false, activityID);
  actStoryID_ = storyID;
  luaFunc_ = std::move(luaFunc);
  Buy(*this, storyID, activityID);
}

// What an earlier story has brought may still wait for its end.
void Story::dealResult(int, const LootObjects& loots) { actStoryLootList_->MergeFrom(loots); }

void Story::AfterBuyStory() {
  auto finish = [story = Ref<Story>(this)](bool) {
    if (story) story->AddAndShowLoot();
  };
  Play(actStoryID_, finish);
}

void Story::AddAndShowLoot() {
  UtilLog::Log("Start AddAndShowLoot");
  TakeReward(std::exchange(*actStoryLootList_, {}));
  UtilLog::Log("Finish AddAndShowLoot");
  const auto script = luaFunc_;  // it may ask for the next story, and so replace itself
  script();
}

}  // namespace Tolvane::Mirel::Data::Entity
