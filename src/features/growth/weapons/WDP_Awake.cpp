#include "features/growth/weapons/WDP_Awake.h"

#include "audio/CharacterVoice.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"
#include "engine/input/Input.h"
#include "features/growth/elements/CurrentServantWeaponInfoViews.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "features/growth/weapons/WeaponDevPanel.h"
#include "model/GameState.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Core::Manager::Audio::CharacterVoice;
using Data::Entity::ServantInfoHelper;

void WDP_Awake::Awake() {
  WeaponPanel::Awake();
  OnClick(awakeButton, {this, &WDP_Awake::AwakeButtonClick});
}

void WDP_Awake::UpdatePanel() {
  WeaponPanel::UpdatePanel();
  Hide(successfulLoader->uiPanelSingle());
  const TypeCsvServantWeapon* row = weaponInfo ? NeededRow(&ManagerCsv::GetServantWeapon, weaponInfo->id) : nullptr;
  if (!row) return;
  SetIcon(awakeIcon, row->weapon_icon + UITool::GetWeaponSuffix(2));
  SetIcon(unawakeIcon, row->weapon_icon + UITool::GetWeaponSuffix(1));
  SetSpriteName(needRankIcon, UITool::GetRankIcon(weaponInfo->awakeNeedRank));
  SetText(needGoldLabel, Grouped(weaponInfo->awakeNeedGold));
  WeaponItem::ShowNeeds({coreItem, item1, item2},
                        {weaponInfo->awakeItem3, weaponInfo->awakeItem1, weaponInfo->awakeItem2});
  awakeButton->SetState(weaponInfo->canAwake ? ButtonEx::Normal : ButtonEx::Disabled, true);
}

void WDP_Awake::AwakeButtonClick() {
  if (!weaponInfo || IsBusy()) return;
  if (WarnIfRefused(ServantInfoHelper::CanPromoteWeaponSpell(weaponInfo->id))) return;
  Ask(StaticText("觉醒武器"), StaticText("确定觉醒武器么？"), {this, &WDP_Awake::Awaken});
}

// The rules may refuse it by now.
void WDP_Awake::Awaken() {
  const int64_t weapon = weaponInfo->id;
  if (WarnIfRefused(ServantInfoHelper::CanPromoteWeaponSpell(weapon))) return;
  Owner()->Get<CurrentServantWeaponPromoteSpellView>()->ExecutePromoteWeaponSpell();
  UtilLog::Log("觉醒武器");
  const auto success = successfulLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<WeaponAwakeSuccessfulPanel>();
  if (success)
    success->OpenPanel(weapon, {this, &WDP_Awake::BeginEffect});
  else
    ShowAwakeSuccPanel();
}

// The effect

void WDP_Awake::BeginEffect() {
  Hide(successfulLoader->uiPanelSingle());
  if (!Owner()->ActiveInHierarchy()) return ShowAwakeSuccPanel();  // the player has left the page meanwhile
  if (WeaponDevPanel::current) Show(WeaponDevPanel::current->awakeEffect);
  timeLock = 0;
  showAwakeEffect = true;
}

void WDP_Awake::Update() {
  constexpr float kShortest = 0.1f, kLongest = 5;
  if (!showAwakeEffect) return;
  timeLock += engine::Time::Delta();
  const bool isTouched = timeLock >= kShortest && !engine::Input::Touches().empty();
  if (isTouched || timeLock >= kLongest) ShowAwakeSuccPanel();
}

void WDP_Awake::ShowAwakeSuccPanel() {
  showAwakeEffect = false;
  timeLock = 0;
  SingleServantEvent::GetInstance().Rebind();
  if (WeaponDevPanel::current) Hide(WeaponDevPanel::current->awakeEffect);
}

// The back key may leave the screen while the effect is shown.
void WDP_Awake::OnDisable() {
  WeaponPanel::OnDisable();
  if (showAwakeEffect) ShowAwakeSuccPanel();
}

void WDP_Awake::Describe(engine::TypeInfo<WDP_Awake>& type) {
  FIELDS(coreItem, item1, item2, needGoldLabel, needRankIcon, awakeIcon, unawakeIcon, awakeButton, successfulLoader);
}

// WeaponAwakeSuccessfulPanel

void WeaponAwakeSuccessfulPanel::OpenPanel(int64_t weaponId, Function onClose) {
  const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weaponId);
  if (!row) return onClose();
  current->SetData(std::make_shared<WeaponButtonItemData>(weaponId, true, true, false, 2, false));
  prev->SetData(std::make_shared<WeaponButtonItemData>(weaponId, true, false, false, 1, false));
  Celebrate(std::move(onClose));
  CharacterVoice::GetInstance().PlayCV(row->servant_id, CharacterVoice::CVEventType::CV_TYPE_PROMOTE_RANK3, -1, -1,
                                       false, false);
}

void WeaponAwakeSuccessfulPanel::Describe(engine::TypeInfo<WeaponAwakeSuccessfulPanel>& type) { FIELDS(prev, current); }

}  // namespace Tolvane::Mirel::View::Panel
