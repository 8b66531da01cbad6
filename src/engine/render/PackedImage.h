// The form in which packed content holds its pictures: many times faster to read than a PNG, and just as exact.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/render/Image.h"

namespace engine {

class PackedImage {
 public:
  static std::string Pack(const Image& image);  // equal images give equal bytes

  static std::optional<PackedImage> Open(std::string_view file);  // nullopt for any other file
  int Width() const { return width_; }
  int Height() const { return height_; }
  std::optional<Image> Unpack() const;  // nullopt if damaged

 private:
  int width_ = 0, height_ = 0;
  std::string pixels_;
};

}  // namespace engine
