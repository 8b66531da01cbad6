// Render textures that nobody holds wait here for the next who wants their size.
#pragma once

#include <vector>

#include "engine/render/Texture.h"

namespace engine {

class RenderTexturePool {
 public:
  static RenderTexturePool& Instance();
  Asset<RenderTexture> Take(int width, int height, int depthBits);
  void DropUnused();  // once a picture: those that were free for long

 private:
  std::vector<Asset<RenderTexture>> textures_;
  int pictures_ = 0;
};

}  // namespace engine
