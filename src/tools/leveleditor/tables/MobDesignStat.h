// Counts the monsters of the level that is being edited, and keeps the names by which triggers know them unique.
#pragma once

#include <set>

#include "config/MobDataRow.h"

namespace Tolvane::LevelDesign {

class MonsterAttr;

struct MonsterStaticsItem {  // the monsters of one id and type
  std::string ID;            // "5001_1"
  std::string name;
  std::vector<Ref<MonsterAttr>> list;
};

class MobDesignStat {
 public:
  using Monsters = std::vector<Ref<MonsterAttr>>;
  static constexpr int MaxBoss = 1, MaxElits = 16;

  static MobDesignStat& GetInstance();

  void Clear();  // before the level is counted; the names stay
  void AddValid(Ref<MonsterAttr> mobAttr);
  void AddInvalid(Ref<MonsterAttr> mobAttr) { invalidList.push_back(mobAttr); }  // it stands where no monster belongs
  void ChangeMobType(Ref<MonsterAttr> mobAttr, int oldType, int newType);

  int Count() const { return static_cast<int>(bossList.size() + eliteList.size() + normalList.size()); }
  void ShowCount() const;  // in the log
  bool IsMobWithinValidNode() const { return invalidList.empty(); }
  std::string GetFirstInvalidMobName() const;
  bool isMonsterInvalid(const Ref<MonsterAttr>& mobAttr) const;
  bool IsBossValid() const;   // there is exactly one
  bool IsEliteValid() const;  // there are not too many kinds
  std::set<std::string> GetElitesMergedOutputNames() const;
  const std::vector<MonsterStaticsItem>& MonsterStatics() const { return MonsterStats; }

  // A trigger name ends with "#" and three characters. A monster without such a name, or with one that another monster
  // has, gets a new one.
  void MobName4Trigger_CheckMonsterNames(Ref<MonsterAttr> mobAttr);
  Ref<MonsterAttr> MobName4Trigger_GetMonsterAttrByName(const std::string& name) const;
  Monsters MobName4Trigger_GetAllMonsters() const;
  std::vector<std::string> MobName4Trigger_GetAllNames() const;
  void MobName4Trigger_ClearNameTable() { MonsterNameTable.Clear(); }

  Monsters bossList, eliteList, normalList, invalidList;
  OrderedMap<std::string, Ref<MonsterAttr>> MonsterNameTable;  // a name whose monster is gone is free
  std::vector<MonsterStaticsItem> MonsterStats;
  std::vector<MobDataRow> mobDataList;  // of the level that was chosen at the first count

 private:
  void MobStats_CountValidMonster(const Ref<MonsterAttr>& mobAttr);
  Monsters* ListOf(int mobTypeID);  // null for an unknown type
};

}  // namespace Tolvane::LevelDesign
