// The pools of the present battle, by name.
#pragma once

#include <memory>
#include <string>

namespace Tolvane {

class SimpleObjectPool;

struct PoolCollection {
  static std::shared_ptr<SimpleObjectPool> GetPool(const std::string& key);  // none, with a warning, when there is none
  static std::shared_ptr<SimpleObjectPool> FindPool(const std::string& key);            // the same without the warning
  static void AddPool(const std::string& key, std::shared_ptr<SimpleObjectPool> pool);  // the first of a name stays
  static void ClearPool();                                                              // when the battle's data goes
  static void LasyFullFill();  // once the battle's scenes are loaded
};

}  // namespace Tolvane
