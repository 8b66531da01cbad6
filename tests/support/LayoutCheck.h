// Looks over the topmost screen or window for what a player would call broken.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {

// Returns one line for each fault, beginning with the object's path: a text that is cut, tiny or still a key, a label
// or control outside the screen, a bare box where a picture should be, a control that a finger cannot reach, and a
// button that leads nowhere.
std::vector<std::string> CheckLayout();

}  // namespace Tolvane
