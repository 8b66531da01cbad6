// How a draw is made: checked, sent, paid for, and its loot given to the player.
#include "config/Constants.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/gacha/DrawSystemManager.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/lobby/PlayerTimeWithVit.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/player/ObservablePlayer.h"
#include "net/ProtocolManager.h"
#include "net/requests/ActivityRequests.h"
#include "net/requests/DrawRequests.h"
#include "proto/loot_info.pb.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Mirel::GlobalConstant;

void DrawSystemManagerController::Wire(ViewModel& vm) { On(vm.Draw, &DrawSystemManagerController::Draw); }

void DrawSystemManagerController::Draw(ViewModel& vm, DrawArgu draw) {
  if (isUnderWay_) return;
  isUnderWay_ = true;
  vm.DrawResult = ViewModel::kNotDrawn;
  const std::string refusal = UserInfoHelper::CanDraw(draw);
  if (refusal != GlobalErrorCode::kAllowed) {
    UtilLog::LogError("Draw :  type {}, activity {}|{}", draw.type, draw.actID, refusal);
    return Finish();
  }
  vm.ActID = draw.actID;
  multiple_ = UserInfoHelper::MultipleOf(draw);
  if (Mirel::Guide::GuideLessonExecutor::GetInstance().isRunning())
    SendForLesson();
  else
    Send(draw);
}

// Sending

namespace {

const std::string kOne = "1", kTen = "10";

}  // namespace

void DrawSystemManagerController::Send(const DrawArgu& draw) {
  switch (draw.type) {
    case GlobalConstant::DRAW_TYPE_GOLD_SINGLE:
    case GlobalConstant::DRAW_TYPE_GOLD_FREE:
      return Send(std::make_shared<GoldDrawSingle>(), draw.type);
    case GlobalConstant::DRAW_TYPE_GOLD_TEN:
    case GlobalConstant::DRAW_TYPE_GOLD_FREE_TEN:
      return Send(std::make_shared<GoldDrawTen>(kTen), draw.type);
    case GlobalConstant::DRAW_TYPE_RMB_SINGLE:
    case GlobalConstant::DRAW_TYPE_RMB_FREE:
      return Send(std::make_shared<RmbDrawSingle>(), draw.type);
    case GlobalConstant::DRAW_TYPE_RMB_TEN:
      return Send(std::make_shared<RmbDrawTen>(kTen), draw.type);
    case GlobalConstant::DRAW_TYPE_ACTIVITY_SINGLE:
      return Send(std::make_shared<ActivityDrawSpecial>(kOne, std::to_string(draw.actID)), draw.type);
    case GlobalConstant::DRAW_TYPE_ACTIVITY_TEN:
      return Send(std::make_shared<ActivityDrawSpecial>(kTen, std::to_string(draw.actID)), draw.type);
    // Those of the activity play are paid for like those of other activities, but always at the plain price.
    case GlobalConstant::DRAW_TYPE_AP_SINGLE:
      return Send(std::make_shared<ActivityPlayDraw>(kOne), GlobalConstant::DRAW_TYPE_ACTIVITY_SINGLE);
    case GlobalConstant::DRAW_TYPE_AP_TEN:
      return Send(std::make_shared<ActivityPlayDraw>(kTen), GlobalConstant::DRAW_TYPE_ACTIVITY_TEN);
    case DrawArgu::kSpecialTen:
      return Send(std::make_shared<FakeDraw>(std::to_string(draw.actID)), draw.type);
  }
}

// In a lesson the server gives what the lesson shows, whatever was asked for.
void DrawSystemManagerController::SendForLesson() {
  using Mirel::Guide::DataModel::LessonTrigger;
  constexpr int kDraws = 3;
  const auto& progress = Mirel::Guide::GuideLessonProgressRecorder::GetInstance();
  UtilLog::Log("try real guide draw");
  if (progress.GetMainRecID() != LessonTrigger::GuideDraw_MainRecID) {
    UtilLog::LogError("严重错误，引导阶段 抽卡配置的限制进入值没有被正确配置，可能是code 也可能是csv的问题");
    return Finish();
  }
  const auto trigger = progress.GetLessonTriggerByRecID(LessonTrigger::GuideDraw_MainRecID);
  if (!trigger || trigger->recState() < 0 || trigger->recState() >= kDraws) {
    UtilLog::LogError("严重错误，引导的抽卡  进度值没有设置正常");
    return Finish();
  }
  Send(std::make_shared<GuideDrawLogic>(trigger->recState() + 1), GlobalConstant::DRAW_TYPE_GUIDE_FREE);
}

template <class Request>
void DrawSystemManagerController::Send(const std::shared_ptr<Request>& request, int drawType) {
  using Self = DrawSystemManagerController;
  DrawSystemManager->DrawType = drawType;
  if constexpr (std::derived_from<Request, LootRequest>) request->DearResult += {this, &Self::dealResult};
  request->OnSuccessfulDelegate += {this, &Self::SuccessfulDraw};
  request->OnFailedDelegate += {this, [this](const std::string&) { Finish(); }};  // the player has seen why
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

// The reply

void DrawSystemManagerController::dealResult(int, const LootObjects& loots) {
  ViewModel& vm = *DrawSystemManager;
  UtilLog::Log("OriginalLoots !!! totalNum : {}", loots.size());
  for (const lootmod::LootObject& loot : loots)
    UtilLog::Log("{}|{}|{}|{}", loot.id(), loot.type(), loot.value(), loot.num());
  UtilLog::Log("OriginalLoots Finish!!!");
  *vm.OriginalLoots = loots;
  vm.DrawLoot.Clear();
  vm.ExtraWeapon.Clear();

  LootList gained;
  gained.Parse(loots);
  LootObjects shown = loots;
  std::vector<DrawResultData> drawn, weapons;
  std::vector<int64_t> servantIDs, weaponIDs, fashionIDs;
  UserInfoHelper::DrawtListToDrawResultData(shown, drawn, weapons, servantIDs, weaponIDs, fashionIDs);
  for (DrawResultData& each : drawn) vm.DrawLoot.Add(std::move(each));
  for (DrawResultData& each : weapons) vm.ExtraWeapon.Add(std::move(each));
  UserInfoHelper::AddLoot(gained);
}

void DrawSystemManagerController::SuccessfulDraw() {
  DrawSystemManager->DrawResult = ViewModel::kDrawn;
  // A broken row must not keep the screen waiting.
  engine::CallGuarded(Delegate<void()>{this, &DrawSystemManagerController::Pay});
  PlayerTimeWithVit::GetInstance().CheckCanFreeDraw();
  Finish();
}

void DrawSystemManagerController::Finish() {
  isUnderWay_ = false;
  DrawSystemManager->DrawFinish();
}

// The price

namespace {

void PayGold(int price) { CurrentPlayer().SetGold(CurrentPlayer().Gold() - price); }

}  // namespace

void DrawSystemManagerController::PayItems(int64_t price, int64_t draws) {
  ObservablePlayer& player = CurrentPlayer();
  CurrentUser().GetPackage().ChangeItemCount(giftCouponID_, GMath::Difference(0, price));
  player.SetDrawCurrency(GMath::Sum(player.DrawCurrency(), draws * Constants::Number("DRAW_CURRENCY_PER_DRAW")));
}

void DrawSystemManagerController::Pay() {
  ObservablePlayer& player = CurrentPlayer();
  const int64_t one = UserInfoHelper::DRAW_COST_SINGLE_DIAMOND(), ten = UserInfoHelper::DRAW_COST_MULTI_DIAMOND();
  switch (DrawSystemManager->DrawType) {
    case GlobalConstant::DRAW_TYPE_GOLD_FREE:
      player.SetFreeGoldDrawTime(player.FreeGoldDrawTime() + 1);
      player.SetCDGoldDraw(GUtilTime::toUtcTimestamp());
      break;
    case GlobalConstant::DRAW_TYPE_GOLD_FREE_TEN:
      player.SetFreeGold10DrawTimes(player.FreeGold10DrawTimes() + 1);
      break;
    case GlobalConstant::DRAW_TYPE_RMB_FREE:
      player.SetFreeRMBDrawTime(player.FreeRMBDrawTime() + 1);
      break;
    case GlobalConstant::DRAW_TYPE_GOLD_SINGLE:
      return PayGold(UserInfoHelper::DRAW_COST_SINGLE_GOLD());
    case GlobalConstant::DRAW_TYPE_GOLD_TEN:
      return PayGold(UserInfoHelper::DRAW_COST_MULTI_GOLD_TEN());
    case GlobalConstant::DRAW_TYPE_RMB_SINGLE:
      return PayItems(one, 1);
    case GlobalConstant::DRAW_TYPE_RMB_TEN:
      return PayItems(ten, 10);
    case GlobalConstant::DRAW_TYPE_ACTIVITY_SINGLE:
      return PayItems(multiple_ * one, multiple_);
    case GlobalConstant::DRAW_TYPE_ACTIVITY_TEN:
      return PayItems(multiple_ * ten, multiple_ * 10);
    case DrawArgu::kSpecialTen:
      return PayTicket(DrawSystemManager->ActID);
  }
}

// The ticket's draw was rolled before, and its reply brings nothing.
void DrawSystemManagerController::PayTicket(int64_t rolledID) {
  CurrentUser().GetPackage().ChangeItemCount(UserInfoHelper::DRAW_COST_MULTI_SPECIAL(), -1);
  LootList gained;
  gained.Parse(UserInfoHelper::GenerateLootObjectListBySpecialServiceID(rolledID));
  UserInfoHelper::AddLoot(gained);
}

}  // namespace Tolvane
