#include "model/progress/Story.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvStory.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "proto/Reading.h"
#include "proto/loot_info.pb.h"
#include "proto/story.pb.h"

namespace Tolvane::Mirel::Data::Entity {

Story::Story() : actStoryLootList_(std::make_unique<LootObjects>()) {
  UserInfo& info = UserInfo::GetInstance();
  info.AddBinding(info.GetPlayer().Subscribe({this, &Story::UpdatePlayer}));
}
Story::~Story() = default;

void Story::UpdateStoryByProtoBuf(const storymod::Story& StoryInfo) {
  StoryGroups.Clear();
  for (const auto& [id, group] : proto::Entries(StoryInfo.storygroup())) StoryGroups.Set(id, StoryGroup(id, group));
}

StoryGroup* Story::GetStoryGroupById(int64_t ID) { return StoryGroups.Find(ID); }

StoryNode* Story::GetNode(int64_t storyID) {
  const TypeCsvStory* row = ManagerCsv::GetInstance().GetStory(storyID);
  StoryGroup* group = row ? GetStoryGroupById(row->story_group) : nullptr;
  return group ? group->GetStoryById(storyID) : nullptr;
}

bool Story::IsUnlocked(int64_t storyID) {
  const StoryNode* node = GetNode(storyID);
  return node && node->Unlock;
}

namespace {

StoryNode NodeOf(const storymod::StoryInstance& story) { return {story.storyid(), story.unlock(), story.canunlock()}; }

}  // namespace

StoryGroup::StoryGroup(int64_t groupid, const storymod::StoryGroupInstance& group) : Unlock(group.unlock()) {
  constexpr int64_t kShortened = 6010003;  // shows no more than its first 16
  for (const auto& [id, story] : proto::Entries(group.separatedstory())) SeparatedStory.Set(id, NodeOf(story));
  for (const auto& story : group.sequencestory()) {
    if (groupid == kShortened && SequenceStory.size() == 16) break;
    SequenceStory.push_back(NodeOf(story));
  }
}

StoryNode* StoryGroup::GetStoryById(int64_t id) {
  auto found = std::ranges::find(SequenceStory, id, &StoryNode::StoryID);
  return found == SequenceStory.end() ? SeparatedStory.Find(id) : &*found;
}

void Story::Describe(engine::TypeInfo<Story>& type) {
  METHODS(CheckAndUnlockStory, UnlockNext, CheckAndUnLockNextStory, CheckUnlockLevelOrExpLimitStory,
          WhenApOpenCheckAllApStory, CheckAndUnlockActivityStory, IsUnlocked);
  STATICS(HasCome);
}

}  // namespace Tolvane::Mirel::Data::Entity
