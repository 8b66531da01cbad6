// One texture made of many sprites.
#pragma once

#include <string>
#include <vector>

namespace engine {

class Pictures;

struct PictureAtlas {
  std::string json;                 // the sprites' places and borders, as an `x.atlas.json`
  std::string picture;              // the texture, packed
  std::vector<std::string> faults;  // of single sprites, which are empty: so what names them makes no further faults

  // What a folder `x.atlas` holds.
  struct Source {
    struct File {
      std::string name;  // of the sprite
      std::string bytes;
    };
    std::vector<File> files;
    std::string settings;      // its `atlas.json`, or empty: a line for each drawn sprite, and the borders of files
    std::string settingsName;  // for faults
    std::string pictureName;   // of the file that is to hold `picture`
  };

  // Throws when the atlas as a whole cannot be read or does not fit.
  static PictureAtlas Make(const Source& source, Pictures& pictures);
};

}  // namespace engine
