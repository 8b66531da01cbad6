// Stands in for a sound that nobody has recorded yet: notes, one after another.
#pragma once

#include <string>

namespace engine {

// The wave file of `{"notes": [[hertz, seconds], ...]}`, where 0 hertz is a rest. Throws when that cannot be read.
std::string Tone(const std::string& json);

}  // namespace engine
