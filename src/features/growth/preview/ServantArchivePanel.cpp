#include "features/growth/preview/ServantArchivePanel.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "model/GameState.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/ArticleData.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

// ServantArchivePanel

Ref<ServantArchivePanel> ServantArchivePanel::GetInstance() {
  return SharedPopup(s_Current, "UI/Prefab/ServantArchivePanel");
}

void ServantArchivePanel::OpenPanel(UIDataPtr data) {
  if (const auto card = std::dynamic_pointer_cast<BattleServantPreviewUIData>(data)) {
    Data::Entity::ServantInfoHelper::SetCurrentPreviewSV(card->ServantID);
    ServantArchiveEvent::GetInstance().Bind(card->ServantID);
    Hub().servantInfo->selectWeaponID = card->WeaponID;
    Hub().servantInfo->imageSerial = card->Fashion;
  }
  s_Current = this;
  ServantShowPanel::OpenPanel(std::move(data));
  currentTag.clear();
  OpenChild("WeaponSpell");
}

void ServantArchivePanel::UpdatePanel() {
  constexpr Color kLit{1, 1, 1, 1};
  ServantShowPanel::UpdatePanel();
  RedrawPages();
  ShowServant(Hub().servantInfo->id, Hub().servantInfo->imageSerial, kLit);
}

void ServantArchivePanel::Describe(engine::TypeInfo<ServantArchivePanel>& type) {
  FIELDS(spellLoader, weaponSpellLoader, spellButton, weaponSpellButton);
}

// SAP_WeaponSpell

void SAP_WeaponSpell::BindData() {
  WDP_Skill::BindData();
  if (const auto chosen = servantInfo->GetWeapon(servantInfo->selectWeaponID)) weaponInfo = chosen;
}

void SAP_WeaponSpell::SwitchSkill(int skillIndex) {
  this->skillIndex = skillIndex;
  Hub().TryInvoke();
}

void SAP_WeaponSpell::UpdatePanel() {
  WDP_Skill::UpdatePanel();
  const TypeCsvServantWeapon* row = weaponInfo ? NeededRow(&ManagerCsv::GetServantWeapon, weaponInfo->id) : nullptr;
  if (!row) return;
  weaponItem->SetData(std::make_shared<WeaponButtonItemData>(weaponInfo->id, true, false, false, 1, false));
  SetText(weaponNameLabel, GameTables().GetName(row->weapon_name));
  SetText(weaponDescLabel, GameTables().GetName(row->weapon_desc));
}

void SAP_WeaponSpell::Describe(engine::TypeInfo<SAP_WeaponSpell>& type) {
  FIELDS(weaponItem, weaponNameLabel, weaponDescLabel);
}

}  // namespace Tolvane::Mirel::View::Panel
