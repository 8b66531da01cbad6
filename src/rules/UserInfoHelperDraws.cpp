// Draws.
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivity.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "engine/types/TypeInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Activity.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/shop/DrawArgu.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

int ArgumentOf(int64_t activity, int otherwise) {
  const auto rows = GameTables().GetActivitys(activity);
  return rows.empty() ? otherwise : rows[0]->argument4;
}

bool HasCooledDown() {
  return GUtilTime::toUtcTimestamp() - UserInfoHelper::DRAW_COOLDOWN_GOLD() >= CurrentPlayer().CDGoldDraw();
}

}  // namespace

std::string UserInfoHelper::CanDraw(const DrawArgu& arg) {
  using Kind = GlobalConstant;
  constexpr const char* kClosed = GlobalErrorCode::AP_CLOSE;
  const auto gold = [&](int price) {
    return CurrentPlayer().Gold() >= price ? GlobalErrorCode::kAllowed : GlobalErrorCode::DRAW_GOLD_NOT_ENOUGH;
  };
  const auto items = [&](int64_t price) {
    return GetGiftCouponNum() >= std::max<int64_t>(price, 1) ? GlobalErrorCode::kAllowed
                                                             : GlobalErrorCode::DRAW_RMB_NOT_ENOUGH;
  };
  const auto activityItems = [&](int64_t price) {
    if (!CurrentUser().getActivity().IsDrawActivityOpen(arg.actID)) return kClosed;
    return items(price * ActivityDrawMultyArgu(arg.actID));
  };
  const auto playItems = [&](int price) { return CurrentUser().getActivityPlay().ActOpen() ? items(price) : kClosed; };
  const auto free = [&](bool isOneLeft) {
    return isOneLeft ? GlobalErrorCode::kAllowed : GlobalErrorCode::DRAW_DRAW_TIME_NOT_ENOUGH;
  };

  switch (arg.type) {
    case Kind::DRAW_TYPE_GOLD_SINGLE:
      return gold(DRAW_COST_SINGLE_GOLD());
    case Kind::DRAW_TYPE_GOLD_TEN:
      return gold(DRAW_COST_MULTI_GOLD_TEN());
    case Kind::DRAW_TYPE_RMB_SINGLE:
      return items(DRAW_COST_SINGLE_DIAMOND());
    case Kind::DRAW_TYPE_RMB_TEN:
      return items(DRAW_COST_MULTI_DIAMOND());
    case Kind::DRAW_TYPE_GOLD_FREE:
      return free(FreeGoldDrawRemainTime() > 0 && HasCooledDown());
    case Kind::DRAW_TYPE_RMB_FREE:
      return free(FreeRMBDrawRemainTime() > 0);
    case Kind::DRAW_TYPE_ACTIVITY_SINGLE:
      return activityItems(DRAW_COST_SINGLE_DIAMOND());
    case Kind::DRAW_TYPE_ACTIVITY_TEN:
      return activityItems(DRAW_COST_MULTI_DIAMOND());
    case Kind::DRAW_TYPE_AP_SINGLE:
      return playItems(DRAW_COST_SINGLE_DIAMOND());
    case Kind::DRAW_TYPE_AP_TEN:
      return playItems(DRAW_COST_MULTI_DIAMOND());
    case DrawArgu::kSpecialTen:
      return CurrentUser().GetPackage().GetItemOrEquipNum(DRAW_COST_MULTI_SPECIAL()) >= 1
                 ? GlobalErrorCode::kAllowed
                 : GlobalErrorCode::USE_ITEM_NOT_ENOUGH;
    case Kind::DRAW_TYPE_GOLD_FREE_TEN:
      return free(CurrentPlayer().FreeGold10DrawTimes() < FreeGold10DrawMaxTime());
    default:  // also the tutorial's, which nobody asks for
      return GlobalErrorCode::DRAW_TYPE_ERROR;
  }
}

int UserInfoHelper::ActivityDrawMultyArgu(int64_t actID) {
  return CurrentUser().getActivity().IsDrawActivityOpen(actID) ? std::max(ArgumentOf(actID, 1), 1) : 1;
}

int UserInfoHelper::MultipleOf(const DrawArgu& draw) {
  const bool isOfActivity =
      draw.type == GlobalConstant::DRAW_TYPE_ACTIVITY_SINGLE || draw.type == GlobalConstant::DRAW_TYPE_ACTIVITY_TEN;
  return isOfActivity ? ActivityDrawMultyArgu(draw.actID) : 1;
}

// Free ones

int UserInfoHelper::FreeGoldDrawMaxTime() {
  return GMath::Sum(DRAW_TIMES_GOLD(), CurrentPlayer().Vip() >= GlobalConstant::VIP_GOLD_DRAW_LEVEL);
}

int UserInfoHelper::FreeRmbDrawMaxTime() {
  const int day = GUtilTime::serverTimeLocalTime().Weekday();
  const bool isWeekend = day == 0 || day == 6;
  return GMath::Sum(DRAW_TIMES_DIAMOND(), isWeekend && CurrentPlayer().Vip() >= GlobalConstant::VIP_RMB_DRAW_LEVEL);
}

int UserInfoHelper::FreeGold10DrawMaxTime() {
  const int64_t activity = CurrentUser().getActivity().GetDrawActFreeGoldTenDraw();
  return activity == -1 ? 0 : ArgumentOf(activity, 0);
}

int UserInfoHelper::FreeGoldDrawRemainTime() {
  return GMath::Difference(FreeGoldDrawMaxTime(), CurrentPlayer().FreeGoldDrawTime());
}
int UserInfoHelper::FreeRMBDrawRemainTime() {
  return GMath::Difference(FreeRmbDrawMaxTime(), CurrentPlayer().FreeRMBDrawTime());
}

void UserInfoHelper::DescribeDraws(engine::TypeInfo<UserInfoHelper>& type) {
  STATICS(CanDraw, ActivityDrawMultyArgu, FreeGoldDrawMaxTime, FreeGold10DrawMaxTime, FreeRmbDrawMaxTime,
          FreeGoldDrawRemainTime, FreeRMBDrawRemainTime);
}

}  // namespace Tolvane::Mirel::Data::Entity
