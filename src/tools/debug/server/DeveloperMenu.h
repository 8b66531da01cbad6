// The lobby's button for developers: a list of the tools that have no scene of their own.
#pragma once

#include <string>

#include "core/Function.h"

namespace Tolvane {

class DeveloperMenu : public engine::Component {
 public:
  static void AddTool(std::string name, Function open);  // when the tools are installed

  void Open();
  static void Describe(engine::TypeInfo<DeveloperMenu>& type);
};

}  // namespace Tolvane
