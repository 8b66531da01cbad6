#include "config/AllRows.h"
#include "config/DocumentStartLoad.h"
#include "config/ManagerCsv.h"
#include "config/Response.h"
#include "config/UpdateMain.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterConfig(engine::TypeRegistry& types) {
  using Language = ManagerCsv::Language;
  using SDKPlatform = ManagerCsv::SDKPlatform;
  types.Add<Edition>("Tolvane.Edition");
  types.Add<ManagerCsv>("Tolvane.ManagerCsv");
  types.Add<Response>("Tolvane.Response");
  types.Add<UpdateMain>("Tolvane.UpdateMain");
  types.Add<DocumentStartLoad>("Tolvane._DocumentStartLoad");

  // Rows that scripts also make for themselves.
#define ROW(name) types.Add<name>("Tolvane." #name);
  ROW(TypeCsvAchievement)
  ROW(TypeCsvCampCombat)
  ROW(TypeCsvClientPlatformConstant)
  ROW(TypeCsvConstant)
  ROW(TypeCsvGoods)
  ROW(TypeCsvInstance)
  ROW(TypeCsvInstanceSet)
  ROW(TypeCsvItem)
  ROW(TypeCsvServantEquip)
#undef ROW

  types.AddEnum<Language>(
      "Tolvane.ManagerCsv.Language",
      {{"cn", Language::cn}, {"tw", Language::tw}, {"jp", Language::jp}, {"kr", Language::kr}, {"en", Language::en}});
  types.AddEnum<SDKPlatform>("Tolvane.ManagerCsv.SDKPlatform", {
#define SDK_PLATFORM(name, language) {#name, SDKPlatform::name},
#include "config/SDKPlatforms.inc"
#undef SDK_PLATFORM
                                                               });
}

}  // namespace Tolvane
