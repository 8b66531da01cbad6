#include "features/chapters/daily/DailyPanelControl.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "features/activities/catchgame/MoneyGameControl.h"
#include "features/chapters/daily/TrialSelectLevel.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "rules/ProgressInfoHelper.h"
#include "rules/TrialGlobal.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/widgets/HelpPanelControl.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ProgressInfoHelper;
using UIFrame::UISceneManager;
using Daily = UISceneManager::Daily;

namespace {

// What a graded entry of the money game costs. Its object's name holds it: "level_A_3021_2_45021".
struct GameEntry {
  std::string grade;
  int64_t item = 0;
  int count = 0;
  int64_t goods = 0;  // that sell the item
};

std::optional<GameEntry> EntryOf(const std::string& name) {
  using namespace engine::Text;
  const std::vector<std::string> parts = Split(name, "_");
  if (parts.size() != 5 || parts[0] != "level") return std::nullopt;
  const auto item = ToInt64(parts[2]), goods = ToInt64(parts[4]);
  const auto count = ToInt(parts[3]);
  if (!item || !count || !goods) return std::nullopt;
  return GameEntry{parts[1], *item, *count, *goods};
}

// The open chapters first. Returns how many there are.
template <size_t N>
int Order(const std::array<int64_t, N>& chapters, bool (*isOpen)(int64_t), std::vector<int64_t>& ordered) {
  ordered.assign(chapters.begin(), chapters.end());
  return static_cast<int>(std::ranges::stable_partition(ordered, isOpen).begin() - ordered.begin());
}

}  // namespace

// The chapters

void DailyItem::Awake() { OnClick(btn, {this, &DailyItem::Choose}); }

void DailyItem::SetInfo(int64_t chapter, bool isSelected, bool isOpenToday, int kind) {
  constexpr Color kClosed{1, 220 / 255.f, 175 / 255.f, 1};
  itemID = chapter;
  isOpen = isOpenToday;
  if (const TypeCsvInstanceSet* row = GameTables().GetInstanceSet(chapter)) {
    SetIcon(itemImg, row->instance_set_image);
    SetText(itemName, GameTables().GetName(row->instance_set_chinesename));
    SetText(itemDesc, GameTables().GetName(row->instance_set_desc));
  }
  Mark(isSelected);
  if (isSelected) current = this;
  Show(lockText, !isOpen);
  Show(closedShade, !isOpen);
  SetTint(itemImg, isOpen ? Kit::kWhite : kClosed);
  const auto games = kind == kTask ? TrialGlobal::kTasks : TrialGlobal::kTrials;
  const std::string days = TrialGlobal::OpenDays(TrialGlobal::DaysOf(games, chapter));
  SetText(lockText, days.empty() ? StaticText("TrialNever") : StaticText("TrialWeek") + days + StaticText("TrialOpen"));
  SetKey(btn, chapter);
}

void DailyItem::Mark(bool isSelected) { Show(itemSelect, isSelected); }

void DailyItem::Choose() {
  if (!isOpen) return Warn(GlobalErrorCode::INSTANCE_DAY_NOT_FIT);
  if (current) current->Mark(false);
  current = this;
  Mark(true);
  DailyPanelControl::current->SelectChapter(itemID);
}

void DailyItem::Describe(engine::TypeInfo<DailyItem>& type) {
  FIELDS(itemImg, itemName, itemDesc, itemSelect, lockText, btn);
  OPTIONALS(closedShade);
}

// The screen

void DailyPanelControl::Awake() {
  UIPanelSingle::Awake();
  OnClick(helpBtn, {this, &DailyPanelControl::OpenHelp});
  const std::pair<Ref<ButtonEx>, Daily> tabs[] = {
      {trialBtn, Daily::TRIAL}, {taskBtn, Daily::TASK}, {gameBtn, Daily::Game}};
  for (const auto& [button, tab] : tabs) OnClick(button, {this, [this, tab] { ShowTab(static_cast<int>(tab)); }});
  WireMoneyGame();
}

void DailyPanelControl::AddConfigItem() {
  UIPanelSingle::AddConfigItem();
  btnList.insert(btnList.end(), {helpBtn, trialBtn, taskBtn, gameBtn});
}

void DailyPanelControl::OpenPanel(UIDataPtr data) {
  current = this;
  if (const auto wanted = std::dynamic_pointer_cast<DailyUIData>(data))
    UISceneManager::getInstance().DailyType = wanted->tab;
  const int64_t id = data ? data->id : 0;
  const TypeCsvInstance* level = GameTables().GetInstance(id);
  selectID = level ? id : 0;
  Remember(id);
  UIPanelSingle::OpenPanel(std::move(data));
  GoChapter(level ? level->instance_set_attached : id);
}

void DailyPanelControl::ClosePanel(Function action) {
  current = nullptr;
  UIPanelSingle::ClosePanel(std::move(action));
}

void DailyPanelControl::ShowTab(int tab) {
  UISceneManager::getInstance().DailyType = static_cast<Daily>(tab);
  selectID = 0;
  Remember(0);
  GoChapter(0);
}

// For the way back. Until then the screen may have been open on another tab, such as from the bag.
void DailyPanelControl::Remember(int64_t id) {
  UISceneManager& screens = UISceneManager::getInstance();
  screens.GetCurrentUISceneState()->SceneArgs = std::make_shared<DailyUIData>(screens.DailyType, id);
}

void DailyPanelControl::GoChapter(int64_t chapterId) {
  const Daily tab = UISceneManager::getInstance().DailyType;
  const Ref<ButtonEx> button = tab == Daily::TRIAL ? trialBtn : tab == Daily::TASK ? taskBtn : gameBtn;
  button->Owner()->Get<engine::Toggle>()->SetValue(true);
  Hide(MoneyGame);
  if (tab == Daily::TRIAL)
    DrawTrial(chapterId);
  else if (tab == Daily::TASK)
    DrawTask(chapterId);
  else
    DrawGame();
}

void DailyPanelControl::DrawTrial(int64_t chapterId) {
  std::vector<int64_t> chapters;
  const int open = Order(TrialGlobal::trialChapterIDs, &ProgressInfoHelper::IsPlayTrialToday, chapters);
  trialLockCount = static_cast<int>(chapters.size()) - open;
  Hide(taskTable);
  DrawChapters(trialTable, chapters, open, DailyItem::kTrial, chapterId);
}

void DailyPanelControl::DrawTask(int64_t chapterId) {
  std::vector<int64_t> chapters;
  const int open = Order(TrialGlobal::taskChapterIDs, &ProgressInfoHelper::IsPlayTaskToday, chapters);
  taskLockCount = static_cast<int>(chapters.size()) - open;
  Hide(trialTable);
  DrawChapters(taskTable, chapters, open, DailyItem::kTask, chapterId);
}

void DailyPanelControl::DrawChapters(Ref<engine::Grid> table, const std::vector<int64_t>& chapters, int openCount,
                                     int kind, int64_t chapterId) {
  const SceneObject& list = *table->Owner();
  Show(table);
  const bool isNew = list.ChildCount() == 0;
  for (size_t i = 0; i < chapters.size(); ++i) {
    if (isNew) {
      const Ref<SceneObject> item = AssetsManager::LoadAndInstantiate(
          kind == DailyItem::kTask ? "UI/Prefab/Trial/TaskItem" : "UI/Prefab/Trial/TrialItem",
          AssetsManager::AssetsType::UIPrefab);
      if (!item) return;
      item->SetParent(table->Owner(), false);
      if (kind == DailyItem::kTrial) item->SetName(std::to_string(i));
    }
    const auto item = list.Child(static_cast<int>(i))->Get<DailyItem>();
    item->SetInfo(chapters[i], i == 0, static_cast<int>(i) < openCount, kind);
  }
  table->Reposition();
  dailyItemScroll->ResetPosition();  // while the first is marked, whose glow needs room above it
  selectLevel->ShowLevel(chapters[0]);
  if (chapterId == 0) return;
  if (const auto found = std::ranges::find(chapters, chapterId); found != chapters.end()) {
    DailyItem::current->Mark(false);
    const auto item = list.Child(static_cast<int>(found - chapters.begin()))->Get<DailyItem>();
    item->SetInfo(chapterId, true, true, kind);
  }
  selectLevel->ShowLevel(chapterId);
}

void DailyPanelControl::SelectChapter(int64_t chapterId) {
  selectID = 0;
  Remember(chapterId);
  Hide(MoneyGame);
  selectLevel->ShowLevel(chapterId);
}

void DailyPanelControl::SetScrollView(float value) {
  bar->SetValue(value);
  scroll->UpdatePosition();
  if (bar->BarSize() >= 1) scroll->ResetPosition();  // all of it is in view
}

void DailyPanelControl::OpenHelp() {
  constexpr const char* kTexts[] = {"DailyTrialHelp", "DailyTaskHelp", "DailyGameHelp"};
  if (const auto help = HelpPanelControl::GetInstance())
    help->OpenPanel(kTexts[static_cast<int>(UISceneManager::getInstance().DailyType)]);
}

// The money game

void DailyPanelControl::DrawGame() {
  Hide(trialTable);
  Hide(taskTable);
  selectLevel->CloseWds();
  Show(MoneyGame);
}

void DailyPanelControl::WireMoneyGame() {
  for (const auto& box : MoneyGame->GetAllInChildren<engine::BoxCollider>(true)) {
    const Ref<SceneObject> entry = box->Owner();
    const auto game = EntryOf(entry->Name());
    if (!game) continue;
    SetText(Child<engine::Label>(entry, "Title"), StaticText("MoneyGame_Title" + game->grade));
    SetText(Child<engine::Label>(entry, "Content"), StaticText("MoneyGame_Content" + game->grade));
    OnClick(entry->Get<ButtonEx>(), {this, [this, name = entry->Name()] { ChooseGame(name); }});
  }
}

void DailyPanelControl::ChooseGame(const std::string& entry) {
  if (IsBusy()) return;  // the last game may not have taken its ticket yet
  const GameEntry game = *EntryOf(entry);
  if (CurrentUser().GetPackage().GetItemNum(game.item) >= game.count) {
    return GoTo(UISceneID::MONEYGAME_SCENE,
                std::make_shared<MoneyGameControl::MoneyGameControlUIDataBase>(game.grade, game.item, game.count));
  }
  constexpr int64_t kSet = 44000102, kShop = 4502500027;
  const auto goods = std::make_shared<ShopArug>(kSet, kShop, game.goods);
  Alert(StaticText(GlobalErrorCode::INFO_TITLE), StaticText("MoneyGame_GoShopTipsContent"),
        {this, [goods] { GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::ResouceID, goods)); }});
}

void DailyPanelControl::Describe(engine::TypeInfo<DailyPanelControl>& type) {
  FIELDS(trialTable, taskTable, selectLevel, scroll, dailyItemScroll, bar, helpBtn, trialBtn, taskBtn, gameBtn,
         MoneyGame, view);
}

}  // namespace Tolvane::Mirel::View::Panel
