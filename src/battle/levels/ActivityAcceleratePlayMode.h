// A battle of the activity play that costs tickets instead of stamina.
// Incomplete: runs no battle.
#pragma once

#include "battle/levels/IPlayMode.h"

namespace Tolvane::Mirel::Playmode {

class ActivityAcceleratePlayMode : public IPlayMode {
 public:
  int GetTicketUseNum() const { return useTicketNum_; }  // 1 or 2
  void SetTicketUseNum(int num) { useTicketNum_ = num; }

 private:
  int useTicketNum_ = 0;
};

}  // namespace Tolvane::Mirel::Playmode
