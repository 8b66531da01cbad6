// The moments of a cast at which its script runs.
#pragma once

#include <cstddef>

namespace Tolvane {

enum class SkillPoint {
  Start,
  Release,
  Interrupt,
  End,
  // The grouped points have any number of functions, which timelines schedule.
  Effect,
  Performance,
  Performance2,
};
inline constexpr size_t kSkillPointCount = 7;

constexpr bool IsGrouped(SkillPoint point) { return point >= SkillPoint::Effect; }

}  // namespace Tolvane
