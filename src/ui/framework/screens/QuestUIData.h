// The task screen's argument record.
#pragma once

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::Panel {

struct QuestUIData : UIDataBase {
  enum class TaskMode { DefaultTask, GuideTask, ActivityTask, AchievTask };
  static constexpr int SHOP_SCENE_ARG_DEFRAULT = 0;
  static constexpr int SHOP_SCENE_ARG_TO_DIAMOND_SHOP_SET = 1;
  static constexpr int SHOP_SCENE_ARG_TO_RECHARGE_SHOP_SET = 2;
  static constexpr int SHOP_SCENE_ARG_TO_EXPEDITION_SHOP_SET = 3;

  explicit QuestUIData(TaskMode mode) : currentTaskMode(mode) {}

  TaskMode currentTaskMode;  // the tab on which it opens
};

}  // namespace Tolvane::Mirel::View::Panel
