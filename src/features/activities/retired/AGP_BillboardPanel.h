// A small ranking by consumed stamina, for templates of rule 3; the festival's own screens show ActivityBillboardPanel.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ActivityPlayRankView;
class ButtonEx;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

class AGP_BillboardPanel : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;
  Function BackAction() override { return {this, &AGP_BillboardPanel::Leave}; }
  void UpdatePanel() override;

  Ref<engine::Label> notesLabel, indexLabel, roleLabel, scoreLabel;
  Ref<engine::Label> myIndexLabel, myCurrencyLabel, pointLabel;
  Ref<engine::Label> myIndexValueLabel, myScoreValueLabel;  // left to the template
  Ref<UIPanelSingleContainer> items;
  Ref<SceneObject> selectBox;  // on the player's own row
  Ref<ButtonEx> closeButton;
  Ref<ActivityPlayRankView> activityPlayRankView;

  void Awake() override;
  static void Describe(engine::TypeInfo<AGP_BillboardPanel>& type);

 private:
  void Leave() { ClosePanel({}); }
};

}  // namespace Tolvane::Mirel::View::Panel
