// Stands in for a picture that nobody has drawn yet: a box with its name.
#pragma once

#include <string>

#include "engine/render/Image.h"

namespace engine {

Image NamedBox(const std::string& name, int width, int height, const std::string& color);  // "#RRGGBB"

}  // namespace engine
