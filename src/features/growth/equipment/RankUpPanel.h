// The result of a rank-up: the ranks and the servant's strength before and after, and the skill that it brings.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class RankUpPanel : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;  // with a RankUpPanelData
  void ClosePanel(Function action) override;
  void UpdatePanel() override;
  Function BackAction() override { return {this, &RankUpPanel::Close}; }
  void PlayUnlokSound();  // a clip calls it when the skill appears

  Ref<engine::Sprite> rankIconPrev, rankIconCurrent, rankNameIconPrev, rankNameIconCurrent;
  Ref<engine::Label> prevCHPLabel, currentCHPLabel, prevCombatScoreLabel, currentCombatScoreLabel;
  Ref<ButtonEx> closeButton;
  Ref<SceneObject> spellContainer;
  Ref<engine::Sprite> spellIcon;
  Ref<engine::Label> spellNameLabel;
  Ref<SceneObject> effSource;  // the template of the light behind the new rank
  Ref<SceneObject> eff;        // and its copy

  void Awake() override;
  static void Describe(engine::TypeInfo<RankUpPanel>& type);

 private:
  void Close() { ClosePanel({}); }
};

}  // namespace Tolvane::Mirel::View::Panel
