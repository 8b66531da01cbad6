// One line of an alert's text.
#pragma once

#include <string>

namespace Tolvane {

struct UIAlertInfo {
  int size = 0;  // the font size
  std::string info;
  int spacing = 0;
};

}  // namespace Tolvane
