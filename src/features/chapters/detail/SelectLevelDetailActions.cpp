#include "battle/levels/BasicPlayMode.h"
#include "config/NeededRow.h"
#include "config/TypeCsvDiamond.h"
#include "core/GlobalErrorCode.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/chapters/LevelDetailLeaderboard.h"
#include "features/chapters/SweepTools.h"
#include "features/chapters/detail/SelectLevelDetail.h"
#include "features/chapters/progress/CurrentLevelDetail.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "features/lobby/MngrAntMethodData.h"
#include "features/teams/TeamTools.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "rules/ProgressInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace SweepTools;
using namespace TeamTools;
using namespace UIFrame;
using Data::Entity::ProgressInfoHelper;
using Playmode::ActionResult;
using Playmode::ModeType;

namespace {

bool AllowsSweep(ActionResult result) {
  return result == ActionResult::succ || result == ActionResult::ApAccelerateSweep2Tickets ||
         result == ActionResult::ApAccelerateSweep1Tickets;
}

}  // namespace

void SelectLevelDetail::BindButtons() {
  OnClick(nextStepButton, {this, &SelectLevelDetail::GotoNextStep});
  OnClick(sweepButton_1, {this, [this] { Sweep(1); }});
  OnClick(sweepButton_10, {this, [this] { Sweep(MostSweeps(instanceId)); }});
  OnClick(activitySweepButton_1, {this, [this] { ActivitySweep(1); }});
  OnClick(activitySweepButton_2, {this, [this] { ActivitySweep(2); }});
  OnClick(enemyButton, {this, &SelectLevelDetail::ShowEnemy});
  OnClick(alliesButton, {this, &SelectLevelDetail::ShowAllies});
  OnClick(resetButton, {this, &SelectLevelDetail::ResetBattleCount});
  OnClick(leaderboardButton, {this, &SelectLevelDetail::OpenLeaderboard});
}

void SelectLevelDetail::GotoNextStep() {
  if (!isOpen || !currmode_) return;
  if (const ActionResult result = currmode_->IsAble2SelectCard(); result != ActionResult::succ)
    return TellWhyNot(result);
  if (modeType_ == ModeType::activity && !CurrentUser().getActivityPlay().ActOpen())
    return Warn(GlobalErrorCode::AP_CLOSE);
  if (modeType_ == ModeType::daily) {
    if (WarnIfRefused(ProgressInfoHelper::GetDailyErrorCode(instanceId))) return;
  }
  GoTo(UISceneID::SELECT_HERO_SCENE);
}

void SelectLevelDetail::OpenLeaderboard() {
  if (!leaderboardLoader) return;
  const auto panel =
      leaderboardLoader->GetUIPanelSingle(AssetsManager::AssetsType::UIPrefab).As<LevelDetailLeaderboard>();
  if (!panel) return;
  panel->levelID = instanceId;
  panel->OpenPanel(nullptr);
}

// Sweeping

bool SelectLevelDetail::IsSweepable() const { return AllowsSweep(currmode_->IsAllowShowSweepGameOnce()); }

void SelectLevelDetail::SetSweep() {
  const bool usesTickets = modeType_ == ModeType::activityAccelerate;
  Show(activitySweepButtons, usesTickets);
  Show(sweepButtons, !usesTickets);
  if (usesTickets) return SetActivitySweep();

  const bool offersMany = AllowsSweep(currmode_->IsAllowShowSweepGameMultiTime());
  Show(sweepButton_1, IsSweepable());
  Show(sweepButton_10, offersMany);
  sweepButton_1->SetBtnName(SweepCaption(1));
  if (offersMany) sweepButton_10->SetBtnName(SweepCaption(MostSweeps(instanceId)));
}

void SelectLevelDetail::SetActivitySweep() {
  const ActionResult result = currmode_->IsAllowShowSweepGameOnce();
  Show(activitySweepButton_1, AllowsSweep(result));
  Show(activitySweepButton_2, AllowsSweep(result) && result != ActionResult::ApAccelerateSweep1Tickets);
}

void SelectLevelDetail::Sweep(int count) {
  if (IsBusy()) return;
  const ActionResult result = count == 1 ? currmode_->IsAble2SweepGameOnce() : currmode_->IsAble2SweepGameMultiTime();
  if (!AllowsSweep(result)) return TellWhyNot(result);
  if (const auto view = Owner()->Get<ProgressSystemForLevelDetailView>())
    view->ExecuteSweep({chapterId, instanceId, count});
}

void SelectLevelDetail::ActivitySweep(int count) {
  if (IsBusy()) return;
  if (const ActionResult result = currmode_->IsAble2SweepGameOnce(); !AllowsSweep(result)) return TellWhyNot(result);
  if (const auto view = Owner()->Get<ApLevelDetailView>()) view->ExecuteSweep({chapterId, instanceId, count});
}

void SelectLevelDetail::QueueSweepResult(SweepPanel::SweepTypes type) {
  const Function refresh{this, &SelectLevelDetail::UpdatePanel};
  MngrAntMethod::instance()->AddAnt(
      std::make_shared<MngrAntMethodData::IMngrAntMethod_Sweep>(instanceId, type, refresh));
}

// Resetting the entries

void SelectLevelDetail::ResetBattleCount() {
  if (WarnIfRefused(ProgressInfoHelper::CanRestBattleCount(instanceId))) return;
  const auto level = engine::ViewModelContainer::Current().Find<CurrentLevelDetailViewModel>();
  const TypeCsvDiamond* price =
      level ? NeededRow(&ManagerCsv::GetDiamond, int64_t{level->ResetCount.Get()} + 1) : nullptr;
  if (!price) return;
  const std::string question = StaticText(GlobalErrorCode::RESET_INSTANCE_CONTENT_PRE) +
                               std::to_string(price->elite_instance_refresh_cost) +
                               StaticText(GlobalErrorCode::RESET_INSTANCE_CONTENT_POST);
  Ask(StaticText(GlobalErrorCode::RESET_INSTANCE_TITLE), question, {this, &SelectLevelDetail::ConfirmResetBattleCount});
}

void SelectLevelDetail::ConfirmResetBattleCount() {
  if (IsBusy()) return;
  if (const auto view = Owner()->Get<ProgressSystemForLevelDetailView>()) view->ExecuteResetBattleCountByID(instanceId);
  SetStateInfo();
}

}  // namespace Tolvane::Mirel::View::Panel
