// The one line of text that describes a picture: "cell 100 c=teal + photo 92 model=ember view=head".
#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using StencilValues = std::map<std::string, std::string, std::less<>>;

// One stencil of a picture, with its size in units and the values for its holes.
struct PictureLayer {
  std::string stencil;
  int width = 0, height = 0;
  int x = 0, y = 0;  // from the middle of the picture; y is up
  StencilValues values;
};

// All of these throw when their text makes no sense.
struct PictureLine {
  static constexpr int kLargest = 4096;  // pixels a side

  static PictureLine Parse(std::string_view text);
  static StencilValues ParseValues(std::string_view text);  // "c=gold text='Level up'"

  std::vector<PictureLayer> layers;          // from back to front; the first gives the picture its size
  std::optional<std::array<int, 4>> border;  // left, bottom, right, top
};

struct NamedLine {
  std::string name, line;
};

// "digit_{0..9}", "icon_{001..012}" and "button_{gold,rose}" name a series. In its line $1 stands for what the first
// pair of braces gave, $2 for the second. A name without braces is a series of one.
std::vector<NamedLine> ExpandSeries(const NamedLine& series);

}  // namespace engine
