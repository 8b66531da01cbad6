#include "features/growth/favour/ServantLevelUpPanel.h"

#include "audio/AudioManager.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/render/ParticleSystem.h"
#include "features/growth/favour/ExpProps.h"
#include "features/growth/servant/SingleServantViews.h"
#include "features/guide/GuideLessonExecutor.h"
#include "model/GameState.h"
#include "rules/ExpDevelopInfo.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/buttons/PressButtons.h"
#include "ui/items/UIResSpriteExGrid.h"
#include "ui/widgets/BarBase.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace Data::Entity;
using Core::Manager::Audio::AudioManager;

namespace {

constexpr int kLargeItem = 10000;  // from this experience on, the player is asked before some of it is lost

SvExpItemInfo ItemOf(const ExpProps& cell) { return {cell.id, cell.Count(), cell.expPropsData->exp}; }

bool IsFull(const ExpDevelopInfo& info) {
  return info.LevelFake == info.LevelLimit && info.ExpFake == info.ExpLimitFake;
}

std::vector<BarLevelInfoData> Levels() {
  std::vector<BarLevelInfoData> levels;
  for (int level = 1; level <= Constants::Number("CHARACTER_MAX_LEVEL"); ++level) {
    if (const TypeCsvServantLevelInfo* row = GameTables().GetServantLevelInfo(level))
      levels.emplace_back(level, row->levelup_exp);
  }
  return levels;
}

}  // namespace

void ServantLevelUpPanel::Awake() {
  constexpr int kAboveWidgets = 3;
  current = this;
  singleServantAddExpView = Owner()->Get<SingleServantAddExpView>();
  expBar->OnLevelChangeEvent += {this, &ServantLevelUpPanel::LevelChangeEvent};
  Hide(levelUpAnimItem);
  for (const auto& particles : levelUpEffect->GetAllInChildren<engine::ParticleSystem>(true)) {
    particles->SetSortingOrder(kAboveWidgets);
    particles->SetLooping(false);
  }
  OnClick(closeButton, {this, &ServantLevelUpPanel::Close});
  UIPanelSingle::Awake();
}

// Opening and closing

void ServantLevelUpPanel::OpenPanel(Function onCloseEvent) {
  OnCloseEvent = std::move(onCloseEvent);
  Hide(levelUpEffect);
  OpenPanel(UIDataPtr());
  BindView();
}

void ServantLevelUpPanel::ClosePanel(Function) {
  if (!isOpen) return;
  UIPanelSingle::ClosePanel({});
  Send();
  std::exchange(OnCloseEvent, {})();
}

void ServantLevelUpPanel::Send() {
  if (expDevelopInfo) singleServantAddExpView->ExecuteAddExp(std::exchange(expDevelopInfo->useItemArgus, {}));
}

void ServantLevelUpPanel::BindView() {
  const int64_t servant = singleServantAddExpView->Model().ServantCardID;
  expDevelopInfo = std::make_shared<ExpDevelopInfo>(servant);
  std::vector<std::shared_ptr<ExpPropsData>> cells;
  for (const auto& item : expDevelopInfo->itemList)
    cells.push_back(std::make_shared<ExpPropsData>(item->ID, item->Num, item->Exp));
  std::ranges::stable_sort(cells, {}, &ExpPropsData::exp);
  expItemContainer->SetData({cells.begin(), cells.end()});
  expItemContainer->Refresh();
  expItemContainer->ResetPosition();  // what is left may fit, and does not scroll any more
  for (const Ref<ExpProps>& cell : expItemContainer->GetChildren<ExpProps>()) SetKey(cell->buttonEx, cell->id);
  Show(emptyTips, cells.empty());
  if (const TypeCsvServantClient* row = ServantClientOf(servant)) SetIcon(headIcon, row->head);
  expBar->Init(expDevelopInfo->LevelFake, expDevelopInfo->ExpFake, Levels());
}

// Feeding

void ServantLevelUpPanel::Use(Ref<ExpProps> expProps, int num) {
  if (expProps->Count() < 1) return;
  const std::string refusal = expDevelopInfo->CanAddExp();
  if (refusal != GlobalErrorCode::kAllowed) {
    expProps->longPressButton->EndPress();  // which would be refused again and again
    Send();
    return Warn(refusal);
  }
  ExpDevelopInfo trial = expDevelopInfo->Clone();
  SvExpItemInfo item = ItemOf(*expProps);
  ServantInfoHelper::ChageServantExpFake(trial, item, num);
  const bool isLesson = Guide::GuideLessonExecutor::GetInstance().isRunning();
  if (isLesson || item.Exp < kLargeItem || !IsFull(trial)) return Apply(expProps, num);

  const int withoutLoss = expProps->Count() - item.Num - 1;
  const auto applyRest = [this, expProps, withoutLoss] {
    if (withoutLoss <= 0) return UtilLog::Log("item num 0");
    Apply(expProps, withoutLoss);
  };
  expProps->longPressButton->EndPress();  // which would ask again
  Ask(StaticText("SvExpOverMaxTitle"), StaticText("SvExpOverMaxContent"),
      {this, [this, expProps, num] { Apply(expProps, num); }}, {this, applyRest});
}

void ServantLevelUpPanel::Apply(Ref<ExpProps> expProps, int num) {
  constexpr int64_t kSip = 99120100364;
  SvExpItemInfo item = ItemOf(*expProps);
  ServantInfoHelper::ChageServantExpFake(*expDevelopInfo, item, num);
  expProps->SetCount(item.Num);
  expBar->SetValue(expDevelopInfo->LevelFake, expDevelopInfo->ExpFake, BarBase::CHANGE_DURATION);
  AudioManager::PlaySound(kSip);
  if (item.Num > 0) return;
  Send();
  BindView();
}

// A new level

void ServantLevelUpPanel::LevelChangeEvent(Ref<BarBase>) {
  constexpr float kEffectSeconds = 0.5f, kFlourishSeconds = 1;
  Show(levelUpEffect);
  CancelCalls();
  CallLater("HideLevelUpEffect", kEffectSeconds);
  const Ref<SceneObject> flourish = engine::Instantiate(levelUpAnimItem, levelUpAnimItem->Parent());
  flourish->SetActive(true);
  engine::Destroy(flourish, kFlourishSeconds);
}

void ServantLevelUpPanel::HideLevelUpEffect() { Hide(levelUpEffect); }

void ServantLevelUpPanel::Describe(engine::TypeInfo<ServantLevelUpPanel>& type) {
  FIELDS(expItemContainer, expBar, levelUpAnimItem, emptyTips, levelUpEffect, closeButton);
  OPTIONALS(headIcon);
  METHODS(Close, HideLevelUpEffect);
}

}  // namespace Tolvane::Mirel::View::Panel
