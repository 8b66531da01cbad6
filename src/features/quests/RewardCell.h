// Reward cells that are filled by hand, of older templates.
#pragma once

#include <string>

#include "model/NotifyingRecord.h"
#include "model/bag/DrawResultData.h"

namespace Tolvane {

struct RewardCell {
  struct Icon {
    Asset<engine::Atlas> atlas;
    std::string sprite;  // empty for a kind that has none
  };
  static Icon IconOf(const DrawResultData& reward);
  static std::string CountOf(const DrawResultData& reward);  // "x3"; "x1" for what one can own only once

  static void Fill(Ref<SceneObject> icon, const DrawResultData& reward);  // a sprite, whose first child is the count
};

}  // namespace Tolvane
