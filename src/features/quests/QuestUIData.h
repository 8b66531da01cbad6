// The task screen's argument record.
#pragma once

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::Panel {

struct QuestUIData : UIDataBase {
  enum class TaskMode { DefaultTask, GuideTask, ActivityTask, AchievTask };
  explicit QuestUIData(TaskMode mode) : currentTaskMode(mode) {}

  TaskMode currentTaskMode;  // the tab on which it opens
};

}  // namespace Tolvane::Mirel::View::Panel
