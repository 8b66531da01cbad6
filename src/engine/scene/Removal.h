// Destroys objects in three stages: handles test false at once, the last hooks run later, and the memory is freed at
// the end of the frame.
#pragma once

#include <deque>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class Component;
class SceneObject;

class Removal {
 public:
  static Removal& Instance();

  // An object with its subtree, or one component.
  void Destroy(const Ref<Object>& object);     // the last hooks come at the end of the frame
  void DestroyNow(const Ref<Object>& object);  // they come inside the call
  void DestroyLater(const Ref<Object>& object, float seconds);

  void DestroyDue();
  void EndFrame();

 private:
  struct Ended {
    SceneObject* object = nullptr;
    Component* component = nullptr;
  };
  struct Due {
    double time;
    Ref<Object> object;
  };

  static Ended End(const Ref<Object>& object);
  static void End(SceneObject& subtree);
  static void End(Component& component);
  static void EndTasks(SceneObject& subtree);
  static void RunLastHooks(Ended ended);
  static void Collect(Ended ended, std::vector<SceneObject*>& objects, std::vector<Component*>& components);
  void Free();

  std::deque<Due> due_;         // by time
  std::vector<Ended> ended_;    // their last hooks are still to come
  std::vector<Ended> removed_;  // only their memory is left
};

}  // namespace engine
