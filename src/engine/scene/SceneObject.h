// The tree of objects that components sit on. The transform is part of the object.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/math/Math.h"

namespace engine {

class Collider;
class Component;
class PoseWatcher;
class Type;
template <class T>
class TypeInfo;
class Value;

class SceneObject final : public Object {
 public:
  // Creates an object under `parent`, or at the top level of the active scene.
  static Ref<SceneObject> Create(std::string_view name, Ref<SceneObject> parent = {});
  // Creates a template root for the content module. It lies outside every scene, together with everything added to it:
  // no hook runs on it and no search finds it.
  static Ref<SceneObject> CreateTemplate(std::string_view name);

  const std::string& Name() const { return name_->text; }
  void SetName(std::string_view name);
  const std::string& Tag() const { return tag_; }
  void SetTag(std::string tag);
  int Layer() const { return layer_; }
  void SetLayer(int layer, bool subtree = false);

  bool ActiveSelf() const { return activeSelf_; }
  bool ActiveInHierarchy() const { return active_; }
  void SetActive(bool active);
  void KeepAcrossScenes();  // Also moves the object to the top level.

  Ref<SceneObject> Parent() const;
  void SetParent(Ref<SceneObject> parent, bool keepWorldPose = true);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  int ChildCount() const { return static_cast<int>(children_.size()); }
  Ref<SceneObject> Child(int index) const;         // Returns null for an index out of range.
  std::vector<Ref<SceneObject>> Children() const;  // a copy
  // Takes a path such as "Top/gold"; also finds inactive children.
  Ref<SceneObject> FindChild(std::string_view path) const;
  std::string Path(Ref<SceneObject> below = {}) const;

  // Look-ups by type also match bases and interfaces. Searches among parents and children include this object, and only
  // the active flags below it count.
  template <class T>
  Ref<T> Get() const {
    return Cast<T>(FindComponent(TypeName<T>()));
  }
  template <class T>
  Ref<T> Add() {
    return Cast<T>(AddComponent(TypeName<T>()));
  }
  template <class T>
  Ref<T> GetOrAdd() {
    Ref<T> present = Get<T>();
    return present ? present : Add<T>();
  }
  template <class T>
  Ref<T> GetInParents() const {
    return Cast<T>(FindInParents(TypeName<T>()));
  }
  template <class T>
  Ref<T> GetInChildren(bool inactive = false) const {
    return Cast<T>(FindInChildren(TypeName<T>(), inactive));
  }
  template <class T>
  std::vector<Ref<T>> GetAll() const {
    return CastAll<T>(FindAll(TypeName<T>(), false, false));
  }
  template <class T>
  std::vector<Ref<T>> GetAllInChildren(bool inactive = false) const {
    return CastAll<T>(FindAll(TypeName<T>(), true, inactive));
  }
  Ref<Component> Add(const Type& type);
  std::vector<Ref<Component>> Components() const;

  // Calls the method on every component that has it, enabled or not.
  void SendMessage(std::string_view method, const std::vector<Value>& args);
  void SendMessage(std::string_view method);
  // For physics: calls one of Type::Hooks on the enabled components.
  void CallTriggerHook(uint16_t hook, Ref<Collider> other);

  // The transform. A write is visible to every later read at once.
  Vec3 Position() const;
  void SetPosition(Vec3 position);
  Quat Rotation() const;
  void SetRotation(Quat rotation);
  Vec3 EulerAngles() const;
  void SetEulerAngles(Vec3 degrees);
  Vec3 LocalPosition() const { return localPosition_; }
  void SetLocalPosition(Vec3 position);
  Quat LocalRotation() const { return localRotation_; }
  void SetLocalRotation(Quat rotation);
  Vec3 LocalEulerAngles() const;
  void SetLocalEulerAngles(Vec3 degrees);
  Vec3 LocalScale() const { return localScale_; }
  void SetLocalScale(Vec3 scale);
  Vec3 WorldScale() const;
  Vec3 Forward() const;
  Vec3 Up() const;
  Vec3 Right() const;
  void SetForward(Vec3 direction);
  void LookAt(Vec3 point, Vec3 up = {0, 1, 0});
  void Rotate(Vec3 degrees);  // about its own axes
  Vec3 ToWorld(Vec3 point) const;
  Vec3 ToLocal(Vec3 point) const;
  Vec3 DirectionToWorld(Vec3 direction) const;
  const Mat4& WorldMatrix() const;
  uint32_t PoseVersion() const;  // changes whenever the world pose does

  // Called after each SetParent that changed the parent. The UI layout uses it to invalidate what it has cached about
  // an object's position in the tree.
  static inline void (*onParentChanged)(SceneObject& moved) = nullptr;

  // A token shared by a loaded template and all its copies, by which the content module knows whether any still exists.
  const std::shared_ptr<const void>& Origin() const { return origin_; }
  void SetOrigin(std::shared_ptr<const void> origin) { origin_ = std::move(origin); }

  static void Describe(TypeInfo<SceneObject>& type);  // for scripts

 private:
  friend class Life;
  friend class PoseWatcher;
  friend class Removal;
  friend class SceneIndex;
  friend class SceneTops;
  friend class TreeCopy;

  // Shared by all objects of one name. It links the active ones, so that finding one takes constant time.
  struct SharedName {
    std::string text;
    int users = 0;
    SceneObject* active = nullptr;
  };

  explicit SceneObject(SharedName& name);
  ~SceneObject() override;
  // Inserts `made` into the tree and wakes it.
  static Ref<SceneObject> Enter(SceneObject& made, const Ref<SceneObject>& parent);

  bool IsTop() const { return !parent_; }  // True for the hidden root above a scene's top-level objects.
  int Depth() const;
  bool IsBelow(const SceneObject& other) const;  // Also true for the object itself.
  void MoveTo(SceneObject& parent, bool keepWorldPose);
  void JoinParent(SceneObject& parent);
  void LeaveParent();  // Keeps the parent pointer.
  void NumberChildren() const;
  Ref<Component> GetByName(std::string_view type) const;
  Ref<Component> AddByName(std::string_view type);
  void PoseChanged();
  Vec3 ScaleAbove() const;  // The accumulated scale of the ancestors.
  void ReplaceScaleAbove(Vec3 before);

  template <class Call>
  void ForEachComponent(Call call);
  // Components by the compiler's name of their type, base or interface.
  Object* FindComponent(const char* typeName) const;
  Object* AddComponent(const char* typeName);
  Object* FindInParents(const char* typeName) const;
  Object* FindInChildren(const char* typeName, bool inactive) const;
  std::vector<Object*> FindAll(const char* typeName, bool children, bool inactive) const;
  template <class T>
  static Ref<T> Cast(Object* component) {
    return Ref<T>::Make(Handle(component), CastObject(component, TypeName<T>()));
  }
  template <class T>
  static std::vector<Ref<T>> CastAll(const std::vector<Object*>& components) {
    std::vector<Ref<T>> all;
    all.reserve(components.size());
    for (Object* component : components) all.push_back(Cast<T>(component));
    return all;
  }

  SharedName* name_;
  SceneObject *namesakeBefore_ = nullptr, *namesakeBehind_ = nullptr;
  std::string tag_;
  SceneObject* parent_ = nullptr;  // Null for a hidden root.
  std::vector<SceneObject*> children_;
  std::vector<Component*> components_;
  mutable int siblingIndex_ = 0;
  mutable bool childrenNumbered_ = true;  // Whether the children's siblingIndex_ is up to date.
  int layer_ = 0;
  bool activeSelf_ = true;
  bool active_ = false;  // Active in the hierarchy; always false outside the scenes.
  mutable bool worldValid_ = false;
  mutable uint32_t poseVersion_ = 1;
  Vec3 localPosition_;
  Quat localRotation_{1, 0, 0, 0};
  Vec3 localScale_{1, 1, 1};
  mutable Mat4 world_{1};
  PoseWatcher* poseWatchers_ = nullptr;
  std::shared_ptr<const void> origin_;  // Inherited by copies.
};

// Copies a live object or a template with its subtree: described fields, active flags, layer, tag and local pose.
// References inside the tree point into the copy. "(Clone)" is appended to its name.
Ref<SceneObject> Instantiate(Ref<SceneObject> source, Ref<SceneObject> parent = {});
Ref<SceneObject> Instantiate(Ref<SceneObject> source, Vec3 position, Quat rotation, Ref<SceneObject> parent = {});
// Copies the component's object and returns the component's copy.
Ref<Object> InstantiateOwner(const Ref<Object>& component, Ref<SceneObject> parent);
template <class T>
Ref<T> Instantiate(Ref<T> source, Ref<SceneObject> parent = {}) {
  return InstantiateOwner(source, parent).template As<T>();
}

// Destroys an object with its subtree, or one component. Handles test false at once; hooks run at the end of the frame.
void Destroy(Ref<Object> object, float afterSeconds = 0);  // The delay is in game time.
void DestroyNow(Ref<Object> object);                       // Runs the hooks before it returns.

// Searches the active objects: "/A/B" from the top level, "A/B" from any A, a plain name anywhere. The search is depth
// first, through the scenes in loading order and then the objects kept across scenes.
Ref<SceneObject> Find(std::string_view nameOrPath);
Ref<SceneObject> FindByTag(std::string_view tag);
Ref<Object> FindComponent(const char* typeName);
std::vector<Ref<Object>> FindComponents(const char* typeName);
template <class T>
Ref<T> FindFirst() {
  return FindComponent(TypeName<T>()).template As<T>();
}
template <class T>
std::vector<Ref<T>> FindAll() {
  std::vector<Ref<T>> all;
  for (const auto& each : FindComponents(TypeName<T>())) all.push_back(each.template As<T>());
  return all;
}

}  // namespace engine
