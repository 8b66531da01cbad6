// Small helpers for scripts.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Function.h"

namespace Lunvale {

// What is thrown here is an error of the script that called.
struct Util {
  using Value = engine::Value;
  using ObjectRef = engine::Ref<engine::SceneObject>;
  using ComponentRef = engine::Ref<engine::Component>;
  using Place = engine::Ref<engine::Object>;  // a scene object, or one of its components

  // From numbers, their texts, truth values and none. Halves go to the even side; all else throws.
  static int Int(const Value& o);
  static int64_t Long(const Value& o);
  static double Float(const Value& o);  // with two decimals

  static int Random(int min, int max);  // below `max`
  static float Random(float min, float max);
  static std::string Uid(const std::string& uid) { return uid.substr(uid.rfind('_') + 1); }
  static int64_t GetTime();  // milliseconds since 1970, by the device's clock

  static std::string md5(const std::string& source);
  static std::string md5file(const std::string& file);  // of the game's own files; throws when it cannot be read

  // None for what is not there. Scripts name the type: Util.Get(go, "Top/gold", "Label").
  static ObjectRef Child(Place go, const std::string& subnode);
  static ObjectRef Peer(Place go, const std::string& subnode);
  template <class T>
  static engine::Ref<T> Get(Place go, const std::string& subnode) {
    ObjectRef child = Child(go, subnode);
    return child ? child->Get<T>() : nullptr;
  }
  template <class T>
  static engine::Ref<T> Add(Place go) {  // in place of all that it has of this type
    ObjectRef object = ObjectOf(go);
    if (!object) return nullptr;
    for (const auto& each : object->GetAll<T>()) engine::Destroy(each);
    return object->Add<T>();
  }
  static ComponentRef AddComponent(Place go, const std::string& assembly, const std::string& classname);
  static void ClearChild(Place go);
  static void AddClick(Place go, Tolvane::Function luafunc);
  static ObjectRef LoadPrefab(const std::string& name);  // of the built-in resources
  static void ClearMemory();

  // Folders, with a final "/".
  static std::string DataPath();        // of downloaded bundles
  static std::string ASPath();          // of shipped bundles
  static std::string AppContentPath();  // of all that is shipped

  static std::optional<std::string> GetSAPB(const std::string& name);  // a file of the scripts' message schema

  static void Log(const std::string& str);
  static void LogWarning(const std::string& str);
  static void LogError(const std::string& str);

  // Calls module.func of the game's scripts. None: there is no such function, or it failed.
  static std::optional<std::vector<Value>> CallMethod(const std::string& module, const std::string& func,
                                                      const std::vector<Value>& args = {});

  // Only an editor's project can lack something.
  static bool CheckEnvironment() { return true; }
  static int CheckRuntimeFile() { return 0; }

  static void Describe(engine::TypeInfo<Util>& type);

 private:
  static ObjectRef ObjectOf(Place go);
  static ComponentRef GetByName(Place go, const std::string& subnode, const std::string& typeName);
  static ComponentRef AddByName(Place go, const std::string& typeName);
};

}  // namespace Lunvale
