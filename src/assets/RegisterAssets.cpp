#include "assets/AssetBundleManager.h"
#include "assets/AssetsManager.h"
#include "assets/LoginMsgProxy.h"
#include "assets/PreLoadingComp.h"
#include "assets/SceneParts.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterAssets(engine::TypeRegistry& types) {
  using AssetsType = AssetsManager::AssetsType;
  types.Add<AppEvent>("Tolvane.AppEvent");
  types.Add<AssetBundleManager>("Tolvane.AssetBundleManager");
  types.Add<AssetsManager>("Tolvane.AssetsManager");
  types.Add<EditorDebugUpdate>("Tolvane.EditorDebugUpdate");
  types.Add<InitSqlite>("Tolvane.InitSqlite");
  types.Add<LoginMsgProxy>("Tolvane.LoginMsgProxy");
  types.Add<NavMeshRenderer>("Tolvane.NavMeshRenderer");
  types.Add<Navigator>("Tolvane.Navigator");
  types.Add<NavmeshController>("Tolvane.NavmeshController");
  types.Add<PreLoadingComp>("Tolvane.PreLoadingComp");
  types.AddEnum<AssetsType>("Tolvane.AssetsManager.AssetsType", {
#define ASSETS_TYPE(name, value) {#name, AssetsType::name},
#include "assets/AssetsTypes.inc"
#undef ASSETS_TYPE
                                                                });
}

}  // namespace Tolvane
