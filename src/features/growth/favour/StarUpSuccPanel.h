// Shows a servant's new star with its growth values before and after.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class StarUpSuccPanel : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  // Of health, attack, defence, magic attack and magic defence. The action runs once, when the panel closes.
  void OpenPanel(int64_t servantId, int level, float _hpBefore, float _hpAfter, float _wgBefore, float _wgAfter,
                 float _wfBefore, float _wfAfter, float mgBefore, float mgAfter, float mfBefore, float mfAfter,
                 Function onClick);
  void ClosePanel(Function action) override;
  Function BackAction() override { return {this, &StarUpSuccPanel::Close}; }

  std::vector<Ref<SceneObject>> prevStars, currentStars;
  Ref<ButtonEx> closeButton;
  Ref<engine::Label> hp_b, hp_f, wg_b, wg_f, wf_b, wf_f, mg_b, mg_f, mf_b, mf_f;  // before and after
  Ref<SceneObject> effSource;                                                     // a template
  Ref<SceneObject> eff;
  Ref<engine::Panel> panel;
  Function OnClickEvent;

  void Awake() override;
  static void Describe(engine::TypeInfo<StarUpSuccPanel>& type);

 private:
  void Close();
};

}  // namespace Tolvane::Mirel::View::Panel
