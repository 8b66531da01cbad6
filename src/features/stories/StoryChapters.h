// The player's stories with their rows. What lacks a row or a chapter is left out.
#pragma once

#include <vector>

#include "config/RowTypes.h"
#include "model/progress/Story.h"

namespace Tolvane {

enum StoryKind { kMainLine = 1, kSideLine, kActivityStories, kTeachingStories };

struct StoryPart {
  const TypeCsvStory* row;
  const Mirel::Data::Entity::StoryNode* state;
};

struct StoryChapter {
  const TypeCsvStoryGroup* row;
  const Mirel::Data::Entity::StoryGroup* state;

  static std::vector<StoryChapter> Of(int kind);  // as the server has sent them
  std::vector<StoryPart> Parts() const;           // by their place in the story
};

bool IsActivityOver(const TypeCsvStory& story);  // then the story costs items
void RememberStory(const TypeCsvStory& story);   // as the last of its kind that the player has seen

}  // namespace Tolvane
