// An older screen of the trials, which no other screen opens.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class TrialSelectLevel;

// Button i of a container belongs to chapter i. It has a sprite, whose name ends in 1 or 2, and a label in its first
// child, which names the open days of a closed chapter.
class TrialPanelController : public CommonScenePanel {
 public:
  static inline Ref<TrialPanelController> current;

  void OpenPanel(UIDataPtr data) override;
  void AddConfigItem() override;
  void Init();
  void GoChapter();
  void CloseLevel();
  void ReturnView();
  void GoTrial(Ref<SceneObject> button);  // opens the levels of that button's trial
  void GoLevel(int /*index*/) {}
  void ShowHelp();
  void SetPosition(int closed);  // of the trials: closed ones stand to the left, close together

  Ref<SceneObject> trial, task;
  Ref<TrialSelectLevel> selectLevel;
  std::vector<int> open, close;  // the trials, by their place in the list
  Ref<ButtonEx> returnButton, bgCollider, cannelBtn, help;
  std::vector<Ref<ButtonEx>> trialBtn, taskBtn, levelsButtonEx;

  static void Describe(engine::TypeInfo<TrialPanelController>& type);

 private:
  void AddEvent();
  void DrawTrial();
  void DrawTask();
  void Choose(int64_t chapter);
};

}  // namespace Tolvane::Mirel::View::Panel
