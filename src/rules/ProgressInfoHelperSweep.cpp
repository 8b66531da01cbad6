// The day's battles, and sweeping.
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceMobList.h"
#include "config/TypeCsvInstanceSet.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ActionResult.h"
#include "model/progress/LevelRecords.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "rules/ProgressInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {

using enum Playmode::ActionResult;

namespace {

ObservableSingleLevel* Record(int64_t level) { return UserInfo::GetInstance().GetProgress().GetLevelByID(level); }

bool HasSweepReward(int64_t level) {
  const TypeCsvInstanceMobList* row = ManagerCsv::GetInstance().GetInstanceMobList(level);
  return row && row->instBonusType != 0;
}

}  // namespace

int ProgressInfoHelper::BattlesToday(int64_t level) {
  const TypeCsvInstance* row = ManagerCsv::GetInstance().GetInstance(level);
  if (row && LevelTypes::IsDaily(row->instance_type)) {
    const auto* chapter = UserInfo::GetInstance().GetProgress().GetProgressByChapterID(row->instance_set_attached);
    return chapter ? chapter->Count() : 0;
  }
  const ObservableSingleLevel* record = Record(level);
  return record ? record->BattleCount() : 0;
}

ProgressInfoHelper::ActionResult ProgressInfoHelper::IsAllow2Fight(int64_t level) {
  const TypeCsvInstance* row = ManagerCsv::GetInstance().GetInstance(level);
  if (!row) return battleCountFail;
  const int limit = row->instance_enter_limit;
  if (limit <= 0 || row->instance_type == GlobalConstant::INSTANCE_TYPE_ACTIVITY_ACCELERATE)
    return succButNeedMoreCheck;
  const ObservableSingleLevel* record = Record(level);
  if (!record) return battleCountFail;
  if (record->BattleCount() < limit) return succButNeedMoreCheck;
  UtilLog::Log("instProgress.BattleCount={}", record->BattleCount());
  UtilLog::Log("instTableData.instance_enter_limit={}", limit);
  return battleCountFail;
}

ProgressInfoHelper::SweepState ProgressInfoHelper::SetSweepState(int64_t level, int count, bool isIgnoreStamina) {
  const TypeCsvInstance* row = ManagerCsv::GetInstance().GetInstance(level);
  if (!row) return {IsAllow2Fight(level), 0, 0};
  const bool isDaily = LevelTypes::IsDaily(row->instance_type);
  const TypeCsvInstanceSet* chapter = ManagerCsv::GetInstance().GetInstanceSet(row->instance_set_attached);
  const int limit = !isDaily ? std::max(row->instance_enter_limit, 0) : chapter ? chapter->instance_set_enter_limit : 0;

  if (ActionResult fight = IsAllow2Fight(level); fight != succButNeedMoreCheck) return {fight, 0, limit};
  const ObservableSingleLevel* record = Record(level);
  if (record && !record->CanSweep()) return {notSweepLevel, 0, limit};
  if (record && !record->IsClear()) return {notCleraInstance, 0, limit};
  if (!HasSweepReward(level)) return {notSweepLevel, 0, limit};

  int remaining = 10;  // at once
  if (record && row->instance_enter_limit >= 1) {
    remaining = GMath::Difference(limit, BattlesToday(level));
    if (remaining <= 0) return {enterLimitEqualZero, remaining, limit};
    if (remaining < count) return {enterLimitCountNotEnough, remaining, limit};
  }
  const int cost = GMath::Sum(row->instance_stamina_victory, row->instance_stamina_enter);
  if (isIgnoreStamina || cost < 1) return {succ, remaining, limit};
  remaining = std::min(remaining, UserInfo::GetInstance().GetPlayer().Stamina() / cost);
  return {remaining <= 0 || remaining < count ? staminaCondFail : succ, remaining, limit};
}

ProgressInfoHelper::ActionResult ProgressInfoHelper::IsAllowShowSweepGameOnce(int64_t level) {
  const ObservableSingleLevel* record = Record(level);
  if (!HasSweepReward(level) || !record || !record->CanSweep()) return notSweepLevel;
  return record->IsClear() ? succ : notCleraInstance;
}

ProgressInfoHelper::ActionResult ProgressInfoHelper::IsAllowShowSweepGameMultiTime(int64_t level) {
  if (ActionResult once = IsAllowShowSweepGameOnce(level); once != succ) return once;
  return SetSweepState(level, -1, false).count < 2 ? notSweepLevel : succ;
}

ProgressInfoHelper::ActionResult ProgressInfoHelper::IsAble2SweepGameOnce(int64_t level) {
  return SetSweepState(level, 1, false).result;
}

ProgressInfoHelper::ActionResult ProgressInfoHelper::IsAble2SweepGameMultiTime(int64_t level) {
  return SetSweepState(level, SetSweepState(level, -1, false).count, false).result;
}

std::string ProgressInfoHelper::GetTipsText(ActionResult result) {
  static const std::map<ActionResult, const char*> keys = {
      {succ, "Succeed"},
      {succButNeedMoreCheck, "UnKnownError"},
      {playmodeStateCondFail, "PlayModeStateError"},
      {notSweepLevel, "NotMop"},
      {notCleraInstance, "NotMopCondition"},
      {staminaCondFail, "NoVit"},
      {battleCountFail, "NoCount"},
      {EliteResetCountFail, "NotMopCondition"},
      {notSatisfyCondition, "NotMopCondition"},
      {starCondFail, "UnKnownError"},
      {svSelectCondFail, "UnKnownError"},
      {wpSelectCondFail, "UnKnownError"},
      {undefinedException, "UnKnownError"},
      {ApAccelerateSNoTickets, "NoTickets"},
  };
  auto key = keys.find(result);
  return key == keys.end() ? "" : ManagerCsv::GetInstance().GetNameStatic(key->second);
}

void ProgressInfoHelper::DescribeSweep(engine::TypeInfo<ProgressInfoHelper>& type) {
  STATICS(IsAllow2Fight, GetTipsText, IsAllowShowSweepGameOnce, IsAllowShowSweepGameMultiTime, IsAble2SweepGameOnce,
          IsAble2SweepGameMultiTime);
}

}  // namespace Tolvane::Mirel::Data::Entity
