#include "scripting/LuaComponent.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "scripting/LuaManager.h"

namespace Tolvane {
namespace {

std::string InPatchFolder(std::string_view path) {
  constexpr std::string_view kUi = "mirel/UI", kPatch = "mirel/Patch";
  if (!path.starts_with("mirel")) return fmt::format("{}/{}", kPatch, path);
  return engine::Text::Replace(path, kUi, kPatch);
}

}  // namespace

void LuaComponent::RunLuaFile(const std::string& luaPath) {
  auto scripts = Lunvale::LuaManager::GetInstance();
  if (!scripts) return UtilLog::LogError("{} comes before the script host", luaPath);
  auto returned = scripts->DoFile(InPatchFolder(luaPath));
  if (returned.empty()) return UtilLog::LogError("Lua脚本没有返回Table对象");
  LuaModule = returned.front().As<engine::LuaTable>();
}

void LuaComponent::CallLuaFunction(const std::string& funcName, const std::vector<Value>& args) {
  if (args.size() <= 2) LuaModule.Call(funcName, args);
}

void LuaComponent::Awake() {
  if (m_luaPath.empty()) return UtilLog::LogError("Lua脚本路径不能为空");
  RunLuaFile(m_luaPath);
  CallLuaFunction("Awake", {LuaModule, Owner()});
}

void LuaComponent::OnDestroy() {
  CallLuaFunction("OnDestroy", {LuaModule});
  LuaModule = {};
}

void LuaComponent::Describe(engine::TypeInfo<LuaComponent>& type) {
  FIELDS(m_luaPath);
  METHODS(RunLuaFile, CallLuaFunction);
}

}  // namespace Tolvane
