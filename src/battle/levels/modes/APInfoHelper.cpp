#include "battle/levels/modes/APInfoHelper.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/FloorRuleModes.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvInstance.h"
#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/timer.pb.h"

namespace Tolvane::Mirel::Data::Entity {

using Playmode::ActionResult;
using Playmode::BasicActivityPlayMode;
using Rule = Playmode::ActivityPlayModeRuleType;

namespace {

constexpr const char *kClosed = GlobalErrorCode::AP_CLOSE, *kTooPoor = GlobalErrorCode::AP_ATTR_NEED_ITEM;

const ActivityPlay& Play() { return UserInfo::GetInstance().getActivityPlay(); }

const ActivityPlayModeData& Data() {  // until it is fetched, that of a rule without any
  static const ActivityPlayModeData none(ActivityPlayModeType::ActivityPlayMode2);
  return Play().ActivityData() ? *Play().ActivityData() : none;
}

int ItemsOf(int64_t id) { return UserInfo::GetInstance().GetPackage().GetItemNum(id); }
int64_t Now() { return GUtilTime::toUtcTimestamp(); }

int Currency() {
  const TypeCsvActivityGames* activity = NeededRow(&ManagerCsv::GetActivityGames, Play().Serial());
  return activity ? ItemsOf(activity->currency_id) : 0;
}

BasicActivityPlayMode* Mode() {  // null: another kind of battle is being prepared
  return dynamic_cast<BasicActivityPlayMode*>(Playmode::PlayModeMngr::GetInstance().GetCurrPlayMode());
}
BasicActivityPlayMode* OpenMode() {  // null, too, on the screen of a game that another one has followed
  BasicActivityPlayMode* mode = Play().IsOpen() ? Mode() : nullptr;
  const auto& data = Play().ActivityData();
  const bool isOver = mode && data && static_cast<Rule>(data->GetModeType()) != mode->RuleType;
  return isOver ? nullptr : mode;
}

}  // namespace

std::string APInfoHelper::IsApOepnOrDelayClose() {
  if (Play().IsOpenOrDelayed()) return GlobalErrorCode::kAllowed;
  return Play().ActOpen() ? GlobalErrorCode::AP_LEVEL_NOT_ENOUGH : kClosed;
}

bool APInfoHelper::IsInPreViewTime() {
  if (IsApOepnOrDelayClose() == GlobalErrorCode::kAllowed) return false;
  const TypeCsvActivityGames* next = ManagerCsv::GetInstance().GetActivityGames(int64_t{Play().Serial()} + 1);
  const timermod::TimeData* time = next ? TimeInfoHelper::GetTimeDatas(next->preview_time_id) : nullptr;
  return time && time->starttime() > Now();
}

std::string APInfoHelper::CanReceiveInitStamina() {
  if (!Play().IsOpen()) return kClosed;
  return Play().ActivityStaminaInit() ? GlobalErrorCode::AP_ALREADY_RECEIVE_INIT_STAMINA : GlobalErrorCode::kAllowed;
}

std::string APInfoHelper::CanReceiveDailyStamina() {
  if (!Play().IsOpen()) return kClosed;
  return Play().ActivityStaminaDaily() ? GlobalErrorCode::AP_ALREADY_RECEIVE_DAILY_STAMINA : GlobalErrorCode::kAllowed;
}

// Floors

std::string APInfoHelper::CanResetAP() { return OpenMode() ? GlobalErrorCode::kAllowed : kClosed; }

APInfoHelper::Resets APInfoHelper::GetResets() {
  if (const auto& rule1 = Data().Rule1Data) return {rule1->FreeCount, rule1->RestCost};
  if (const auto& rule3 = Data().Rule3Data) return {rule3->FreeCount, rule3->RestCost};
  return {};
}

namespace {

bool HasStaminaFor(const char* reset) {
  return UserInfo::GetInstance().GetPlayer().ActivityStamina() >= Constants::Number(reset);
}

bool IsCoolingDown(int64_t lastTime, const char* pause) {
  return lastTime != 0 && lastTime > Now() - Constants::Number(pause);
}

}  // namespace

std::string APInfoHelper::CanResetAP(int floot, int) {
  const BasicActivityPlayMode* mode = OpenMode();
  if (!mode) return kClosed;
  switch (mode->RuleType) {
    case Rule::rule1:
    case Rule::rule3:
      if (GetResets().free > 0) return GlobalErrorCode::kAllowed;
      if (Currency() < GetResets().cost) return kTooPoor;
      break;
    case Rule::rule4:
      return HasStaminaFor("ACTIVITY_GAMES_RULE4_RESET_ACT_STAMINA") ? GlobalErrorCode::kAllowed
                                                                     : GlobalErrorCode::AP_NEED_STAMINA;
    case Rule::rule5:
      return HasStaminaFor("ACTIVITY_GAMES_RULE5_RESET_ACT_STAMINA") ? GlobalErrorCode::kAllowed
                                                                     : GlobalErrorCode::AP_NEED_STAMINA;
    default:
      if (IsCoolingDown(Play().LastResetTime(), "ACTIVITY_GAMES_RESET_CD")) return GlobalErrorCode::AP_RESET_IN_CD;
  }
  return Data().MaxFloor() < floot ? GlobalErrorCode::AP_RESET_LEVEL_OVER_CURRENT_LEVEL : GlobalErrorCode::kAllowed;
}

namespace {

std::string AnswerOf(ActionResult result) {
  if (result == ActionResult::succ) return GlobalErrorCode::kAllowed;
  return result == ActionResult::actvitiyRule1NoLeveLPass
             ? GlobalErrorCode::AP_ACTIVITYPLAYMODE_RULE1_NO_LEVEL_WIN
             : GlobalErrorCode::AP_ACTIVITYPLAYMODE_RULE3_BOSS_STAGE_NEEDTOWIN;
}

}  // namespace

std::string APInfoHelper::CanGetAPReward(int r5RoundType) {
  const BasicActivityPlayMode* mode = OpenMode();
  return mode ? AnswerOf(mode->CanGetReward(r5RoundType)) : kClosed;
}

std::string APInfoHelper::CanGotoFloor(int r5RoundType) {
  const BasicActivityPlayMode* mode = OpenMode();
  if (!mode) return kClosed;
  const auto rule = Data().GetModeType();
  if (rule != ActivityPlayModeType::ActivityPlayMode5) {
    const auto limit = fmt::format("ACTIVITY_GAMES_RULE{}_MAX_LAYER", static_cast<int>(rule));
    if (Data().Floor() >= Constants::Number(limit)) return GlobalErrorCode::AP_MAX_FLOOR;
  }
  const ActionResult result = mode->CanGotoNextFloor(r5RoundType);
  return result == ActionResult::actvitiyRule4FloorCannotOverMaxFloor ? GlobalErrorCode::AP_FLOOR_CANNOT_OVER_MAX_FLOR
                                                                      : AnswerOf(result);
}

std::string APInfoHelper::CanGotoFloorInRule4(int index) { return CanGotoFloorInRule5(index, 0); }

std::string APInfoHelper::CanGotoFloorInRule5(int index, int r5RoundType) {
  const BasicActivityPlayMode* mode = OpenMode();
  if (!mode) return kClosed;
  return mode->GetMaxFloor(r5RoundType) < index ? GlobalErrorCode::AP_FLOOR_CANNOT_OVER_MAX_FLOR
                                                : GlobalErrorCode::kAllowed;
}

std::string APInfoHelper::CanUnlockFinalRound(int arg) {
  for (int key = 1; key <= 5; ++key) {
    if (ItemsOf(Constants::Id(fmt::format("ACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM{}", key))) < 1)
      return GlobalErrorCode::AP_NEED_KEY_ITEM;
  }
  const auto& towers = Data().Rule5Data;
  if (!towers) return kClosed;
  const R5BaseData& tower = arg == 1 ? towers->R5DataLower : towers->R5DataUpper;
  return tower.FinalUnlock ? GlobalErrorCode::AP_FINAL_ROUND_ALREADY_UNLOCK : GlobalErrorCode::kAllowed;
}

// Battles that count for several

int APInfoHelper::GetCurrentApMultyTime(int64_t targetLevel) {
  const BasicActivityPlayMode* mode = Mode();
  if (!mode) return 1;
  const auto* rule3 = dynamic_cast<const Playmode::Rule3ActivityPlayMode*>(mode);
  const bool counts = rule3 ? targetLevel == 0 || rule3->isBuffLevel(targetLevel) : mode->RuleType == Rule::rule1;
  return counts ? mode->APMultTimes() : 1;
}

void APInfoHelper::SetCurrentApMultyTime(int apMulTime) {
  if (BasicActivityPlayMode* mode = Mode()) mode->SetAPMultTimes(apMulTime);
}

// Levels that are entered with tickets

std::string APInfoHelper::CanStartActivityAccelerateBattle(int64_t instanceID) {
  if (IsApOepnOrDelayClose() != GlobalErrorCode::kAllowed) return kClosed;
  if (Play().BattleCount() >= Play().BattleMax()) return GlobalErrorCode::INSTANCE_NO_FIGHT_TIME;
  const TypeCsvInstance* level = instanceID != 0 ? NeededRow(&ManagerCsv::GetInstance, instanceID) : nullptr;
  if (level && UserInfo::GetInstance().GetPlayer().Level() < level->instance_enter_level)
    return GlobalErrorCode::INSTANCE_LV_NOT_REACH;
  return ItemsOf(Constants::Id("ACCELERATE_TICKET")) < 1 ? GlobalErrorCode::AP_TICKET_NOT_ENOUGH
                                                         : GlobalErrorCode::kAllowed;
}

bool APInfoHelper::NeedToShowSelectTicketNum() { return ItemsOf(Constants::Id("ACCELERATE_TICKET")) > 1; }

// Attribute points

std::string APInfoHelper::CanResettAttr() {
  const auto& attributes = Play().ActivityAttribute();
  if (!attributes) return kClosed;
  if (IsCoolingDown(attributes->LastTimeReset, "ACTIVITY_GAMES_ATTR_POINT_RESET_CD"))
    return GlobalErrorCode::AP_ATTR_RESET_IN_CD;
  return Currency() < GetResetAttrNeedItemNum() ? kTooPoor : GlobalErrorCode::kAllowed;
}

int APInfoHelper::GetResetAttrNeedItemNum() {
  const auto& attributes = Play().ActivityAttribute();
  const int64_t resets = attributes ? attributes->AttrResetCount : 0;
  const int64_t price = Constants::Number("ACTIVITY_GAMES_ATTR_POINT_RESET_BASE_PRICE") +
                        Constants::Number("ACTIVITY_GAMES_ATTR_POINT_RESET_GROW_PRICE") * resets;
  return static_cast<int>(std::min<int64_t>(price, Constants::Number("ACTIVITY_GAMES_ATTR_POINT_RESET_MAX_PRICE")));
}

}  // namespace Tolvane::Mirel::Data::Entity
