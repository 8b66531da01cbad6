#include "battle/levels/runtime/BattleQuestManager.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/MonsterBornInfo.h"
#include "battle/levels/runtime/NPCTool.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/MonsterVO.h"
#include "config/ManagerCsv.h"
#include "core/GMath.h"
#include "core/GuideEvents.h"
#include "core/StringUtil.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"

namespace Tolvane::Mirel::Level {
namespace {

using Framework::Event::EventEngine;
using Judge = BattleQuestManager;
using enum Judge::QuestTriggerType;

bool AllKilled(const Judge::MonsterList& list) { return std::ranges::all_of(list, &Judge::MonsterStats::killed); }
bool AnyKilled(const Judge::MonsterList& list) { return std::ranges::any_of(list, &Judge::MonsterStats::killed); }

// Between two fights it rests. After the last one it may be all that can still decide.
bool IsTimeRunning() { return BattleFieldManager::isInBattle() || BattleFieldManager::GetInstance().IsClear(); }

bool HasName(const unit::MonsterEntity& monster, const std::string& name) { return monster.bornInfo.givenName == name; }

// Of the last NPC that has the name of the first protected monster.
std::optional<float> VipHpRate(const Judge::MonsterList* protectedOnes) {
  std::optional<float> rate;
  if (!protectedOnes || protectedOnes->empty()) return rate;
  for (const NPCTool::NPCStatus& npc : NPCTool::GetInstance().npc_status) {
    const auto monster = npc.Unit();
    if (monster && HasName(*monster, protectedOnes->front().name)) rate = monster->GetHPRate();
  }
  return rate;
}

}  // namespace

Judge& Judge::GetInstance() { return engine::Services::Get<Judge>(); }

void Judge::PatchDamage(int64_t target, int64_t sweep) {
  targetDmg_ = target;
  sweepDmg_ = sweep;
}

// Judging

void Judge::CheckAllTriggers() {
  for (size_t i = 0; i < triggers_.size(); ++i) triggerCheck_[i] = CheckTrigger(triggers_[i]);
  if (const int lost = CheckExpressionValue(loseJudgementTriggerIndex_, triggerCheck_); lost >= 0)
    return OnLoseObjective(lost);

  // Whoever has not come by the end of the last fight never will.
  if (BattleFieldManager::GetInstance().IsClear()) {
    for (size_t i = 0; i < triggers_.size(); ++i) triggerCheck_[i] = triggerCheck_[i] || triggers_[i].Type == EnemyKill;
  }
  if (const int won = CheckExpressionValue(winJudgementTriggerIndex_, triggerCheck_); won >= 0)
    OnWinObjective(won);
  else if (IsOutOfReach())
    OnLoseObjective(kNoRow);
}

// After the last fight nobody is left to strike, and only time can still bring a win. A tutorial ends by its lesson.
bool Judge::IsOutOfReach() const {
  if (!hasTriggerList_ || !isTimeCounted_ || !BattleFieldManager::GetInstance().IsClear()) return false;
  std::vector<bool> later = triggerCheck_;
  for (size_t i = 0; i < triggers_.size(); ++i)
    later[i] = later[i] || triggers_[i].Type == TimeLimit || triggers_[i].Type == EnemyKill;
  return CheckExpressionValue(winJudgementTriggerIndex_, later) == kNoRow;
}

bool Judge::CheckTrigger(QuestTrigger& t) const {
  switch (t.Type) {
    case TimeLimit:
      if (!isTimeCounted_) return false;
      if (IsTimeRunning()) t.TimerElapsed += engine::Time::Delta();
      return t.TimerElapsed > t.Timer;
    case EnemyKill:
      return t.EnemyKillIsAll ? AllKilled(t.EnemyKillList) : AnyKilled(t.EnemyKillList);
    case Protection:  // holds when the protection has failed
      return t.ProtectiontIsAll ? AnyKilled(t.ProtectionList) : AllKilled(t.ProtectionList);
    case HeroDamageStats: {
      const bool mustReach = t.DamageStatOption == DamageStatusOptions::BiggerOrEqualThanTargetDamage ||
                             t.DamageStatOption == DamageStatusOptions::BiggerOrEqualThanBonusDamage;
      return (t.DamageStatsCurrent >= t.DamageStatsThreshold) == mustReach;
    }
    case HeroPerish:
      return t.HeroKilled;
    case AllZoneClear:
      return std::ranges::all_of(t.ZoneStates, [](const auto& zone) { return zone.second; });
    default:
      return false;
  }
}

int Judge::CheckExpressionValue(const JudgementTable& objectiveIdxArray, const std::vector<bool>& check) const {
  const auto counts = [&](int cell) { return cell != kEmptyCell && triggers_[cell].Type != Undefined; };
  const auto fails = [&](int cell) { return counts(cell) && !check[cell]; };
  for (int row = 0; row < kTableSize; ++row) {
    const auto& cells = objectiveIdxArray[row];
    if (std::ranges::any_of(cells, counts) && std::ranges::none_of(cells, fails)) return row;
  }
  return kNoRow;
}

void Judge::OnLoseObjective(int which) {
  WinLoseJudgementStatus = kLost;
  UtilLog::LogWarning("[关卡条件]{}号失败条件成立，关卡失败！", which);
  EventEngine::FireEvent(Event::QuestFailedEvent(which));
  EventEngine::FireEvent_UIGuide(Guide::Event::CombatFinishEvent());
}

void Judge::OnWinObjective(int which) {
  WinLoseJudgementStatus = kWon;
  UtilLog::Log("[关卡条件]{}号胜利条件成立，关卡胜利！", which);
  EventEngine::FireEvent(Event::QuestAccomplishedEvent());
  EventEngine::FireEvent_UIGuide(Guide::Event::CombatWinEvent());
  EventEngine::FireEvent_UIGuide(Guide::Event::CombatFinishEvent());
}

// Statistics

void Judge::TriggerStats_OnZoneFinish(const ZoneState& zs) {
  for (QuestTrigger& t : triggers_) {
    if (t.Type == AllZoneClear) t.ZoneStates.Set(ZoneKey(zs.GetAreaIdx(), zs.GetZoneIdx()), true);
  }
}

void Judge::TriggerStats_OnMonsterPerished(const MonsterBornInfo& bInfo) {
  for (QuestTrigger& t : triggers_) {
    for (MonsterStats& monster : t.EnemyKillList) monster.killed |= monster.name == bInfo.givenName;
    for (MonsterStats& monster : t.ProtectionList) monster.killed |= monster.name == bInfo.givenName;
  }
}

void Judge::TriggerStats_OnHeroKilled() {
  for (QuestTrigger& t : triggers_) t.HeroKilled |= t.Type == HeroPerish;
}

void Judge::TriggerStats_OnDamagae(bool isHeroDamage, int damage) {
  for (QuestTrigger& t : triggers_) {
    if (t.Type == HeroDamageStats && t.DamageStatsIsHeroDamageDealt == isHeroDamage)
      t.DamageStatsCurrent = GMath::Sum(t.DamageStatsCurrent, damage);
  }
}

// The settlement

// Nothing advances `questTimeElapsed`, so every win has three stars unless the quest is to protect.
int Judge::AnalyzeQuestAchievedStar() const {
  constexpr float kGraceSeconds = 30, kThreeStarShare = 0.6f, kTwoStarShare = 0.8f;
  if (questType == Config::QuestType::Protect) return 2;
  const float used = questTimeElapsed - kGraceSeconds;
  const float allowed = static_cast<float>(questTime) - kGraceSeconds;
  if (used > allowed) return 0;
  if (used <= kThreeStarShare * allowed) return 3;
  return used <= kTwoStarShare * allowed ? 2 : 1;
}

bool Judge::IsCombaseLoseByHeroKilled(const Event::QuestFailedEvent& e) const {
  if (e.GetReason() < 0 || e.GetReason() >= kTableSize) return false;
  return std::ranges::any_of(loseJudgementTriggerIndex_[e.GetReason()],
                             [&](int cell) { return cell != kEmptyCell && triggers_[cell].Type == HeroPerish; });
}

OrderedMap<std::string, int> Judge::GetAliveNPC() const {
  OrderedMap<std::string, int> alive;
  const auto last = std::ranges::find(triggers_.rbegin(), triggers_.rend(), Protection, &QuestTrigger::Type);
  if (last == triggers_.rend()) return alive;
  for (const MonsterStats& entry : last->ProtectionList) {
    if (entry.killed) continue;
    for (const auto& monster : EntityPool::GetInstance().GetAllMonsterEntity()) {
      if (HasName(*monster, entry.name) && monster->monsterVO) ++alive[std::to_string(monster->monsterVO->ID)];
    }
  }
  return alive;
}

bool Judge::JudgeIfSwipeUnlocked(bool isWin) const {
  if (!isWin || !IsBonusReached()) return false;
  const Playmode::IPlayMode* mode = Playmode::PlayModeMngr::CurrentMode();
  auto* level = mode ? CurrentUser().GetProgress().GetLevelByID(mode->GetInstanceID()) : nullptr;
  if (level && !level->CanSweep()) level->SetCanSweep(true);
  return true;
}

bool Judge::IsBonusReached() const {
  std::optional<float> achieved;
  switch (levelBonusType_) {
    case LevelBonusType::Time:
      achieved = static_cast<float>(GetQuestRemainningTime());
      break;
    case LevelBonusType::HPLeft:
      if (HeroEntity::instance) achieved = HeroEntity::instance->GetHPRate();
      break;
    case LevelBonusType::VIPHpLeft:
      achieved = VipHpRate(GetProtectionListForUI());
      break;
    case LevelBonusType::DamageCount:
      if (const QuestTrigger* damage = FirstOf(HeroDamageStats))
        achieved = static_cast<float>(damage->DamageStatsCurrent);
      break;
    default:
      break;
  }
  return achieved && *achieved >= levelBonusParam_;
}

// For the HUD

const Judge::QuestTrigger* Judge::FirstOf(QuestTriggerType type) const {
  const auto found = std::ranges::find(triggers_, type, &QuestTrigger::Type);
  return found == triggers_.end() ? nullptr : &*found;
}

int Judge::GetQuestRemainningTime() const {
  const QuestTrigger* limit = FirstOf(TimeLimit);
  return limit ? engine::Truncate(limit->Timer - limit->TimerElapsed) : -1;
}

int Judge::GetQuestElapsedTime() const {
  const QuestTrigger* limit = FirstOf(TimeLimit);
  return limit ? engine::Truncate(limit->TimerElapsed) : -1;
}

int Judge::GetQuestTotalTime() const {
  if (!hasTriggerList_) UtilLog::LogError("如果是跳过战斗 这里可以忽略 正常战斗不应该出现");
  const QuestTrigger* limit = FirstOf(TimeLimit);
  return limit ? engine::Truncate(limit->Timer) : -1;
}

const Judge::MonsterList* Judge::GetMonsterKillListForUI() const {
  const QuestTrigger* kill = FirstOf(EnemyKill);
  return kill ? &kill->EnemyKillList : nullptr;
}

const Judge::MonsterList* Judge::GetProtectionListForUI() const {
  const QuestTrigger* protection = FirstOf(Protection);
  return protection ? &protection->ProtectionList : nullptr;
}

std::optional<Judge::DamageStatus> Judge::GetDamageStatusForUI() const {
  const QuestTrigger* damage = FirstOf(HeroDamageStats);
  if (!damage) return std::nullopt;
  return DamageStatus{GMath::Sum(0, targetDmg_), damage->DamageStatsCurrent, std::max(GMath::Sum(0, sweepDmg_), 1)};
}

std::string Judge::GetSweepUnlockMessage(LevelBonusType bonusType, float bonusParam) {
  struct Message {
    LevelBonusType type;
    int64_t textId;
    float factor;  // shares are shown as percents
  };
  constexpr Message kMessages[] = {{LevelBonusType::Time, 10089, 1},
                                   {LevelBonusType::HPLeft, 10090, 100},
                                   {LevelBonusType::VIPHpLeft, 10091, 100},
                                   {LevelBonusType::DamageCount, 10092, 1}};
  if (bonusType == LevelBonusType::None) return GameTables().GetNameStatic("该关卡不可扫荡");
  const auto message = std::ranges::find(kMessages, bonusType, &Message::type);
  if (message == std::end(kMessages)) return "";
  const int shown = engine::Truncate(bonusParam * message->factor);
  return Tolvane::StringUtil::Fill(GameTables().GetName(message->textId), {std::to_string(shown)});
}

Judge::QuestEntityType Judge::GetEnityLogicType(Ref<Entity> e) const {
  const auto monster = e.As<unit::MonsterEntity>();
  if (!monster || !NPCTool::GetInstance().isNPC(*monster)) return QuestEntityType::NON_NPC;
  const MonsterList* list = GetProtectionListForUI();
  const auto isIt = [&](const MonsterStats& entry) { return HasName(*monster, entry.name); };
  return list && std::ranges::any_of(*list, isIt) ? QuestEntityType::NPC_FOR_PROTECTION : QuestEntityType::NPC_NORMAL;
}

}  // namespace Tolvane::Mirel::Level
