#include "assets/AssetsManager.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterAssets(engine::TypeRegistry& types) {
  using AssetsType = AssetsManager::AssetsType;
  types.Add<AssetsManager>("Tolvane.AssetsManager");
  types.AddEnum<AssetsType>("Tolvane.AssetsManager.AssetsType", {
#define ASSETS_TYPE(name, value) {#name, AssetsType::name},
#include "assets/AssetsTypes.inc"
#undef ASSETS_TYPE
                                                                });
}

}  // namespace Tolvane
