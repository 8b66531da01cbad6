#include "scripting/Util.h"

#include <cmath>
#include <stdexcept>

#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/codec/Codec.h"
#include "engine/content/Resources.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/EventListener.h"
#include "scripting/LuaConst.h"
#include "scripting/LuaGUITool.h"
#include "scripting/LuaManager.h"

namespace Lunvale {

using namespace Tolvane;
using engine::Files;

// Numbers and texts

namespace {

[[noreturn]] void Refuse(const Value& o) { throw std::invalid_argument("\"" + o.Text() + "\" is no such number"); }

double NumberOf(const Value& o) {
  if (o.IsNone()) return 0;
  if (o.Is<bool>()) return o.As<bool>();
  if (o.Is<double>()) return o.As<double>();
  if (auto number = engine::Text::ToDouble(o.Text())) return *number;
  Refuse(o);
}

}  // namespace

int Util::Int(const Value& o) {
  int64_t number = Long(o);
  if (!std::in_range<int>(number)) Refuse(o);
  return static_cast<int>(number);
}

int64_t Util::Long(const Value& o) {
  if (o.Is<int64_t>() || o.Is<std::string>()) {  // ids have more digits than a double
    if (auto whole = engine::Text::ToInt64(o.Text())) return *whole;
    Refuse(o);
  }
  double number = NumberOf(o);
  if (!(std::abs(number) < 0x1p63)) Refuse(o);
  return engine::RoundEven64(number);
}

double Util::Float(const Value& o) { return std::nearbyint(static_cast<float>(NumberOf(o)) * 100.0) / 100; }

int Util::Random(int min, int max) { return engine::Random::Shared().Int(min, max); }
float Util::Random(float min, float max) { return engine::Random::Shared().Float(min, max); }

int64_t Util::GetTime() { return (engine::Time::Utc().ticks - GUtilTime::UTC_START.ticks) / 10'000; }

std::string Util::md5(const std::string& source) { return engine::Md5Hex(source); }

std::string Util::md5file(const std::string& file) {
  const auto own = Files::InOwnFolders(file);
  if (const auto bytes = own ? Files::Read(*own) : std::nullopt) return md5(*bytes);
  throw std::runtime_error("md5file() fail, error:" + file + " is no file of the game");
}

// Objects

Util::ObjectRef Util::ObjectOf(Place go) {
  ComponentRef component = go.As<engine::Component>();
  return component ? component->Owner() : go.As<SceneObject>();
}

Util::ObjectRef Util::Child(Place go, const std::string& subnode) {
  ObjectRef object = ObjectOf(go);
  return object ? object->FindChild(subnode) : nullptr;
}

Util::ObjectRef Util::Peer(Place go, const std::string& subnode) {
  ObjectRef object = ObjectOf(go);
  return object ? Child(object->Parent(), subnode) : nullptr;
}

namespace {

const engine::Type& ComponentType(const std::string& name, const std::string& below = "") {
  const engine::Type* type = engine::TypeRegistry::Instance().Find(name, below);
  if (!type || !type->IsComponent()) throw std::invalid_argument("there is no component " + name);
  return *type;
}

}  // namespace

Util::ComponentRef Util::GetByName(Place go, const std::string& subnode, const std::string& typeName) {
  auto found = LuaGUITool::ComponentsOf(Child(go, subnode), ComponentType(typeName));
  return found.empty() ? nullptr : found.front();
}

Util::ComponentRef Util::AddByName(Place go, const std::string& typeName) {
  for (const auto& each : LuaGUITool::ComponentsOf(ObjectOf(go), ComponentType(typeName))) engine::Destroy(each);
  return AddComponent(go, "", typeName);
}

Util::ComponentRef Util::AddComponent(Place go, const std::string& assembly, const std::string& classname) {
  ObjectRef object = ObjectOf(go);
  return object ? object->Add(ComponentType(classname, assembly)) : nullptr;
}

void Util::ClearChild(Place go) {
  ObjectRef object = ObjectOf(go);
  while (object && object->ChildCount() > 0) engine::Destroy(object->Child(object->ChildCount() - 1));
}

void Util::AddClick(Place go, Function luafunc) {
  if (ObjectRef object = ObjectOf(go))
    engine::EventListener::Get(object)->onClick += [luafunc](ObjectRef) { luafunc(); };
}

Util::ObjectRef Util::LoadPrefab(const std::string& name) { return engine::Resources::Load<SceneObject>(name); }

void Util::ClearMemory() {
  engine::Resources::ReclaimUnused();
  if (auto scripts = LuaManager::GetInstance()) scripts->LuaGC();
}

// Files

std::string Util::DataPath() { return Files::PersistentPath() + "/assetbundle/"; }
std::string Util::ASPath() { return AppContentPath() + "assetbundle/"; }
std::string Util::AppContentPath() { return Files::ShippedPath() + "/"; }

std::optional<std::string> Util::GetSAPB(const std::string& name) {
  for (const std::string& scripts : {DataPath() + "assetbundle/lua", ASPath() + "lua", LuaConst::luaDir()}) {
    auto file = Files::Inside(scripts + "/3rd/pbc", name);
    if (!file) break;
    if (Files::Exists(*file)) return Files::Read(*file);
  }
  UtilLog::LogError(" WWW load LocalFile error:" + name);
  return std::nullopt;
}

// Others

void Util::Log(const std::string& str) { UtilLog::Log(str); }
void Util::LogWarning(const std::string& str) { engine::Log::Warning("{}", str); }
void Util::LogError(const std::string& str) { UtilLog::LogError(str); }

std::optional<std::vector<Value>> Util::CallMethod(const std::string& module, const std::string& func,
                                                   const std::vector<Value>& args) {
  auto scripts = LuaManager::GetInstance();
  return scripts ? scripts->CallFunction(module + "." + func, args) : std::nullopt;
}

namespace {

// Scripts have one kind of number: between whole ones they draw whole ones.
double RandomNumber(double min, double max) {
  int from = engine::Truncate(min), below = engine::Truncate(max);
  if (from == min && below == max) return Util::Random(from, below);
  return Util::Random(static_cast<float>(min), static_cast<float>(max));
}

template <auto function, class... A>
Value OrNil(A... args) {
  auto answer = function(args...);
  return answer ? Value(*answer) : Value();
}

}  // namespace

void Util::Describe(engine::TypeInfo<Util>& type) {
  type.Static("Int", &Int).Static("Long", &Long).Static("Float", &Float).Static("Random", &RandomNumber);
  type.Static("Uid", &Uid).Static("GetTime", &GetTime).Static("md5", &md5).Static("md5file", &md5file);
  type.Static("Child", &Child).Static("Peer", &Peer).Static("Get", &GetByName).Static("Add", &AddByName);
  type.Static("AddComponent", &AddComponent).Static("ClearChild", &ClearChild).Static("AddClick", &AddClick);
  type.Static("LoadPrefab", &LoadPrefab).Static("ClearMemory", &ClearMemory);
  type.Property("DataPath", &DataPath, nullptr).Static("ASPath", &ASPath).Static("AppContentPath", &AppContentPath);
  type.Static("GetSAPB", &OrNil<&GetSAPB, std::string>);
  type.Static("Log", &Log).Static("LogWarning", &LogWarning).Static("LogError", &LogError);
  type.Static("CallMethod", &OrNil<&CallMethod, std::string, std::string, std::vector<Value>>);
  type.Static("CheckEnvironment", &CheckEnvironment).Static("CheckRuntimeFile", &CheckRuntimeFile);
}

}  // namespace Lunvale
