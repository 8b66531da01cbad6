#include "engine/types/TypeRegistry.h"
#include "features/growth/reveals/GetServantAnimPanel.h"
#include "features/growth/reveals/GetServantImagePanel.h"
#include "features/growth/reveals/GetWeaponAndSvPanel.h"
#include "features/growth/reveals/GetWeaponAnimPanel.h"
#include "features/growth/reveals/PropertyIconData.h"
#include "features/growth/reveals/PropertyRadar.h"
#include "features/growth/reveals/PropertyShowView.h"
#include "features/growth/reveals/ServantDisplayGestureControl.h"
#include "features/growth/reveals/ServantDisplayGesturePanel.h"
#include "features/growth/reveals/ServantGiftCloth.h"
#include "features/growth/reveals/ServantImagePanel.h"
#include "features/growth/reveals/ServantTips.h"

namespace Tolvane {

void RegisterReveals(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<GetServantAnimPanel>();
  types.Add<GetServantImagePanel>();
  types.Add<GetWeaponAndSvPanel>();
  types.Add<GetWeaponAnimPanel>();
  types.Add<PropertyAdvanceItem>();
  types.Add<PropertyRadar>();
  types.Add<PropertyShowView>();
  types.Add<RevealPanel>();
  types.Add<SDGP_Item>();
  types.Add<ServantDisplayGestureControl>();
  types.Add<ServantDisplayGesturePanel>();
  types.Add<ServantGiftCloth>();
  types.Add<ServantGiftClothCFG>();
  types.Add<ServantGiftClothCfgPack>();
  types.Add<ServantImagePanel>();
  types.Add<ServantLoot>();
  types.Add<ServantTips>();
  types.Add<SkillTips>();
  types.Add<SkillTipsData>();
}

}  // namespace Tolvane
