// The order in which the battle's components update within one step; values for TypeInfo::Order.
#pragma once

namespace Tolvane::StepOrder {

// Bodies have moved before the first of these. Components of one order update in the order they were enabled.
inline constexpr int kPushApart = -20;
inline constexpr int kCoolDowns = -10;
inline constexpr int kTrees = 0;
inline constexpr int kTouches = 10;
inline constexpr int kUnits = 20;
inline constexpr int kAnimationEvents = 30;

}  // namespace Tolvane::StepOrder
