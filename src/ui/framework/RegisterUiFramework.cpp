#include "engine/types/TypeRegistry.h"
#include "ui/framework/GUtilUISuper.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/NetworkWatingBoxBase.h"

namespace Tolvane {

void RegisterUiFramework(engine::TypeRegistry& types) {
  types.Add<GUtilUISuper>();
  types.Add<MngrAntMethod>();
  types.Add<Mirel::View::Panel::NetworkWatingBoxBase>();
}

}  // namespace Tolvane
