#include "engine/types/TypeRegistry.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {

void RegisterUiWidgets(engine::TypeRegistry& types) { types.Add<UIAlert>(); }

}  // namespace Tolvane
