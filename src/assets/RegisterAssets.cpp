#include "assets/AssetBundleManager.h"
#include "assets/AssetsManager.h"
#include "assets/LoginMsgProxy.h"
#include "assets/PreLoadingComp.h"
#include "assets/SceneParts.h"
#include "assets/UILoadingAssetBundle.h"
#include "assets/VersionUpdateInfo.h"
#include "engine/types/TypeRegistry.h"
#include "assets/_Document.h"
#include "assets/_DocumentFlow.h"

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
  types.Add<UILoadingAssetBundle>("Tolvane.UILoadingAssetBundle");
  types.Add<_Document>("Tolvane._Document");
  types.Add<_DocumentFlow>("Tolvane._DocumentFlow");
  types.AddEnum<AssetsType>("Tolvane.AssetsManager.AssetsType", {
#define ASSETS_TYPE(name, value) {#name, AssetsType::name},
#include "assets/AssetsTypes.inc"
#undef ASSETS_TYPE
                                                                });
  using STATE = VersionUpdateInfo::STATE;
  types.AddEnum<STATE>("Tolvane.VersionUpdateInfo.STATE", {{"NO_NEWEST", STATE::NO_NEWEST},
                                                           {"SHOULD_UPDATE", STATE::SHOULD_UPDATE},
                                                           {"MUST_UPDATE", STATE::MUST_UPDATE},
                                                           {"SHOULD_REPLACE", STATE::SHOULD_REPLACE},
                                                           {"SHOULD_DOWNLOAD", STATE::SHOULD_DOWNLOAD},
                                                           {"DOWNLOAD_ERROR", STATE::DOWNLOAD_ERROR},
                                                           {"UNKNOW_CONN_ERROR", STATE::UNKNOW_CONN_ERROR},
                                                           {"SHOULD_UPDATE_RETRY", STATE::SHOULD_UPDATE_RETRY}});
}

}  // namespace Tolvane
