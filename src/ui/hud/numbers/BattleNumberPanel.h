// The numbers and words that float over units in a battle.
// Incomplete: it collects the records of a frame, but neither merges nor draws them.
#pragma once

#include <vector>

#include "battle/skills/packs/DamageInfo.h"

namespace Tolvane {

class BattleNumberPanel : public engine::Component {
 public:
  static Ref<BattleNumberPanel> current;  // null outside battles

  // Queues the record for the end of the frame. Does nothing without a panel.
  static void Show(const DamageInfo& damageInfo);
  const std::vector<DamageInfo>& Queued() const { return queued_; }  // of the latest frame that had any

  void Awake() override { current = this; }

 private:
  std::vector<DamageInfo> queued_;
  int frame_ = -1;
};

}  // namespace Tolvane
