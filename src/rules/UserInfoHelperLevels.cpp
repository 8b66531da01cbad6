// Levels, and what can be bought or taken each day.
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvDiamond.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "engine/types/TypeInfo.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

ObservableSingleLevel* LevelRecord(int64_t level) { return CurrentUser().GetProgress().GetLevelByID(level); }

bool HasStaminaFor(int64_t battles, const TypeCsvInstance& level) {
  return CurrentPlayer().Stamina() >=
         battles * (int64_t{level.instance_stamina_enter} + level.instance_stamina_victory);
}

}  // namespace

// Levels

std::string UserInfoHelper::CanLevelBattle(int64_t LVID) {
  const ObservableSingleLevel* level = LevelRecord(LVID);
  if (!level) return GlobalErrorCode::LV_INSTANCE_IS_NULL;
  if (!level->UnLocok()) return GlobalErrorCode::LV_INSTANCE_IS_LOCK;
  const TypeCsvInstance* row = GameTables().GetInstance(LVID);
  if (!row) return GlobalErrorCode::LV_INSTANCE_IS_NULL;
  if (row->instance_enter_limit > 0 && level->BattleCount() >= row->instance_enter_limit)
    return GlobalErrorCode::LV_FIGHT_TIME_NOT_ENOUGH;
  const TypeCsvInstanceSet* chapter = GameTables().GetInstanceSet(row->instance_set_attached);
  const bool isMain = chapter && chapter->instance_set_type == GlobalConstant::INSTANCE_SET_TYPE_MAIN;
  if (!isMain && CurrentPlayer().Level() < row->instance_enter_level) return GlobalErrorCode::LV_USER_LV_NOT_ENOUGH;
  return HasStaminaFor(1, *row) ? GlobalErrorCode::kAllowed : GlobalErrorCode::LV_STAMINA_NOT_ENOUGH;
}

std::string UserInfoHelper::CanSweep(int64_t instanceId, int time) {
  const TypeCsvInstance* row = GameTables().GetInstance(instanceId);
  if (!row) return GlobalErrorCode::LV_INSTANCE_IS_NULL;
  if (row->instance_repeatable == 0) return GlobalErrorCode::LV_INSTANCE_CANNOT_SWEEP;
  const bool isElite = row->instance_type == GlobalConstant::INSTANCE_TYPE_ELITE;
  if (!isElite && row->instance_type != GlobalConstant::INSTANCE_TYPE_MAIN)
    return GlobalErrorCode::LV_INSTANCE_SWEEP_IS_NOT_STORYLINE_NOT_ELITE_;
  const ObservableSingleLevel* level = LevelRecord(instanceId);
  if (!level) return GlobalErrorCode::LV_INSTANCE_IS_NULL;
  // Several sweeps at once are not counted.
  const bool isCounted = isElite && time == 1 && row->instance_enter_limit > 0;
  if (isCounted && level->BattleCount() >= row->instance_enter_limit) return GlobalErrorCode::LV_FIGHT_TIME_NOT_ENOUGH;
  if (!level->IsClear()) return GlobalErrorCode::LV_INSTANCE_NOT_CLEAR_CANNOT_SWEEP;
  return HasStaminaFor(time, *row) ? GlobalErrorCode::kAllowed : GlobalErrorCode::LV_STAMINA_NOT_ENOUGH;
}

std::string UserInfoHelper::IsInstanceSetUnlock(int64_t instanceSet) {
  const TypeCsvInstanceSet* row = GameTables().GetInstanceSet(instanceSet);
  if (!row) return GlobalErrorCode::LV_INSTANCE_SET_LOCK;
  const auto& gates = GameDataHelper::GetInstance().InstanceSetToFrontInstance();
  if (auto gate = gates.find(instanceSet); gate != gates.end()) {
    const ObservableSingleLevel* level = LevelRecord(gate->second);
    if (!level || !level->UnLocok()) return GlobalErrorCode::LV_INSTANCE_SET_LOCK;
  }
  return CurrentPlayer().Level() >= row->instance_set_enter_level
             ? GlobalErrorCode::kAllowed
             : GlobalErrorCode::LV_INSTANCE_SET_ENTER_LEVEL_NOT_REACH;
}

// What can be bought each day

std::string UserInfoHelper::CanBuyGold() {
  const TypeCsvDiamond* price = GameTables().GetDiamond(int64_t{CurrentPlayer().BuyGoldTime()} + 1);
  return price && CurrentPlayer().TotalDiamond() >= price->gold_diamond ? GlobalErrorCode::kAllowed
                                                                        : GlobalErrorCode::BUY_GOLD_NEED_MORE_RMB;
}

std::string UserInfoHelper::CanBuyStamina() {
  const TypeCsvDiamond* price = GameTables().GetDiamond(int64_t{CurrentPlayer().BuyVitTime()} + 1);
  if (!price || CurrentPlayer().BuyVitTime() >= Constants::Number("STAMINA_EVERYDAY"))
    return GlobalErrorCode::BUY_STAMINA_OVER_MAX_TIME;
  return CurrentPlayer().TotalDiamond() >= price->stamina_diamond ? GlobalErrorCode::kAllowed
                                                                  : GlobalErrorCode::BUY_STAMINA_NEED_MORE_RMB;
}

// Gifts

bool UserInfoHelper::CanReceiveStamina() { return CurrentPlayer().MealWaits(); }

std::string UserInfoHelper::CanReceiveVip2Gift() {
  if (CurrentPlayer().Vip() < GlobalConstant::VIP_2_RECEIVE_LEVEL) return GlobalErrorCode::NOT_REACH_VIP_2;
  return CurrentPlayer().Vip2GiftState() ? GlobalErrorCode::TODAY_RECEIVE_VIP_2 : GlobalErrorCode::kAllowed;
}

std::string UserInfoHelper::CanReceiveVip5Gift() {
  if (CurrentPlayer().Vip() < GlobalConstant::VIP_5_RECEIVE_LEVEL) return GlobalErrorCode::NOT_REACH_VIP_5;
  return CurrentPlayer().Vip5GiftState() ? GlobalErrorCode::TODAY_RECEIVE_VIP_5 : GlobalErrorCode::kAllowed;
}

void UserInfoHelper::DescribeLevels(engine::TypeInfo<UserInfoHelper>& type) {
  STATICS(CanLevelBattle, CanSweep, IsInstanceSetUnlock, CanBuyGold, CanBuyStamina, CanReceiveStamina,
          CanReceiveVip2Gift, CanReceiveVip5Gift);
}

}  // namespace Tolvane::Mirel::Data::Entity
