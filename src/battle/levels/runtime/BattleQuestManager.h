// The judge: decides from the level's quest triggers when a battle is won or lost.
#pragma once

#include <nlohmann/json_fwd.hpp>

#include "battle/levels/model/LevelCfg.h"

namespace Tolvane {
class Entity;
}

namespace Tolvane::Mirel::Level {

struct MonsterBornInfo;
class ZoneState;
namespace Event {
struct QuestFailedEvent;
}
namespace Model {
struct InstanceSettingData;
struct MonsterInfo;
struct QuestInfo;
}  // namespace Model

// A level has a win table and a lose table of three rows each. A row names up to three triggers and holds when all of
// them do. The lose table is asked first.
class BattleQuestManager {
 public:
  using LevelData = Model::InstanceSettingData;

  enum class QuestTriggerType {
    Undefined,
    TimeLimit,
    EnemyKill,
    Protection,
    HeroDamageStats,
    HeroPerish,
    AllZoneClear
  };
  enum class LevelBonusType { None, Time, HPLeft, VIPHpLeft, DamageCount };  // what unlocks sweeping
  enum class LevelObjectiveType {
    KillAll,
    Decapitation,
    Survive,
    DamageCount,
    ProtectVIP,
    ProtectAll,
    ClearAllZones,
    DamageCountInLimitTime,
    ProtectNPCAllTheWay
  };
  enum class DamageStatusOptions {
    BiggerOrEqualThanTargetDamage,
    LessThanTargetDamage,
    BiggerOrEqualThanBonusDamage,
    LessTanBonusDamage
  };
  enum class QuestEntityType { NON_NPC, NPC_NORMAL, NPC_FOR_PROTECTION };

  struct MonsterStats {
    std::string name;  // of its placement
    std::string ui_name;
    bool killed = false;
  };
  using MonsterList = std::vector<MonsterStats>;

  struct QuestTrigger {
    QuestTriggerType Type = QuestTriggerType::Undefined;

    float Timer = 0, TimerElapsed = 0;  // seconds of fighting

    bool EnemyKillIsAll = false;  // all must die; otherwise any one
    MonsterList EnemyKillList;

    bool ProtectiontIsAll = false;  // all must live; otherwise any one
    MonsterList ProtectionList;

    bool DamageStatsIsHeroDamageDealt = false;  // otherwise the damage that the hero takes
    DamageStatusOptions DamageStatOption{};
    int DamageStatsCurrent = 0, DamageStatsThreshold = 0;

    OrderedMap<std::string, bool> ZoneStates;  // "a0z2" is true once that zone is clear
    bool HeroKilled = false;
  };

  struct DamageStatus {
    int DamageStatsThreshold = 0, DamageCurrent = 0, DamageForSwipe = 0;
  };

  static constexpr int kTableSize = 3, kEmptyCell = -1, kNoRow = -1;
  using JudgementTable = std::array<std::array<int, kTableSize>, kTableSize>;
  static constexpr int kUndecided = 0, kWon = 1, kLost = 2;

  static BattleQuestManager& GetInstance();

  // The life of a battle
  void PatchDamage(int64_t targetDmg, int64_t sweepDmg);  // the role's damage targets, before the level is loaded
  void OnLoadIn(const LevelData& eData) { ResetQuestSetting(eData); }
  void OnRestart(const LevelData& eData) { ResetQuestSetting(eData); }
  void ResetQuestSetting(const LevelData& eData);
  void CheckAllTriggers();  // lets one step of time pass; fires the quest event once a row holds

  void TriggerStats_OnZoneFinish(const ZoneState& zs);
  void TriggerStats_OnMonsterPerished(const MonsterBornInfo& bInfo);
  void TriggerStats_OnHeroKilled();
  void TriggerStats_OnDamagae(bool isHeroDamage, int damage);  // true: dealt by the hero's side

  // The settlement
  int AnalyzeQuestAchievedStar() const;
  bool IsCombaseLoseByHeroKilled(const Event::QuestFailedEvent& e) const;
  OrderedMap<std::string, int> GetAliveNPC() const;  // protected units by monster id
  // Returns whether this ending unlocks sweeping, and marks the player's level record if it does.
  bool JudgeIfSwipeUnlocked(bool isWin) const;

  // For the HUD. Each shows the first trigger of its type: without one, times are -1 and the others null.
  LevelObjectiveType levelObjectiveType() const { return levelObjectiveType_; }
  LevelBonusType levelBonusType() const { return levelBonusType_; }
  const std::vector<QuestTrigger>& Triggers() const { return triggers_; }
  const std::vector<bool>& TriggerStatus() const { return triggerCheck_; }
  int GetQuestRemainningTime() const;
  int GetQuestElapsedTime() const;
  int GetQuestTotalTime() const;
  const MonsterList* GetMonsterKillListForUI() const;
  const MonsterList* GetProtectionListForUI() const;
  std::optional<DamageStatus> GetDamageStatusForUI() const;
  std::string GetBonusUnlockMessage() const { return GetSweepUnlockMessage(levelBonusType_, levelBonusParam_); }
  static std::string GetSweepUnlockMessage(LevelBonusType bonusType, float bonusParam);
  QuestEntityType GetEnityLogicType(Ref<Entity> e) const;
  static std::string GetMonsterUIName(int64_t id);
  // One text such as "3-HeroPerish-True" for each cell of a row of the win or lose table; "" for an empty cell.
  std::array<std::string, kTableSize> GetJudgementDetails(bool WinLose, int which) const;

  // Reading a level, also for the editor. An unreadable trigger is logged and becomes Undefined.
  std::vector<QuestTrigger> GenerateTriggersFromLevelData(const LevelData& eData, bool DataUseforEditor);
  static MonsterList GenerateMonsterStatusList(const LevelData& eData, const std::vector<std::string>& data);
  static const Model::MonsterInfo* GetMonsterInfoFromName(const LevelData& data, std::string_view key);

  // The expedition's saved state
  bool IsLostForGood() const;  // a battle that went on from here would be lost again at once
  void SaveTriggerStatusToJSON(nlohmann::ordered_json& questInfo) const;
  void RestoreTriggerStatusFromJSON(const nlohmann::ordered_json& tiggersData, const LevelData& eData);

  int WinLoseJudgementStatus = kUndecided;
  std::vector<int> zoneTotalNumInArea, zoneDefeatedNumInArea;

  // The quest of a level file without a trigger list. It yields no verdict; only the star rating reads it.
  int questTotalAreaNum = 1;
  Config::QuestType questType{};
  Config::QuestCode questWinCode{};
  int questOptID = 0;
  std::string questOptName;
  int questTime = 0;
  float questTimeElapsed = 0;

 private:
  static constexpr JudgementTable kEmptyTable{{{-1, -1, -1}, {-1, -1, -1}, {-1, -1, -1}}};

  static std::string ZoneKey(int areaIdx, int zoneIdx);
  void ReadLegacyQuest(const LevelData& eData);
  std::optional<QuestTrigger> ReadTrigger(QuestTriggerType type, const std::vector<std::string>& param,
                                          const LevelData& eData, bool forEditor) const;
  std::optional<int> DamageThreshold(DamageStatusOptions option, const std::string& written, bool forEditor) const;
  JudgementTable ReadTable(const std::vector<int>& cells, const char* name) const;
  // Time to survive goes on; a limit to beat starts afresh.
  bool IsTimeKept() const { return levelObjectiveType_ == LevelObjectiveType::Survive; }
  void RestoreTrigger(QuestTrigger& trigger, const nlohmann::ordered_json& status, const LevelData& eData) const;

  bool CheckTrigger(QuestTrigger& t) const;
  // Returns the first row that holds, or kNoRow.
  int CheckExpressionValue(const JudgementTable& objectiveIdxArray, const std::vector<bool>& check) const;
  bool IsOutOfReach() const;
  void OnLoseObjective(int which);
  void OnWinObjective(int which);
  bool IsBonusReached() const;
  const QuestTrigger* FirstOf(QuestTriggerType type) const;

  bool hasTriggerList_ = false;
  bool isTimeCounted_ = true;
  std::vector<QuestTrigger> triggers_;
  std::vector<bool> triggerCheck_;
  JudgementTable winJudgementTriggerIndex_ = kEmptyTable, loseJudgementTriggerIndex_ = kEmptyTable;
  LevelBonusType levelBonusType_{};
  float levelBonusParam_ = 0;
  LevelObjectiveType levelObjectiveType_{};
  int64_t targetDmg_ = 0, sweepDmg_ = 0;
};

}  // namespace Tolvane::Mirel::Level
