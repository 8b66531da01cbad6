/*
 * Computes a monster's stats by scaling its base attributes with factors looked up in two further
 * tables. Mob.csv gives the attributes and a factor id for each type; that id leads to a
 * MobFactor, whose indexes pick factors from the row of the monster's level. InitParseCSV fills
 * the three containers, and CalcFinalMobStat only reads them. Positions in the files come from
 * TableConfig, so a change of columns must be matched there.
 */
#include "tools/leveleditor/tables/retired/MobStatCaculator.h"

#include <stdexcept>

#include "core/UtilLog.h"
#include "tools/leveleditor/tables/DesignerTable.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/TableConfig.h"

namespace Tolvane::LevelDesign {
namespace {

using Layout = TableConfig;

bool ReportMissing(const std::string& file) {
  UtilLog::LogError("{} 没找到, Level Editor将无法工作", file);
  return false;
}

// Only an empty cell means that the monster has no factor row for that type.
int64_t FactorID(const DesignerRow& row, size_t column) { return row.Cell(column).empty() ? -1 : row.Int64(column); }

// `block` is the column where the monster's types begin; one unused column lies between them and the attributes.
MobStat ReadMobStat(const DesignerRow& row, size_t block) {
  MobStat stat{row.Int64(block), FactorID(row, block + 1), FactorID(row, block + 2), {}};
  for (int i = 0; i < Layout::MobTableAttrLen; ++i) {
    // With the block at column 10, the type ids fill 10 to 12, column 13 is skipped and the 13
    // attributes run from 14 to 26.
    stat.attrs[i] = row.Float(block + Layout::MobTable_MobTypeInfo_Len + 1 + i);
    // The first five, hp to mDef, are plain values. The rest are shares in whole units, so 2500
    // becomes 0.25.
    if (i >= Layout::MobTable_BasicAttr_Len) stat.attrs[i] /= Layout::BaseRate;
  }
  return stat;
}

int ReadFactorIndex(const DesignerRow& row, size_t column) {
  const int index = row.Int(column);
  // CalcFinalMobStat uses these indexes on the level's array without another check, so anything
  // outside 0 to 9 has to be stopped here.
  if (index < 0 || index >= Layout::MobLevelInfoAttrLen)
    throw std::runtime_error(fmt::format("a level has no factor {}", index));
  return index;
}

MobFactor ReadMobFactor(const DesignerRow& row) {
  constexpr size_t kFirst = Layout::MobTypeInfoFactorStartIdx;
  return {.hpFactorIdx = ReadFactorIndex(row, kFirst),
          .atkFactorIdx = ReadFactorIndex(row, kFirst + 1),
          .defFactorIdx = ReadFactorIndex(row, kFirst + 2),
          .hpMulti = row.Rate(kFirst + 3),
          .atkMulti = row.Rate(kFirst + 4)};
}

MobStatCaculator::LevelFactors ReadLevelFactors(const DesignerRow& row) {
  MobStatCaculator::LevelFactors factors{};
  // Factor i stands in column i + 1, as column 0 is not a factor. An empty cell gives 0, which
  // turns a stat scaled by it to 0.
  for (size_t i = 0; i < factors.size(); ++i) factors[i] = row.Cell(i + 1).empty() ? 0 : row.Rate(i + 1);
  return factors;
}

}  // namespace

MobStatCaculator& MobStatCaculator::GetInstance() { return engine::Services::Get<MobStatCaculator>(); }

void MobStatCaculator::InitParseCSV(bool isForceRefresh) {
  // Each flag keeps the result of its own parse, so a table that failed is tried again at the next
  // call while the others are left alone.
  if (isForceRefresh || !isMobStatIntied) isMobStatIntied = ParseMobTable();
  if (isForceRefresh || !isMobFactorInited) isMobFactorInited = ParseMobTypeInfoTable();
  if (isForceRefresh || !isLevelFactorInited) isLevelFactorInited = ParseMobLevelInfoTable();
}

void MobStatCaculator::ForceRefreshData() {
  mobStatDict.Clear();
  mobFactorDict.Clear();
  // The level list has to be emptied before it is read again: its parser only appends, and old
  // rows would keep the low level numbers.
  levelFactorList.clear();
  InitParseCSV(true);
}

bool MobStatCaculator::ParseMobTable() {
  const DesignerTable table(LevelDesignConfig::MobTableFile());
  if (table.IsMissing()) return ReportMissing(LevelDesignConfig::MobTableFile());
  const auto& titles = table.Titles();
  // The block is found by its title, so columns may be added in front of it without a change here.
  // The offsets within the block are fixed.
  const auto block = std::ranges::find(titles, Layout::MobTable_KeyWord_MobTypeInfoNormal);
  if (block == titles.end()) {
    UtilLog::LogError("Mob 表的表头中，不存在字段：{}, 导致无法解析数值强度信息",
                      Layout::MobTable_KeyWord_MobTypeInfoNormal);
    return false;
  }
  table.ReadInto(mobStatDict, &DesignerRow::Int64,
                 [column = block - titles.begin()](const DesignerRow& row) { return ReadMobStat(row, column); });
  return true;
}

bool MobStatCaculator::ParseMobTypeInfoTable() {
  const DesignerTable table(LevelDesignConfig::MobTypeInfoFile());
  if (table.IsMissing()) return ReportMissing(LevelDesignConfig::MobTypeInfoFile());
  table.ReadInto(mobFactorDict, &DesignerRow::Int64, &ReadMobFactor);
  return true;
}

// A broken row keeps its place, so that the levels behind it keep their numbers.
bool MobStatCaculator::ParseMobLevelInfoTable() {
  const DesignerTable table(LevelDesignConfig::MobLevelInfoFile());
  if (table.IsMissing()) return ReportMissing(LevelDesignConfig::MobLevelInfoFile());
  table.ForEach([&](const DesignerRow& row) {
    // The empty entry goes in before the row is read, so it remains nullopt if ReadLevelFactors
    // throws.
    levelFactorList.emplace_back();
    levelFactorList.back() = ReadLevelFactors(row);
  });
  return true;
}

const MobStatCaculator::LevelFactors* MobStatCaculator::FactorsOf(int level) const {
  // Levels count from 1 and the list from 0, so level 1 is entry 0. A level out of range and a
  // broken row both give null.
  if (level < 1 || level > std::ssize(levelFactorList)) return nullptr;
  const std::optional<LevelFactors>& row = levelFactorList[level - 1];
  return row ? &*row : nullptr;
}

std::optional<MobAttributes> MobStatCaculator::CalcFinalMobStat(int64_t id, int mobType, int lv) const {
  const MobStat* stat = mobStatDict.Find(id);
  if (!stat) {
    UtilLog::LogError("id={}的怪物信息 不存在于怪物表中，请联系策划人员核对", id);
    return std::nullopt;
  }
  // Type 2 takes the elite factor and 3 the boss factor; any other value falls back to the normal
  // one.
  const int64_t typeID = mobType == 2 ? stat->eliteFactorID : mobType == 3 ? stat->bossFactorID : stat->normalFactorID;
  const MobFactor* factor = mobFactorDict.Find(typeID);
  if (!factor)
    UtilLog::LogError("mobID={}mobTypeInfoID ={} origStat.normalFactorID={} origStat.eliteFactorID={}", id, typeID,
                      stat->normalFactorID, stat->eliteFactorID);
  const LevelFactors* level = FactorsOf(lv);
  if (!factor || !level) {
    UtilLog::LogError(
        "Mob-id={}MobType ={} powerRankID={} normalPowerRankID={}MobTypeInfo 或 MobLevelInfo有误，请联系策划人员核对",
        id, mobType, typeID, stat->normalFactorID);
    return stat->attrs;
  }

  UtilLog::Log(" in caculator lv={}", lv);
  MobAttributes attrs = stat->attrs;
  const auto scale = [&](StatName name, float by) { attrs[static_cast<int>(name)] *= by; };
  // Both attacks share one factor: with atkMulti 1.5 and a level factor of 2, a pAtk of 100
  // becomes 300. Defence has no multiplier of its own, and the attributes after mDef stay
  // unscaled.
  const float attack = factor->atkMulti * (*level)[factor->atkFactorIdx];
  const float defence = (*level)[factor->defFactorIdx];
  scale(StatName::hp, factor->hpMulti * (*level)[factor->hpFactorIdx]);
  scale(StatName::pAtk, attack);
  scale(StatName::mAtk, attack);
  scale(StatName::pDef, defence);
  scale(StatName::mDef, defence);
  return attrs;
}

}  // namespace Tolvane::LevelDesign
