// The weapon screen of an owned servant: the weapon above the isle, and its pages.
#pragma once

#include "engine/ui/UiTween.h"
#include "features/growth/weapons/WeaponPanel.h"

namespace Tolvane {
class ButtonEx;
class CurrentServantWeaponInfoView;
class SingleServantWeaponView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class UIMixWidget;
class UIPanelSingleContainer;
class WDP_SvIcon;

// A locked weapon has the page "Compound", an unlocked one "Awake" and then "SwitchSkin". Whatever of these is open
// gives way to the next when the weapon has moved on. The preview of a servant that the player does not own derives
// from it.
class WeaponDevPanel : public WeaponPanel {
 public:
  static constexpr const char *SKILL = "Skill", *COMPOUND = "Compound", *SWITCH_SKIN = "SwitchSkin", *AWAKE = "Awake",
                              *MAIN = "Main";
  static inline Ref<WeaponDevPanel> current;  // the latest that has opened, the preview among them

  void OpenPanel(UIDataPtr data) override;
  void UpdatePanel() override;

  void OpenChild(const std::string& childName);
  void OpenChild(Ref<ButtonEx> button);  // named "Button_Skill"; the open page closes
  void UpdateButtonState();

  virtual void GotoServantDevPanel();
  virtual void SwitchWeapon(int64_t weaponID);
  virtual void Next();
  virtual void Prev();

  std::vector<std::string> devStepList{COMPOUND, AWAKE, SWITCH_SKIN};
  std::string childName;            // "Main" or empty: none is open
  Ref<UIPanelSingle> currentChild;  // the open page

  Ref<UIMixWidget> image;            // holds the weapon's model
  Ref<engine::TweenPosition> stand;  // of all that stands on the isle; ends where an open page leaves room
  Ref<engine::Sprite> rareIcon, weaponTypeIcon, lockIcon;
  Ref<engine::Label> nameLabel;
  Ref<WDP_SvIcon> svIcon;
  Ref<UIPanelSingleContainer> weaponContainer;
  Ref<ButtonEx> switchWatchmenButton, prevButton, nextButton;
  Ref<ButtonEx> compoundButton, skillButton, switchSkinButton, awakeButton, mainButton;
  Ref<SceneObject> awakeRedPoint;
  Ref<LoadUIPanelSingle> compoundLoader, skillLoader, switchSkinLoader, awakeLoader;
  Ref<SceneObject> awakeEffect;  // covers the screen; the awakening page shows it

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<WeaponDevPanel>& type);

 private:
  struct Page {
    const char* name;
    Ref<ButtonEx> button;
    Ref<LoadUIPanelSingle> loader;
  };
  std::array<Page, 4> Pages() const;
  std::string StepPage() const;  // the one that fits the weapon
  void ShowWeapons();
  void ShowModel();
  void RemoveModel();
  void ShowWeapon();
};

}  // namespace Tolvane::Mirel::View::Panel
