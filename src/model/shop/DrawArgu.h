// What the player wants to draw.
#pragma once

namespace Tolvane {

struct DrawArgu {
  static constexpr int kSpecialTen = 12;  // ten draws for one ticket of the Japanese edition

  int type = 0;       // a DRAW_TYPE_ of GlobalConstant, or kSpecialTen
  int64_t actID = 0;  // the draw activity; 0: none

  static void Describe(engine::TypeInfo<DrawArgu>& type);
};

}  // namespace Tolvane
