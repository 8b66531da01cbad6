#include "features/growth/servant/SingleServantViewModel.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServant.h"
#include "features/growth/servant/ServantSummaries.h"
#include "features/growth/servant/Spell.h"
#include "model/GameState.h"
#include "rules/ServantPropertyInfo.h"

namespace Tolvane {

using ViewModel = SingleServantViewModel;

std::array<ViewModel::EquipSlot, 6> ViewModel::EquipSlots() {
  return {{{equip1, equip1canUse, equipCanCompse1},
           {equip2, equip2CanUse, equipCanCompse2},
           {equip3, equip3CanUse, equipCanCompse3},
           {equip4, equip4CanUse, equipCanCompse4},
           {equip5, equip5CanUse, equipCanCompse5},
           {equip6, equip6CanUse, equipCanCompse6}}};
}

std::array<ViewModel::Weapon, 4> ViewModel::Weapons() {
  return {{{Weapon1Unlock, Wp1SpPromoteLv},
           {Weapon2Unlock, Wp2SpPromoteLv},
           {Weapon3Unlock, Wp3SpPromoteLv},
           {Weapon4Unlock, Wp4SpPromoteLv}}};
}

std::shared_ptr<ServantMainInfo> ViewModel::MainInfo() const {
  constexpr const char* kUndecided = "待定";
  auto info = std::make_shared<ServantMainInfo>();
  info->SetRank(Rank);
  info->SetFav(static_cast<int>(FavLv));
  info->SetStar(Star);
  info->SetName(kUndecided);
  info->SetWeapoType(kUndecided);
  return info;
}

ViewModel::SpellPtr ViewModel::SpellAt(int slot) const {
  const Property<int>* levels[] = {&SpellActiveLevel, &SpellPassiveLevel1, &SpellPassiveLevel2, &SpellPassiveLevel3};
  const int passive = slot - Spell::kActive, level = levels[passive]->Get();
  const TypeCsvServant* row = GameTables().GetServant(ServantCardID);
  if (!row || level == 0) return nullptr;
  const int64_t id = passive == 0 ? row->spell_active : row->spell_passive(passive);
  return id != 0 ? std::make_shared<Spell>(id, level, slot) : nullptr;
}

std::shared_ptr<ServantPropertyInfo> ViewModel::PropertyInfo() const {
  if (ServantCardID == 0) return nullptr;
  return std::make_shared<ServantPropertyInfo>(ServantCardID, 0, false, false);
}

}  // namespace Tolvane
