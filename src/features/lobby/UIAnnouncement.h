// The announcement board.
// Incomplete: has no template and shows no notices.
#pragma once

#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

class UIAnnouncement : public GUtilUISuper {
 public:
  int openTitle = 0;  // the id of the notice that it opens on
};

}  // namespace Tolvane
