#include "features/growth/retired/GrowthCells.h"

#include "assets/AtlasPool.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvServantWeaponAttr.h"
#include "config/TypeCsvSpell.h"
#include "core/GlobalObjects.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "features/growth/elements/PropItem.h"
#include "features/growth/retired/GrowthPanels.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/lobby/MainUIRoot.h"
#include "model/GameState.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/Article.h"
#include "ui/widgets/UIImageChooser.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/touch/UIButtonLongPressTick.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

// Costumes

void CosplayButtonItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  m_CosplayButtonItemData = DataAs<CosplayButtonItemData>();
  if (!m_CosplayButtonItemData) return;
  SetIcon(icon, m_CosplayButtonItemData->icon);
  Show(blackMask, !m_CosplayButtonItemData->canUse);
  const std::vector<int64_t>& states = m_CosplayButtonItemData->slotsStates;
  for (size_t i = 0; i < slotsStates.size(); ++i) Show(slotsStates[i], i < states.size() && states[i] != 0);
}

void CosplayButtonItem::Describe(engine::TypeInfo<CosplayButtonItem>& type) {
  OPTIONALS(slotsStates, blackMask, icon);
  METHODS(OnClick);
}

void WearSuitsItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  m_WearSuitsItemData = DataAs<WearSuitsItemData>();
  if (m_WearSuitsItemData) SetIcon(icon, m_WearSuitsItemData->icon);
}

void WearSuitsItem::Describe(engine::TypeInfo<WearSuitsItem>& type) { OPTIONALS(icon); }

// Skills and experience items

void CommonSkill::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  cData = DataAs<CommonSkillData>();
  const TypeCsvSpell* spell = cData ? NeededRow(&ManagerCsv::GetSpell, cData->id) : nullptr;
  if (!spell) return;
  constexpr const char* kKinds[] = {"ACTIVE", "PASSIVE1", "PASSIVE2"};
  cData->icon = spell->spell_icon;
  cData->name = GameTables().GetName(spell->spell_name);
  index = cData->index;
  const bool isKnown = index >= 0 && index < static_cast<int>(std::size(kKinds));
  const int unlockRank = isKnown ? Constants::Number(std::string("SPELL_UNLOCK_") + kKinds[index]) : 0;
  level2Sub = isKnown ? Constants::Number(std::string("SPELL_INIT_LEVEL_") + kKinds[index]) - 1 : 0;
  const TypeCsvServantLevelInfo* cost = GameTables().GetServantLevelInfo(cData->level);
  cData->gold = !cost ? 0 : index == 0 ? cost->spell_cost_active : cost->spell_cost_passive;

  SetText(skillNameLabel, cData->name);
  SetText(currentLevelLabel, "Lv." + std::to_string(cData->level - level2Sub));
  SetText(needGoldCountLabel, Grouped(cData->gold));
  for (const auto& label : {typeLabel, typeLabelLock}) SetText(label, StaticText(index == 0 ? "主动技能" : "被动技能"));
  SetSpriteName(rankIcon, UITool::GetRankIcon(unlockRank));

  const auto& shown = VGUSkill::current ? VGUSkill::current->servantData : nullptr;
  const bool isLocked = (shown ? shown->Rank : 0) < unlockRank;
  Show(lockState, isLocked);
  Show(unLockState, !isLocked);
  SetIcon(icon, cData->icon);
  if (isLocked && icon) {
    if (const auto grey = AtlasPool::getInstance().getAtlas(cData->icon, AtlasPool::UIAtlasTypes::Gray))
      icon->SetSheet(grey);
  } else {
    SetKey(butttonEx, cData->id);
  }
}

void CommonSkill::Describe(engine::TypeInfo<CommonSkill>& type) {
  OPTIONALS(skillNameLabel, typeLabel, typeLabelLock, currentLevelLabel, needGoldCountLabel, icon, rankIcon,
            unLockState, lockState, butttonEx);
}

void CommonProps::Start() {
  UIPanelSingle::Start();
  if (tickComp) tickComp->onTickDone = {this, &CommonProps::onTickDone};
}

void CommonProps::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  pData = DataAs<CommonPropsData>();
  const TypeCsvItem* item = pData ? NeededRow(&ManagerCsv::GetItem, pData->id) : nullptr;
  const auto* look = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
  if (!look) return;
  if (article) article->SetData(std::make_shared<ArticleData>(pData->id, pData->count));
  SetText(addExpLabel, std::to_string(look->item_value));
  SetKey(Owner()->Get<ButtonEx>(), id);
}

int64_t CommonProps::GetServantExpLimit(int level) {
  const TypeCsvServantLevelInfo* row = NeededRow(&ManagerCsv::GetServantLevelInfo, level);
  return row ? row->levelup_exp : 0;
}

void CommonProps::onTickDone() {
  if (tickSum > 0) {
    UtilLog::Log("调用 经验network , expAll={}x{}, origLV:{},origExp={}", tickSum, eachItemExpVavlue, origLv, origExp);
    if (const auto root = GlobalObjects::MainUIRoot) root->AddUseSvItemCountClock();
    const auto button = Owner()->Get<ButtonEx>();
    if (button && pData && pData->count == 0 && Guide::GuideLessonExecutor::GetInstance().isRunning())
      button->InvokeOnClickEvent();
  }
  tickSum = 0;
}

void CommonProps::Describe(engine::TypeInfo<CommonProps>& type) { OPTIONALS(article, addExpLabel, tickComp); }

void CommonPropsManager::OpenPanel() {
  if (propsPanel) propsPanel->OpenPanel(nullptr);
}
void CommonPropsManager::ClosePanel() {
  if (propsPanel) propsPanel->ClosePanel({});
}
void CommonPropsManager::Describe(engine::TypeInfo<CommonPropsManager>& type) {
  OPTIONALS(propsPanel);
  METHODS(OpenPanel, ClosePanel);
}

void CommonStar::SetValue(int _starValue) {
  starValue = _starValue;
  for (int i = 0; i < std::ssize(starSpriteList); ++i) starSpriteList[i]->SetImage(i < starValue ? 0 : 1);
}

void CommonStar::Describe(engine::TypeInfo<CommonStar>& type) { OPTIONALS(starSpriteList); }

// A weapon's way up

IntensifyTreeItemData::IntensifyTreeItemData(int64_t row) : UIDataBase(row) {
  constexpr int64_t kLevels = 1000;  // below each degree
  constexpr float kWhole = 10000;    // shares are in ten-thousandths
  level = static_cast<int>(row % kLevels);
  const TypeCsvServantWeaponAttr* attributes = GameTables().GetServantWeaponAttr(row);
  if (!attributes) return;
  value = (static_cast<float>(attributes->weapon_attack_modulus) - kWhole) / kWhole;
  const TypeCsvServantWeaponAttr* before = level == 1 ? nullptr : GameTables().GetServantWeaponAttr(row - 1);
  isLockSkillLevel = before && before->weapon_spell_level != attributes->weapon_spell_level;
  icon = isLockSkillLevel ? "Weapon_Update_Skill" : "Weapon_Update_ATK";
}

void IntensifyTreeItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  itemData = DataAs<IntensifyTreeItemData>();
  if (!itemData) return;
  SetText(valueLabel, itemData->isLockSkillLevel ? "Lv." + std::to_string(itemData->level)
                                                 : "+" + engine::Text::Fixed(itemData->value, 2) + "%");
  SetSpriteName(icon, itemData->icon + (itemData->isActive ? "_1" : "_2"));
}

void IntensifyTreeItem::SetIsActive(bool isActive) {
  if (!itemData) return;
  itemData->isActive = isActive;
  UpdatePanel();
}

void IntensifyTreeItem::Describe(engine::TypeInfo<IntensifyTreeItem>& type) { OPTIONALS(valueLabel, icon); }

// The preview

void SvPrePropPanel::UpdatePanel() {
  constexpr int kHighest = 99999;
  UIPanelSingle::UpdatePanel();
  const auto fill = [](const Ref<UIPanelSingleContainer>& list, int kinds) {
    std::vector<UIDataPtr> rows;
    for (int kind = 1; kind <= kinds; ++kind) {
      const int value = engine::Random::Shared().Int(1, kHighest);
      rows.push_back(std::make_shared<PropItemData>(kind, static_cast<float>(value)));
    }
    if (list) list->Create(rows);
  };
  fill(basePropContainer, 4);
  fill(powerPropContainer, 4);
  fill(magicPropContainer, 5);
}

void SvPrePropPanel::Describe(engine::TypeInfo<SvPrePropPanel>& type) {
  OPTIONALS(basePropContainer, powerPropContainer, magicPropContainer);
}

SvPreWeaponItemData::SvPreWeaponItemData(int64_t weapon, int index) : UIDataBase(weapon), index(index) {
  constexpr int kPresentLevel = -1;
  const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weapon);
  if (!row) return;
  icon = row->weapon_icon;
  name = GameTables().GetName(row->weapon_name);
  typeIcon = UITool::GetWeaponTypeIcon(row->weapon_type);
  rareBg = UITool::GetWeaponQulityBg(row->weapon_rare);
  patk = static_cast<float>(ServantPropertyInfo::GetWeaponPhysicalATK(row->servant_id, weapon, kPresentLevel));
  matk = static_cast<float>(ServantPropertyInfo::GetWeaponMagicalATK(row->servant_id, weapon, kPresentLevel));
}

void SvPreWeaponItem::UpdatePanel() {
  constexpr int kPhysical = 2, kMagical = 3;
  UIPanelSingle::UpdatePanel();
  itemData = DataAs<SvPreWeaponItemData>();
  if (!itemData) return;
  SetIcon(weaponIcon, itemData->icon);
  SetText(nameLabel, itemData->name);
  SetText(weaponIndexLabel, StaticText("兵器") + std::to_string(itemData->index));
  SetSpriteName(weaponTypeIcon, itemData->typeIcon);
  SetSpriteName(rareBg, itemData->rareBg);
  if (prop_1) prop_1->SetData(std::make_shared<PropItemData>(kPhysical, itemData->patk));
  if (prop_2) prop_2->SetData(std::make_shared<PropItemData>(kMagical, itemData->matk));
}

void SvPreWeaponItem::Describe(engine::TypeInfo<SvPreWeaponItem>& type) {
  OPTIONALS(weaponIndexLabel, nameLabel, weaponIcon, weaponTypeIcon, rareBg, prop_1, prop_2);
  METHODS(OnClick);
}

}  // namespace Tolvane::Mirel::View::Panel
