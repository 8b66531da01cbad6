// The window in which the player chooses his portrait and the frame around it.
#pragma once

#include <string>

#include "features/profile/SettingWindow.h"

namespace Tolvane::Mirel::View::Panel {

// Locked heads and frames can be looked at, but not applied.
class ChangeHeadIcon : public SettingWindow {
 public:
  enum class TabState { frameTab, iconTab };
  static inline Ref<ChangeHeadIcon> current;

  void ClickTab(TabState tab);
  void RandomIcon();  // picks from what he owns
  void ExDraw();      // applies the choice
  void ShowTip();     // why he cannot

  // For the entries
  void DrawHead(TabState state, int64_t id, const std::string& resource, bool unlock);
  void SetNameLabel(int64_t id, const std::string& name, const std::string& desc, TabState state);

  Ref<ButtonEx> cannelBtn, confirmBtn, unConfirmBtn, frameBtn, iconBtn, randomBtn;
  Ref<engine::Sprite> mainIcon, mainFrame, activityIcon;
  Ref<engine::Label> headName, frameName, descLabel;
  Ref<engine::ScrollView> scroll;
  Ref<SceneObject> grid;
  int64_t mainIconID = 0, mainFrameID = 0;
  TabState currentState = TabState::iconTab;
  bool isRandom = false;  // the random button is ready
  bool iconUnlock = false, frameUnlock = false;

  void Awake() override;
  static void Describe(engine::TypeInfo<ChangeHeadIcon>& type);

 private:
  void Init() override;
  void SetMainHead(const std::string& icon, const std::string& frame, int64_t iconID, int64_t frameID);
  void CheckConfirm();
  template <class Entry>
  void Fill(const std::vector<Entry>& entries, int64_t selected);

  Ref<SceneObject> heroIconPrefab_;
};

}  // namespace Tolvane::Mirel::View::Panel
