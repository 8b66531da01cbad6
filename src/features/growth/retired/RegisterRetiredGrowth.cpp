#include "engine/types/TypeRegistry.h"
#include "features/growth/retired/ForgeItemsPanel.h"
#include "features/growth/retired/GrowthCells.h"
#include "features/growth/retired/GrowthPanels.h"
#include "features/growth/retired/RuneSlots.h"
#include "features/growth/retired/Runes.h"
#include "features/growth/retired/ServantParts.h"
#include "features/growth/retired/WeaponForgePanel.h"

namespace Tolvane {

void RegisterRetiredGrowth(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<ARPRuneDetail>();
  types.Add<ARPRuneIcon>();
  types.Add<ARPSlotsItem>();
  types.Add<AdornRunePanel>();
  types.Add<CommonProps>();
  types.Add<CommonPropsManager>();
  types.Add<CommonSkill>();
  types.Add<CommonStar>();
  types.Add<ConstellationDiagramList>();
  types.Add<CosplayButtonItem>();
  types.Add<FIEquipmentContainer>();
  types.Add<FavDataController>();
  types.Add<FavorPanelController>();
  types.Add<ForgeItemsPanel>();
  types.Add<HeroDevelopPanel>();
  types.Add<IntensifyTreeItem>();
  types.Add<PropertyShow>();
  types.Add<RuneBtnInfo>();
  types.Add<RuneDevPanel>();
  types.Add<RuneEnchantmentPanel>();
  types.Add<RuneEnchantmentSuccessfulPanel>();
  types.Add<RuneIcon>();
  types.Add<RuneInfo>();
  types.Add<RuneInfoDetail>();
  types.Add<RuneIntensifyPanel>();
  types.Add<RuneItem>();
  types.Add<RunePanelControl>();
  types.Add<RuneQualitativeChangePanel>();
  types.Add<RuneSuitItem>();
  types.Add<ServantDevelopPanelController>();
  types.Add<SlotsItem>();
  types.Add<SpellShowViewItem>();
  types.Add<SvPrePropPanel>();
  types.Add<SvPreWeaponItem>();
  types.Add<UserServantManagerViewComponent>();
  types.Add<VGUEquipment>();
  types.Add<VGUEquipmentButton>();
  types.Add<VGUFILevel>();
  types.Add<VGULove>();
  types.Add<VGUMainButtonContainer>();
  types.Add<VGUProperty>();
  types.Add<VGURankUpEquipmentContainer>();
  types.Add<VGUSkill>();
  types.Add<VGUStarUp>();
  types.Add<VGU_CvPanel>();
  types.Add<WDP_SwitchSkinButton>();
  types.Add<WeaponForgePanel>();
  types.Add<WeaponForgeSuccessfulPanel>();
  types.Add<WearSuitsItem>();

  using State = VGUEquipmentButton::EmptyButtonTypes;
  types.AddEnum<State>("Tolvane.Mirel.View.Panel.VGUEquipmentButton.EmptyButtonTypes",
                       VALUES(State, NoOne, CanComposite, CanDress));
}

}  // namespace Tolvane
