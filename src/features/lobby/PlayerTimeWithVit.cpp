#include "features/lobby/PlayerTimeWithVit.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvStory.h"
#include "core/GMath.h"
#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "core/GUtilUpdate.h"
#include "engine/base/Random.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Activity.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/progress/Story.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetIOErrorCode.h"
#include "net/NetMsgSeq.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/ActivityRequests.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/TimeRequests.h"
#include "rules/UserInfoHelper.h"
#include "scripting/LuaManager.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

struct Current {
  std::unique_ptr<PlayerTimeWithVit> instance;
};

double SecondsSince(int64_t stamp) {  // of the server
  return GUtilTime::serverTime() - static_cast<double>(engine::DateTime::FromUnix(stamp).ticks) / 1e7;
}

}  // namespace

PlayerTimeWithVit& PlayerTimeWithVit::GetInstance() {
  auto& instance = engine::Services::Get<Current>().instance;
  if (!instance) instance.reset(new PlayerTimeWithVit);
  return *instance;
}

PlayerTimeWithVit::PlayerTimeWithVit()
    : STAMINA_RESTORE_PERIOD(Constants::Number("STAMINA_RESTORE_PERIOD")),
      ACTIVITY_STAMINA_RESTORE_PERIOD(Constants::Number("ACTIVITY_STAMINA_RESTORE_PERIOD")) {
  for (const TypeCsvStory* row : GameTables().GetAllStory()) {
    if (const int64_t time = UIUtil::GetUtcTime(row->need_time)) storysNeedTime_.push_back({row, time});
  }
}

void PlayerTimeWithVit::Dispose() {
  const auto ended = std::move(engine::Services::Get<Current>().instance);
  if (!ended) return;
  if (ended->currentSeq_) ended->currentSeq_->Abort();
  for (const std::string& key : {ended->syncKey_, ended->retryFuncKey_, ended->storyKey_})
    GUtilListener::removeListener(key);
}

// Not by the scheduler: an interval that is made while it runs, as when a canned reply comes, is called at once.
void PlayerTimeWithVit::CallLater(std::string& key, void (PlayerTimeWithVit::*call)(), double seconds) {
  GUtilListener::removeListener(key);
  key = GUtilListener::calledTime({this, call}, seconds);
}

void PlayerTimeWithVit::SyncActionInit() {
  StartCountdowns();
  if (Playmode::PlayModeMngr::IsPlayModeInCoreCombat()) isOverdue_ |= HasNewPoint();  // on the way back from it
  CheckNeedTimeStory();
  StartTime();
}

// Stamina

namespace {

constexpr float kTick = 0.25f;

float UntilNextPoint(int64_t lastPoint, int period) {
  return period > 0 ? static_cast<float>(period - std::fmod(SecondsSince(lastPoint), period)) : 0;
}

void CountDown(float& rest, int period) {
  rest -= kTick;
  if (rest < 0) rest = std::max(rest + static_cast<float>(period), 0.f);
}

}  // namespace

// The server is asked whenever the next point of either kind is due.
void PlayerTimeWithVit::StartCountdowns() {
  const ObservablePlayer& player = CurrentUser().GetPlayer();
  staminaRemainSeconds_ = UntilNextPoint(player.Vittime(), STAMINA_RESTORE_PERIOD);
  apStaminaRemainSeconds_ = UntilNextPoint(player.ActivityStaminaTime(), ACTIVITY_STAMINA_RESTORE_PERIOD);
  const float rest = CurrentUser().getActivityPlay().IsOpen() ? std::min(staminaRemainSeconds_, apStaminaRemainSeconds_)
                                                              : staminaRemainSeconds_;
  if (rest > 0) CallLater(syncKey_, &PlayerTimeWithVit::SyncAction, rest);
}

bool PlayerTimeWithVit::HasNewPoint() const {
  const ObservablePlayer& player = CurrentUser().GetPlayer();
  return SecondsSince(player.Vittime()) >= STAMINA_RESTORE_PERIOD ||
         (CurrentUser().getActivityPlay().IsOpen() &&
          SecondsSince(player.ActivityStaminaTime()) >= ACTIVITY_STAMINA_RESTORE_PERIOD);
}

void PlayerTimeWithVit::RefreshCurrentRemainSeconds() {
  if (Playmode::PlayModeMngr::IsPlayModeInCoreCombat()) return;
  if (isOverdue_) SyncAction();
  if (isDayOverdue_) CheckCanRefreshTime0();
  CountDown(staminaRemainSeconds_, STAMINA_RESTORE_PERIOD);
  CountDown(apStaminaRemainSeconds_, ACTIVITY_STAMINA_RESTORE_PERIOD);
  const bool mealWaits = UserInfoHelper::CanReceiveStamina();
  if (mealWaits != CurrentUser().GetPlayer().CanReceiveVit()) CurrentUser().GetPlayer().SetCanReceiveVit(mealWaits);
}

void PlayerTimeWithVit::SyncAction() {
  if (!inSync_) SendSyncMsgWithAbort();
}

// Waits for the end of a battle, which goes on without the server.
void PlayerTimeWithVit::SendSyncMsgWithAbort() {
  isOverdue_ = Playmode::PlayModeMngr::IsPlayModeInCoreCombat();
  inSync_ = !isOverdue_;
  if (isOverdue_) return;
  currentSeq_ = std::make_shared<NetIO::NetMsgSeq>(true);
  currentSeq_->SetDefaultMode(NetworkAlertUI::ExceptionMode::backGroundNoWarning);
  currentSeq_->OnAnyMsgFailed = {this, &PlayerTimeWithVit::FailToAbort};
  currentSeq_->OnAnyMsgError = {this, &PlayerTimeWithVit::ErrorToAbort};
  currentSeq_->OnAnyMsgTimeOut = {this, &PlayerTimeWithVit::TimeOutToAbort};
  currentSeq_->OnFinishSeq += {this, &PlayerTimeWithVit::FinishSyncAction};
  currentSeq_->AddOneStep(std::make_shared<NetIO::GetServerTime>());
  currentSeq_->StartSendMsg();
}

void PlayerTimeWithVit::FinishSyncAction() {
  currentSeq_.reset();
  retryCount_ = 0;
  StartCountdowns();
  inSync_ = false;
}

void PlayerTimeWithVit::FailToAbort(const std::string&) { BeAborted(); }
void PlayerTimeWithVit::TimeOutToAbort(engine::HttpState) { BeAborted(); }

void PlayerTimeWithVit::BeAborted() {
  constexpr int kLonger = 10;  // seconds, each time
  if (currentSeq_) currentSeq_->Abort();
  currentSeq_.reset();
  CallLater(retryFuncKey_, &PlayerTimeWithVit::SendSyncMsgWithAbort, ++retryCount_ * kLonger);
}

// Nothing is asked any more: the player can only restart. But a server that was not reached is asked again later.
void PlayerTimeWithVit::ErrorToAbort(const std::string& text) {
  if (text == NetIO::NetIOErrorCode::F10) return BeAborted();
  if (currentSeq_) currentSeq_->Abort();
  NetworkAlertUI::ShowRestartOnError(text);
}

// A new day

namespace {

constexpr double kDay = 86'400;

// So that not all players ask at once.
double ABitLater() {
  constexpr int TIME_0_DELAY_MIN = 1, TIME_0_DELAY_MAX = 60;  // seconds
  return engine::Random::Shared().Int(TIME_0_DELAY_MIN, TIME_0_DELAY_MAX);
}

}  // namespace

void PlayerTimeWithVit::StartTime() {
  GUtilUpdate::addUpdateDelat({this, &PlayerTimeWithVit::RefreshCurrentRemainSeconds}, kTick, true);
  GUtilUpdate::addUpdateDelat({this, &PlayerTimeWithVit::CheckCanRefreshTime0}, kDay + ABitLater(), false)
      ->setOffsetDelat(-SecondsSince(CurrentUser().GetPlayer().Time0()));
  CheckCanFreeDraw();
}

void PlayerTimeWithVit::CheckCanRefreshTime0() {
  isDayOverdue_ = Playmode::PlayModeMngr::IsPlayModeInCoreCombat();
  if (isDayOverdue_) return;
  remainSecond_ = 0;
  auto question = std::make_shared<NetIO::TimerSync>("0");
  question->DealResult += {this, &PlayerTimeWithVit::setRemailSecond};
  question->OnSuccessfulDelegate += {this, &PlayerTimeWithVit::AfterGetRemailSecond};
  NetIO::ProtocolManager::GetInstance().SendNormalMassage(question);
}

void PlayerTimeWithVit::AfterGetRemailSecond() {
  const bool hasBegun = remainSecond_ <= 0;
  const double next = hasBegun ? kDay + ABitLater() : static_cast<double>(remainSecond_);
  GUtilUpdate::addUpdateDelat({this, &PlayerTimeWithVit::CheckCanRefreshTime0}, next, false);
  if (hasBegun) RefreshEveryDayTimePoint0();
}

namespace {

void ResetBattles(const Progress& progress) {
  for (const auto* chapters : {&progress.GetObservableDailyChapters(), &progress.GetObservableMainChapters(),
                               &progress.GetObservableWeaponDailyChapters()}) {
    for (const auto& chapter : *chapters) {
      if (chapter->IsLock()) continue;
      chapter->SetCount(0);
      for (const auto& level : chapter->Levels()) {
        if (!level->UnLocok()) continue;
        level->SetBattleCount(0);
        level->SetResetCount(0);
      }
    }
  }
}

void ResetPurchases(ObservablePlayer& player) {
  player.SetBuyGoldTime(0);
  player.SetBuyVitTime(0);
  player.SetFreeGoldDrawTime(0);
  player.SetFreeRMBDrawTime(0);
  player.SetVip2GiftState(false);
  player.SetVip5GiftState(false);
}

std::vector<NetIO::ProtocolManager::Request> WhatADayChanges() {
  using namespace NetIO;
  return {std::make_shared<TimerSync>("0"),
          std::make_shared<GetServerTime>(),
          std::make_shared<RoleGetRoleInfoLogic>(),
          std::make_shared<UserAllProgressLogic>(),  // the player may have fought since midnight
          std::make_shared<GetActivityPlayInfo>(),
          std::make_shared<GetRank>(),
          std::make_shared<GetAllActivity>(),
          std::make_shared<BackpackGetAllItemsLogic>(),
          std::make_shared<VipInfo>(),
          std::make_shared<AllShopSet>(),
          std::make_shared<GetAllQuest>(),
          std::make_shared<GetRateInfo>()};
}

}  // namespace

void PlayerTimeWithVit::RefreshEveryDayTimePoint0() {
  UserInfo& info = CurrentUser();
  info.GetProgress().ObservableSetWeaoponTime() = 0;
  ResetBattles(info.GetProgress());
  ResetPurchases(info.GetPlayer());
  CheckCanFreeDraw();
  if (Expedition& expedition = info.GetExpedition(); expedition.IsOpen())
    expedition.SetEnterCount(
        std::min(GMath::Sum(expedition.EnterCount(), Constants::Number("CORE_INSTANCE_ENTER_LIMIT")),
                 Constants::Number("CORE_INSTANCE_CUMULATION")));
  info.GetShopAllSets().RefreshAllSetRefreshCount();
  info.GetGuild().SetDonateCount(0);
  info.GetGuild().SetDailyVitality(0);
  info.GetGuild().SelfChange();
  NetIO::ProtocolManager::GetInstance().SendNormalMessageSeq(WhatADayChanges(),
                                                             {this, &PlayerTimeWithVit::FinishGetGamePlayInfo});
  if (auto scripts = Lunvale::LuaManager::GetInstance()) scripts->CallFunction("Utils.ShowPageC2L", {1000});
}

void PlayerTimeWithVit::FinishGetGamePlayInfo() {
  CheckCanFreeDraw();  // other activities may run now
  if (const auto rule = NetIO::ProtocolManager::RuleFetch())
    NetIO::ProtocolManager::GetInstance().SendNormalMassage(rule);
  CurrentUser().getStory().WhenApOpenCheckAllApStory();
}

// Free draws

namespace {

// An activity that gives free ten draws for gold gives them in place of the single ones.
bool HasFreeGoldTen() {
  return CurrentUser().GetPlayer().FreeGold10DrawTimes() < UserInfoHelper::FreeGold10DrawMaxTime();
}
bool HasFreeGoldSingle() {
  return CurrentUser().getActivity().GetDrawActFreeGoldTenDraw() == -1 && UserInfoHelper::FreeGoldDrawRemainTime() > 0;
}

}  // namespace

void PlayerTimeWithVit::CheckCanFreeDraw() {
  const int cooldown = UserInfoHelper::DRAW_COOLDOWN_GOLD();
  const double cooled = SecondsSince(CurrentUser().GetPlayer().CDGoldDraw());
  const bool isGoldFree = HasFreeGoldTen() || (cooled > cooldown && HasFreeGoldSingle());
  if (cooled <= cooldown)
    GUtilUpdate::addUpdateCount({this, &PlayerTimeWithVit::RefreshFreeGoldGraw}, 1, false, cooldown)
        ->setOffsetDelat(-cooled);
  CurrentUser().GetPlayer().SetCanFreeDraw(isGoldFree || UserInfoHelper::FreeRMBDrawRemainTime() > 0);
}

void PlayerTimeWithVit::RefreshFreeGoldGraw() {
  if (HasFreeGoldSingle()) CurrentUser().GetPlayer().SetCanFreeDraw(true);
}

// Stories

void PlayerTimeWithVit::CheckNeedTimeStory() {
  constexpr int kLater = 5;  // seconds
  Story& stories = CurrentUser().getStory();
  const int64_t now = GUtilTime::serverTimeLocalTime().Unix();
  std::optional<int64_t> next;
  for (const auto& [row, time] : storysNeedTime_) {
    if (time > now) {
      next = std::min(time, next.value_or(time));
      continue;
    }
    if (!stories.IsUnlocked(row->ID)) stories.CheckAndUnlockStory(row->story_group, row->ID, false, 0);
  }
  if (next) CallLater(storyKey_, &PlayerTimeWithVit::CheckNeedTimeStory, static_cast<double>(*next - now + kLater));
}

}  // namespace Tolvane::Mirel::Data::Entity
