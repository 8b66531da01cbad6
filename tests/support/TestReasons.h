// Checks of rules that name the first condition which fails. Asking leaves the player's record alone.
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
// always names the one broken just now.
void ExpectReasons(const std::function<std::string()>& check, const Conditions& fromLastToFirst);

struct CheckStep {
  std::string answer;
  std::function<void()> mend;  // makes the condition behind that answer true, as narrowly as it can be
};

// The other way round, for a player who fulfils no condition at first.
//   ExpectSteps([] { return UserInfoHelper::CanBuyGold(); }, {{"CE40901", [&] { player.SetDiamond(10); }}, {"0"}});
void ExpectSteps(const std::function<std::string()>& check, const std::vector<CheckStep>& steps);

}  // namespace Tolvane
