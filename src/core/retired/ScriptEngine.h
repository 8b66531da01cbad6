// Script classes that are created and called by name.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/types/TypeRegistry.h"

namespace Tolvane {

// One "assembly": a table of classes of this program. No code is ever loaded from data, and a name reaches nothing but
// the classes that were added here and the methods that they describe.
//
//   ScriptEngine::GetInstance().LoadContext("battle").AddClass<Patrol>("Sample.Patrol");
class ScriptEngineContext {
 public:
  using Params = std::vector<Value>;  // their number selects the overload

  template <std::derived_from<engine::Object> T>
  void AddClass(std::string className) {
    classes_[std::move(className)] = engine::TypeRegistry::Instance().Of<T>();
  }

  // An unknown class or method, or a missing object, gives null or an empty value.
  std::unique_ptr<engine::Object> ExecuteNewFunc(std::string_view className) const;
  void ExecuteStaticFunc(std::string_view className, std::string_view method) const;
  Value ExecuteFunc(std::string_view className, engine::Object* object, std::string_view method) const;
  Value ExecuteFuncWithParams(std::string_view className, engine::Object* object, std::string_view method,
                              const Params& params) const;
  bool HasFunc(std::string_view className, std::string_view method, const Params& params = {}) const;
  const engine::TypeMember* GetMethod(std::string_view className, std::string_view method, const Params& params) const;
  std::string ExecuteGetClassName(std::string_view className) const;  // without its namespace

 private:
  const engine::Type* FindClass(std::string_view className) const;

  std::map<std::string, const engine::Type*, std::less<>> classes_;
};

class ScriptEngine {
 public:
  static ScriptEngine& GetInstance();
  ScriptEngineContext& LoadContext(const std::string& assembly) { return contextDic_[assembly]; }  // empty at first

 private:
  std::map<std::string, ScriptEngineContext> contextDic_;
};

// Runs one script class on a scene object.
class ScriptInvokerComponent : public engine::Component {
 public:
  static constexpr const char* SCRIPT_FUNC_START_NAME = "Start";
  static constexpr const char* SCRIPT_FUNC_UPDATE_NAME = "Update";  // runs in each step once it is registered

  // Creates the script's object and hands its "Start" the arguments as one list. A second call does nothing.
  void LoadScript(const std::string& assembly, const std::string& scriptNamespace, const std::string& script,
                  Value::List arguments = {});
  void RunScriptMethod(std::string_view function);
  engine::Object* scriptObject() const { return scriptObject_.get(); }  // null for an unknown class

  void AddFunc(const std::string& name, const std::string& value = "");  // an empty value stands for the name
  void RemoveFunc(const std::string& name) { funcDic_.erase(name); }
  bool HasFunc(std::string_view name) const { return funcDic_.contains(name); }
  std::string GetFuncName(const std::string& key) const;  // the registered value, or the key itself

  void Update() override;
  void OnDestory();  // unregisters everything; the engine does not call it

 protected:
  virtual void InitScriptFuncs() {}
  virtual void RemoveScriptFuncs() {}

 private:
  const ScriptEngineContext* context_ = nullptr;  // set once it is loaded
  std::string className_;
  std::unique_ptr<engine::Object> scriptObject_;
  std::map<std::string, std::string, std::less<>> funcDic_;
};

}  // namespace Tolvane
