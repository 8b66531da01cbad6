// Symbols, words and emoji from the installed fonts, in forms that an SVG can hold.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/math/Math.h"
#include "engine/render/Image.h"

namespace engine {

// Stencils get outlines instead of <text>, so that a picture does not depend on how the machine matches and hints
// fonts. Places are SVG's: y is down. Each call throws when its font is not installed or lacks what is asked for.
class Lettering {
 public:
  Lettering();
  ~Lettering();

  // Path data of the icon font's symbol of that name, in a square of `size` around `middle`.
  std::string Symbol(const std::string& name, float size, Vec2 middle);

  // Path data of a text in the title font, its capitals centred on `middle`. It shrinks to fit `width`. East Asian
  // characters come from the font that texts take them from.
  std::string Word(std::string_view text, float size, Vec2 middle, float width);

  Image Emoji(std::string_view emoji);  // in colour, cut to its bounds

  std::string Fingerprint(std::string_view line);  // of the font files that a picture of this line may need

 private:
  class Face;
  Face& FaceOf(char32_t character);
  std::unique_ptr<Face> symbols_, title_, eastAsian_, emoji_;
  std::string fingerprint_;
};

}  // namespace engine
