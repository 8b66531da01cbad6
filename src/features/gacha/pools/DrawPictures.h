// The pictures that the tables name for draw pools.
#pragma once

#include "assets/AssetsManager.h"
#include "engine/render/Texture.h"

namespace Tolvane::Mirel::View::Panel {

// Null without a name or a file. They go with the draw screen where memory is short.
inline Asset<engine::Texture> DrawPicture(const std::string& name) {
  using enum AssetsManager::AssetsType;
  if (name.empty()) return nullptr;
  return AssetsManager::LoadResources<engine::Texture>(
      "UI/UIImage/Draw/" + name, AssetsManager::isMemoryUnloadOnClose() ? Temp_Lottery : UIPrefab);
}

}  // namespace Tolvane::Mirel::View::Panel
