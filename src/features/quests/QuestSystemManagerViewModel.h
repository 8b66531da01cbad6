// The quests as the lobby's views see them.
// Incomplete: only the flags that the main screen reads; no controller fills them.
#pragma once

#include "engine/viewmodel/ViewModel.h"

namespace Tolvane {

class QuestSystemManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "QuestSystemManager";

  engine::Property<bool> NewGuideQuest{this, "NewGuideQuest"};  // its reward can be claimed
  engine::Property<bool> InProgressGuideQuest{this, "InProgressGuideQuest"};
};

}  // namespace Tolvane
