// The money mini-game.
// Incomplete: only keeps its settings; there is no game.
#pragma once

#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

class UIMoneyGame : public GUtilUISuper {
 public:
  void init() {}  // resets it for a new play

  std::string grade;
  int64_t propID = 0;
  int propCount = 0;
};

}  // namespace Tolvane
