// The pop-ups with the buffs that a win has brought in the festival's rules 3, 4 and 5.
#pragma once

#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

struct AGMF_AwardData;
struct BuffIconData;

// Closing one sends a copy of the first buff to its place on the rule's screen, and then runs the callback.
class ActivityAwardPanel : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  void ClosePanel(Function action) override;  // ignores the action; once for each opening
  void CallClosePanel();                      // without the flight
  Function BackAction() override;

  Ref<ButtonEx> closeButton;
  Ref<UIPanelSingleContainer> buff;
  Ref<SceneObject> loot, extra;  // as the template has them
  Ref<engine::Grid> mainGrid;
  Ref<engine::Label> victory1Label, victory2Label, victory3Label, victory4Label, scoreLabel;
  Ref<SceneObject> effectPanel;  // the layer of the flying copy
  Function OnCloseCallback;
  bool isInputEnabled = false;

  void Awake() override;
  void OnEnable() override;
  static void Describe(engine::TypeInfo<ActivityAwardPanel>& type);

 protected:
  void Open(const std::vector<UIDataPtr>& awards, Function onCloseCallback);

 private:
  virtual UIPanelSingleContainer::Cells Places() const { return {}; }  // of buffs on the rule's screen
  virtual float FlightSeconds() const { return 0.6f; }
};

class AP3_AwardPanel : public ActivityAwardPanel {
 public:
  using ActivityAwardPanel::OpenPanel;
  void OpenPanel(const std::vector<std::shared_ptr<BuffIconData>>& awards, Function onCloseCallback);

 private:
  UIPanelSingleContainer::Cells Places() const override;
};

class AP4_AwardPanel : public ActivityAwardPanel {
 public:
  using ActivityAwardPanel::OpenPanel;
  void OpenPanel(const std::vector<std::shared_ptr<AGMF_AwardData>>& awards, Function onCloseCallback);

 private:
  UIPanelSingleContainer::Cells Places() const override;
  float FlightSeconds() const override { return 0.5f; }
};

class AP5_AwardPanel : public ActivityAwardPanel {  // also shows the tower's score
 public:
  using ActivityAwardPanel::OpenPanel;
  void OpenPanel(int towerType, const std::vector<std::shared_ptr<AGMF_AwardData>>& awards, Function onCloseCallback);

 private:
  UIPanelSingleContainer::Cells Places() const override;
};

}  // namespace Tolvane::Mirel::View::Panel
