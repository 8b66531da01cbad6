#include "features/chapters/daily/TrialSelectLevel.h"

#include "battle/levels/PlayModeMngr.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/UiTween.h"
#include "features/chapters/daily/DailyPanelControl.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

// A level

void TrialLevelItem::Awake() {
  OnClick(btn, {this, &TrialLevelItem::SelectLevel});
  if (tw) tw->duration = tweenTime;
}

void TrialLevelItem::SetInfo(const DailyInstanceViewModel& level, int index) {
  constexpr float kRewardScale = 0.45f, kRewardsInRow = 5.8f;  // more than fit are drawn smaller
  id = level.ID;
  itemIndex = index;
  const TypeCsvInstance* row = GameTables().GetInstance(id);
  const int entryLevel = row ? row->instance_enter_level : 0;
  lockType = CurrentPlayer().Level() < entryLevel ? kLevelTooLow : level.CanFight ? kOpen : kLocked;
  Show(lockImg, lockType != kOpen);
  Show(levelText, lockType == kLevelTooLow);
  SetText(levelText, "Lv." + std::to_string(entryLevel));
  const auto loots = Data::Entity::GameDataHelper::GetInstanceLoots(id);
  reward->Create(loots, kRewardScale);
  reward->Owner()->SetLocalScale(Vec3(std::min(1.f, kRewardsInRow / static_cast<float>(loots.size()))));
  SetKey(btn, id);
}

void TrialLevelItem::SelectLevel() {
  if (!current) return UtilLog::Log("未初始化默认选中");
  const Ref<TrialSelectLevel> chooser = DailyPanelControl::current->selectLevel;
  if (current.Get() == this || !chooser->CanGoLevelDetail(id, itemIndex, lockType))
    return chooser->GoLevelDetail(id, itemIndex, lockType);
  current->UnSelect();
  current = this;
  Select();
}

void TrialLevelItem::Select() {
  Show(selectImg);
  SetSpriteName(bg, "Frame_Level_Present");
  if (tw) tw->PlayReverse();
}

void TrialLevelItem::UnSelect() {
  Hide(selectImg);
  SetSpriteName(bg, "Frame_Level_Normal");
  if (tw) tw->PlayForward();
}

void TrialLevelItem::Describe(engine::TypeInfo<TrialLevelItem>& type) {
  FIELDS(btn, lockImg, selectImg, levelText, bg, reward);
  OPTIONALS(tw);
}

// The window

void TrialSelectLevel::ShowLevel(int64_t chapterID) {
  OpenWds();
  const Ref<DailyPanelControl> screen = DailyPanelControl::current;
  screen->SetScrollView(0);
  const auto& chapters = screen->view->Model().DailyChapters;
  const auto chapter = std::ranges::find_if(chapters, [&](const auto& each) { return each->Id == chapterID; });
  const TypeCsvInstanceSet* row = GameTables().GetInstanceSet(chapterID);
  if (chapter == chapters.end() || !row) return;

  const int left = row->instance_set_enter_limit - (*chapter)->EnterCounts;
  if (left < 0)
    UtilLog::Log("不对了：限制次数={}-当前进入次数={}", row->instance_set_enter_limit, (*chapter)->EnterCounts.Get());
  const TypeCsvInstance* first = GameTables().GetInstance(row->first_instance);
  costVit = first ? first->instance_stamina_enter + first->instance_stamina_victory : 0;
  isEnoughNumber = left > 0;
  SetText(title, GameTables().GetName(row->instance_set_chinesename));
  SetText(number, std::to_string(left));
  SetTint(number, isEnoughNumber ? Kit::kCream : Kit::kRose);
  SetText(need_vit, std::to_string(costVit));
  ShowLevelLock((*chapter)->Levels);
}

void TrialSelectLevel::ShowLevelLock(const engine::Children<DailyInstanceViewModel>& levels) {
  const int count = std::min(levels.Count(), static_cast<int>(levelTrans.size()));
  for (int i = 0; i < std::ssize(levelTrans); ++i) {
    Show(levelTrans[i], i < count);
    if (i < count) levelTrans[i]->SetInfo(*levels[i], i);
  }
  SetSelectBg(count);
}

// The level that the screen was opened for, else the highest open one.
void TrialSelectLevel::SetSelectBg(int count) {
  const auto first = levelTrans.begin(), end = first + count;
  for (auto item = first; item != end; ++item) (*item)->UnSelect();
  if (count == 0) return;
  const int64_t wanted = DailyPanelControl::current->selectID;
  auto target = std::find_if(first, end, [&](const auto& item) { return item->id == wanted; });
  if (wanted == 0) {
    const auto locked =
        std::find_if(first, end, [](const auto& item) { return item->lockType != TrialLevelItem::kOpen; });
    if (locked == first) return;
    target = locked == end ? first : locked - 1;
  }
  if (target == end) target = first;
  if (TrialLevelItem::current) TrialLevelItem::current->UnSelect();
  TrialLevelItem::current = *target;
  (*target)->Select();
  const auto place = static_cast<int>(target - first);
  const float part = static_cast<float>(place + 1) / static_cast<float>(count);
  DailyPanelControl::current->SetScrollView(place == 0 ? 0 : place == count - 1 ? 1 : part);
}

bool TrialSelectLevel::CanGoLevelDetail(int64_t /*levelID*/, int /*index*/, int lockType) const {
  return lockType == TrialLevelItem::kOpen && isEnoughNumber && CurrentPlayer().Stamina() >= costVit;
}

void TrialSelectLevel::GoLevelDetail(int64_t levelID, int /*index*/, int lockType) {
  if (!isEnoughNumber) return Warn(GlobalErrorCode::INSTANCE_NO_FIGHT_TIME);
  if (lockType == TrialLevelItem::kLocked) return Warn(GlobalErrorCode::INSTANCE_NOT_UNLOCK);
  if (lockType == TrialLevelItem::kLevelTooLow) return Warn(GlobalErrorCode::INSTANCE_LV_NOT_REACH);
  if (CurrentPlayer().Stamina() < costVit) return Warn(GlobalErrorCode::INSTANCE_NEED_STAMINA);
  Playmode::PlayModeMngr::GetInstance().GetNewDaily(levelID);
  DailyPanelControl::current->view->ExecuteSelectlLevelByID(levelID);
  UIFrame::UISceneManager& screens = UIFrame::UISceneManager::getInstance();
  screens.SceneBeforeDetail = UISceneID::TRIAL_SCENE;
  GoTo(UISceneID::LEVEL_DETAIL_SCENE, nullptr,
       StateOf(UISceneID::TRIAL_SCENE, std::make_shared<DailyUIData>(screens.DailyType, levelID)));
  CloseWds();
}

void TrialSelectLevel::Describe(engine::TypeInfo<TrialSelectLevel>& type) {
  FIELDS(title, number, need_vit, levelTrans);
}

}  // namespace Tolvane::Mirel::View::Panel
