// What the player's records say, so that a test sees whether anything has changed them.
#pragma once

#include <string>

namespace Tolvane {

std::string ReadRecords();  // all that scripts can read without asking for an id

}  // namespace Tolvane
