#include "features/growth/weapons/IntensifyPanel.h"

#include "audio/AudioManager.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvServantWeaponAttr.h"
#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/growth/elements/CurrentServantWeaponInfoViews.h"
#include "features/growth/servant/SingleServantViews.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "features/guide/GuideLessonExecutor.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "rules/ServantInfoHelper.h"
#include "rules/ServantPropertyInfo.h"
#include "rules/WeaponDevelopInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/UIResSpriteExGrid.h"
#include "ui/widgets/BarBase.h"
#include "ui/widgets/HelpPanelControl.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace Data::Entity;
using Core::Manager::Audio::AudioManager;

namespace {

constexpr int kPhysicalAttack = 2, kMagicalAttack = 3;
constexpr int64_t kPickSound = 99120100364, kReturnSound = 99120100356;
constexpr float kBarSeconds = 0.2f;

const TypeCsvServantWeaponAttr* LevelRow(int64_t degree, int level) {
  return GameTables().GetServantWeaponAttr(GMath::IdOfLevel(degree, level, 1000));
}

// Knife stones feed only the weapon that they belong to.
bool IsForeignKnifeStone(int64_t id, int64_t weapon) {
  constexpr int kKnifeStone = 9;
  const TypeCsvItem* item = GameTables().GetItem(id);
  if (!item || item->item_sub_type != kKnifeStone) return false;
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(weapon);
  return !row || row->knife_stone_id != id;
}

std::shared_ptr<WeaponExpItemInfo> OfferOf(const IntensifyLootItemData& loot) {
  return std::make_shared<WeaponExpItemInfo>(loot.id, loot.countAll - loot.countSelect, loot.exp, loot.countAll);
}

struct Attacks {
  Attacks(int64_t servant, int64_t weapon, int level)
      : physical(ServantPropertyInfo::GetWeaponPhysicalATK(servant, weapon, level)),
        magical(ServantPropertyInfo::GetWeaponMagicalATK(servant, weapon, level)) {}

  double physical, magical;
};

}  // namespace

// IntensifyPropItem

IntensifyPropItemData::IntensifyPropItemData(int64_t attribute, double prevValue, double nextValue)
    : UIDataBase(attribute),
      name(UITool::GetAttributeIext(attribute)),
      icon(UITool::GetAttributeIcon(attribute, "Attribute_Icon_", "_01")),
      prevValue(prevValue),
      nextValue(nextValue) {}

void IntensifyPropItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto attribute = DataAs<IntensifyPropItemData>();
  if (!attribute) return;
  SetText(propName, attribute->name);
  SetText(prevValue, Grouped(std::llround(attribute->prevValue)));
  SetText(nextValue, Grouped(std::llround(attribute->nextValue)));
  SetSpriteName(icon, attribute->icon);
}

void IntensifyPropItem::Describe(engine::TypeInfo<IntensifyPropItem>& type) {
  FIELDS(propName, prevValue, nextValue, icon);
}

// Opening

void IntensifyPanel::Awake() {
  current = this;
  WeaponPanel::Awake();
  for (const Ref<ButtonEx>& button : {intensifyButton, closeButton, bgCloseButton})
    OnClick(button, {this, [this, button] { OnButtonClick(button->Owner()); }});
  OnClick(helpButton, [] {
    if (const auto help = HelpPanelControl::GetInstance()) help->OpenPanel("WeaponIntensify");
  });
}

void IntensifyPanel::UpdatePanel() {
  WeaponPanel::UpdatePanel();
  BindView();
  Refresh();
}

void IntensifyPanel::BindView() {
  constexpr size_t kDegreeDigits = 8;
  servantId = Owner()->Get<SingleServantWeaponView>()->Model().ServantCardID;
  weaponId = Owner()->Get<CurrentServantWeaponAddExpView>()->Model().CurrentWeaponCardID;
  weaponDegreeId = std::stoll(std::to_string(weaponId).substr(0, kDegreeDigits));
  weaponDevelopInfo = std::make_shared<WeaponDevelopInfo>(servantId);
  maxLevel = Constants::Number("CHARACTER_MAX_WEAPON_LEVEL");
  selectLootDict.clear();
  lastPicked_ = 0;
  ListMaterials();
  FillBar();
  if (weaponInfo && weaponItem)
    weaponItem->SetData(std::make_shared<WeaponButtonItemData>(weaponId, weaponInfo->isUnlock, weaponInfo->isAwake,
                                                               false, weaponInfo->currentSkinIndex, false));
}

void IntensifyPanel::ListMaterials() {
  lootDataList.clear();
  for (const auto& food : Owner()->Get<CurrentServantWeaponAddExpView>()->Model().WeaponExpItems) {
    if (!IsForeignKnifeStone(food->ID, weaponId))
      lootDataList.push_back(std::make_shared<IntensifyLootItemData>(food->ID, food->Num));
  }
  std::ranges::stable_sort(lootDataList, std::greater(), [](const UIDataPtr& loot) {
    return static_cast<const IntensifyLootItemData&>(*loot).sequence;
  });
  itemContainer->SetData(lootDataList);
  itemContainer->ResetPosition();  // what is left may fit, and does not scroll any more
}

void IntensifyPanel::FillBar() {
  std::vector<BarLevelInfoData> levels;
  for (int level = 1; level <= maxLevel; ++level) {
    if (const TypeCsvServantWeaponAttr* row = LevelRow(weaponDegreeId, level))
      levels.emplace_back(level, row->levelup_exp);
  }
  expBar->Init(weaponDevelopInfo->WeaponLevelFake, weaponDevelopInfo->WeaponExpFake, std::move(levels));
}

// Drawing

void IntensifyPanel::Refresh() {
  currentLevel = weaponDevelopInfo->WeaponLevel;
  currentExp = weaponDevelopInfo->WeaponExpFake;
  nextLevel = std::min(weaponDevelopInfo->WeaponLevelFake, maxLevel);
  gold = static_cast<int>(std::floor(weaponDevelopInfo->WeaponCostFake + 0.5));
  const TypeCsvServantWeaponAttr* following = LevelRow(weaponDegreeId, nextLevel + 1);
  const std::string highest = StaticText("Max");
  const bool isHighest = !following && nextLevel == currentLevel;
  SetText(currentLevelLabel, isHighest ? highest : std::to_string(currentLevel));
  Show(limitNote, following != nullptr);
  SetText(limitLevelLabel, following ? fmt::format("Lv.{}", following->min_level) : highest);
  SetText(goldLabel, Grouped(gold));
  Show(newLevelContainer, nextLevel != currentLevel);
  intensifyButton->SetState(selectLootDict.empty() ? ButtonEx::Disabled : ButtonEx::Normal, true);
  Show(emptyTips, lootDataList.empty());
  Show(valuesContainer, !selectLootDict.empty());
  ShowValues();
}

void IntensifyPanel::ShowValues() {
  const Attacks now(servantId, weaponId, currentLevel), then(servantId, weaponId, nextLevel);
  SetText(atkPrevLabel, fmt::format("{:.1f}", GetWeaponAttackModulus(servantId, currentLevel)));
  SetText(atkNextLabel, fmt::format("{:.1f}", GetWeaponAttackModulus(servantId, nextLevel)));
  prop->SetData(std::make_shared<IntensifyPropItemData>(kPhysicalAttack, now.physical, then.physical));
  prop2->SetData(std::make_shared<IntensifyPropItemData>(kMagicalAttack, now.magical, then.magical));
}

double IntensifyPanel::GetWeaponAttackModulus(int64_t servant, int weaponLevel) {
  const TypeCsvServant* row = NeededRow(&ManagerCsv::GetServant, servant);
  const TypeCsvServantWeaponAttr* level = row ? LevelRow(row->weapon_info, weaponLevel) : nullptr;
  return level ? level->weapon_attack_modulus / 10000.0 : 0;
}

// Choosing

void IntensifyPanel::ItemIncrease(Ref<IntensifyLootItem> item, int count) {
  const auto food = OfferOf(*item->intensifyLootItemData);
  if (food->Num <= 0) return;
  const bool asks = !Guide::GuideLessonExecutor::GetInstance().isRunning();
  const std::string refusal =
      ServantInfoHelper::TryAddWeaponExpFake(servantId, nextLevel, currentExp, weaponDevelopInfo, food, count, asks,
                                             {this, &IntensifyPanel::ItemIncreaseFresh}, item);
  const bool isTaken = food->Num < OfferOf(*item->intensifyLootItemData)->Num;
  if (!isTaken) item->IncreaseButton->EndPress();  // which would ask, or be refused, again and again
  if (WarnIfRefused(refusal)) return;
  ItemIncreaseFresh(item, *food);
}

void IntensifyPanel::ItemIncreaseFresh(Ref<IntensifyLootItem> item, WeaponExpItemInfo& food) {
  if (!item || food.Num == OfferOf(*item->intensifyLootItemData)->Num) return;  // the question is still open
  lastPicked_ = food.ID;
  ShowChosen(item, food, kPickSound);
}

void IntensifyPanel::ItemDecrease(Ref<IntensifyLootItem> item, int count) {
  const IntensifyLootItemData& loot = *item->intensifyLootItemData;
  if (!selectLootDict.contains(loot.id)) return engine::Log::Warning("并没有选此材料！{}", loot.id);
  const auto food = OfferOf(loot);
  ServantInfoHelper::TryCancelWeaponExpFake(*weaponDevelopInfo, *food, -std::min(count, loot.countSelect));
  ShowChosen(item, *food, kReturnSound);
}

void IntensifyPanel::ShowChosen(Ref<IntensifyLootItem> item, const WeaponExpItemInfo& food, int64_t sound) {
  IntensifyLootItemData& loot = *item->intensifyLootItemData;
  loot.countSelect = loot.countAll - food.Num;
  if (loot.countSelect > 0)
    selectLootDict[loot.id] = loot.countSelect;
  else
    selectLootDict.erase(loot.id);
  item->UpdatePanel();
  expBar->SetValue(weaponDevelopInfo->WeaponLevelFake, weaponDevelopInfo->WeaponExpFake, kBarSeconds);
  AudioManager::PlaySound(sound);
  Refresh();
}

// Submitting

void IntensifyPanel::OnButtonClick(Ref<SceneObject> button) {
  if (button->Name() == "Button_Intensify") return Submit();
  if (button->Name() == "Button_Close" || button->Name() == "Button_CloseBg") Close();
}

void IntensifyPanel::Submit() {
  if (selectLootDict.empty()) return Warn(GlobalErrorCode::SERVAN_WEAPON_SELECT_ITEMS);
  if (IsBusy()) return;
  UtilLog::Log("武器强化按钮点击。");
  const int before = currentLevel;
  const Attacks old(servantId, weaponId, -1);
  // Only the last pick may go beyond what the servant's level allows, and nothing is accepted after it.
  UseItemArgus uses = weaponDevelopInfo->useItemArgus;
  std::ranges::stable_partition(uses.Arugs, [this](const UseItemArgu& use) { return use.ID != lastPicked_; });
  Owner()->Get<CurrentServantWeaponAddExpView>()->ExecuteSubmitAddWeaponExp(uses);
  SingleServantEvent::GetInstance().Rebind();
  const Attacks now(servantId, weaponId, -1);
  weaponDevelopInfo = std::make_shared<WeaponDevelopInfo>(servantId);
  if (weaponDevelopInfo->WeaponLevel == before) return;
  const auto success = intensifySuccLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<WeaponIntensifySuccessfulPanel>();
  if (!success) return;
  const auto whole = [](double value) { return std::llround(value); };
  success->OpenPanel(weaponId, weaponDevelopInfo->WeaponLevel, before, whole(now.physical), whole(old.physical),
                     whole(now.magical), whole(old.magical), [] { SingleServantEvent::GetInstance().Rebind(); });
}

void IntensifyPanel::Describe(engine::TypeInfo<IntensifyPanel>& type) {
  FIELDS(itemContainer, expBar, currentLevelLabel, goldLabel, limitLevelLabel, newLevelContainer, emptyTips,
         valuesContainer, prop, prop2, intensifyButton, closeButton, intensifySuccLoader);
  OPTIONALS(weaponItem, limitNote, atkPrevLabel, atkNextLabel, bgCloseButton, helpButton);
}

// WeaponIntensifySuccessfulPanel

void WeaponIntensifySuccessfulPanel::OpenPanel(int64_t, int level, int prevLevel, int64_t atk, int64_t prevAtk,
                                               int64_t matk, int64_t prevMatk, Function onClose) {
  const auto levelText = [](int number) {
    const std::string caption = StaticText("强化等级  Lv.");
    return number > 0 ? caption + std::to_string(number) : caption;
  };
  SetText(currentLevelLabel, levelText(level));
  SetText(prevLevelLabel, levelText(prevLevel));
  SetText(atkLabel, Grouped(atk));
  SetText(prevAtkLabel, Grouped(prevAtk));
  SetText(matkLabel, Grouped(matk));
  SetText(prevMatkLabel, Grouped(prevMatk));
  Celebrate(std::move(onClose));
}

void WeaponIntensifySuccessfulPanel::Describe(engine::TypeInfo<WeaponIntensifySuccessfulPanel>& type) {
  FIELDS(currentLevelLabel, prevLevelLabel, atkLabel, prevAtkLabel, matkLabel, prevMatkLabel);
}

}  // namespace Tolvane::Mirel::View::Panel
