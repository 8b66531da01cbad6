// Remembers how far the player has got in the tutorial.
// Incomplete: waits for no quest; it only records the calls.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane::Mirel::Guide {

class GuideLessonProgressRecorder {
 public:
  static GuideLessonProgressRecorder& GetInstance() { return engine::Services::Get<GuideLessonProgressRecorder>(); }

  void CheckAndUpdateRecState(int64_t questID) { quests.push_back(questID); }

  bool IsProgresInfoReady() const { return true; }
  bool IsAllowEnterIntoGuideScene() const { return false; }  // the main tutorial counts as finished

  void UpdateMainRecIDWhenAutoTriggerFinish() {}
  void BuildProgressFromQuest() { ++built; }  // all quests have been fetched

  std::vector<int64_t> quests;
  int built = 0;
};

}  // namespace Tolvane::Mirel::Guide
