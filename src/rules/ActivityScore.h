// What a won battle of the activity play is worth.
#pragma once

#include <cstdint>

namespace Tolvane::Mirel::Data::Entity {

// Line by line, as the result shows it.
struct ActivityScore {
  // The handicap is what help takes off, and health a share of the hero's hit points.
  ActivityScore(int64_t floors, int64_t handicap, float health, int64_t secondsLeft);
  int64_t floor, handicap, health, time, level;
  int64_t Sum() const { return floor + handicap + health + time + level; }

  static constexpr int64_t kPerBuff = -100;
  static int64_t OfAttributes();  // the handicap of those that were raised
};

}  // namespace Tolvane::Mirel::Data::Entity
