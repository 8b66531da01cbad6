#include "engine/types/TypeRegistry.h"
#include "model/bag/UseItemArgus.h"
#include "model/shop/DrawArgu.h"
#include "rules/ExpDevelopInfo.h"
#include "rules/ProgressInfoHelper.h"
#include "rules/ReminderInfoHelper.h"
#include "rules/ServantInfoHelper.h"
#include "rules/ServantPropertyInfo.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserCombatscoreHelper.h"
#include "rules/UserInfoHelper.h"
#include "rules/WeaponDevelopInfo.h"

namespace Tolvane {

void RegisterRules(engine::TypeRegistry& types) {
  using namespace Mirel::Data::Entity;
  types.Add<DrawArgu>();
  types.Add<ServantPropertyInfo>();
  types.Add<UseItemArgus>();
  types.Add<Completeness>();
  types.Add<ProgressInfoHelper>();
  types.Add<ReminderInfoHelper>();
  types.Add<ServantInfoHelper>();
  types.Add<ShopInfoHelper>();
  types.Add<UserCombatscoreHelper>();
  types.Add<UserInfoHelper>();

  // What feeding would do
  types.Add<ExpDevelopInfo>();
  types.Add<SvExpItemInfo>();
  types.Add<WeaponDevelopInfo>();
  types.Add<WeaponExpItemInfo>();
}

}  // namespace Tolvane
