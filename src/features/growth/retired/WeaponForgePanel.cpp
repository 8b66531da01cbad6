#include "features/growth/retired/WeaponForgePanel.h"

#include "audio/AudioManager.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "engine/render/Texture.h"
#include "engine/ui/TextureWidget.h"
#include "features/growth/development/VGUMain.h"
#include "features/growth/elements/CurrentServantWeaponInfoViews.h"
#include "features/growth/elements/NeedLoot.h"
#include "features/growth/elements/PropItem.h"
#include "features/growth/servant/SingleServantViews.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "features/growth/weapons/WeaponPages.h"
#include "model/GameState.h"
#include "rules/ServantInfoHelper.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ServantInfoHelper;

// The window

void WeaponForgePanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  weaponAndSpellPromoteInfoView = Owner()->Get<WeaponAndSpellPromoteInfoView>();
  singleServantWeaponView = Owner()->Get<SingleServantWeaponView>();
  for (const Ref<ButtonEx>& button : {closeButton, awakenButton, bgCloseButton}) {
    if (button) OnClick(button, {this, [this, button] { OnButtonClick(button->Owner()); }});
  }
}

void WeaponForgePanel::OnButtonClick(Ref<SceneObject> button) {
  if (button->Name() == "Button_Close" || button->Name() == "Button_CloseBg") ClosePanel({});
}

void WeaponForgePanel::ClosePanel(Function) {
  UIPanelSingle::ClosePanel({});
  if (VGUMain::current) VGUMain::current->UpdatePanel();
}

void WeaponForgePanel::BindView() {
  constexpr int kPhysical = 2, kMagical = 3, kPresentLevel = -1;
  awakeItemDataList.clear();
  propItemDataList.clear();
  if (!weaponAndSpellPromoteInfoView || !singleServantWeaponView) return;
  const int64_t servant = singleServantWeaponView->Model().ServantCardID;
  const CurrentServantWeaponInfoViewModel& weapon = weaponAndSpellPromoteInfoView->Model();
  weaponId = weapon.CurrentWeaponCardID;
  canPromoteWeaponSpell = ServantInfoHelper::CanPromoteWeaponSpell(weaponId);
  const auto add = [this](const std::shared_ptr<NeedLoot>& need, int owned) {
    const int64_t item = need ? engine::Text::ToInt64(need->Item().lootID()).value_or(0) : 0;
    if (item != 0) awakeItemDataList.push_back(std::make_shared<WeaponItemData>(item, need->NeedNum(), owned));
  };
  add(weapon.WeaponSpellPromoteItem1, weapon.WeaponSpellPromoteItem1Num);
  add(weapon.WeaponSpellPromoteItem2, weapon.WeaponSpellPromoteItem2Num);
  add(weapon.WeaponSpellPromoteItem3, weapon.WeaponSpellPromoteItem3Num);
  isAwakeMax = weapon.WeaponSpellPromoteLv >= Constants::Number("CHARACTER_MAX_WEAPON_SPELL_PROMOTE");
  const auto addAttack = [this](int kind, double value) {
    propItemDataList.push_back(std::make_shared<PropItemData>(kind, static_cast<float>(std::trunc(value))));
  };
  addAttack(kPhysical, ServantPropertyInfo::GetWeaponPhysicalATK(servant, weaponId, kPresentLevel));
  addAttack(kMagical, ServantPropertyInfo::GetWeaponMagicalATK(servant, weaponId, kPresentLevel));
}

void WeaponForgePanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  BindView();
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(weaponId);
  if (!row) return;
  if (weaponImage)
    weaponImage->SetPicture(AssetsManager::LoadResources<engine::Texture>("UI/UIImage/Weapon00/" + row->weapon_image,
                                                                          AssetsType::UIPrefab));
  SetText(nameLabel, GameTables().GetName(row->weapon_name));
  FitSprite(rareIcon, UITool::GetWeaponRareIcon(row->weapon_rare, "Icon_Weapon_"));
  const auto awakened = std::make_shared<WeaponButtonItemData>(weaponId, true, true, false, 1, false);
  if (awakeButton_1) awakeButton_1->SetData(awakened);
  if (awakeButton_2) awakeButton_2->SetData(awakened);
  if (unawakeButton)
    unawakeButton->SetData(std::make_shared<WeaponButtonItemData>(weaponId, true, false, false, 1, false));
  Show(forgeLevelUp);
  Show(awakeState, isAwakeMax);
  Show(awakeMax, isAwakeMax);
  Show(unawakenedState, !isAwakeMax);
  Show(awakeLevelUp, !isAwakeMax);
  const bool canAwaken = canPromoteWeaponSpell == GlobalErrorCode::kAllowed;
  if (awakenButton) awakenButton->SetState(canAwaken ? ButtonEx::Normal : ButtonEx::Disabled, true);
  if (awakeItemContainer) awakeItemContainer->Create(awakeItemDataList);
  if (propItemContainer) propItemContainer->Create(propItemDataList);
}

void WeaponForgePanel::Describe(engine::TypeInfo<WeaponForgePanel>& type) {
  OPTIONALS(weaponImage, rareIcon, forgeItemContainer, propItemContainer, awakeItemContainer, nameLabel, tipsLabel,
            forgeLevelUp, forgeMax, awakeLevelUp, awakeMax, awakeState, unawakenedState);
  OPTIONALS(awakeButton_1, awakeButton_2, unawakeButton, awakenButton, closeButton, bgCloseButton, helpButton,
            awakeSuccLoader, forgeSuccLoader, helpLoader);
}

// Its result

void WeaponForgeSuccessfulPanel::OpenPanel(int64_t weapon, int forgeLevel, int64_t atk, int64_t prevAtk, int64_t matk,
                                           int64_t prevMatk) {
  constexpr int kUnlocksAwakening = 3;
  const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weapon);
  const std::string name = row ? GameTables().GetName(row->weapon_name) : "";
  const auto withLevel = [&](int level) { return level >= 1 ? name + "+" + std::to_string(level) : name; };
  SetText(currentLevelLabel, withLevel(forgeLevel));
  SetText(prevLevelLabel, withLevel(forgeLevel - 1));
  SetText(atkLabel, Grouped(atk));
  SetText(prevAtkLabel, Grouped(prevAtk));
  SetText(matkLabel, Grouped(matk));
  SetText(prevMatkLabel, Grouped(prevMatk));
  Show(unlockWeaponAwake, forgeLevel == kUnlocksAwakening);
  Celebrate({});
}

void WeaponForgeSuccessfulPanel::PlayUnlokSound() {
  constexpr int64_t kUnlocked = 99120100391;
  if (IsShown(unlockWeaponAwake)) Core::Manager::Audio::AudioManager::PlaySound(kUnlocked);
}

void WeaponForgeSuccessfulPanel::Describe(engine::TypeInfo<WeaponForgeSuccessfulPanel>& type) {
  OPTIONALS(unlockWeaponAwake, currentLevelLabel, prevLevelLabel, atkLabel, prevAtkLabel, matkLabel, prevMatkLabel);
  METHODS(PlayUnlokSound);
}

}  // namespace Tolvane::Mirel::View::Panel
