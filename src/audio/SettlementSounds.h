// The rows of the sound table that the result screens play.
#pragma once

#include <cstdint>

namespace Tolvane::Mirel::View::Panel::SettlementSounds {

constexpr int64_t kVictory = 99120100351;
constexpr int64_t kDefeat = 99120100352;
constexpr int64_t kReward = 99120100395;
constexpr int64_t kExperience = 99120100648;
constexpr int64_t kLoot = 99120100649;
constexpr int64_t kGold = 99120100650;
constexpr int64_t kLevelUp = 99120100651;

}  // namespace Tolvane::Mirel::View::Panel::SettlementSounds
