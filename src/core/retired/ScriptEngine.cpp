#include "core/retired/ScriptEngine.h"

#include "engine/core/Services.h"

namespace Tolvane {

ScriptEngine& ScriptEngine::GetInstance() { return engine::Services::Get<ScriptEngine>(); }

// --- a context

const engine::Type* ScriptEngineContext::FindClass(std::string_view className) const {
  const auto found = classes_.find(className);
  return found == classes_.end() ? nullptr : found->second;
}

const engine::TypeMember* ScriptEngineContext::GetMethod(std::string_view className, std::string_view method,
                                                         const Params& params) const {
  const engine::Type* type = FindClass(className);
  if (!type) return nullptr;
  const auto found = std::ranges::find_if(type->Members(), [&](const engine::TypeMember& member) {
    const bool isCallable = member.IsMethod() || member.kind == engine::TypeMember::Static;
    return isCallable && member.name == method && member.parameters == std::ssize(params);
  });
  return found == type->Members().end() ? nullptr : &*found;
}

bool ScriptEngineContext::HasFunc(std::string_view className, std::string_view method, const Params& params) const {
  return GetMethod(className, method, params) != nullptr;
}

std::string ScriptEngineContext::ExecuteGetClassName(std::string_view className) const {
  return FindClass(className) ? std::string(className.substr(className.rfind('.') + 1)) : "";
}

std::unique_ptr<engine::Object> ScriptEngineContext::ExecuteNewFunc(std::string_view className) const {
  const engine::Type* type = FindClass(className);
  return type ? type->Make() : nullptr;
}

void ScriptEngineContext::ExecuteStaticFunc(std::string_view className, std::string_view method) const {
  const engine::TypeMember* member = GetMethod(className, method, {});
  if (member && member->kind == engine::TypeMember::Static) member->Call(static_cast<void*>(nullptr));
}

Value ScriptEngineContext::ExecuteFunc(std::string_view className, engine::Object* object,
                                       std::string_view method) const {
  return ExecuteFuncWithParams(className, object, method, {});
}

Value ScriptEngineContext::ExecuteFuncWithParams(std::string_view className, engine::Object* object,
                                                 std::string_view method, const Params& params) const {
  const engine::TypeMember* member = GetMethod(className, method, params);
  if (!member || !object) return {};
  const engine::Type* actual = engine::TypeRegistry::Instance().Of(typeid(*object));
  if (!actual || !actual->Is(*FindClass(className))) return {};
  return member->Call(object, params).value_or(Value());
}

// --- the component

void ScriptInvokerComponent::LoadScript(const std::string& assembly, const std::string& scriptNamespace,
                                        const std::string& script, Value::List arguments) {
  if (context_) return;
  context_ = &ScriptEngine::GetInstance().LoadContext(assembly);
  className_ = scriptNamespace.empty() ? script : scriptNamespace + "." + script;
  scriptObject_ = context_->ExecuteNewFunc(className_);

  ScriptEngineContext::Params params;
  params.emplace_back(std::move(arguments));
  context_->ExecuteFuncWithParams(className_, scriptObject(), SCRIPT_FUNC_START_NAME, params);
  InitScriptFuncs();
}

void ScriptInvokerComponent::RunScriptMethod(std::string_view function) {
  if (context_) context_->ExecuteFunc(className_, scriptObject(), function);
}

void ScriptInvokerComponent::Update() {
  if (HasFunc(SCRIPT_FUNC_UPDATE_NAME)) RunScriptMethod(SCRIPT_FUNC_UPDATE_NAME);
}

void ScriptInvokerComponent::AddFunc(const std::string& name, const std::string& value) {
  funcDic_[name] = value.empty() ? name : value;
}

std::string ScriptInvokerComponent::GetFuncName(const std::string& key) const {
  const auto found = funcDic_.find(key);
  return found == funcDic_.end() ? key : found->second;
}

void ScriptInvokerComponent::OnDestory() {
  RemoveScriptFuncs();
  funcDic_.clear();
}

}  // namespace Tolvane
