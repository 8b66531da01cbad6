// When a lesson starts, and how far it has got.
// Incomplete: has no table row and no state.
#pragma once

namespace Tolvane::Mirel::Guide {

struct LessonTrigger {
  static constexpr int MaxMainRecID = 99;

  int recID = 0;
  bool allowAutoTrigger = false;
};

}  // namespace Tolvane::Mirel::Guide
