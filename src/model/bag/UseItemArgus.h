// Items that the player has chosen to use.
#pragma once

namespace Tolvane {

struct UseItemArgu {
  int64_t ID = 0;
  int Num = 0;

  static void Describe(engine::TypeInfo<UseItemArgu>& type);
};

struct UseItemArgus {
  std::vector<UseItemArgu> Arugs;  // one for each item
  void Add(int64_t id, int num);   // below 0: takes some back

  static void Describe(engine::TypeInfo<UseItemArgus>& type);
};

}  // namespace Tolvane
