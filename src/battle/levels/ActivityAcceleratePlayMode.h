// A battle of the activity play that costs tickets instead of stamina.
// Incomplete: its checks, requests and settlement are those of a story level.
#pragma once

#include "battle/levels/StoryModes.h"

namespace Tolvane::Mirel::Playmode {

class ActivityAcceleratePlayMode : public NormalMode {
 public:
  int GetTicketUseNum() const { return useTicketNum_; }  // 1 or 2
  void SetTicketUseNum(int num) { useTicketNum_ = num; }

 protected:
  void Init() override { InitAs(ModeType::activityAccelerate); }

 private:
  int useTicketNum_ = 0;
};

}  // namespace Tolvane::Mirel::Playmode
