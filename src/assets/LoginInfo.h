// A login as a developer's test enters it.
#pragma once

#include <string>

namespace engine {
template <class T>
class TypeInfo;
}

namespace Tolvane {

struct LoginInfo {
  std::string loginName, password;
  int passwordType = 0;
  static void Describe(engine::TypeInfo<LoginInfo>& type);
};

}  // namespace Tolvane
