// The views of the player's quests: the lists of the task screen and their rows, and what marks new rewards elsewhere.
#pragma once

#include "features/quests/QuestSystemManager.h"
#include "features/quests/TaskRow.h"

namespace Tolvane {

class ButtonEx;

class QuestInfoView : public engine::View<QuestInfoViewModel> {
 public:
  int serialNum = 0;  // its place in the list: see TaskRow::OrderOf

  void SetInfo();
  void ChangeStatus(int status);
  void Claim();
  void GoTo();         // where the quest is done
  void TaskOnClick();  // marks the row
  // Fills a cell with two icons, of which the second is for paintings of servants.
  static void SetItem(Ref<SceneObject> cell, const DrawResultData& reward);

  Ref<engine::Label> _name, _condition, _conditionCount;
  Ref<engine::Sprite> _icon;
  Ref<Mirel::View::Panel::UIPanelSingleContainer> _reward;
  TaskRow row;
  Ref<ButtonEx> getAwardBtn, goBtn;
  Ref<SceneObject> unGetAwardBtn;  // stands for `goBtn` where nothing leads to the quest
  Ref<SceneObject> lockBg;         // lies over a claimed one

  void Awake() override;
  static void Describe(engine::TypeInfo<QuestInfoView>& type);

 private:
  void Bind(QuestInfoViewModel& quest) override;
  bool CanGo();
};

// Stands on the task screen's panel, whose grids it fills.
class QuestSystemManagerView : public QuestSystemManagerViewBase {
 private:
  void Bind(QuestSystemManagerViewModel& vm) override;
  Ref<QuestInfoView> CreateView(Ref<SceneObject> grid);
  void QuestsChanged(Ref<QuestInfoView> row);
  void FlagChanged(bool value);
  void ClaimEnded();
};

// Keeps the marks of the main screen up to date when rewards of daily or story quests change.
class QuesReminderView : public QuestSystemManagerViewBase {
 private:
  void Bind(QuestSystemManagerViewModel& vm) override;
  void FlagChanged(bool value);
};

// Lets the panel on its object redraw when the rewards of activity quests change.
class QuestForAPView : public QuestSystemManagerViewBase {
 private:
  void Bind(QuestSystemManagerViewModel& vm) override;
  void FlagChanged(bool value);
};

}  // namespace Tolvane
