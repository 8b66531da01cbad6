// Wakes, enables and disables components as their objects appear, disappear and move.
#pragma once

#include <vector>

namespace engine {

class Component;
class SceneObject;
struct ComponentKind;

class Life {
 public:
  static Life& Instance();

  void Begin(Component& component, SceneObject& owner, ComponentKind& kind);
  void Refresh(Component& component);  // after a change of its flag
  void Refresh(SceneObject& object);   // after a change of its flag or its place in the tree
  void SetActive(SceneObject& subtree, bool active);

 private:
  void Mark(SceneObject& subtree, bool active);
  static void Awake(Component& component);
  static void Enable(Component& component);
  static void Disable(Component& component);

  std::vector<Component*> touched_;  // by the changes under way, the innermost at the end
};

}  // namespace engine
