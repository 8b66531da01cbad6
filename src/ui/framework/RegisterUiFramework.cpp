#include "engine/types/TypeRegistry.h"
#include "ui/framework/MngrAntMethod.h"

namespace Tolvane {

void RegisterUiFramework(engine::TypeRegistry& types) { types.Add<MngrAntMethod>("Tolvane.MngrAntMethod"); }

}  // namespace Tolvane
