// What the rows of quests and achievements have in common.
#pragma once

#include <string>
#include <vector>

#include "model/bag/DrawResultData.h"

namespace engine {
class ProgressBar;
}

namespace Tolvane::Mirel::View::Panel {
class UIPanelSingleContainer;
}

namespace Tolvane {

// The parts of a row that show how far it is. Its view holds them as a field, set by the template.
struct TaskRow {
  Ref<engine::Sprite> frame;
  Ref<SceneObject> mark;  // around a row whose reward waits
  Ref<engine::ProgressBar> bar;
  Ref<engine::Sprite> fill;  // of the bar

  void ShowStatus(int status) const;
  void ShowProgress(bool isShown, int64_t count, int64_t target) const;

  // "2 / 5", or "5 / 5" for what is done. Empty for a condition that counts nothing.
  static std::string CountText(int conditionType, int64_t count, int64_t target);

  static bool IsGuildMember();  // Guild vitality is shown only to these.
  static void ShowRewards(Ref<Mirel::View::Panel::UIPanelSingleContainer> place,
                          const std::vector<DrawResultData>& rewards);

  // The rows' order: the highest go first.
  static constexpr int kWaiting = 0, kUnderWay = -1, kClaimed = -2;
  static int OrderOf(int status);

  static void Describe(engine::TypeInfo<TaskRow>& type);
};

}  // namespace Tolvane
