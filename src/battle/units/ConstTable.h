// The constants of the battle formulas, as the server keeps them.
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/core/Services.h"

namespace Tolvane {

struct ConstTable {
  static ConstTable& Instance() { return engine::Services::Get<ConstTable>(); }

  bool isCreated = false;  // they have come: nobody fetches them again

  struct CampRow {
    int Base, Target, Relationship;  // 1: enemies
  };
  std::vector<CampRow> campList;
  std::unordered_map<int, int64_t> COMSPELL;  // spells that all units have, by place

  std::unordered_map<int, int> HLMDic, DLMDic, IPDLMDic, IMDLMDic, PCLMDic, MCLMDic, PCMLMDic, MCMLMDic;  // by level
  std::unordered_map<int, float> HRLMDic, SPHRLMDic, CRLMDic;                // by difference
  std::unordered_map<int, float> PDMDic, MDMDic, PDEFMDic, MDEFMDic, HMDic;  // by a unit's modulus type
};

}  // namespace Tolvane
