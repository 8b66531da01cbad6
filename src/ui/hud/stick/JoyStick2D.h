// Draws the floating stick with which the player steers the hero.
// Incomplete: draws nothing.
#pragma once

namespace Tolvane {

class JoyStick2D : public engine::Component {};

}  // namespace Tolvane
