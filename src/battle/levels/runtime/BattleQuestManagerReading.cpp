// How the judge reads a level file, and writes and reads its part of a saved state.
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/ISavedLevel.h"
#include "battle/levels/runtime/TriggerText.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvMob.h"
#include "config/TypeCsvMobHandbook.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "model/GameState.h"

namespace Tolvane::Mirel::Level {
namespace {

using namespace TriggerText;
using Config::QuestCode;
using Judge = BattleQuestManager;
using enum Judge::QuestTriggerType;
namespace Text = engine::Text;

constexpr std::array kTypeNames{"Undefined",       "TimeLimit",  "EnemyKill",   "Protection",
                                "HeroDamageStats", "HeroPerish", "AllZoneClear"};

const char* NameOf(Judge::QuestTriggerType type) { return kTypeNames[static_cast<int>(type)]; }

template <class Visitor>
void ForEachZone(const Judge::LevelData& level, Visitor visit) {
  const std::vector<Model::Area>& areas = level.EnemyLayer.areas;
  for (int area = 0; area < std::ssize(areas); ++area) {
    for (int zone = 0; zone < std::ssize(areas[area].zones); ++zone) visit(area, zone);
  }
}

// The list of an EnemyKill or Protection trigger.
template <class Trigger>
auto& ListOf(Trigger& trigger) {
  return trigger.Type == EnemyKill ? trigger.EnemyKillList : trigger.ProtectionList;
}

}  // namespace

std::string Judge::ZoneKey(int areaIdx, int zoneIdx) { return fmt::format("a{}z{}", areaIdx, zoneIdx); }

// The level file

void Judge::ResetQuestSetting(const LevelData& eData) {
  BattleQuestManager fresh;
  fresh.PatchDamage(targetDmg_, sweepDmg_);
  *this = std::move(fresh);

  const Model::QuestInfo& quest = eData.QuestInfo;
  hasTriggerList_ = quest.Triggers.has_value();
  isTimeCounted_ = !(eData.MapInfo && eData.MapInfo->isForceGuideMap);
  if (hasTriggerList_) {
    triggers_ = GenerateTriggersFromLevelData(eData, false);
    triggerCheck_.resize(triggers_.size());
    winJudgementTriggerIndex_ = ReadTable(quest.WinJudgement, "win");
    loseJudgementTriggerIndex_ = ReadTable(quest.LoseJudgement, "lose");
  } else {
    UtilLog::LogError("The level has no quest triggers: it can be neither won nor lost");
    ReadLegacyQuest(eData);
  }

  for (const Model::Area& area : eData.EnemyLayer.areas)
    zoneTotalNumInArea.push_back(static_cast<int>(area.zones.size()));
  zoneDefeatedNumInArea.resize(zoneTotalNumInArea.size());
  if (const ISavedLevel* saved = ISavedLevel::Current())
    saved->PatchQuestManagerZoneDefeatedNumInArea(zoneDefeatedNumInArea);
}

void Judge::ReadLegacyQuest(const LevelData& eData) {
  const Model::QuestInfo& quest = eData.QuestInfo;
  questTotalAreaNum = static_cast<int>(eData.EnemyLayer.areas.size());
  questWinCode = static_cast<QuestCode>(quest.code);
  questTime = quest.sec;
  if (questWinCode == QuestCode::DefeatArea_XID || questWinCode == QuestCode::DefeatGroup_XID)
    questOptID = Text::ToInt(quest.optStr).value_or(0);
  if (questWinCode == QuestCode::DefeatBoss_XName || questWinCode == QuestCode::ProtectNpc_XName)
    questOptName = quest.optStr;
  if (questWinCode == QuestCode::ProtectSelf || questWinCode == QuestCode::ProtectNpc_XName)
    questType = Config::QuestType::Protect;
}

std::vector<Judge::QuestTrigger> Judge::GenerateTriggersFromLevelData(const LevelData& eData, bool DataUseforEditor) {
  const Model::QuestInfo& quest = eData.QuestInfo;
  levelBonusType_ = static_cast<LevelBonusType>(quest.BonusType);
  levelBonusParam_ = static_cast<float>(quest.BonusParam);
  levelObjectiveType_ = static_cast<LevelObjectiveType>(quest.LevelObjectiveType);

  std::vector<QuestTrigger> list;
  if (!quest.Triggers) return list;
  for (const Model::QuestInfo::TriggerModel& model : *quest.Triggers) {
    const auto type = ToEnum<QuestTriggerType>(kTypeNames, model.type);
    const auto trigger = type ? ReadTrigger(*type, model.param, eData, DataUseforEditor) : std::nullopt;
    if (!trigger) UtilLog::LogError("Quest trigger {} (\"{}\") cannot be read", list.size(), model.type);
    list.push_back(trigger.value_or(QuestTrigger()));  // it keeps its place: the tables hold positions
  }
  return list;
}

std::optional<Judge::QuestTrigger> Judge::ReadTrigger(QuestTriggerType type, const std::vector<std::string>& param,
                                                      const LevelData& eData, bool forEditor) const {
  QuestTrigger t{.Type = type};
  const std::string first = param.empty() ? "" : param.front();
  const std::optional<bool> flag = ToBool(param.size() > 1 ? first : "");  // a flag comes with a second parameter
  if (type == TimeLimit) {
    const std::optional<int> seconds = Text::ToInt(first);
    if (!seconds) return std::nullopt;
    t.Timer = static_cast<float>(*seconds);
  } else if (type == EnemyKill || type == Protection) {
    if (!flag) return std::nullopt;
    (type == EnemyKill ? t.EnemyKillIsAll : t.ProtectiontIsAll) = *flag;
    if (!param[1].empty()) ListOf(t) = GenerateMonsterStatusList(eData, Text::Split(param[1], ","));
  } else if (type == HeroDamageStats) {
    constexpr int kDefaultOption = static_cast<int>(DamageStatusOptions::BiggerOrEqualThanBonusDamage);
    const std::optional<int> option = param.size() > 2 ? Text::ToInt(param[2]) : kDefaultOption;
    if (!flag || !option) return std::nullopt;
    t.DamageStatsIsHeroDamageDealt = *flag;
    t.DamageStatOption = static_cast<DamageStatusOptions>(*option);
    const std::optional<int> threshold = DamageThreshold(t.DamageStatOption, param[1], forEditor);
    if (!threshold) return std::nullopt;
    t.DamageStatsThreshold = *threshold;
  } else if (type == AllZoneClear) {
    ForEachZone(eData, [&](int area, int zone) { t.ZoneStates.Set(ZoneKey(area, zone), false); });
  }
  return t;
}

// In a real battle the server sets the threshold; the number written in the file is for the designers' own runs.
std::optional<int> Judge::DamageThreshold(DamageStatusOptions option, const std::string& written,
                                          bool forEditor) const {
  constexpr int kWithoutBattle = 10000;
  const Playmode::IPlayMode* mode = Playmode::PlayModeMngr::CurrentMode();
  if (!mode) return forEditor ? Text::ToInt(written) : kWithoutBattle;
  if (mode->GetModeType() == Playmode::ModeType::debugNormal &&
      Playmode::PlayModeDebugHooks::Instance().isUseLocalInstJson)
    return Text::ToInt(written);

  using enum DamageStatusOptions;
  if (option == BiggerOrEqualThanTargetDamage || option == LessThanTargetDamage) return GMath::Sum(0, targetDmg_);
  if (option == BiggerOrEqualThanBonusDamage || option == LessTanBonusDamage) return GMath::Sum(0, sweepDmg_);
  return 0;
}

Judge::JudgementTable Judge::ReadTable(const std::vector<int>& cells, const char* name) const {
  constexpr size_t kCells = kTableSize * kTableSize;
  if (cells.size() != kCells) UtilLog::LogError("The {} table has {} cells instead of {}", name, cells.size(), kCells);
  JudgementTable table = kEmptyTable;
  for (size_t i = 0; i < std::min(cells.size(), kCells); ++i) {
    if (cells[i] >= kEmptyCell && cells[i] < std::ssize(triggers_))
      table[i / kTableSize][i % kTableSize] = cells[i];
    else
      UtilLog::LogError("The {} table names trigger {}, which does not exist", name, cells[i]);
  }
  return table;
}

std::array<std::string, Judge::kTableSize> Judge::GetJudgementDetails(bool WinLose, int which) const {
  std::array<std::string, kTableSize> details;
  if (which < 0 || which >= kTableSize) return details;
  const auto& row = (WinLose ? winJudgementTriggerIndex_ : loseJudgementTriggerIndex_)[which];
  std::ranges::transform(row, details.begin(), [&](int cell) {
    if (cell == kEmptyCell) return std::string();
    return fmt::format("{}-{}-{}", cell, NameOf(triggers_[cell].Type), Text::Of(bool{triggerCheck_[cell]}));
  });
  return details;
}

// Monsters by name

const Model::MonsterInfo* Judge::GetMonsterInfoFromName(const LevelData& data, std::string_view key) {
  const Model::MonsterInfo* found = nullptr;
  Model::ForEachPlacement(data.EnemyLayer, data.NPCLayer, [&](const Model::MonsterInfo& placement) {
    if (!found && placement.name == key) found = &placement;
  });
  return found;
}

Judge::MonsterList Judge::GenerateMonsterStatusList(const LevelData& eData, const std::vector<std::string>& data) {
  MonsterList list;
  for (const std::string& name : data) {
    const Model::MonsterInfo* placement = GetMonsterInfoFromName(eData, name);
    if (placement && !GameTables().GetMob(placement->MobId())) continue;
    list.push_back({name, placement ? GetMonsterUIName(placement->MobId()) : ""});
  }
  return list;
}

std::string Judge::GetMonsterUIName(int64_t id) {
  const TypeCsvMob* mob = GameTables().GetMob(id);
  const TypeCsvMobHandbook* book = mob ? GameTables().GetMobHandbook(mob->model) : nullptr;
  if (!book) return "";
  return GameTables().GetName(mob->mob_stage == 2 ? book->name_2 : mob->mob_stage == 3 ? book->name_3 : book->name);
}

// The saved state

bool Judge::IsLostForGood() const {
  Judge resumed = *this;
  for (size_t i = 0; i < triggers_.size(); ++i) {
    QuestTrigger& t = resumed.triggers_[i];
    t.HeroKilled = false;
    if (!IsTimeKept()) t.TimerElapsed = 0;
    resumed.triggerCheck_[i] = resumed.CheckTrigger(t);
  }
  return resumed.CheckExpressionValue(loseJudgementTriggerIndex_, resumed.triggerCheck_) != kNoRow ||
         resumed.IsOutOfReach();
}

void Judge::SaveTriggerStatusToJSON(Json& questInfo) const {
  Json saved = Json::array();
  for (const QuestTrigger& t : triggers_) {
    Json status = Json::array();
    for (const MonsterStats& monster : ListOf(t)) status.push_back(KillMark{monster.name, monster.killed}.Text());
    if (t.Type == TimeLimit) status.push_back(t.TimerElapsed);
    if (t.Type == HeroDamageStats) status.push_back(t.DamageStatsCurrent);
    saved.push_back({{"type", NameOf(t.Type)}, {"status", std::move(status)}});
  }
  questInfo["triggerstatus"] = std::move(saved);
}

void Judge::RestoreTriggerStatusFromJSON(const Json& tiggersData, const LevelData& eData) {
  for (size_t i = 0; i < triggers_.size(); ++i) {
    const Json& saved = Element(tiggersData, i);
    const Json& status = Member(saved, "status");
    if (TextOf(Member(saved, "type")) == NameOf(triggers_[i].Type) && status.is_array())
      RestoreTrigger(triggers_[i], status, eData);
  }
}

void Judge::RestoreTrigger(QuestTrigger& t, const Json& status, const LevelData& eData) const {
  if (t.Type == TimeLimit) {
    t.TimerElapsed = IsTimeKept() ? FloatOf(Element(status, 0)) : 0;
  } else if (t.Type == EnemyKill || t.Type == Protection) {
    ListOf(t).clear();
    for (const KillMark& mark : ReadKillMarks(status)) {
      const Model::MonsterInfo* placement = GetMonsterInfoFromName(eData, mark.name);
      ListOf(t).push_back({mark.name, placement ? GetMonsterUIName(placement->MobId()) : "", mark.killed});
    }
  } else if (t.Type == HeroDamageStats) {
    t.DamageStatsCurrent = engine::Truncate(NumberOf(Element(status, 0)));
  } else if (const ISavedLevel* saved = ISavedLevel::Current(); saved && t.Type == AllZoneClear) {
    const std::pair interrupted(saved->InterruptedAreaId(), saved->InterruptedZoneId());
    ForEachZone(
        eData, [&](int area, int zone) { t.ZoneStates.Set(ZoneKey(area, zone), std::pair(area, zone) < interrupted); });
  }
}

}  // namespace Tolvane::Mirel::Level
