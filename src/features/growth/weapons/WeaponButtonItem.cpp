#include "features/growth/weapons/WeaponButtonItem.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "features/growth/development/SingleServantInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

WeaponButtonItemData::WeaponButtonItemData(int64_t weapon, bool isUnlock, bool isAwake, bool canCompound, int skinIndex,
                                           bool canAwake)
    : UIDataBase(weapon),
      isUnlock(isUnlock),
      isAwake(isAwake),
      canCompound(canCompound),
      byCompound(false),
      skinIndex(skinIndex),
      canAwake(canAwake) {
  if (const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weapon))
    byCompound = row->compose_item_id1 != 0 || row->compose_item_id2 != 0 || row->compose_item_id3 != 0;
}

void WeaponButtonItem::ShowRow(UIPanelSingleContainer& row,
                               const std::vector<std::shared_ptr<SingleWeaponInfo>>& weapons, int64_t chosen,
                               const Clicked& onClick) {
  std::vector<std::shared_ptr<WeaponButtonItemData>> records;
  for (const auto& each : weapons)
    records.push_back(std::make_shared<WeaponButtonItemData>(each->id, each->isUnlock, each->isAwake, each->canCompound,
                                                             each->currentSkinIndex, each->canAwake));
  for (const Ref<UIPanelBase>& cell : row.Create(records)) {
    const auto item = cell.As<WeaponButtonItem>();
    item->OnClickEvent = onClick;
    item->Button()->btnType = UIBtnType::dev_weapon_swapWeapons;
    item->Button()->SetState(item->id == chosen ? ButtonEx::Normal : ButtonEx::Disabled, true);
  }
}

void WeaponButtonItem::Awake() {
  UIPanelSingle::Awake();
  OnClick(Button(), {this, [this] { OnClickEvent(id); }});
}

Ref<ButtonEx> WeaponButtonItem::Button() const { return Owner()->Get<ButtonEx>(); }

void WeaponButtonItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto weapon = DataAs<WeaponButtonItemData>();
  detailContainer = Child(Owner(), "Base");
  Show(detailContainer, weapon != nullptr);
  Show(emptyIcon, !weapon);
  Show(redPoint, weapon && weapon->canAwake);
  if (!weapon) return;
  weaponData = weapon;
  Draw(*weapon);
  SetKey(Button(), id);
}

void WeaponButtonItem::Draw(const WeaponButtonItemData& weapon) {
  const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weapon.id);
  if (!row) return;
  SetIcon(weaponIcon, row->weapon_icon + UITool::GetWeaponSuffix(weapon.skinIndex));
  Show(mask, !weapon.isUnlock && !weapon.canCompound);
  Show(lockIcon, !weapon.isUnlock);
  SetSpriteName(lockIcon, !weapon.byCompound ? "Icon_Lock_2" : weapon.canCompound ? "Icon_Synthesis" : "Icon_Lock_1");
  SetSpriteName(weaponTypeIcon, UITool::GetWeaponTypeIcon(row->weapon_type) + (weapon.isAwake ? "_S" : ""));
  SetSpriteName(weaponQulityBg, "Weapon_Qulity_Possess");
  SetTint(weaponQulityBg, QualityTint(row->weapon_rare + 1));  // R, SR and SSR take the three highest colours
  FitSprite(rare, UITool::GetWeaponRareIcon(row->weapon_rare, "Icon_Weapon_"));
}

void WeaponButtonItem::Describe(engine::TypeInfo<WeaponButtonItem>& type) {
  FIELDS(weaponIcon, lockIcon, weaponTypeIcon, weaponQulityBg, rare);
  OPTIONALS(mask, emptyIcon, redPoint);
}

}  // namespace Tolvane::Mirel::View::Panel
