// What shows one kind of record.
#pragma once

#include <string>

namespace Tolvane {

struct UIPanelBaseCfg {
  std::string type;        // the class of the panel, for templates without one
  std::string prefabPath;  // the template
};

}  // namespace Tolvane
