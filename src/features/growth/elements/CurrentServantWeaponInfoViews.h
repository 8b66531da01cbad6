// Give the weapon screens access to the weapon element. They draw nothing: each panel redraws by itself.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/growth/elements/CurrentServantWeaponInfoViewModel.h"

namespace Tolvane {

class CurrentServantWeaponInfoViewBase : public engine::View<CurrentServantWeaponInfoViewModel> {
 public:
  void ExecuteSelectWeapon(int64_t weapon) { Model().SelectWeapon(weapon); }
  void ExecuteAddWeapon() { Model().AddWeapon(); }
  void ExecuteChangeWeapon(int64_t weapon) { Model().ChangeWeapon(weapon); }
  void ExecuteAddWeaponExp(const std::string& exp) { Model().AddWeaponExp(exp); }
  void ExecuteTestFakeAddExp(int exp) { Model().TestFakeAddExp(exp); }
  void ExecuteSubmitAddWeaponExp(const UseItemArgus& uses) { Model().SubmitAddWeaponExp(uses); }
  void ExecutePromoteWeaponSpell() { Model().PromoteWeaponSpell(); }
  void ExecuteComposeWeapon(int64_t weapon) { Model().ComposeWeapon(weapon); }
  void ExecuteSwitchSkin(int skinIndex) { Model().SwitchSkin(skinIndex); }
};

class CurrentServantWeaponInfoView : public CurrentServantWeaponInfoViewBase {};          // weapon and growth screen
class CurrentServantWeaponAddExpView : public CurrentServantWeaponInfoViewBase {};        // intensify panel
class CurrentServantWeaponPromoteSpellView : public CurrentServantWeaponInfoViewBase {};  // awakening page
class WeaponAndSpellPromoteInfoView : public CurrentServantWeaponInfoViewBase {};         // forge panel
class CompoundView : public CurrentServantWeaponInfoViewBase {};                          // compose page
class SwitchSkinView : public CurrentServantWeaponInfoViewBase {};                        // skin page
class PreviewWeaponInfoView : public CurrentServantWeaponInfoViewBase {};                 // compose page of the preview
class CanComposeWeaponView : public CurrentServantWeaponInfoViewBase {};  // templates only, like the next
class CurrentServantWeaponPromoteView : public CurrentServantWeaponInfoViewBase {};

}  // namespace Tolvane
