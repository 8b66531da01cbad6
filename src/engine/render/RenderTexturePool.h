// Keeps released render textures, to reuse them for requests of the same size.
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
