// What feeding a weapon would bring.
#include "config/ManagerCsv.h"
#include "config/TypeCsvServantWeaponAttr.h"
#include "engine/types/TypeInfo.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {

int ServantInfoHelper::GetWeaponExpLimit(int64_t weaponid, int level) {
  const TypeCsvServantWeaponAttr* row = ManagerCsv::GetInstance().GetServantWeaponAttr(weaponid * 1000 + level);
  return row ? row->levelup_exp : 0;
}

}  // namespace Tolvane::Mirel::Data::Entity
