// The developers' panel for mirrors: saves the present role as one, or makes the role a copy of one.
#pragma once

#include <vector>

#include "tools/debug/server/MirrorIndex.h"

namespace Tolvane {

class ButtonEx;

namespace LevelDesign {

class MirrorCtrl : public engine::Component {
 public:
  void OnClickMirrorMngrBtn();  // opens or closes the panel
  void ShowMirrorDefaultPanel() { ShowMirrorPanel(MirrorType::speical); }
  void ShowMirrorPanel(MirrorType mType);
  void ShowTab(MirrorType mrrType);
  void ChangeSelectedMirror(Ref<SceneObject> itemTransform);  // a row of the table
  void SetMirrorItem2UnselectedlColor(int tabIndex, int selectedIndex);

  void Try2SaveMirror();
  void RefreshSaveItemCurrTab();
  void Try2LoadMirror();
  void AfterMirrorLoadStartLogin();

  Ref<SceneObject> mirrorContentObj;
  Ref<ButtonEx> mirrorMngrBtn;
  Ref<ButtonEx> spTab, guideTab, achieveTab, uiTab, combatTab, elseTab;  // one for each type of mirror
  Ref<ButtonEx> saveBtn, loadBtn;
  Ref<engine::Grid> mirrorTable;

  void Awake() override;
  static void Describe(engine::TypeInfo<MirrorCtrl>& type);

 private:
  static constexpr int kNone = -1;

  void AddRow(const MirrorIndex::MirrorInfo& mirror);
  void SetTabColor(int tabIndex, Color color) const;
  // The chosen mirror. Logs why there is none, and then returns null.
  const MirrorIndex::MirrorInfo* SelectedMirror() const;

  std::vector<Ref<ButtonEx>> cacheTabs_;
  bool isMirrorMngrlPanelOpened_ = false;
  int currMirrorTabIndex_ = kNone, currSelectedIndex_ = kNone;
};

}  // namespace LevelDesign
}  // namespace Tolvane
