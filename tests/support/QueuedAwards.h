// Holds the presentation queue, so that a test can read the rewards that would pop up.
#pragma once

#include "features/lobby/MngrAntMethodData.h"

namespace Tolvane {

class QueuedAwards {
 public:
  QueuedAwards() { MngrAntMethod::instance()->SetRun(false); }

  // Returns the rewards of all pop-ups that were queued since the last call.
  std::vector<LotteryLootData> Take() {
    std::vector<LotteryLootData> rewards;
    const Ref<MngrAntMethod> queue = MngrAntMethod::instance();
    for (const MngrAntMethod::Item& item : queue->GetCurrPlayList()) {
      if (const auto* award = dynamic_cast<MngrAntMethodData::IMngrAntMethod_ShowAward*>(item.get()))
        rewards.insert(rewards.end(), award->dataList.begin(), award->dataList.end());
    }
    queue->Clear();
    queue->SetRun(false);
    return rewards;
  }
};

}  // namespace Tolvane
