// Draws the pictures that content describes in lines, each only when something that goes into it has changed.
#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

#include "engine/content/pack/PhotoStudio.h"
#include "engine/content/pack/pictures/Lettering.h"
#include "engine/content/pack/pictures/PictureCache.h"
#include "engine/content/pack/pictures/Stencil.h"

namespace engine {

struct SvgLayer;

// A picture that is yet to be drawn.
struct PicturePlan {
  std::string place;  // file and line, for faults
  PictureLine line;
  int density = 1;  // pixels a unit
  std::string key;  // equal keys give equal pixels
};

// What came of a plan: a packed picture, or the reason why there is none.
struct DrawnPicture {
  std::string file, fault;
};

// Faults begin with the place of the line.
class Pictures {
 public:
  // The stencils are the files `stencils/*.svg` of the content folder.
  Pictures(const std::string& content, std::string cacheFolder);

  PicturePlan Plan(std::string place, std::string_view line, int density = 1);  // throws faults
  std::vector<DrawnPicture> Draw(std::span<const PicturePlan> plans);           // on all cores

  std::string Pack(std::string file);  // a PNG; any other file comes back as it is

  PictureCache& Cache() { return cache_; }

 private:
  const Stencil& FindStencil(const std::string& name);
  std::vector<SvgLayer> FillLayers(const PicturePlan& plan);

  std::string content_;
  std::map<std::string, Stencil> stencils_;
  Lettering lettering_;
  PhotoStudio studio_;
  PictureCache cache_;
};

}  // namespace engine
