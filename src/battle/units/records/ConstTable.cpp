/*
 * Turns two server messages into the constants that the battle formulas look up. The combat table
 * fills maps keyed by level, level difference or modulus type, while the role's constants fill
 * single values and the heal factors. Both write to the ConstTable they are called on, except that
 * the hit rolls go to HitRandom's own table. The rows are read through static look-ups, so a
 * battle depends on both messages having been stored.
 */
#include "battle/units/records/ConstTable.h"

#include <array>

#include "battle/units/EntityPool.h"
#include "battle/units/HitRandom.h"
#include "battle/units/records/ServerNumbers.h"
#include "proto/combat_info.pb.h"
#include "proto/combat_table.pb.h"

namespace Tolvane {
namespace {

using ServerNumbers::Finite;
using ServerNumbers::ReadEntry;

constexpr int kLowestLevelDifference = -100;
constexpr int kSpellHitModulusEntry = 5;

// In the order of a level's AttrLevelConst.
constexpr std::array kLevelConstants{&ConstTable::HLMDic,   &ConstTable::DLMDic,  &ConstTable::IPDLMDic,
                                     &ConstTable::IMDLMDic, &ConstTable::PCLMDic, &ConstTable::MCLMDic,
                                     &ConstTable::PCMLMDic, &ConstTable::MCMLMDic};

// A row doesn't name its level; its position does, starting with level 1. Each of its entries goes
// to the map at the same index in kLevelConstants.
void StoreLevels(const combatmod::CombatTable& from, ConstTable& to) {
  int level = 1;
  for (const auto& row : from.characterlevelinfoproto()) {
    for (int i = 0; i < std::ssize(kLevelConstants); ++i)
      (to.*kLevelConstants[i])[level] = proto::At(row.attrlevelconst(), i);
    ++level;
  }
}

void StoreLevelDifferences(const combatmod::CombatTable& from, ConstTable& to) {
  // The difference also follows from the position: row 0 stands for -100, row 100 for 0 and row
  // 103 for 3.
  int difference = kLowestLevelDifference;
  for (const auto& row : from.levelmodify()) {
    to.HRLMDic[difference] = Finite(row.hitratelevelmodify());
    to.SPHRLMDic[difference] = Finite(row.spellhitratelevelmodify());
    to.CRLMDic[difference] = Finite(row.criticalratelevelmodify());
    ++difference;
  }
}

// These rows carry their own key, so their order doesn't matter, and a repeated type overwrites
// the earlier one.
void StoreModuli(const combatmod::CombatTable& from, ConstTable& to) {
  for (const auto& row : from.combatconsttypeinfo()) {
    const int type = row.modulustype();
    to.PDMDic[type] = Finite(row.physicaldamagemodulus());
    to.MDMDic[type] = Finite(row.magicaldamagemodulus());
    to.PDEFMDic[type] = Finite(row.physicaldefensemodulus());
    to.MDEFMDic[type] = Finite(row.magicaldefensemodulus());
    to.HMDic[type] = Finite(row.healmodulus());
  }
}

void StoreHitRolls(const combatmod::CombatTable& from) {
  HitRandom::table().clear();
  for (const auto& row : from.combatrate())
    HitRandom::GenTableRow(row.rate(), row.times(), Finite(row.rateinit()), Finite(row.rateincrease()));
}

}  // namespace

void ConstTable::Store(const combatmod::CombatTable& table) {
  // Camps are appended without clearing, which relies on the table being stored once per run.
  for (const auto& camp : table.camp()) campList.push_back({camp.base(), camp.target(), camp.relationship()});
  EntityPool::GetInstance().CreateTable();
  for (int key = 0; key < table.commonspell_size(); ++key) COMSPELL[key] = table.commonspell(key);
  StoreLevels(table, *this);
  StoreLevelDifferences(table, *this);
  StoreModuli(table, *this);
  StoreHitRolls(table);
  isCreated = true;
}

void ConstTable::Store(const combatmod::CombatConstInfo& constants) {
  // Unlike the other constants, a power that the message lacks becomes 0.
  TARGET_SELECT_POWER_TAUNT = proto::At(constants.tsp(), 0);
  TARGET_SELECT_POWER_PRIORITY = proto::At(constants.tsp(), 1);
  TARGET_SELECT_POWER_DAMAGE = proto::At(constants.tsp(), 2);
  TARGET_SELECT_POWER_NEAREST = proto::At(constants.tsp(), 3);

  // An entry that the list lacks leaves the former value. DSPHR is the sixth entry, so a list of
  // five doesn't change it.
  ReadEntry(constants.dmgpkgmdl(), kSpellHitModulusEntry, DSPHR);
  ReadEntry(constants.wpmdl(), 0, TWO_HANDED_WEAPON_MODULUS);
  ReadEntry(constants.wpmdl(), 1, DUAL_WIELD_WEAPON_MODULUS);
  ReadEntry(constants.wpmdl(), 2, SINGLE_HANDED_WEAPON_MODULUS);
  // Role messages can repeat, so the old factors are dropped first. Index 0 belongs to level 1.
  MEHMArr.clear();
  for (double modulus : constants.mobextrahealmodulus()) MEHMArr.push_back(Finite(modulus));
}

}  // namespace Tolvane
