// When stories open. The server has the last word: its next message replaces all that.
#include "config/ManagerCsv.h"
#include "config/TableDates.h"
#include "config/TypeCsvStory.h"
#include "config/TypeCsvStoryGroup.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Progress.h"
#include "model/progress/Story.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

const TypeCsvStory* RowOf(int64_t story) { return ManagerCsv::GetInstance().GetStory(story); }

// Of a sequence, each story waits for the one before.
bool IsNextInSequence(StoryGroup& group, const TypeCsvStory& story) {
  if (story.serial == 0) return true;
  auto place = std::ranges::find(group.SequenceStory, story.ID, &StoryNode::StoryID);
  if (place == group.SequenceStory.end()) return false;
  return place == group.SequenceStory.begin() || std::prev(place)->Unlock;
}

bool IsHighEnough(int needLevel, int64_t needExp, int level, int64_t exp) {
  return level > needLevel || (level == needLevel && exp >= needExp);
}

bool IsReached(Story& stories, StoryGroup& group, const TypeCsvStory& story) {
  UserInfo& info = UserInfo::GetInstance();
  const ObservablePlayer& player = info.GetPlayer();
  if (!IsNextInSequence(group, story)) return false;
  if (!IsHighEnough(story.need_player_level, story.need_player_exp, player.Level(), player.Exp())) return false;
  if (story.need_time != 0 && !Story::HasCome(story.need_time)) return false;
  if (story.need_story != 0 && !stories.IsUnlocked(story.need_story)) return false;
  return story.need_instance == 0 || info.GetProgress().IsCleared(story.need_instance);
}

bool IsItsActivityOn(const TypeCsvStory& story) {
  const TypeCsvStoryGroup* group = ManagerCsv::GetInstance().GetStoryGroup(story.story_group);
  if (!group || group->activity_story_type == 0) return group != nullptr;
  const ActivityPlay& play = UserInfo::GetInstance().getActivityPlay();
  return play.Serial() == group->activity_story_type && play.IsOpenOrDelayed();
}

// One with a price can only be bought now. Returns whether it may be played.
bool Open(StoryGroup& group, StoryNode& node, const TypeCsvStory& story) {
  const bool isFree = story.unlock_value == 0;
  (isFree ? node.Unlock : node.CanUnLock) = true;
  group.Unlock = true;
  return isFree;
}

}  // namespace

bool Story::HasCome(int64_t date) {
  const int64_t time = TableDates::GetUtcTime(date);
  return time != 0 && time <= GUtilTime::serverTimeLocalTime().Unix();
}

void Story::CheckAndUnlockStory(int64_t groupID, int64_t storyID, bool isBuy, int64_t activityID) {
  constexpr int64_t kSoldAtAnyTime = 6010001;
  StoryGroup* group = GetStoryGroupById(groupID);
  StoryNode* node = group ? group->GetStoryById(storyID) : nullptr;
  if (!node) return;
  if (isBuy) {
    if (!node->CanUnLock && groupID != kSoldAtAnyTime) return;
    node->Unlock = group->Unlock = true;
    return CheckAndUnLockNextStory(groupID, storyID);
  }

  const TypeCsvStory* story = RowOf(storyID);
  if (!story) return;
  if (activityID != 0 && activityID == story->need_activity) {
    node->Unlock = group->Unlock = true;
    return;
  }
  if (IsReached(*this, *group, *story) && IsItsActivityOn(*story) && Open(*group, *node, *story))
    CheckAndUnLockNextStory(groupID, storyID);
}

void Story::CheckAndUnLockNextStory(int64_t, int64_t storyID) {
  const TypeCsvStory* story = RowOf(storyID);
  if (!story) return;
  for (int64_t next : {story->next_story, story->unlock_story}) {
    if (next != 0) UnlockNext(next);
  }
}

void Story::UnlockNext(int64_t nextStoryID) {
  constexpr int kActivityStory = 3;
  const TypeCsvStory* story = RowOf(nextStoryID);
  StoryGroup* group = story ? GetStoryGroupById(story->story_group) : nullptr;
  StoryNode* node = group ? group->GetStoryById(nextStoryID) : nullptr;
  if (!node || !IsReached(*this, *group, *story)) return;
  const bool outlivesActivity = group->Unlock && story->type == kActivityStory && HasCome(story->extra_time);
  if (IsItsActivityOn(*story) || outlivesActivity) Open(*group, *node, *story);
}

// Whole groups

void Story::UpdatePlayer(PropertyChangeedObservable& target) {
  auto& player = static_cast<ObservablePlayer&>(target);
  if (rise_.Look(player)) CheckUnlockLevelOrExpLimitStory(player.Level(), player.Exp());
}

void Story::CheckUnlockLevelOrExpLimitStory(int CurrentLevel, int64_t CurrentExp) {
  const auto check = [&](int64_t group, int64_t id, const StoryNode& node) {
    const TypeCsvStory* story = RowOf(id);
    if (!story) return UtilLog::LogError("storyData == null {}", id);
    if (!node.Unlock && IsHighEnough(story->need_player_level, story->need_player_exp, CurrentLevel, CurrentExp))
      CheckAndUnlockStory(group, id, false, 0);
  };
  for (const auto& [id, group] : StoryGroups) {
    for (const StoryNode& node : group.SequenceStory) check(id, node.StoryID, node);
    for (const auto& [story, node] : group.SeparatedStory) check(id, story, node);
  }
}

void Story::WhenApOpenCheckAllApStory() {
  const ActivityPlay& play = UserInfo::GetInstance().getActivityPlay();
  if (!play.IsOpen()) return;
  for (const auto& [id, group] : StoryGroups) {
    const TypeCsvStoryGroup* row = ManagerCsv::GetInstance().GetStoryGroup(id);
    if (!row || row->activity_story_type == 0 || row->activity_story_type != play.Serial()) continue;
    for (const StoryNode& node : group.SequenceStory) {
      if (!node.Unlock) CheckAndUnlockStory(id, node.StoryID, false, 0);
    }
    for (const auto& [story, node] : group.SeparatedStory) CheckAndUnlockStory(id, story, false, 0);
  }
}

}  // namespace Tolvane::Mirel::Data::Entity
