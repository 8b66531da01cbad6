// Turns SVG documents into pixels.
#pragma once

#include <span>
#include <string>

#include "engine/render/Image.h"

namespace engine {

struct SvgLayer {
  std::string name;  // for faults
  std::string svg;
  int left = 0, top = 0;  // in units
};

// Draws the layers over each other, at `density` pixels a unit. A document can refer to nothing outside itself: no file
// and no address. Throws when one cannot be read. Any thread.
Image Rasterize(std::span<const SvgLayer> layers, int width, int height, int density);

// Converts the pixels of cairo and FreeType to straight alpha. `pitch` is the bytes from one row to the next.
Image FromPremultipliedBgra(const uint8_t* pixels, int width, int height, int pitch);

}  // namespace engine
