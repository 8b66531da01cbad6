#include "engine/types/TypeRegistry.h"
#include "model/shop/DrawArgu.h"
#include "model/bag/UseItemArgus.h"
#include "rules/ProgressInfoHelper.h"
#include "rules/ReminderInfoHelper.h"
#include "rules/ServantInfoHelper.h"
#include "rules/ServantPropertyInfo.h"
#include "rules/ShopInfoHelper.h"
#include "rules/Storyinfohelper.h"
#include "rules/UserCombatscoreHelper.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane {

void RegisterRules(engine::TypeRegistry& types) {
  using namespace Mirel::Data::Entity;
  types.Add<DrawArgu>("Tolvane.DrawArgu");
  types.Add<ServantPropertyInfo>("Tolvane.ServantPropertyInfo");
  types.Add<UseItemArgus>("Tolvane.UseItemArgus");
#define RULES(name) types.Add<name>("Tolvane.Mirel.Data.Entity." #name);
  RULES(Completeness)
  RULES(ProgressInfoHelper)
  RULES(ReminderInfoHelper)
  RULES(ServantInfoHelper)
  RULES(ShopInfoHelper)
  RULES(Storyinfohelper)
  RULES(UserCombatscoreHelper)
  RULES(UserInfoHelper)
#undef RULES
}

}  // namespace Tolvane
