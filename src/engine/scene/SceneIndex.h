// Finds the active objects of all scenes by name and tag, and their components by type, however many others there are.
#pragma once

#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

// What all components of one type have in common.
struct ComponentKind {
  const Type* type;
  int order;
  uint16_t hooks;
  std::vector<const Type*> required;
  Component* active = nullptr;  // A linked list of the components on active objects.
};

class SceneIndex {
 public:
  static SceneIndex& Instance();

  SceneObject::SharedName& TakeName(std::string_view text);
  SceneObject::SharedName& TakeName(SceneObject::SharedName& name);  // once more
  void DropName(SceneObject::SharedName& name);
  ComponentKind& KindOf(const Type& type);

  void Add(SceneObject& object);  // it has become active; without its components
  void Remove(SceneObject& object);
  void Add(Component& component);
  void Remove(Component& component);
  void Rename(SceneObject& object, std::string_view name);
  void SetTag(SceneObject& object, std::string tag);

  // The first in order of the tree, scenes by loading.
  SceneObject* Find(std::string_view path) const;
  SceneObject* FindByTag(std::string_view tag) const;
  Component* FindComponent(const char* typeName) const;
  std::vector<Component*> FindComponents(const char* typeName) const;

 private:
  static bool StandsAt(const SceneObject& object, std::string_view path);
  static bool Before(const SceneObject& first, const SceneObject& second);  // in order of the tree
  static bool Before(const Component& first, const Component& second);

  std::unordered_map<std::string_view, std::unique_ptr<SceneObject::SharedName>> names_;
  std::unordered_map<const Type*, std::unique_ptr<ComponentKind>> kinds_;
  std::vector<SceneObject*> tagged_;  // active ones that have a tag
};

}  // namespace engine
