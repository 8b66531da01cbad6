#include "features/chapters/SweepPanel.h"

#include "config/NeededRow.h"
#include "config/TypeCsvInstance.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "engine/ui/Widget.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "features/lobby/MainUIRoot.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/text/TweenLabel.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

namespace {

constexpr float kTopMargin = 13;

void Reset(TweenLabel& counter) {
  counter.Change(0, 0);  // so that the next roll starts from 0
  counter.SetValue(0);
}

bool IsCountedInNumbers(const UIDataPtr& loot) {
  const auto record = std::dynamic_pointer_cast<UIRawResData>(loot);
  return record && UITool::GetLootDisplayType(static_cast<int>(record->rawType)) == UITool::LootDisplayType::Num;
}

}  // namespace

// A battle

void SweepLootItem::UpdatePanel() {
  constexpr int kPerLine = 6, kFirstLine = 104, kNextLine = 90;
  UIPanelSingle::UpdatePanel();
  const auto battle = DataAs<SweepLootItemData>();
  if (!battle) return;
  id = battle->id;
  SetText(indexLabel, StaticText("第{0}战", id + 1));
  std::erase_if(battle->lootItemList, IsCountedInNumbers);
  const int count = static_cast<int>(spriteExGrid->Create(battle->lootItemList).size());
  SetSize(plate, plate->Width(), kFirstLine + std::max(0, count - 1) / kPerLine * kNextLine);
}

void SweepLootItem::Describe(engine::TypeInfo<SweepLootItem>& type) { FIELDS(indexLabel, plate, spriteExGrid); }

// The panel

Ref<SweepPanel> SweepPanel::current_;

Ref<SweepPanel> SweepPanel::GetInstance() { return SharedPopup(current_, PREFAB_PATH, AssetsType::Temp_SweepPanel); }

bool SweepPanel::IsClose() { return !current_ || !current_->Owner()->ActiveInHierarchy(); }

void SweepPanel::Awake() {
  UIPanelSingle::Awake();
  closeButton->onClick.Add({this, [this] { ClosePanel({}); }});
  skipAnimButton->onClick.Add({this, &SweepPanel::SkipAnim});
}

void SweepPanel::OpenPanel(int64_t instanceID, SweepTypes sweepType, Function onClose) {
  UIPanelSingle::OpenPanel(Data());
  instanceId_ = instanceID;
  onCloseEvent_ = std::move(onClose);
  mayLevelUp_ = sweepType == SweepTypes::General;
  lootItemDataList.clear();
  if (sweepType == SweepTypes::General)
    ReadChapterSweep();
  else
    ReadActivitySweep();
  ShowBattles();
}

void SweepPanel::ReadChapterSweep() {
  UtilLog::Log("扫荡关卡:{}", instanceId_);
  const TypeCsvInstance* level = NeededRow(&ManagerCsv::GetInstance, instanceId_);
  const auto info = Owner()->Get<ProgressSystemSweepView>()->Model().SweepInfo.Get();
  if (!level || !info) return;
  const int64_t experience = int64_t{level->instance_stamina_victory} + level->instance_stamina_enter;
  for (const SweepLoot& battle : info->Loots) AddBattle(battle.Loots, experience);
}

void SweepPanel::ReadActivitySweep() {
  const auto& loots = Owner()->Get<ApLevelDetailView>()->Model().DrawLoot;
  AddBattle({loots.begin(), loots.end()}, 0);
}

void SweepPanel::AddBattle(const std::vector<DrawResultData>& loots, int64_t experience) {
  int64_t gained = 0;
  std::vector<UIDataPtr> cells;
  for (const DrawResultData& loot : loots) {
    const auto type = static_cast<ResType>(loot.LootType);
    if (type == ResType::Gold)
      gained += loot.Value;
    else
      cells.push_back(std::make_shared<UILootItemData>(loot.LootID, type, loot.isFirstGet, loot.Num));
  }
  const auto id = static_cast<int64_t>(lootItemDataList.size());
  lootItemDataList.push_back(std::make_shared<SweepLootItemData>(id, std::move(cells), gained, experience));
}

void SweepPanel::ShowBattles() {
  reveal_.Stop();
  gold = exp = goldTotal = expTotal = 0;
  Reset(*goldTweenLabel);
  Reset(*expTweenLabel);
  for (const auto& battle : lootItemDataList) {
    goldTotal += battle->gold;
    expTotal += battle->exp;
  }
  for (const auto& battle : lootResultContainer->Create(lootItemDataList)) {
    battle->SetIsOpen(false);
    Hide(battle);
  }
  ScrollTo(-kTopMargin);
  Show(skipAnimButton);
  reveal_ = StartRoutine(RevealOneByOne());
}

// Not beyond the end of the list, which would leave the view half empty.
void SweepPanel::ScrollTo(float y) {
  constexpr float kStrength = 35;
  const auto view = uiScrollView->Owner()->Parent()->Get<engine::Widget>();
  const float hidden = view ? uiScrollView->ContentBounds().Size().y - static_cast<float>(view->Height()) : y;
  engine::PanelSpring::Begin(uiScrollView->Owner(), {0, std::min(y, std::max(hidden, -kTopMargin)), 0}, kStrength);
}

engine::Routine SweepPanel::RevealOneByOne() {
  constexpr float kSecondsEach = 1;
  if (lootItemDataList.empty()) co_return;  // it ends when the player skips or closes
  co_await engine::NextFrame();
  for (int index = 0; index < std::ssize(lootItemDataList); ++index) {
    if (index > 0) co_await engine::Seconds(kSecondsEach);
    Reveal(index);
  }
  UtilLog::Log("CreatResultItem");
  EndReveal();
}

void SweepPanel::Reveal(int index) {
  const auto& battles = lootResultContainer->Children();
  battles.at(index)->SetIsOpen(true);
  Show(battles[index]);
  uiTabel->Reposition();
  if (index > 0) ScrollTo(-battles[index - 1]->Owner()->LocalPosition().y);
  goldTweenLabel->Change(gold += lootItemDataList[index]->gold);
  expTweenLabel->Change(exp += lootItemDataList[index]->exp);
}

void SweepPanel::SkipAnim() {
  reveal_.Stop();
  EndReveal();
  goldTweenLabel->Change(goldTotal);
  expTweenLabel->Change(expTotal);
  const auto& battles = lootResultContainer->Children();
  for (const auto& battle : battles) {
    battle->SetIsOpen(true);
    Show(battle);
  }
  uiTabel->Reposition();
  if (!battles.empty()) ScrollTo(-battles.back()->Owner()->LocalPosition().y);
}

void SweepPanel::EndReveal() {
  Hide(skipAnimButton);
  if (!std::exchange(mayLevelUp_, false)) return;
  const auto info = Owner()->Get<ProgressSystemSweepView>()->Model().SweepInfo.Get();
  if (!info) return;
  UtilLog::Log("ChapterLevelUp SweepBeforeLv:{}", info->SweepBeforeLv());
  UtilLog::Log("ChapterLevelUp SweepAfterLv: {}", info->SweepAfterLv());
  if (info->SweepBeforeLv() >= info->SweepAfterLv()) return;
  needShowSweepBeforeLv_ = info->SweepBeforeLv();
  needShowSweepAfterLv_ = info->SweepAfterLv();
  needShowStaminaBefore_ = info->StaminaBefore();
  needShowStaminaAfter_ = info->StaminaAfter();
  ChapterLevelUp();
}

void SweepPanel::ChapterLevelUp() {
  MainUIRoot::showLevelUp(needShowSweepBeforeLv_, needShowSweepAfterLv_, needShowStaminaBefore_, needShowStaminaAfter_);
}

// Closed early, it still presents the level-up.
void SweepPanel::ClosePanel(Function action) {
  if (!isOpen) return;
  reveal_.Stop();
  EndReveal();
  UIPanelSingle::ClosePanel(std::move(action));
  std::exchange(onCloseEvent_, {})();
}

void SweepPanel::Describe(engine::TypeInfo<SweepPanel>& type) {
  FIELDS(uiTabel, uiScrollView, expTweenLabel, goldTweenLabel, lootResultContainer, closeButton, skipAnimButton);
  METHODS(ChapterLevelUp);
}

}  // namespace Tolvane::Mirel::View::Panel
