#include "features/growth/preview/SvPreWeaponPanel.h"

#include "config/TypeCsvServantClient.h"
#include "core/GlobalErrorCode.h"
#include "features/growth/development/ServantDevelopUIData.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "features/servants/ServantListManager.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ServantInfoHelper;
using UIFrame::UISceneManager;

// SvPreWeaponPanel

void SvPreWeaponPanel::OpenPanel(UIDataPtr data) {
  WeaponDevPanel::OpenPanel(std::move(data));
  OpenChild(COMPOUND);
}

void SvPreWeaponPanel::GotoServantDevPanel() {
  UISceneManager::getInstance().Goto(nullptr, StateOf(UISceneID::SERVANT_PREVIEW_SCENE));
}

void SvPreWeaponPanel::SwitchWeapon(int64_t weaponID) {
  Hub().servantInfo->currentWeaponID = weaponID;
  Hub().TryInvoke();
}

void SvPreWeaponPanel::Next() { ServantPreviewEvent::GetInstance().Bind(ServantInfoHelper::GetNextLockServant()); }
void SvPreWeaponPanel::Prev() { ServantPreviewEvent::GetInstance().Bind(ServantInfoHelper::GetPreLockServant()); }

// WPP_Compound

void WPP_Compound::Awake() {
  WDP_Compound::Awake();
  OnClick(servantCard, [] {
    if (WeaponDevPanel::current) WeaponDevPanel::current->GotoServantDevPanel();
  });
}

void WPP_Compound::UpdatePanel() {
  WDP_Compound::UpdatePanel();
  const TypeCsvServantClient* client = ServantClientOf(servantInfo->id);
  if (!weaponInfo || !client) return;
  weaponItem->SetData(std::make_shared<WeaponButtonItemData>(weaponInfo->id, true, false, false, 1, false));
  SetIcon(servantPhoto, client->long_head);
  SetText(servantName, NicknameOf(servantInfo->id));
}

void WPP_Compound::Compound() {
  if (!weaponInfo || IsBusy()) return;
  if (WarnIfRefused(ServantInfoHelper::CanComposeWeapon(weaponInfo->id))) return;
  Ask(StaticText(GlobalErrorCode::SERVAN_COMPOSE_TITLE), StaticText(GlobalErrorCode::SERVAN_COMPOSE_WARNING),
      {this, [this] { Make(true); }});
}

void WPP_Compound::CloseGetWeaponAnim() {
  ServantInfoHelper::SortedUnLockServants().push_back(servantInfo->id);  // the arrows step through them
  Owner()->Get<ServantListForComposeWeaponView>()->ExecuteSelectSvFoDevelop(servantInfo->id);
  UISceneManager::getInstance().Goto(
      nullptr, StateOf(UISceneID::SERVANT_DEVELOP_SCENE,
                       std::make_shared<ServantDevelopUIData>(servantInfo->id, servantInfo->currentWeaponID)));
}

void WPP_Compound::Describe(engine::TypeInfo<WPP_Compound>& type) {
  FIELDS(weaponItem, servantCard, servantPhoto, servantName);
}

// WPP_Skill

void WPP_Skill::SwitchSkill(int skillIndex) {
  this->skillIndex = skillIndex;
  Hub().TryInvoke();
}

}  // namespace Tolvane::Mirel::View::Panel
