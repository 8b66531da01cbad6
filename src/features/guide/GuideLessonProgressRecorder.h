// Remembers how far the player has got in the tutorial.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane::Mirel::Guide {

// Waits for no quest as yet: it notes what it hears of them.
class GuideLessonProgressRecorder {
 public:
  static GuideLessonProgressRecorder& GetInstance() { return engine::Services::Get<GuideLessonProgressRecorder>(); }

  void CheckAndUpdateRecState(int64_t questID) { quests.push_back(questID); }

  void BuildProgressFromQuest() { ++built; }  // all quests have been fetched

  std::vector<int64_t> quests;
  int built = 0;
};

}  // namespace Tolvane::Mirel::Guide
