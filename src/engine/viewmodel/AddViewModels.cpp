#include "engine/Presentation.h"
#include "engine/types/TypeRegistry.h"
#include "engine/viewmodel/View.h"

namespace engine {

void ScriptWatch::Describe(TypeInfo<ScriptWatch>& type) { METHODS(Dispose); }

void AddViewModels(World&) {
  auto& types = TypeRegistry::Instance();
  types.Add<ViewBase>("ViewBase");
  types.Add<RowList>("RowList");
}

}  // namespace engine
