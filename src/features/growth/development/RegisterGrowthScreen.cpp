#include "engine/types/TypeRegistry.h"
#include "features/chapters/AcquiringWay.h"
#include "features/growth/development/DevelopmentViews.h"
#include "features/growth/development/PlayerFundsView.h"
#include "features/growth/development/PropertyController.h"
#include "features/growth/development/SpellPanelController.h"
#include "features/growth/development/StarPanelController.h"
#include "features/growth/development/SuccessPanel.h"
#include "features/growth/development/VGUBackground.h"
#include "features/growth/development/VGUInfoLeft.h"
#include "features/growth/development/VGUMain.h"
#include "features/growth/development/VGUPhoto.h"
#include "features/growth/development/VGU_CvItem.h"
#include "features/growth/equipment/RankTips.h"
#include "features/growth/favour/ServantLevelUpPanel.h"

namespace Tolvane {

void RegisterGrowthScreen(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<PlayerFundsView>();
  types.Add<PropertyController>();
  types.Add<RankTips>();
  types.Add<ServantChangeImageView>();
  types.Add<ServantDevelopMainInfoView>();
  types.Add<ServantEquipSweepView>();
  types.Add<ServantLevelUpPanel>();
  types.Add<SpellPanelController>();
  types.Add<SpellShowView>();
  types.Add<StarPanelController>();
  types.Add<SuccessPanel>();
  types.Add<UserInfoForSvDevelopView>();
  types.Add<VGUBgBox>();
  types.Add<VGUBgBoxContainer>();
  types.Add<VGUBgContainer>();
  types.Add<VGUDevelop>();
  types.Add<VGUInfoLeft>();
  types.Add<VGUInfoLeftCommon>();
  types.Add<VGUMain>();
  types.Add<VGUPhoto>();
  types.Add<VGU_CvItem>();
  types.Add<WeaponDailyManagerView>();
}

}  // namespace Tolvane
