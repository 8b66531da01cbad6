// How objects and components are found: below an object, above it, and in all scenes.
#include "engine/scene/Component.h"
#include "engine/scene/SceneIndex.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// Goes down one name at a time: "arm/hand" looks for a child "arm" and asks it for "hand". An
// empty path gives the object itself, which is how the last name ends the descent.
Ref<SceneObject> SceneObject::FindChild(std::string_view path) const {
  size_t cut = path.find('/');
  std::string_view name = path.substr(0, cut);
  std::string_view rest = cut == path.npos ? "" : path.substr(cut + 1);
  // Empty names are skipped, so "/arm" and "arm//hand" work like "arm" and "arm/hand".
  if (name.empty()) return rest.empty() ? const_cast<SceneObject*>(this) : FindChild(rest);
  for (SceneObject* child : children_) {
    if (child->Name() != name) continue;
    // Children may share a name. If the first "arm" has no "hand", the search goes on with the
    // next "arm".
    if (Ref<SceneObject> found = child->FindChild(rest)) return found;
  }
  return {};
}

Object* SceneObject::FindComponent(const char* typeName) const {
  for (Component* component : components_) {
    if (CastObject(component, typeName)) return component;
  }
  return nullptr;
}

// Begins with the object itself and does not ask whether objects are active.
Object* SceneObject::FindInParents(const char* typeName) const {
  for (const SceneObject* at = this; at; at = at->parent_) {
    if (Object* found = at->FindComponent(typeName)) return found;
  }
  return nullptr;
}

Object* SceneObject::FindInChildren(const char* typeName, bool inactive) const {
  if (Object* found = FindComponent(typeName)) return found;
  for (SceneObject* child : children_) {
    // An inactive child hides its whole branch unless inactive ones are wanted. The object where
    // the search begins is looked at in either case.
    if (!child->activeSelf_ && !inactive) continue;
    if (Object* found = child->FindInChildren(typeName, inactive)) return found;
  }
  return nullptr;
}

// Takes the same path as FindInChildren, parents before their children, but gathers every match;
// without `children` it stays with this one object.
std::vector<Object*> SceneObject::FindAll(const char* typeName, bool children, bool inactive) const {
  std::vector<Object*> all;
  // A lambda cannot name itself, so it gets itself as its first argument in order to recurse.
  auto search = [&](auto&& self, const SceneObject& object) -> void {
    for (Component* component : object.components_) {
      if (CastObject(component, typeName)) all.push_back(component);
    }
    if (!children) return;
    for (SceneObject* child : object.children_) {
      if (child->activeSelf_ || inactive) self(self, *child);
    }
  };
  search(search, *this);
  return all;
}

Ref<SceneObject> Find(std::string_view nameOrPath) { return SceneIndex::Instance().Find(nameOrPath); }
Ref<SceneObject> FindByTag(std::string_view tag) { return SceneIndex::Instance().FindByTag(tag); }
Ref<Object> FindComponent(const char* typeName) { return SceneIndex::Instance().FindComponent(typeName); }

std::vector<Ref<Object>> FindComponents(const char* typeName) {
  std::vector<Ref<Object>> all;
  for (Component* component : SceneIndex::Instance().FindComponents(typeName)) all.push_back(component);
  return all;
}

}  // namespace engine
