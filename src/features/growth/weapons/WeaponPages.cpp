#include "features/growth/weapons/WeaponPages.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvSpell.h"
#include "engine/render/Texture.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextureWidget.h"
#include "features/growth/elements/CurrentServantWeaponInfoViews.h"
#include "features/growth/elements/PropItem.h"
#include "features/growth/reveals/GetWeaponAndSvPanel.h"
#include "model/GameState.h"
#include "model/SqlStringUtil.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/UIResSpriteEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ServantInfoHelper;

namespace {

enum Skill { kWeaponSkill = 1, kNormalAttack };
enum Skin { kNormalSkin = 1, kAwakenedSkin };

ButtonEx::State StateFor(bool isReady) { return isReady ? ButtonEx::Normal : ButtonEx::Disabled; }

std::string LiveText(int64_t text) { return SqlStringUtil::GetResult(GameTables().GetName(text)); }

}  // namespace

// WeaponItem

void WeaponItem::ShowNeeds(const Cells& cells, const std::array<NeedLootInfo, 3>& needs) {
  for (size_t i = 0; i < cells.size(); ++i) {
    Show(cells[i], needs[i].id != 0);
    if (needs[i].id != 0)
      cells[i]->SetData(std::make_shared<WeaponItemData>(needs[i].id, needs[i].needNum, needs[i].num));
  }
  if (const auto grid = cells.front()->Owner()->Parent()->Get<engine::Grid>()) grid->Reposition();
}

void WeaponItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto need = DataAs<WeaponItemData>();
  if (!need) return;
  UITool::DestroyChildren(icon);
  const auto record = std::make_shared<UIRawResData>(need->id);
  const auto cell = UIPanelBase::Create(record, 1, icon, AssetsType::UIPrefab).As<UIResSpriteEx>();
  if (cell) {
    cell->isShowTip = true;
    cell->SetNumLabelTxt(0);
  }
  const char* tint = need->numAll < need->needNum ? "[e65520]" : "[51DDAAFF]";
  SetText(numLabel, fmt::format("{}{}[-]/{}", tint, need->numAll, need->needNum));
}

void WeaponItem::Describe(engine::TypeInfo<WeaponItem>& type) { FIELDS(numLabel, icon); }

// WDP_Compound

void WDP_Compound::Awake() {
  WeaponPanel::Awake();
  OnClick(compoundButton, {this, [this] { Compound(); }});
}

void WDP_Compound::UpdatePanel() {
  WeaponPanel::UpdatePanel();
  const SingleWeaponInfo none(0, 0);
  const SingleWeaponInfo& weapon = weaponInfo ? *weaponInfo : none;
  WeaponItem::ShowNeeds({coreItem, item1, item2}, {weapon.composeItem3, weapon.composeItem1, weapon.composeItem2});
  compoundButton->SetState(StateFor(weapon.canCompound), true);
}

void WDP_Compound::Compound() {
  if (!weaponInfo || IsBusy()) return;
  if (WarnIfRefused(ServantInfoHelper::CanComposeWeapon(weaponInfo->id))) return;
  Ask(StaticText("合成武器"), StaticText("确定合成武器么？"), {this, [this] { Make(false); }});
}

void WDP_Compound::Make(bool isServantNew) {
  const int64_t weapon = weaponInfo->id, servant = weaponInfo->servantID;
  if (WarnIfRefused(ServantInfoHelper::CanComposeWeapon(weapon))) return;
  Owner()->Get<CurrentServantWeaponInfoViewBase>()->ExecuteComposeWeapon(weapon);
  const Function next{this, [this] { CloseGetWeaponAnim(); }};
  if (const auto reveal = GetWeaponAndSvPanel::GetInstance())
    reveal->OpenPanel(LotteryLootData(servant, isServantNew, weapon, true, false), next);
  else
    next();
}

void WDP_Compound::CloseGetWeaponAnim() { SingleServantEvent::GetInstance().Rebind(); }

void WDP_Compound::Describe(engine::TypeInfo<WDP_Compound>& type) { FIELDS(coreItem, item1, item2, compoundButton); }

// WDP_SkillIcon

void WDP_SkillIcon::Awake() {
  UIPanelSingle::Awake();
  OnClick(Owner()->Get<ButtonEx>(), {this, [this] {
                                       if (const auto skill = DataAs<WDP_SkillIconData>())
                                         OnClickEvent(skill->skillIndex);
                                     }});
}

void WDP_SkillIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto skill = DataAs<WDP_SkillIconData>();
  if (!skill) return;
  Show(lockIcon, skill->isLock);
  SetSpriteName(icon, skill->skillIndex == kNormalAttack ? NORMAL_ICON : SPELL_ICON);
  const TypeCsvSpell* spell = NeededRow(&ManagerCsv::GetSpell, skill->id);
  SetText(nameLabel, spell ? GameTables().GetName(spell->spell_name) : "");
}

void WDP_SkillIcon::Describe(engine::TypeInfo<WDP_SkillIcon>& type) {
  FIELDS(icon, lockIcon);
  OPTIONALS(typeNameLabel, nameLabel);
}

// WDP_Skill

void WDP_Skill::Awake() {
  WeaponPanel::Awake();
  for (const Ref<WDP_SkillIcon>& button : {skillButton1, skillButton2})
    button->OnClickEvent = {this, [this](int skill) { SwitchSkill(skill); }};
}

void WDP_Skill::OpenPanel(UIDataPtr data) {
  WeaponPanel::OpenPanel(std::move(data));
  SwitchSkill(kWeaponSkill);
}

void WDP_Skill::SwitchSkill(int skillIndex) {
  this->skillIndex = skillIndex;
  SingleServantEvent::GetInstance().Rebind();
}

void WDP_Skill::UpdatePanel() {
  WeaponPanel::UpdatePanel();
  const TypeCsvServantWeapon* row = weaponInfo ? NeededRow(&ManagerCsv::GetServantWeapon, weaponInfo->id) : nullptr;
  if (!row) return;
  ShowSkill(weaponInfo->isAwake ? row->spell_weapon2 : row->spell_weapon1, row->normal_attack1);
  const std::vector<std::shared_ptr<PropItemData>> attacks = {std::make_shared<PropItemData>(2, weaponInfo->patk),
                                                              std::make_shared<PropItemData>(3, weaponInfo->matk)};
  props->Create(attacks);
}

void WDP_Skill::ShowSkill(int64_t spell, int64_t attack) {
  skillButton1->SetData(std::make_shared<WDP_SkillIconData>(spell, false, kWeaponSkill));
  skillButton2->SetData(std::make_shared<WDP_SkillIconData>(attack, false, kNormalAttack));
  if (skillIndex != kWeaponSkill && skillIndex != kNormalAttack) return;
  const bool isAttack = skillIndex == kNormalAttack;
  selectIcon->SetPosition((isAttack ? skillButton2 : skillButton1)->Owner()->Position());
  const TypeCsvSpell* row = NeededRow(&ManagerCsv::GetSpell, isAttack ? attack : spell);
  if (!row) return;
  SetText(nameLabel, LiveText(row->spell_name));
  SetText(topLabel, LiveText(row->spell_desc_top));
  SetText(bottomLabel, LiveText(row->spell_desc_floor));
  if (const auto view = topLabel->Owner()->GetInParents<engine::ScrollView>()) view->ResetPosition();
}

void WDP_Skill::Describe(engine::TypeInfo<WDP_Skill>& type) {
  FIELDS(topLabel, bottomLabel, skillButton1, skillButton2, props, selectIcon);
  OPTIONALS(nameLabel);
}

// WDP_SwitchSkin

void WDP_SwitchSkin::Awake() {
  WeaponPanel::Awake();
  OnClick(useButton, {this, &WDP_SwitchSkin::UseButtonClick});
  OnClick(prevButton, {this, &WDP_SwitchSkin::SwicthSkin});
  OnClick(nextButton, {this, &WDP_SwitchSkin::SwicthSkin});
  OnClick(unawakePoint, {this, [this] { ShowSkin(kNormalSkin); }});
  OnClick(awakePoint, {this, [this] { ShowSkin(kAwakenedSkin); }});
}

void WDP_SwitchSkin::UpdatePanel() {
  WeaponPanel::UpdatePanel();
  const TypeCsvServantWeapon* row = weaponInfo ? NeededRow(&ManagerCsv::GetServantWeapon, weaponInfo->id) : nullptr;
  if (!row) return;
  const std::string picture = "UI/UIImage/Weapon00/" + row->weapon_image;
  const auto load = [](const std::string& path) {
    return AssetsManager::LoadResources<engine::Texture>(path, AssetsType::UIPrefab);
  };
  unawakeImage->SetPicture(load(picture));
  awakeImage->SetPicture(load(picture + UITool::GetWeaponSuffix(kAwakenedSkin)));
  ShowSkin(weaponInfo->currentSkinIndex);
}

void WDP_SwitchSkin::ShowSkin(int skinIndex) {
  if (!weaponInfo) return;
  currentSkinIndex = skinIndex;
  const bool isNormal = skinIndex == kNormalSkin;
  Show(unawake, isNormal);
  Show(awake, !isNormal);
  unawakePoint->SetState(StateFor(isNormal), true);
  awakePoint->SetState(StateFor(!isNormal), true);
  useButton->SetState(StateFor(skinIndex != weaponInfo->currentSkinIndex), true);
}

void WDP_SwitchSkin::SwicthSkin() { ShowSkin(currentSkinIndex == kNormalSkin ? kAwakenedSkin : kNormalSkin); }

void WDP_SwitchSkin::UseButtonClick() {
  if (!weaponInfo || useButton->GetState() == ButtonEx::Disabled || IsBusy()) return;
  if (WarnIfRefused(ServantInfoHelper::CanSwitchWeaponSkin(weaponInfo->servantID, weaponInfo->id, currentSkinIndex)))
    return;
  Owner()->Get<CurrentServantWeaponInfoViewBase>()->ExecuteSwitchSkin(currentSkinIndex);
  SingleServantEvent::GetInstance().Rebind();
}

void WDP_SwitchSkin::Describe(engine::TypeInfo<WDP_SwitchSkin>& type) {
  FIELDS(useButton, prevButton, nextButton, awakePoint, unawakePoint, awakeImage, unawakeImage, awake, unawake);
}

}  // namespace Tolvane::Mirel::View::Panel
