#include "features/growth/servant/EquipSlotInfo.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantEquip.h"
#include "core/GlobalErrorCode.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

bool Has(const std::vector<int64_t>& ids, int64_t id) { return std::ranges::count(ids, id) > 0; }

}  // namespace

EquipSlotInfo::EquipSlotInfo(int64_t ID, bool isEquip) : IsEquip_(isEquip), id_(ID) {
  if (!isEquip) UpdateEquipIndexInfo(ID, false);
}

void EquipSlotInfo::UpdateEquipIndexInfo(int64_t ID, bool isEquip) {
  IsEquip_ = isEquip;
  if (isEquip) {
    IsHave_ = IsCanCompose_ = false;
    return;
  }
  GetComposeInfo(ID);
  IsHave_ = UserInfo::GetInstance().GetPackage().GetObservableSingleEquipByID(ID) != nullptr;
  if (IsHave_) return;
  OrderedMap<int64_t, int> used;
  IsCanCompose_ = ServantInfoHelper::CheckCanCompose(ID, used, true) == GlobalErrorCode::kAllowed;
}

void EquipSlotInfo::GetComposeInfo(int64_t ID) {
  const TypeCsvServantEquip* equip = NeededRow(&ManagerCsv::GetServantEquip, ID);
  if (!equip) return;
  for (int i = 1; i <= 5; ++i) {
    const int64_t part = equip->compound_equip(i);
    if (part == 0 || Has(ComposeNeedEquipList, part)) continue;
    ComposeNeedEquipList.push_back(part);
    GetComposeInfo(part);
  }
  if (equip->compound_item != 0 && !Has(ComposeNeedItemList, equip->compound_item))
    ComposeNeedItemList.push_back(equip->compound_item);
}

bool EquipSlotInfo::IsComposeNeedEquip(int64_t id) const { return Has(ComposeNeedEquipList, id); }
bool EquipSlotInfo::IsComposeNeedItem(int64_t id) const { return Has(ComposeNeedItemList, id); }

}  // namespace Tolvane::Mirel::Data::Entity
