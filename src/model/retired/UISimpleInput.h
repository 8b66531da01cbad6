// What a player has, as plain values.
#pragma once

#include <cstdint>
#include <vector>

namespace Tolvane::Mirel::Data::Entity {

struct UISimpleInput {
  int64_t PlayerExp = 0, Gold = 0, RMB = 0;
  int Csc = 0, Red = 0, Yellow = 0, Blue = 0, Green = 0;
  int Vit = 0;  // stamina
  int64_t CurrentLevel = 0, CurrentChapter = 0;

  std::vector<int64_t> ServantIDList, ServantExpList;  // these run side by side, and the next two
  std::vector<int64_t> BagIDList;
  std::vector<int> BagCountList;
  std::vector<int64_t> LootSvCardIDList;
};

}  // namespace Tolvane::Mirel::Data::Entity
