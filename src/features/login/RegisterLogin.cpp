#include "engine/types/TypeRegistry.h"
#include "features/login/NotifyJpUserWindow.h"

namespace Tolvane {

void RegisterLogin(engine::TypeRegistry& types) { types.Add<Mirel::View::Panel::NotifyJpUserWindow>(); }

}  // namespace Tolvane
