// Remembers how far the player has got in the tutorial.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane::Mirel::Guide {

// Waits for no quest as yet: it notes those that it hears of.
class GuideLessonProgressRecorder {
 public:
  static GuideLessonProgressRecorder& GetInstance() { return engine::Services::Get<GuideLessonProgressRecorder>(); }

  void CheckAndUpdateRecState(int64_t questID) { quests.push_back(questID); }

  std::vector<int64_t> quests;
};

}  // namespace Tolvane::Mirel::Guide
