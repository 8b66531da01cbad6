#include "config/ManagerCsv.h"
#include "config/Response.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterConfig(engine::TypeRegistry& types) {
  using Language = ManagerCsv::Language;
  using SDKPlatform = ManagerCsv::SDKPlatform;
  types.Add<Edition>("Tolvane.Edition");
  types.Add<ManagerCsv>("Tolvane.ManagerCsv");
  types.Add<Response>("Tolvane.Response");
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
