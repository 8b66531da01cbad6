// Taps at random through the game, to find what no row of the tour thought of.
#pragma once

#include <cstdint>

namespace Tolvane {

class Player;

// Takes so many steps from wherever the player is: a control that a finger can reach, untried ones first, or now and
// then the back key, which must lead home in the end. Stops at the first failure and prints the steps up to it in the
// form of a tour row. Returns the number of battles on its way.
int Walk(Player& player, uint32_t seed, int steps);

}  // namespace Tolvane
