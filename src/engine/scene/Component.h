// The base class of the behaviour that game code attaches to scene objects.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Ref.h"
#include "engine/tasks/Routine.h"

namespace engine {

class Collider;
struct ComponentKind;
class SceneObject;
class Type;
template <class T>
class TypeInfo;

// Awake runs once, when its object is first active; OnEnable follows each time it becomes active and enabled; Start
// comes once, after the creator has returned. An override calls its base's hook first. A hook that a type does not
// override costs nothing.
class Component : public Object {
 public:
  Component();
  ~Component() override;

  Ref<SceneObject> Owner() const { return owner_; }
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  bool ActiveAndEnabled() const;

  virtual void Awake() {}
  virtual void OnEnable() {}
  virtual void Start() {}
  virtual void FixedUpdate() {}  // once for each 0.02 s of game time
  virtual void Update() {}
  virtual void LateUpdate() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}

  virtual void OnTriggerEnter(Ref<Collider> other) {}
  virtual void OnTriggerStay(Ref<Collider> other) {}
  virtual void OnTriggerExit(Ref<Collider> other) {}

  virtual void OnFocus(bool focused) {}
  virtual void OnPause(bool paused) {}  // minimised or restored
  virtual void OnQuit() {}

  // Runs the routine up to its first wait, then resumes it in the Calls phase of each frame. It ends with this
  // component, when the object is deactivated, or when it is stopped.
  RoutineHandle StartRoutine(Routine routine, std::string_view name = "");
  void StopRoutine(std::string_view name);
  void StopRoutines();

  // Calls a described method after a delay in game time. Calls run even while the object is inactive or the component
  // is disabled, and are cancelled when it is destroyed. Several calls of one method may be pending.
  void CallLater(std::string_view method, float seconds);
  void CallEvery(std::string_view method, float first, float period);
  void CancelCalls(std::string_view method);
  void CancelCalls();
  bool HasCall(std::string_view method) const;

  static void Describe(TypeInfo<Component>& type);

 private:
  friend class FrameHooks;
  friend class Life;
  friend class Removal;
  friend class SceneIndex;
  friend class SceneObject;
  friend class TreeCopy;

  void EndTasks();

  Ref<SceneObject> owner_;
  ComponentKind* kind_ = nullptr;  // Null for a component without an object.
  int64_t turn_ = 0;               // Its position in the order of enabling.
  bool enabled_ = true;
  bool awake_ = false;  // Awake has run
  bool live_ = false;   // between OnEnable and OnDisable
  bool started_ = false;
  bool hasTasks_ = false;                                    // has had routines or delayed calls
  Component *twinBefore_ = nullptr, *twinBehind_ = nullptr;  // Links in the list of active components of this type.
};

}  // namespace engine
