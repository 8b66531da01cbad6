// Knows the templates of all bullets.
#pragma once

#include <memory>
#include <string>

namespace Tolvane {

struct BulletTPL;

struct BulletFactory {
  static std::shared_ptr<const BulletTPL> GetTPL(const std::string& key) { return nullptr; }  // none is read yet
};

}  // namespace Tolvane
