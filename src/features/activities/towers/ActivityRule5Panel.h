// The festival's towers, rule 5: the choice of a difficulty, and the tower that was shown last.
#pragma once

#include "features/activities/towers/AP5_Cells.h"

namespace Tolvane {
class ApRule5View;
}

namespace Tolvane::Mirel::View::Panel {

class AP5_LowerTowerPanel;
class AP5_UpperTowerPanel;

class ActivityRule5Panel : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;

  void ShowTowerPanel(AP5TowerType towerType);  // the tower below it while a summit is locked
  void SwitchDifficulty(AP5TowerDifficulty difficulty);
  void ShowEntrance(AP5TowerDifficulty difficulty);
  void SelectMode(Ref<ButtonEx> button);
  void OnRewardFinish();

  Ref<AP5_UpperTowerPanel> upperTower;
  Ref<AP5_LowerTowerPanel> lowerTower;

  // The entrance, where the player chooses a difficulty on his first visit
  Ref<SceneObject> entrancePanel;
  Ref<ButtonEx> normalModeButton, hardModeButton;
  Ref<SceneObject> diffSelect, hardLock;
  Ref<engine::Label> activity5Difficulty1Title, activity5Difficulty1Desc, activity5Difficulty2Title,
      activity5Difficulty2Desc, activity5DifficultyRule;
  Ref<ButtonEx> confirmButton, helpButton;
  Ref<ButtonEx> selectButton;  // chosen last

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<ActivityRule5Panel>& type);

 private:
  ApRule5View& View() const;
  void ClaimReward();
  void Confirm();
};

// For templates that show one of the towers without the rest.
class AP5_LayerControlPanel : public UIPanelSingle {
 public:
  void ShowLower();
  void ShowUpper();

  Ref<AP5_LowerTowerPanel> lowerTower;
  Ref<AP5_UpperTowerPanel> upperTower;

  static void Describe(engine::TypeInfo<AP5_LayerControlPanel>& type);
};

class AR5_EntrancePanel : public UIPanelSingle {
 public:
  Ref<ButtonEx> normalModeButton, hardModeButton;

  static void Describe(engine::TypeInfo<AR5_EntrancePanel>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
