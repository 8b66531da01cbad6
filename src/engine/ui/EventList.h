#pragma once

#include <string>
#include <vector>

#include "engine/base/Delegate.h"

namespace engine {

class SceneObject;
template <class T>
class TypeInfo;

// A call that a template lists: it runs on the first component of the target that has the method.
struct EventCall {
  Ref<SceneObject> target;
  std::string method;
  std::vector<std::string> args;
  bool operator==(const EventCall&) const = default;
  static void Describe(TypeInfo<EventCall>& type);
};

// What a control does when it is used: the calls of its template, then the handlers added by code.
class EventList {
 public:
  std::vector<EventCall> calls;

  void Add(Delegate<void()> call);  // Adding an equal handler again changes nothing.
  void Set(Delegate<void()> call);  // Replaces all handlers and the template's calls.
  bool Remove(const Delegate<void()>& call);
  void Clear();
  void Execute();        // Handlers may change the list while it runs.
  bool IsValid() const;  // True if at least one entry can still be called.
  static void Describe(TypeInfo<EventList>& type);

 private:
  std::vector<Delegate<void()>> handlers_;
};

}  // namespace engine
