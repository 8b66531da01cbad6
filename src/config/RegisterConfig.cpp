#include "config/AllRows.h"
#include "config/ManagerCsv.h"
#include "config/Response.h"
#include "config/retired/DocumentStartLoad.h"
#include "config/retired/UpdateMain.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterConfig(engine::TypeRegistry& types) {
  using Language = ManagerCsv::Language;
  using SDKPlatform = ManagerCsv::SDKPlatform;
  types.Add<ManagerCsv>();
  types.Add<Response>();
  types.Add<SuperType>();
  types.Add<UpdateMain>();
  types.Add<DocumentStartLoad>("Tolvane._DocumentStartLoad");

  // Row types that scripts also construct.
  types.Add<TypeCsvAchievement>();
  types.Add<TypeCsvCampCombat>();
  types.Add<TypeCsvClientPlatformConstant>();
  types.Add<TypeCsvConstant>();
  types.Add<TypeCsvGoods>();
  types.Add<TypeCsvInstance>();
  types.Add<TypeCsvInstanceSet>();
  types.Add<TypeCsvItem>();
  types.Add<TypeCsvServantEquip>();

  types.AddEnum<Language>("Tolvane.ManagerCsv.Language", VALUES(Language, cn, tw, jp, kr, en));
  types.AddEnum<SDKPlatform>("Tolvane.ManagerCsv.SDKPlatform", {
#define SDK_PLATFORM(name, language) {#name, SDKPlatform::name},
#include "core/SDKPlatforms.inc"
#undef SDK_PLATFORM
                                                               });
}

}  // namespace Tolvane
