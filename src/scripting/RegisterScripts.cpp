#include "engine/types/TypeRegistry.h"
#include "scripting/LuaBehaviour.h"
#include "scripting/LuaComponent.h"
#include "scripting/LuaContext.h"
#include "scripting/LuaManager.h"
#include "scripting/LuaMessages.h"
#include "scripting/Util.h"

namespace Tolvane {

void RegisterScripts(engine::TypeRegistry& types) {
  types.Add<Lunvale::LuaBehaviour>();
  types.Add<Lunvale::LuaManager>();
  types.Add<Lunvale::Util>();
  types.Add<LuaComponent>();
  types.Add<LuaContext>();
  types.Add<LuaMessages>("protobuf");
  types.Add<LuaPbMsgTest>();
  types.Add<LuaTest>();
}

}  // namespace Tolvane
