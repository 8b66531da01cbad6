// One guild as lists show it.
#pragma once

#include <cstdint>
#include <string>

namespace Tolvane {

std::string EmblemIcon(int64_t id);  // a part's picture, of the table Emblem; empty for 0 and without a row

struct GuildSimple {
  std::string ID, Name, Slogan;
  std::string Emblem, EmblemBorder, EmblemBackground;  // icons
  int emblemColor = 0, emblemborderColor = 0, emblembackgroundColor = 0;
  int Level = 1;
  int Count = 0;  // members
  int64_t CombatEffectiveness = 0;
  std::string PresidentName;
  int PresidentLevel = 0;
  int64_t RequestTime = 0;  // when the player applied, in server seconds since 1970
  int Buff = 0;             // the open one, 1 to 6
};

}  // namespace Tolvane
