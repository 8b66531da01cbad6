// A picture in memory.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Image {
  static constexpr int kLargest = 16384;  // pixels a side of a file

  int width = 0, height = 0;
  std::vector<uint8_t> rgba;  // four bytes a pixel, top row first

  static std::optional<Image> Decode(std::string_view file);  // PNG, JPEG or packed
  static Image Black(int width, int height);                  // opaque
  std::string Png() const;
  std::string Jpeg(int quality) const;  // 1 to 100
};

}  // namespace engine
