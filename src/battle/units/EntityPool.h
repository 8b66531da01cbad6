// Who fights whom.
#pragma once

#include <vector>

#include "engine/core/Services.h"

namespace Tolvane {

class EntityPool {
 public:
  static EntityPool& GetInstance() { return engine::Services::Get<EntityPool>(); }

  void CreateTable();                       // from the camps of ConstTable
  std::vector<std::vector<int>> campTable;  // [of one camp][to another]: 1 enemies, 0 friends
};

}  // namespace Tolvane
