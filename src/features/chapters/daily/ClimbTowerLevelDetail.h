// The tower of weapon material: its floors, and the weapon whose pieces they drop.
#pragma once

#include <string>
#include <vector>

#include "features/chapters/daily/TowerRecords.h"
#include "features/chapters/progress/ProgressSystemManager.h"

namespace engine {
class TweenPosition;
}

namespace Tolvane {
class WeaponDailyManagerView;
}

namespace Tolvane::Mirel::View::Panel {

class CTLD_WeaponButton;
class LoadUIPanelSingle;
class UIPanelSingleContainer;

// A floor. The one to be won next is marked.
class CTLD_LevelButton : public UIPanelSingle {
 public:
  static constexpr const char* ICON = "Badge_Difficulty_";
  static constexpr const char* PRESENT = "Frame_Difficulty_Present";
  static constexpr const char* NORMAL = "Frame_Difficulty_Normal";

  void UpdatePanel() override;

  Ref<engine::Sprite> bg, icon;
  Ref<engine::Label> nameLabel, levelLabel;
  Ref<SceneObject> closeMask, select, lockIcon, passMark;

  void Awake() override;
  static void Describe(engine::TypeInfo<CTLD_LevelButton>& type);
};

// The target stays until a fight has ended. The choices used today are those of the player's record.
class ClimbTowerLevelDetail : public UIPanelSingle {
 public:
  static inline Ref<ClimbTowerLevelDetail> current;

  void OpenPanel(UIDataPtr data) override;
  void UpdatePanel() override;
  void AddConfigItem() override;
  void SelectLevel(const CTLD_LevelButtonData& level);
  std::string SelectWeapon(int64_t weapon);  // returns "0", or the reason of the refusal that it has shown
  void OpenSelectWeaponPanel(int64_t weapon);
  void OpenHelpPanel();

  Ref<UIPanelSingleContainer> levelContainer;
  Ref<CTLD_WeaponButton> weaponButton;
  Ref<engine::Label> weaponName, countLabel, tipsLabel, needGold;
  Ref<LoadUIPanelSingle> selectWeaponPanelLoader;
  Ref<ButtonEx> openSelectPanelButton, helpButton;
  Ref<SceneObject> selectTips, cannotSelect, select, column;
  Ref<engine::TweenPosition> m_TPMoveObj;
  Ref<engine::Sprite> m_SpriteState;
  float speed = 88;  // of the hint, in units a second
  std::vector<std::shared_ptr<CTLD_LevelButtonData>> levelDataList;
  int64_t selectWeaponID = 0;
  Ref<WeaponDailyManagerView> weaponDailyManagerView;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<ClimbTowerLevelDetail>& type);

 private:
  void ShowFloors();
  void ShowTarget();
};

}  // namespace Tolvane::Mirel::View::Panel
