#include "core/UtilWebViewHelp.h"

namespace Tolvane {

void UtilWebViewHelp::Clear() {
  while (Ref<SceneObject> view = engine::Find("Web View")) engine::Destroy(view);
}

}  // namespace Tolvane
