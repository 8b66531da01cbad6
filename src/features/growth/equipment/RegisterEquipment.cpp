#include "engine/types/TypeRegistry.h"
#include "features/chapters/AcquiringWay.h"
#include "features/growth/equipment/EquipDetailPanel.h"
#include "features/growth/equipment/EquipInfo.h"
#include "features/growth/equipment/EquipSlots.h"
#include "features/growth/equipment/EquipTips.h"
#include "features/growth/equipment/ForgeStep.h"
#include "features/growth/equipment/RankUpEquip.h"
#include "features/growth/equipment/RankUpPanel.h"
#include "features/growth/equipment/UseEquipEffect.h"
#include "features/growth/equipment/VGUSummary.h"

namespace Tolvane {

void RegisterEquipment(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<AcquiringWay>();
  types.Add<EquipDetailPanel>();
  types.Add<EquipInfo>();
  types.Add<EquipSlots>();
  types.Add<EquipSlotsItem>();
  types.Add<EquipTips>();
  types.Add<ForgeStep>();
  types.Add<ForgeStepButton>();
  types.Add<RankUpEquip>();
  types.Add<RankUpEquipItem>();
  types.Add<RankUpPanel>();
  types.Add<VGUS_UseEquipEffect>();
  types.Add<VGUS_UseEquipEffectItem>();
  types.Add<VGUSummary>();
}

}  // namespace Tolvane
