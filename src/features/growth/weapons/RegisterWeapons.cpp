#include "engine/types/TypeRegistry.h"
#include "features/growth/elements/CurrentServantWeaponInfoViews.h"
#include "features/growth/weapons/IntensifyPanel.h"
#include "features/growth/weapons/WDP_Awake.h"
#include "features/growth/weapons/WeaponDevPanel.h"
#include "features/growth/weapons/WeaponPages.h"

namespace Tolvane {

void RegisterWeapons(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<CompoundView>();
  types.Add<CurrentServantWeaponInfoViewBase>();
  types.Add<IntensifyLootItem>();
  types.Add<IntensifyPanel>();
  types.Add<IntensifyPropItem>();
  types.Add<SwitchSkinView>();
  types.Add<WDP_Awake>();
  types.Add<WDP_Compound>();
  types.Add<WDP_Skill>();
  types.Add<WDP_SkillIcon>();
  types.Add<WDP_SwitchSkin>();
  types.Add<WeaponAwakeSuccessfulPanel>();
  types.Add<WeaponDevPanel>();
  types.Add<WeaponIntensifySuccessfulPanel>();
  types.Add<WeaponItem>();
}

}  // namespace Tolvane
