#include "scripting/LuaBehaviour.h"
#include "scripting/LuaComponent.h"
#include "scripting/LuaContext.h"
#include "scripting/LuaManager.h"
#include "scripting/LuaNetProxy.h"
#include "scripting/Util.h"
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
