// What the player wants to draw.
#pragma once

namespace Tolvane {

struct DrawArgu {
  int type = 0;       // a draw kind of GlobalConstant
  int64_t actID = 0;  // the draw activity; 0: none

  static void Describe(engine::TypeInfo<DrawArgu>& type);
};

}  // namespace Tolvane
