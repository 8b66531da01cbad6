// The page that awakens a weapon, which gives it a stronger skill and a second look.
#pragma once

#include "features/growth/development/SuccessPanel.h"
#include "features/growth/weapons/WeaponPages.h"

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class WeaponButtonItem;

class WDP_Awake : public WeaponPanel {
 public:
  void UpdatePanel() override;
  void AwakeButtonClick();    // asks, awakens the weapon and presents it
  void ShowAwakeSuccPanel();  // ends the effect that follows

  Ref<WeaponItem> coreItem, item1, item2;
  Ref<engine::Label> needGoldLabel;
  Ref<engine::Sprite> needRankIcon, awakeIcon, unawakeIcon;
  Ref<ButtonEx> awakeButton;
  Ref<LoadUIPanelSingle> successfulLoader;
  bool showAwakeEffect = false;
  float timeLock = 0;  // seconds for which it has been shown

  void Awake() override;
  void Update() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<WDP_Awake>& type);

 private:
  void Awaken();
  void BeginEffect();
};

// Shows the weapon before and after.
class WeaponAwakeSuccessfulPanel : public SuccessPanel {
 public:
  using SuccessPanel::OpenPanel;
  void OpenPanel(int64_t weaponId, Function onClose);

  Ref<WeaponButtonItem> prev, current;

  static void Describe(engine::TypeInfo<WeaponAwakeSuccessfulPanel>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
