#include "features/stories/StoryChapters.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvStory.h"
#include "config/TypeCsvStoryGroup.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/Progress.h"

namespace Tolvane {

std::vector<StoryChapter> StoryChapter::Of(int kind) {
  std::vector<StoryChapter> chapters;
  for (const auto& [id, group] : CurrentUser().getStory().StoryGroups) {
    const TypeCsvStoryGroup* row = GameTables().GetStoryGroup(id);
    if (!row) engine::Log::Error("剧情组id错误:{}", id);
    if (row && row->type == kind) chapters.push_back({row, &group});
  }
  return chapters;
}

std::vector<StoryPart> StoryChapter::Parts() const {
  std::vector<StoryPart> parts;
  const auto add = [&](const Mirel::Data::Entity::StoryNode& node) {
    const TypeCsvStory* story = GameTables().GetStory(node.StoryID);
    if (story && story->story_group == row->ID) parts.push_back({story, &node});
  };
  std::ranges::for_each(state->SequenceStory, add);
  for (const auto& [id, node] : state->SeparatedStory) add(node);
  std::ranges::stable_sort(parts, {}, [](const StoryPart& part) { return part.row->sort_num; });
  return parts;
}

bool IsActivityOver(const TypeCsvStory& story) {
  return story.type == kActivityStories && Mirel::Data::Entity::Story::HasCome(story.extra_time);
}

void RememberStory(const TypeCsvStory& story) {
  CurrentUser().GetProgress().viewHistoryLevelDict[story.type] = story.ID;
}

}  // namespace Tolvane
