// Checks of rules that name the first condition which fails.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Tolvane {

struct Condition {
  std::function<void()> breakIt;
  std::string reason;
};
using Conditions = std::vector<Condition>;

// The check passes at first. Then its conditions are broken one by one, the last of them first, and stay broken: it
// always names the one broken just now. It leaves the player's record alone.
void ExpectReasons(const std::function<std::string()>& check, const Conditions& fromLastToFirst);

}  // namespace Tolvane
