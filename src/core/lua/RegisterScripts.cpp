#include "core/lua/LuaBehaviour.h"
#include "core/lua/LuaComponent.h"
#include "core/lua/LuaContext.h"
#include "core/lua/LuaManager.h"
#include "core/lua/LuaNetProxy.h"
#include "core/lua/Util.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterScripts(engine::TypeRegistry& types) {
  types.Add<Lunvale::LuaBehaviour>("Lunvale.LuaBehaviour");
  types.Add<Lunvale::LuaManager>("Lunvale.LuaManager");
  types.Add<Lunvale::Util>("Lunvale.Util");
  types.Add<LuaComponent>("Tolvane.LuaComponent");
  types.Add<LuaContext>("Tolvane.LuaContext");
  types.Add<LuaNetProxy>("Tolvane.LuaNetProxy");
  types.Add<LuaPbMsgTest>("Tolvane.LuaPbMsgTest");
  types.Add<LuaTest>("Tolvane.LuaTest");
}

}  // namespace Tolvane
