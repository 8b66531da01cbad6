// The constants of the battle formulas, as the server sends them.
#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/Services.h"

namespace combatmod {
class CombatConstInfo;
class CombatTable;
}  // namespace combatmod

namespace Tolvane {

struct ConstTable {
  static ConstTable& Instance() { return engine::Services::Get<ConstTable>(); }

  void Store(const combatmod::CombatTable& table);          // once per run; also rebuilds the camp and hit-roll tables
  void Store(const combatmod::CombatConstInfo& constants);  // with each role message

  // The look-ups return 0 for a key without an entry. Rate modifiers by level difference:
  static float HRLM(int levelDiff) { return At(Instance().HRLMDic, levelDiff); }      // hit
  static float SPHRLM(int levelDiff) { return At(Instance().SPHRLMDic, levelDiff); }  // spell hit
  static float CRLM(int levelDiff) { return At(Instance().CRLMDic, levelDiff); }      // critical
  // Attribute constants by level:
  static int HLM(int level) { return At(Instance().HLMDic, level); }      // hit
  static int DLM(int level) { return At(Instance().DLMDic, level); }      // dodge
  static int IPDLM(int level) { return At(Instance().IPDLMDic, level); }  // ignore physical defence
  static int IMDLM(int level) { return At(Instance().IMDLMDic, level); }  // ignore magical defence
  static int PCLM(int level) { return At(Instance().PCLMDic, level); }    // physical critical
  static int MCLM(int level) { return At(Instance().MCLMDic, level); }    // magical critical
  static int PCMLM(int level) { return At(Instance().PCMLMDic, level); }  // physical critical multiplier
  static int MCMLM(int level) { return At(Instance().MCMLMDic, level); }  // magical critical multiplier

  // The occasions on which a unit casts a common spell: the keys of COMSPELL.
  enum CommonSpellKey { kWeaponBlunt = 0, kWeaponTakenUp = 1, kHeroBeaten = 2, kHeroDamaged = 3 };
  static int64_t CommonSpell(CommonSpellKey key) { return At(Instance().COMSPELL, key); }

  template <class T>
  static T At(const std::unordered_map<int, T>& table, int key) {
    const auto entry = table.find(key);
    return entry == table.end() ? T() : entry->second;
  }

  // From the combat table
  bool isCreated = false;  // it has arrived, so later battles do not ask for it
  struct CampRow {
    int Base, Target, Relationship;  // 1: enemies
  };
  std::vector<CampRow> campList;
  std::unordered_map<int, int64_t> COMSPELL;
  std::unordered_map<int, int> HLMDic, DLMDic, IPDLMDic, IMDLMDic, PCLMDic, MCLMDic, PCMLMDic, MCMLMDic;
  std::unordered_map<int, float> HRLMDic, SPHRLMDic, CRLMDic;
  std::unordered_map<int, float> PDMDic, MDMDic, PDEFMDic, MDEFMDic, HMDic;  // by a unit's modulus type

  // From the role message
  float DSPHR = 0;
  float TWO_HANDED_WEAPON_MODULUS = 0, DUAL_WIELD_WEAPON_MODULUS = 0, SINGLE_HANDED_WEAPON_MODULUS = 0;
  std::vector<float> MEHMArr;  // the factor of heals by monsters, by level - 1
  int TARGET_SELECT_POWER_TAUNT = 100;
  int TARGET_SELECT_POWER_PRIORITY = 80;
  int TARGET_SELECT_POWER_DAMAGE = 50;
  int TARGET_SELECT_POWER_NEAREST = 10;
};

}  // namespace Tolvane
