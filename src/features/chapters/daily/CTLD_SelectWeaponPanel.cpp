#include "features/chapters/daily/CTLD_SelectWeaponPanel.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalErrorCode.h"
#include "features/chapters/daily/ClimbTowerLevelDetail.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ObservableServantWeapon.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/NetworkAlertUI.h"
#include "rules/ProgressInfoHelper.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ServantCore;

// Records

CTLD_WeaponButtonData::CTLD_WeaponButtonData(int64_t id, bool isUnlock, bool isAwake, bool canCompound, int skinIndex)
    : WeaponButtonItemData(id, isUnlock, isAwake, canCompound, skinIndex, false) {
  if (const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(id))
    debrisNum = CurrentUser().GetPackage().GetItemOrEquipNum(row->compose_item_id3 != 0 ? row->compose_item_id3
                                                                                        : row->compose_item_id1);
}

CTLD_WeaponButtonData::CTLD_WeaponButtonData(const Data::Entity::ObservableServantWeapon& weapon)
    : CTLD_WeaponButtonData(weapon.WeaponCardID(), weapon.IsUnLock(),
                            weapon.WaponSpellPromoteLv() > ServantCore::DefaultWeaponSpellPromoteLv, false,
                            weapon.WpCurSkin()) {}

// A weapon

void CTLD_WeaponButton::UpdatePanel() {
  WeaponButtonItem::UpdatePanel();
  const auto weapon = DataAs<CTLD_WeaponButtonData>();
  Show(derbisNumLabel, weapon != nullptr);
  if (weapon) SetText(derbisNumLabel, CountText(weapon->debrisNum));
}

void CTLD_WeaponButton::Describe(engine::TypeInfo<CTLD_WeaponButton>& type) { FIELDS(derbisNumLabel); }

// A servant

void CTLD_WeaponIcon::Awake() {
  UIPanelSingle::Awake();
  weaponButtons = Owner()->GetAllInChildren<CTLD_WeaponButton>(true);
  for (const auto& button : weaponButtons) button->OnClickEvent = {this, &CTLD_WeaponIcon::OnWeaponClick};
}

void CTLD_WeaponIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto servant = DataAs<CTLD_WeaponIconData>();
  if (!servant) return;
  if (const TypeCsvServantClient* row = ServantClientOf(servant->id)) {
    SetIcon(image, row->wide_icon);
    SetText(nameLabel, GameTables().GetName(row->nickname));
  }
  SetSpriteName(rank, UITool::GetRankIcon(servant->rank));
  SetText(levelLabel, "Lv." + std::to_string(servant->level));
  for (int i = 0; i < stars->ChildCount(); ++i) {
    SetSpriteName(stars->Child(i)->Get<engine::Sprite>(),
                  i < servant->star ? "Icon_Astrolabe_Star_1" : "Icon_Astrolabe_Star_2");
  }
  weapon->SetData(servant->weaponData);
  weapon2->SetData(servant->weaponData2);
  weapon3->SetData(servant->weaponData3);
  weapon4->SetData(servant->weaponData4);
}

void CTLD_WeaponIcon::SetSelectState(int64_t weaponId) {
  bool isHere = false;
  for (const auto& button : weaponButtons) {
    const auto record = button->DataAs<CTLD_WeaponButtonData>();
    const bool isChosen = weaponId > 0 && record && record->id == weaponId;
    Show(Child(button->Owner(), "Normal"), isChosen);
    isHere |= isChosen;
  }
  Show(selectBox, isHere);
}

void CTLD_WeaponIcon::OnWeaponClick(int64_t id) { CTLD_SelectWeaponPanel::current->SelectWeapon(id); }

void CTLD_WeaponIcon::Describe(engine::TypeInfo<CTLD_WeaponIcon>& type) {
  FIELDS(nameLabel, levelLabel, weapon, weapon2, weapon3, weapon4, stars, selectBox, rank, image);
}

// The window

int64_t CTLD_SelectWeaponPanel::GetGoldForReset(int64_t weaponId) {
  const TypeCsvServantWeapon* row = weaponId > 0 ? GameTables().GetServantWeapon(weaponId) : nullptr;
  switch (row ? row->weapon_rare : 0) {
    case 2:
      return Constants::Id("WEAPON_PIECE_APPOINT_GOLD_R");
    case 3:
      return Constants::Id("WEAPON_PIECE_APPOINT_GOLD_SR");
    case 4:
      return Constants::Id("WEAPON_PIECE_APPOINT_GOLD_SSR");
    default:
      return 0;
  }
}

void CTLD_SelectWeaponPanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  OnClick(cancelButton, {this, &CTLD_SelectWeaponPanel::Cancel});
  OnClick(closeButton, {this, &CTLD_SelectWeaponPanel::Cancel});
  OnClick(confirmButton, {this, &CTLD_SelectWeaponPanel::Confirm});
}

void CTLD_SelectWeaponPanel::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  SelectWeapon(selectID);
}

void CTLD_SelectWeaponPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  dataList.clear();
  for (const auto& servant : Data::Entity::ServantInfoHelper::GetAllUnlockServant()) {
    const auto record = std::make_shared<CTLD_WeaponIconData>(servant->ServantCardID(), servant->Level(),
                                                              servant->Rank(), servant->Star());
    CTLD_WeaponIconData::Weapon* const places[] = {&record->weaponData, &record->weaponData2, &record->weaponData3,
                                                   &record->weaponData4};
    const auto& weapons = servant->ServantWeapons();
    for (int i = 0; i < std::min(static_cast<int>(std::size(places)), weapons.Count()); ++i) {
      if (weapons[i]) *places[i] = std::make_shared<CTLD_WeaponButtonData>(*weapons[i]);
    }
    dataList.push_back(record);
  }
  weaponContainer->Create(dataList);
}

void CTLD_SelectWeaponPanel::SelectWeapon(int64_t weaponId) {
  if (WarnIfRefused(Data::Entity::ProgressInfoHelper::CanSetTargerWeapon(weaponId))) return;
  selectID = weaponId;
  for (const auto& each : weaponContainer->Children()) each.As<CTLD_WeaponIcon>()->SetSelectState(weaponId);
  SetText(needGoldLabel, Grouped(GetGoldForReset(weaponId)));
}

void CTLD_SelectWeaponPanel::Confirm() {
  if (ClimbTowerLevelDetail::current->SelectWeapon(selectID) != GlobalErrorCode::kAllowed) return;
  Cancel();
  const char* consequence = selectID > 0 ? "TowerWeaponChosen" : "TowerWeaponNone";
  NetworkAlertUI::TryShowWarningTipBox(StaticText(consequence, Grouped(GetGoldForReset(selectID))));
}

void CTLD_SelectWeaponPanel::Describe(engine::TypeInfo<CTLD_SelectWeaponPanel>& type) {
  FIELDS(weaponContainer, needGoldLabel, cancelButton, confirmButton, closeButton);
}

}  // namespace Tolvane::Mirel::View::Panel
