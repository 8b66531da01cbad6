// Starts the tutorial's lessons when their moments come.
// Incomplete: starts none; it only holds the switch that skips them.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane::Mirel::Guide {

class GuideLessonProgressMoniter {
 public:
  static GuideLessonProgressMoniter& GetInstance() { return engine::Services::Get<GuideLessonProgressMoniter>(); }

  bool isSkipAllGuide = false;
};

}  // namespace Tolvane::Mirel::Guide
