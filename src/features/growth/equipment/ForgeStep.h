// The forge: one node of a piece's tree with its materials, and the way to it from the wanted piece.
#pragma once

#include "features/growth/equipment/ForgeInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class AcquiringWay;
class Article;
class ForgeStepButton;

class ForgeStep : public UIPanelSingle {
 public:
  static inline Ref<ForgeStep> current;

  using UIPanelSingle::OpenPanel;
  void OpenPanel(int64_t id);  // on the piece itself
  Function BackAction() override { return {this, &ForgeStep::GotoNextStep}; }
  void ForgeTarget(const ForgeInfoPtr& info);  // shows that node
  void RefreshPanel();
  void ComposeSucc();
  void UseEuipSucc() { RefreshPanel(); }
  void Forge();
  void GotoNextStep();   // back: up the tree, and from the piece itself out of the forge
  void PlayForgeAnim();  // the materials fly into the piece
  void HideAllButton();
  static std::vector<ForgeInfoPtr> FindChild2RootStep(ForgeInfoPtr info);  // from the node up to the wanted piece
  static std::string CanCompose(int64_t id, bool isRecursionMode);         // also from the parts of its parts

  Ref<SceneObject> selectBox;  // marks the node among the steps
  Ref<engine::Label> equipName;
  Ref<Article> currentEquip;
  Ref<SceneObject> stepContainer;  // the recipe
  Ref<AcquiringWay> acquiringWay;  // for what has none
  Ref<SceneObject> stepHistoryButtonContainer;
  std::vector<Ref<SceneObject>> needNumContainer;  // layouts for one material, for two, and so on
  Ref<ButtonEx> backButton, forgeButton;
  Ref<SceneObject> tempPanel;  // holds the flying copies
  Ref<SceneObject> maskObj;    // its ground, where it does not take the place of the slots
  ForgeInfoPtr rootForgeInfo, currentForgeInfo;
  std::vector<Ref<ForgeStepButton>> stepHistoryButtons;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<ForgeStep>& type);

 private:
  static bool LiesOverSummary();
  void ShowWay();
  void ShowRecipe();
  void ShowSource();
  Ref<SceneObject> Layout() const;  // of the present recipe; null if there is no such one
};

// The cell of a node: a step on the way, or a material. A tap shows its node.
class ForgeStepButton : public engine::Component {
 public:
  void Init();
  void SetForgeInfo(const ForgeInfoPtr& forgeInfo);
  void Refreash();
  void OnClick();

  ForgeInfoPtr forgeInfo;
  Ref<Article> article;            // on the same object
  Ref<SceneObject> canCompseIcon;  // it can be forged now

  void Awake() override;
  static void Describe(engine::TypeInfo<ForgeStepButton>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
