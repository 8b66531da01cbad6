#include "engine/ui/EventList.h"

#include "engine/base/Signal.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

struct FoundMethod {
  Ref<Component> component;
  const TypeMember* method = nullptr;
};

FoundMethod Find(const EventCall& call) {
  if (!call.target) return {};
  for (const Ref<Component>& component : call.target->Components()) {
    const Type* type = TypeRegistry::Instance().Of(typeid(*component));
    const TypeMember* method = type ? type->FindMethod(call.method, call.args.size()) : nullptr;
    if (method && method->IsMethod()) return {component, method};
  }
  return {};
}

void Run(const EventCall& call) {
  if (!call.target) return;
  FoundMethod found = Find(call);
  if (!found.method) return Log::Warning("{} has no component with the method {}", call.target->Path(), call.method);
  try {
    found.method->Call(found.component.Get(), std::vector<Value>(call.args.begin(), call.args.end()));
  } catch (...) {
    Log::Caught();
  }
}

}  // namespace

void EventList::Add(Delegate<void()> call) {
  std::erase_if(handlers_, [](const auto& each) { return !each; });
  if (call && std::ranges::find(handlers_, call) == handlers_.end()) handlers_.push_back(std::move(call));
}

void EventList::Set(Delegate<void()> call) {
  Clear();
  Add(std::move(call));
}

bool EventList::Remove(const Delegate<void()>& call) { return std::erase(handlers_, call) > 0; }

void EventList::Clear() {
  calls.clear();
  handlers_.clear();
}

void EventList::Execute() {
  auto listed = calls;  // those of this moment
  auto added = handlers_;
  for (const EventCall& call : listed) Run(call);
  for (const auto& handler : added) {
    try {
      handler();
    } catch (...) {
      LogHandlerError(handler);
    }
  }
}

bool EventList::IsValid() const {
  return std::ranges::any_of(calls, [](const EventCall& call) { return Find(call).method; }) ||
         std::ranges::any_of(handlers_, [](const auto& each) { return static_cast<bool>(each); });
}

void EventCall::Describe(TypeInfo<EventCall>& type) { FIELDS(target, method, args); }

void EventList::Describe(TypeInfo<EventList>& type) {
  type.Field("", &EventList::calls);
  METHODS(Execute, Clear, IsValid, Add, Set);
}

}  // namespace engine
