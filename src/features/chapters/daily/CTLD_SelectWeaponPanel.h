// The choice of the weapon whose pieces the tower drops.
#pragma once

#include <vector>

#include "features/chapters/daily/TowerRecords.h"

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

class CTLD_WeaponButton : public WeaponButtonItem {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> derbisNumLabel;

  static void Describe(engine::TypeInfo<CTLD_WeaponButton>& type);
};

// A servant with his weapons.
class CTLD_WeaponIcon : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void SetSelectState(int64_t weaponId);
  void OnWeaponClick(int64_t id);

  Ref<engine::Label> nameLabel, levelLabel;
  Ref<CTLD_WeaponButton> weapon, weapon2, weapon3, weapon4;
  Ref<SceneObject> stars, selectBox;
  Ref<engine::Sprite> rank, image;
  std::vector<Ref<CTLD_WeaponButton>> weaponButtons;  // all below it

  void Awake() override;
  static void Describe(engine::TypeInfo<CTLD_WeaponIcon>& type);
};

class CTLD_SelectWeaponPanel : public UIPanelSingle {
 public:
  static inline Ref<CTLD_SelectWeaponPanel> current;
  static int64_t GetGoldForReset(int64_t weaponId);  // what it costs to choose that weapon

  void OpenPanel(UIDataPtr data) override;  // with `selectID` chosen
  void UpdatePanel() override;
  Function BackAction() override { return {this, &CTLD_SelectWeaponPanel::Cancel}; }
  void SelectWeapon(int64_t weaponId);  // a weapon that may not be chosen changes nothing

  int64_t selectID = 0;  // 0: none
  Ref<UIPanelSingleContainer> weaponContainer;
  Ref<engine::Label> needGoldLabel;
  Ref<ButtonEx> cancelButton, confirmButton, closeButton;
  std::vector<std::shared_ptr<CTLD_WeaponIconData>> dataList;

  void Awake() override;
  static void Describe(engine::TypeInfo<CTLD_SelectWeaponPanel>& type);

 private:
  void Confirm();
  void Cancel() { ClosePanel({}); }
};

}  // namespace Tolvane::Mirel::View::Panel
