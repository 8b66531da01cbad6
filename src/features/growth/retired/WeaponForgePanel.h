// The older window for awakening a weapon, and its result. No screen opens them, and their buttons start nothing.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "features/growth/development/SuccessPanel.h"

namespace Tolvane {
class SingleServantWeaponView;
class WeaponAndSpellPromoteInfoView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class UIPanelSingleContainer;
class WeaponButtonItem;
struct PropItemData;
struct WeaponItemData;

class WeaponForgePanel : public UIPanelSingle {
 public:
  static inline Ref<WeaponForgePanel> current;

  void UpdatePanel() override;
  void BindView();
  void ClosePanel(Function ignored) override;  // also renews the growth screen
  void OnButtonClick(Ref<SceneObject> button);
  void WeaponForge() {}
  void WeaponAwake() {}

  Ref<engine::TextureWidget> weaponImage;
  Ref<engine::Sprite> rareIcon;
  Ref<UIPanelSingleContainer> forgeItemContainer, propItemContainer, awakeItemContainer;
  Ref<engine::Label> nameLabel, tipsLabel;
  Ref<SceneObject> forgeLevelUp, forgeMax, awakeLevelUp, awakeMax;
  Ref<SceneObject> awakeState, unawakenedState;  // one of them shows
  Ref<WeaponButtonItem> awakeButton_1, awakeButton_2, unawakeButton;
  Ref<ButtonEx> awakenButton, closeButton, bgCloseButton, helpButton;
  Ref<LoadUIPanelSingle> awakeSuccLoader, forgeSuccLoader, helpLoader;

  int64_t weaponId = 0;
  std::string canPromoteWeaponSpell;  // the key of the reason why not
  bool isAwakeMax = false;
  std::vector<std::shared_ptr<WeaponItemData>> awakeItemDataList;
  std::vector<std::shared_ptr<PropItemData>> propItemDataList;
  Ref<WeaponAndSpellPromoteInfoView> weaponAndSpellPromoteInfoView;
  Ref<SingleServantWeaponView> singleServantWeaponView;

  void Awake() override;
  static void Describe(engine::TypeInfo<WeaponForgePanel>& type);
};

class WeaponForgeSuccessfulPanel : public SuccessPanel {
 public:
  using SuccessPanel::OpenPanel;
  void OpenPanel(int64_t weapon, int forgeLevel, int64_t atk, int64_t prevAtk, int64_t matk, int64_t prevMatk);
  void PlayUnlokSound();  // a clip calls it

  Ref<SceneObject> unlockWeaponAwake;
  Ref<engine::Label> currentLevelLabel, prevLevelLabel, atkLabel, prevAtkLabel, matkLabel, prevMatkLabel;

  static void Describe(engine::TypeInfo<WeaponForgeSuccessfulPanel>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
