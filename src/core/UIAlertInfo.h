// One line of an alert's text.
#pragma once

#include <string>

#include "engine/types/TypeInfo.h"

namespace Tolvane {

struct UIAlertInfo {
  int size = 0;  // the font size
  std::string info;
  int spacing = 0;

  static void Describe(engine::TypeInfo<UIAlertInfo>& type) {
    type.Constructor<int, std::string, int>();
    FIELDS(size, info, spacing);
  }
};

}  // namespace Tolvane
