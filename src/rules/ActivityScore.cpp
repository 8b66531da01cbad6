#include "rules/ActivityScore.h"

#include <numeric>

#include "engine/math/Math.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ObservablePlayer.h"

namespace Tolvane::Mirel::Data::Entity {

ActivityScore::ActivityScore(int64_t floors, int64_t handicap, float health, int64_t secondsLeft)
    : floor(5000 * floors),
      handicap(handicap),
      health(engine::Truncate(health * 1000)),
      time(5 * secondsLeft),
      level(10 * CurrentPlayer().Level()) {}

int64_t ActivityScore::OfAttributes() {
  constexpr int64_t kPerLevel = -20;
  const auto& attributes = CurrentUser().getActivityPlay().ActivityAttribute();
  if (!attributes) return 0;
  const auto& levels = attributes->AttributeLevel;
  return kPerLevel * std::accumulate(levels.begin(), levels.end(), int64_t{0});
}

}  // namespace Tolvane::Mirel::Data::Entity
