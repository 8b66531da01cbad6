// The weapon screen of a servant that the player does not own yet. Whoever makes one of its weapons gets it, too.
#pragma once

#include "features/growth/weapons/WeaponDevPanel.h"
#include "features/growth/weapons/WeaponPages.h"

namespace Tolvane::Mirel::View::Panel {

class WeaponButtonItem;

// Opens on the page that makes the weapon.
class SvPreWeaponPanel : public WeaponDevPanel {
 public:
  ServantHub& Hub() const override { return ServantPreviewEvent::GetInstance(); }
  void OpenPanel(UIDataPtr data) override;
  void GotoServantDevPanel() override;  // to the preview of the servant
  void SwitchWeapon(int64_t weaponID) override;
  void Next() override;
  void Prev() override;
};

class WPP_Compound : public WDP_Compound {
 public:
  ServantHub& Hub() const override { return ServantPreviewEvent::GetInstance(); }
  void UpdatePanel() override;
  void Compound() override;
  void CloseGetWeaponAnim() override;  // goes to the servant, who is the player's now

  Ref<WeaponButtonItem> weaponItem;  // what the recipe brings
  Ref<ButtonEx> servantCard;         // leads to its preview
  Ref<engine::Sprite> servantPhoto;
  Ref<engine::Label> servantName;

  void Awake() override;
  static void Describe(engine::TypeInfo<WPP_Compound>& type);
};

class WPP_Skill : public WDP_Skill {
 public:
  ServantHub& Hub() const override { return ServantPreviewEvent::GetInstance(); }
  void SwitchSkill(int skillIndex) override;
};

}  // namespace Tolvane::Mirel::View::Panel
