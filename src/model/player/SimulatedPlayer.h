// A team that a developer tests a level with, instead of the account's own.
#pragma once

#include <array>
#include <string>

namespace Tolvane::LevelDesign {

// The developers' PlayerCfgSimulator fills it.
struct SimulatedPlayer {
  int roleLv = 1;
  std::array<std::string, 4> svParamArr, wpParamArr;  // servants and weapons as the server reads them; "": none
  std::string GetRoleParam(const std::string& roleIDStr) const { return roleIDStr + "|" + std::to_string(roleLv); }
};

}  // namespace Tolvane::LevelDesign
