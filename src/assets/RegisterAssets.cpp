#include "assets/AssetsManager.h"
#include "assets/LoginMsgProxy.h"
#include "assets/PreLoadingComp.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterAssets(engine::TypeRegistry& types) {
  using AssetsType = AssetsManager::AssetsType;
  types.Add<AssetsManager>("Tolvane.AssetsManager");
  types.Add<LoginMsgProxy>("Tolvane.LoginMsgProxy");
  types.Add<PreLoadingComp>("Tolvane.PreLoadingComp");
  types.AddEnum<AssetsType>("Tolvane.AssetsManager.AssetsType", {
#define ASSETS_TYPE(name, value) {#name, AssetsType::name},
#include "assets/AssetsTypes.inc"
#undef ASSETS_TYPE
                                                                });
}

}  // namespace Tolvane
