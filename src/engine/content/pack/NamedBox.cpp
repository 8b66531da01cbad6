/*
 * Draws a plain picture to stand for a named thing: a box in one colour with a darker frame and
 * its name in the middle. Everything, letters included, is made of filled rectangles.
 */
#include "engine/content/pack/NamedBox.h"

#include <stb/stb_easy_font.h>

#include <algorithm>
#include <stdexcept>

#include "engine/types/FieldKind.h"

#include <nlohmann/json.hpp>

namespace engine {
namespace {

struct Pixel {
  uint8_t r, g, b, a;
};

// right and bottom are exclusive, and whatever lies outside the image is cut off.
void Fill(Image& image, int left, int top, int right, int bottom, Pixel pixel) {
  for (int y = std::max(top, 0); y < std::min(bottom, image.height); ++y) {
    for (int x = std::max(left, 0); x < std::min(right, image.width); ++x) {
      uint8_t* at = &image.rgba[4 * (y * image.width + x)];
      at[0] = pixel.r, at[1] = pixel.g, at[2] = pixel.b, at[3] = pixel.a;
    }
  }
}

// The font's letters are made of rectangles, in units of a pixel.
void Write(Image& image, std::string text, Pixel ink) {
  // The layout in which the font library writes its corners, 16 bytes each; it must not change.
  struct Corner {
    float x, y, z;
    uint8_t color[4];
  };
  std::vector<Corner> corners(4 * 270 * std::max<size_t>(1, text.size() / 8 + 1));
  int quads = stb_easy_font_print(0, 0, text.data(), nullptr, corners.data(),
                                  static_cast<int>(corners.size() * sizeof(Corner)));
  int width = stb_easy_font_width(text.data()), height = 8;
  // The largest whole scale at which the name takes at most 4/5 of the width and half the height.
  // For a box of 320 by 64 and a name 60 wide, 256 / 60 and 32 / 8 both give 4. Below 1 the box
  // stays without a name.
  int scale = std::min(image.width * 4 / 5 / std::max(width, 1), image.height / 2 / height);
  if (scale < 1) return;
  int left = (image.width - width * scale) / 2, top = (image.height - height * scale) / 2;
  for (int i = 0; i < quads; ++i) {
    // Of a rectangle's four corners, the first and third lie opposite each other.
    const Corner &first = corners[4 * i], &last = corners[4 * i + 2];
    Fill(image, left + int(first.x) * scale, top + int(first.y) * scale, left + int(last.x) * scale,
         top + int(last.y) * scale, ink);
  }
}

}  // namespace

Image NamedBox(const std::string& name, int width, int height, const std::string& color) {
  Color paint;
  if (width < 1 || height < 1 || width > 4096 || height > 4096 || !KindOf<Color>().Read(&paint, color, "")) {
    throw std::runtime_error("the box " + name + " needs a size from 1 to 4096 and a colour like #8899AA");
  }
  auto shade = [&](float share) {
    return Pixel{uint8_t(paint.r * share * 255), uint8_t(paint.g * share * 255), uint8_t(paint.b * share * 255),
                 uint8_t(paint.a * 255)};
  };
  Image image{width, height, std::vector<uint8_t>(size_t(4) * width * height)};
  // A 32nd of the shorter side, from 1 to 3 pixels: 20 gives 1, 64 gives 2, 256 gives 3.
  int frame = std::clamp(std::min(width, height) / 32, 1, 3);
  Fill(image, 0, 0, width, height, shade(0.7f));
  // Painted over the darker fill, so that only the frame of it remains.
  Fill(image, frame, frame, width - frame, height - frame, shade(1));
  // Green weighs most, as the eye sees it brightest. #8899AA comes to about 0.59, so its name is
  // written in dark ink.
  bool light = paint.r * 0.3f + paint.g * 0.6f + paint.b * 0.1f > 0.55f;
  Write(image, name, light ? Pixel{30, 34, 42, 255} : Pixel{255, 255, 255, 255});
  return image;
}

}  // namespace engine
