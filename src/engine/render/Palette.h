// The named colours that stencils and models are written in.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/math/Math.h"

namespace engine {

struct Palette {
  // Reads a name or six hex digits, followed by any of "+30" (30 % of the way to a warm white), "-30" (to ink) and
  // "/30" (30 % alpha), as in "gold+30/70". Returns nothing for any other text.
  static std::optional<Color> Parse(std::string_view text);

  // Changes whenever a named colour does: part of the key of what is cached.
  static std::string Fingerprint();
};

}  // namespace engine
