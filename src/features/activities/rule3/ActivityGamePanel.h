// The shrine, the festival's rule 3. Each floor has side levels, whose buffs pile up with every win, and a main battle
// that is fought with them. The main battle brings the floor's reward, and then the next floor.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ActivityPlaySystemManagerView;
class ButtonEx;
namespace Mirel::Playmode {
class Rule3ActivityPlayMode;
}
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class AGP_HardLevel;
class AGP_LevelButton;
class ActivityMultModeSlider;
class LoadUIPanelSingle;
class UIPanelSingleContainer;

class ActivityGamePanel : public UIPanelSingle {
 public:
  static Ref<ActivityGamePanel> current;  // while there is one

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  void UpdatePanel() override;

  void OnSliderChange(ActivityMultModeSlider& slider);
  void LevelButtonClick(int index);  // among the floor's levels, from 1: prepares its battle
  void GetReward();                  // shows the buff that a win has brought, once
  std::string CheckCanReset(int layer);
  void ResetLayer(int layer);

  // The element has carried out a command.
  void GetRewardFinish();
  void OnResetFinish() { UpdatePanelDelay(); }

  Ref<engine::TextureWidget> bgTex, photo;
  Ref<AGP_HardLevel> hardLevel;
  Ref<UIPanelSingleContainer> loots;  // the activity's badges
  Ref<engine::Label> mobEnhanceLabel, activity3OwnBuffLabel, multTipsLabel, cdLabel;
  Ref<ActivityMultModeSlider> multModeSlider;
  std::vector<Ref<engine::Sprite>> rates;  // each shows the chosen gear
  Ref<ButtonEx> openResetButton, storeButton;
  Ref<LoadUIPanelSingle> resetPanelLoader, awardLoader, buffDetailLoader;

  std::vector<Ref<AGP_LevelButton>> generalLevels;  // those that the floor needs
  int currentModeRate = 1;
  int currentLayer = 0;

  void Awake() override;
  static void Describe(engine::TypeInfo<ActivityGamePanel>& type);

 private:
  void ShowFloor(const Playmode::Rule3ActivityPlayMode& shrine);
  void ShowPictures();
  void OpenReset();
  void OpenBuffPanel();
  void GoToShop();
  ActivityPlaySystemManagerView& View() const;
};

}  // namespace Tolvane::Mirel::View::Panel
