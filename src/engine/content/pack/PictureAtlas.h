// One picture made of many.
#pragma once

#include <string>
#include <vector>

#include "engine/render/Image.h"

namespace engine {

struct PictureAtlas {
  std::string json;  // the sprites' places and borders, as an `x.atlas.json`
  Image picture;

  struct Part {
    std::string name;
    std::string file;  // the picture's bytes
  };
  // `settings` is the folder's `atlas.json`, or empty: borders, and sprites without a picture, which become boxes with
  // their name. Throws when something cannot be read or does not fit.
  static PictureAtlas Make(const std::vector<Part>& parts, const std::string& settings, const std::string& pictureFile);
};

}  // namespace engine
