#include "battle/levels/runtime/WaveTriggerManager.h"

#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/ISavedLevel.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/levels/runtime/TriggerText.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/MonsterVO.h"
#include "core/UtilLog.h"

namespace Tolvane::Mirel::Level {
namespace {

using namespace TriggerText;
using enum WaveTriggerType;
using Model::MonsterInfo;
using TriggerList = WaveTriggerManager::TriggerList;
using unit::MonsterEntity;
namespace Text = engine::Text;

constexpr std::array kWaveTypeNames{"Undefined", "WaveClear", "EnemyKill", "TimeLimit", "KillCount", "WaveHP"};
constexpr std::array kStatusNames{"NotSpawn", "InBattle", "Cleared"};

float HpOf(MonsterEntity& monster) {
  const PropertiesVO* property = monster.GetProperty();
  return property ? property->HP : 0;
}

// Reading

// The watched monsters are the named survivors of earlier waves and the wave's own placements.
void WatchHp(WaveTrigger& trigger, const std::vector<MonsterInfo>& placements) {
  for (const auto& enemy : EntityPool::GetInstance().GetAllEnemies()) {
    if (HpOf(*enemy) <= 0 || Text::Length16(enemy->bornInfo.givenName) <= 1) continue;
    trigger.WaveHPList.push_back({.Name = enemy->bornInfo.givenName, .Spawned = true, .entity = enemy});
    trigger.WaveHpRefValue += HpOf(*enemy);
  }
  for (const MonsterInfo& placement : placements) {
    const auto record = BattleDataStore::GetInstance().GetMonsterByID(placement.statID, false);
    const float baseHp = record ? record->property.BHP.GetValue() : 0;
    trigger.WaveHPList.push_back({.Name = placement.name, .statId = placement.statID, .baseHp = baseHp});
    trigger.WaveHpRefValue += baseHp;
  }
}

template <class T>
bool Assign(T& field, std::optional<T> value) {
  if (value) field = *value;
  return value.has_value();
}

bool ReadParameter(WaveTrigger& trigger, const std::string& param) {
  switch (trigger.Type) {
    case EnemyKill:
      for (std::string& name : Text::Split(param, ",")) trigger.EnemyKillList.push_back({.Name = std::move(name)});
      return true;
    case TimeLimit: {
      const size_t comma = param.find(',');
      if (comma != param.npos) Assign(trigger.CountDownTimeMode, Text::ToInt(param.substr(comma + 1)));
      return Assign(trigger.CountDownTime, Text::ToFloat(param.substr(0, comma)));
    }
    case KillCount:
      return Assign(trigger.KillCountTheshold, Text::ToInt(param));
    case WaveHP:
      return Assign(trigger.WaveHPTheshold, Text::ToFloat(param));
    default:
      return true;
  }
}

// Checking

struct Scratch {
  MonsterList enemies;  // kept for its capacity: a trigger may search in every step
};

// Of several live enemies of that name, the one registered first.
Ref<MonsterEntity> FindEnemy(const std::string& name) {
  Ref<MonsterEntity> found;
  for (const auto& enemy : EntityPool::GetInstance().GetAllEnemies(engine::Services::Get<Scratch>().enemies)) {
    if (enemy->bornInfo.givenName == name) found = enemy;
  }
  return found;
}

float RemainingHp(WaveTriggerMonsterStats& watched) {
  if (!watched.Spawned) {
    watched.entity = FindEnemy(watched.Name);
    watched.Spawned = static_cast<bool>(watched.entity);
  }
  if (!watched.Spawned) return watched.baseHp;
  return watched.entity ? std::max(HpOf(*watched.entity), 0.0f) : 0;
}

bool IsHpLow(WaveTrigger& trigger) {
  float remaining = 0;
  for (WaveTriggerMonsterStats& watched : trigger.WaveHPList) remaining += RemainingHp(watched);
  return trigger.WaveHpRefValue > 0 && remaining / trigger.WaveHpRefValue <= trigger.WaveHPTheshold;
}

bool Holds(WaveTrigger& trigger) {
  switch (trigger.Type) {
    case WaveClear:
      return MonsterManager::GetInstance().IsWaveClear();
    case EnemyKill:
      return std::ranges::all_of(trigger.EnemyKillList, &WaveTriggerMonsterStats::Killed);
    case TimeLimit:
      if (BattleFieldManager::isInBattle()) trigger.CountDownTimeElapsed += engine::Time::Delta();
      return trigger.CountDownTimeElapsed >= trigger.CountDownTime;
    case KillCount:
      return trigger.KillCountCurrent >= trigger.KillCountTheshold;
    case WaveHP:  // a monster that was never found on the field counts as whole
      return IsHpLow(trigger) || MonsterManager::GetInstance().IsWaveClear();
    default:
      return false;
  }
}

void CountKill(TriggerList& triggers, const std::string& name) {
  for (WaveTrigger& trigger : triggers) {
    if (trigger.Type == KillCount) ++trigger.KillCountCurrent;
    for (WaveTriggerMonsterStats& watched : trigger.EnemyKillList) watched.Killed |= watched.Name == name;
  }
}

// The saved state

Json Save(const TriggerList& triggers) {
  Json saved = Json::array();
  for (const WaveTrigger& trigger : triggers) {
    Json status = Json::array();
    for (const auto& watched : trigger.EnemyKillList) status.push_back(KillMark{watched.Name, watched.Killed}.Text());
    if (trigger.Type == TimeLimit) status.push_back(trigger.CountDownTimeElapsed);
    if (trigger.Type == KillCount) status.push_back(trigger.KillCountCurrent);
    saved.push_back({{"type", kWaveTypeNames[static_cast<int>(trigger.Type)]}, {"status", std::move(status)}});
  }
  return saved;
}

void Restore(WaveTrigger& trigger, const Json& saved) {
  const Json& status = Member(saved, "status");
  if (ToEnum<WaveTriggerType>(kWaveTypeNames, TextOf(Member(saved, "type"))) != trigger.Type || !status.is_array())
    return;
  if (trigger.Type == TimeLimit) trigger.CountDownTimeElapsed = FloatOf(Element(status, 0));
  if (trigger.Type == KillCount) trigger.KillCountCurrent = engine::Truncate(NumberOf(Element(status, 0)));
  if (trigger.Type != EnemyKill) return;
  trigger.EnemyKillList.clear();
  for (const KillMark& mark : ReadKillMarks(status)) trigger.EnemyKillList.push_back({mark.name, mark.killed});
}

void Restore(TriggerList& triggers, const Json& saved) {
  for (size_t i = 0; i < triggers.size(); ++i) Restore(triggers[i], Element(saved, i));
}

// The saved state names those who are alive or still to come.
void CountOutTheDead(TriggerList& triggers, const ISavedLevel& saved) {
  const auto isAmong = [](const ISavedLevel::Monsters& monsters, const std::string& name) {
    return std::ranges::any_of(monsters, [&](const SavedMonster& monster) { return monster.info.name == name; });
  };
  for (WaveTrigger& trigger : triggers) {
    for (WaveTriggerMonsterStats& watched : trigger.WaveHPList) {
      if (!isAmong(saved.MonsterInCurrentWave(), watched.Name) && !isAmong(saved.MonsterNotSpawned(), watched.Name))
        watched.baseHp = 0;
    }
  }
}

}  // namespace

void WaveTriggerMonsterStats::Describe(engine::TypeInfo<WaveTriggerMonsterStats>& type) { FIELDS(Name); }

void WaveTrigger::Describe(engine::TypeInfo<WaveTrigger>& type) {
  FIELDS(Type, EnemyKillList, CountDownTime, CountDownTimeMode, KillCountTheshold, WaveHPTheshold);
}

WaveTriggerManager& WaveTriggerManager::GetInstance() { return engine::Services::Get<WaveTriggerManager>(); }

void WaveTriggerManager::StartWaveTrigger(const Model::Wave& waveInfo, int CurrentAreaIdx, int CurrentZoneIdx,
                                          int CurrentWaveIdx) {
  static const std::vector<Model::WaveTriggerModel> kNone;
  Triggers = GenerateTriggersFromWaveInfo(waveInfo.NextWaveTriggers.value_or(kNone), waveInfo.monsters, false);
  SubWaveTriggers.clear();
  for (const Model::SubWave& subWave : waveInfo.SubWaves) {  // it waits for the hit points of the wave, not its own
    const std::vector<MonsterInfo>& watched = waveInfo.monsters.empty() ? subWave.monsters : waveInfo.monsters;
    SubWaveTriggers.push_back(GenerateTriggersFromWaveInfo(subWave.EntryTriggers, watched, false));
  }
  SubWaveStatuses.assign(SubWaveTriggers.size(), SubWaveStatus::NotSpawn);

  const ISavedLevel* saved = ISavedLevel::Current();
  if (!saved || !saved->IsInterruptedAt(CurrentAreaIdx, CurrentZoneIdx, CurrentWaveIdx)) return;
  const Json& questInfo = saved->SavedQuestInfo();
  RestoreWaveTriggers(Member(questInfo, "CurrentWaveTriggerStatus"), Member(questInfo, "SubWaveStatus"));
  CountOutTheDead(Triggers, *saved);
  for (TriggerList& triggers : SubWaveTriggers) CountOutTheDead(triggers, *saved);
}

TriggerList WaveTriggerManager::GenerateTriggersFromWaveInfo(const std::vector<Model::WaveTriggerModel>& models,
                                                             const std::vector<MonsterInfo>& placements,
                                                             bool inEditor) {
  const TriggerList fallback = inEditor ? TriggerList() : TriggerList{{.Type = WaveClear}};
  if (models.empty() || placements.empty()) {
    UtilLog::LogWarning("[关卡刷怪]触发器列表为空！");
    return fallback;
  }
  TriggerList triggers;
  for (const Model::WaveTriggerModel& model : models) {
    const std::optional<WaveTriggerType> type = ToEnum<WaveTriggerType>(kWaveTypeNames, model.type);
    WaveTrigger trigger{.Type = type.value_or(Undefined)};
    if (!type || !ReadParameter(trigger, model.param)) {
      UtilLog::LogError("The wave trigger \"{}\" with \"{}\" cannot be read and is dropped", model.type, model.param);
      continue;
    }
    if (trigger.Type == WaveHP && !inEditor) WatchHp(trigger, placements);
    if (trigger.Type != Undefined) triggers.push_back(std::move(trigger));
  }
  return triggers.empty() ? fallback : triggers;
}

void WaveTriggerManager::UpdateTrigger(WaveTrigger& trigger) { trigger.Check = Holds(trigger); }

int WaveTriggerManager::CheckTriggers() {
  int last = -1;
  for (int i = 0; i < std::ssize(Triggers); ++i) {
    UpdateTrigger(Triggers[i]);
    if (Triggers[i].Check) last = i;
  }
  return last;
}

int WaveTriggerManager::CheckSubWaveTriggers(int subWaveIdx) {
  if (subWaveIdx < 0 || subWaveIdx >= std::ssize(SubWaveTriggers)) return -1;
  TriggerList& triggers = SubWaveTriggers[subWaveIdx];
  for (int i = 0; i < std::ssize(triggers); ++i) {
    UpdateTrigger(triggers[i]);
    if (triggers[i].Check) return i;
  }
  return -1;
}

bool WaveTriggerManager::IsSubWaveWaiting(int subWaveIdx) const {
  return subWaveIdx >= 0 && subWaveIdx < std::ssize(SubWaveStatuses) &&
         SubWaveStatuses[subWaveIdx] == SubWaveStatus::NotSpawn;
}

bool WaveTriggerManager::AwaitsTime() const {
  const auto isTimed = [](const TriggerList& triggers) {
    return std::ranges::count(triggers, TimeLimit, &WaveTrigger::Type) > 0;
  };
  for (int i = 0; i < std::ssize(SubWaveTriggers); ++i) {
    if (IsSubWaveWaiting(i) && isTimed(SubWaveTriggers[i])) return true;
  }
  return isTimed(Triggers);
}

void WaveTriggerManager::OnMonsterKilled(const MonsterBornInfo& bornInfo) {
  CountKill(Triggers, bornInfo.givenName);
  for (int i = 0; i < std::ssize(SubWaveTriggers); ++i) {
    if (IsSubWaveWaiting(i)) CountKill(SubWaveTriggers[i], bornInfo.givenName);
  }
}

float WaveTriggerManager::GetSec2NextWave() const {
  constexpr float kNoLimit = 999;
  const auto timed = std::ranges::find(Triggers, TimeLimit, &WaveTrigger::Type);
  return timed == Triggers.end() ? kNoLimit : timed->CountDownTime - timed->CountDownTimeElapsed;
}

void WaveTriggerManager::SaveWaveTriggers(Json& questInfo) const {
  Json subWaves = Json::array();
  for (int i = 0; i < std::ssize(SubWaveTriggers); ++i) {
    subWaves.push_back({{"status", kStatusNames[static_cast<int>(SubWaveStatuses[i])]},
                        {"triggertatus", IsSubWaveWaiting(i) ? Save(SubWaveTriggers[i]) : Json::array()}});
  }
  questInfo["CurrentWaveTriggerStatus"] = Save(Triggers);
  questInfo["SubWaveStatus"] = std::move(subWaves);
}

void WaveTriggerManager::RestoreWaveTriggers(const Json& jsonWaveTriggerStatus, const Json& jsonSubWaveStatus) {
  Restore(Triggers, jsonWaveTriggerStatus);
  for (int i = 0; i < std::ssize(SubWaveTriggers); ++i) {
    const Json& saved = Element(jsonSubWaveStatus, i);
    Assign(SubWaveStatuses[i], ToEnum<SubWaveStatus>(kStatusNames, TextOf(Member(saved, "status"))));
    if (IsSubWaveWaiting(i)) Restore(SubWaveTriggers[i], Member(saved, "triggertatus"));
  }
}

}  // namespace Tolvane::Mirel::Level
