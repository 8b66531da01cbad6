// The order in which the battle's components update within one step; values for TypeInfo::Order.
#pragma once

namespace Tolvane::StepOrder {

// Before the first of these the bodies have moved and the behaviour trees have run. Components of one order update in
// the order they were enabled.
inline constexpr int kPushApart = -20;
inline constexpr int kCoolDowns = -10;
inline constexpr int kTouches = 10;
inline constexpr int kUnits = 20;
inline constexpr int kAnimationEvents = 30;
inline constexpr int kDisplays = 100;  // bars, numbers and arrows, which show what the step has brought

}  // namespace Tolvane::StepOrder
