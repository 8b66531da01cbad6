#include "assets/AssetsManager.h"
#include "assets/LoginMsgProxy.h"
#include "assets/SceneParts.h"
#include "assets/UtilStringDFA.h"
#include "assets/VersionUpdateInfo.h"
#include "assets/_Document.h"
#include "assets/_DocumentFlow.h"
#include "assets/retired/AssetBundleManager.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterAssets(engine::TypeRegistry& types) {
  using AssetsType = AssetsManager::AssetsType;
  types.Add<AppEvent>();
  types.Add<AssetBundleManager>();
  types.Add<AssetsManager>();
  types.Add<EditorDebugUpdate>();
  types.Add<InitSqlite>();
  types.Add<LoginMsgProxy>();
  types.Add<NavMeshRenderer>();
  types.Add<Navigator>();
  types.Add<NavmeshController>();
  types.Add<UtilStringDFA>();
  types.Add<_Document>();
  types.Add<_DocumentFlow>();
  types.AddEnum<AssetsType>("Tolvane.AssetsManager.AssetsType", {
#define ASSETS_TYPE(name, value) {#name, AssetsType::name},
#include "assets/AssetsTypes.inc"
#undef ASSETS_TYPE
                                                                });
  using STATE = VersionUpdateInfo::STATE;
  types.AddEnum<STATE>("Tolvane.VersionUpdateInfo.STATE",
                       VALUES(STATE, NO_NEWEST, SHOULD_UPDATE, MUST_UPDATE, SHOULD_REPLACE, SHOULD_DOWNLOAD,
                              DOWNLOAD_ERROR, UNKNOW_CONN_ERROR, SHOULD_UPDATE_RETRY));
}

}  // namespace Tolvane
