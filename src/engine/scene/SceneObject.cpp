/*
 * Builds and changes the object tree, and passes calls on to the components. New objects join a
 * parent first and are then made active through Life; moves go through MoveTo, which leaves,
 * joins, repairs the pose and refreshes in that order. Children are owned by neither their
 * parent's destructor nor their handles: Removal deletes them. Sibling numbers are worked out only
 * when asked for, with childrenNumbered_ telling whether they hold.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <memory_resource>
#include <stdexcept>

#include "engine/base/TypeNames.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Guard.h"
#include "engine/scene/Life.h"
#include "engine/scene/SceneIndex.h"
#include "engine/scene/SceneTops.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

Ref<SceneObject> SceneObject::Create(std::string_view name, Ref<SceneObject> parent) {
  // TakeName counts this object as a user of the name; the destructor gives that use back.
  return Enter(*new SceneObject(SceneIndex::Instance().TakeName(name)), parent);
}

Ref<SceneObject> SceneObject::CreateTemplate(std::string_view name) {
  auto* object = new SceneObject(SceneIndex::Instance().TakeName(name));
  // Joins without a Life refresh, so the template does not become active here.
  object->JoinParent(SceneTops::Instance().Templates());
  return object;
}

// What is made for a parent that has been destroyed goes as well: at the top it would only be in the way.
Ref<SceneObject> SceneObject::Enter(SceneObject& made, const Ref<SceneObject>& parent) {
  // A handle that is null but has an Id once had a target, unlike one that was never set.
  bool tooLate = !parent && parent.Id() != 0;
  SceneTops& tops = SceneTops::Instance();
  made.JoinParent(parent ? *parent : tooLate ? tops.Templates() : tops.Active());
  if (tooLate)
    Destroy(&made);
  else
    Life::Instance().Refresh(made);
  return &made;
}

SceneObject::SceneObject(SharedName& name) : name_(&name) {}

SceneObject::~SceneObject() { SceneIndex::Instance().DropName(*name_); }

void SceneObject::SetName(std::string_view name) {
  if (name != Name()) SceneIndex::Instance().Rename(*this, name);
}

void SceneObject::SetTag(std::string tag) {
  if (tag != tag_) SceneIndex::Instance().SetTag(*this, std::move(tag));
}

void SceneObject::SetLayer(int layer, bool subtree) {
  // A refused number changes nothing, in the subtree either. The range matches the 32 bits of a
  // layer mask.
  if (layer < 0 || layer > 31) return Log::Warning("{}: there is no layer {}", Path(), layer);
  layer_ = layer;
  if (!subtree) return;
  for (SceneObject* child : children_) child->SetLayer(layer, true);
}

void SceneObject::SetActive(bool active) {
  // This is only the object's own flag. Whether it is really active also depends on its parents,
  // which Refresh works out.
  activeSelf_ = active;
  Life::Instance().Refresh(*this);
}

// --- the tree

void SceneObject::KeepAcrossScenes() {
  if (Alive()) MoveTo(SceneTops::Instance().Kept(), true);
}

// The top is internal, so an object directly below it reports no parent.
Ref<SceneObject> SceneObject::Parent() const { return parent_->IsTop() ? nullptr : parent_; }

void SceneObject::SetParent(Ref<SceneObject> parent, bool keepWorldPose) {
  if (!Alive()) return;
  SceneObject* target = parent.Get();
  // A parent that was destroyed leaves the object where it is; an unset handle moves it to the top
  // of its own tree.
  if (!target && parent.Id() != 0) return;  // destroyed
  if (!target) {
    for (target = parent_; !target->IsTop();) target = target->parent_;
  }
  // IsBelow counts the object itself, so it cannot become its own parent either. A cycle would
  // keep the loops that climb the tree from ending.
  if (target->IsBelow(*this))
    return Log::Warning("{} cannot stand below {}, which is part of it", Path(), target->Path());
  MoveTo(*target, keepWorldPose);
}

void SceneObject::MoveTo(SceneObject& parent, bool keepWorldPose) {
  if (&parent == parent_) return;
  // Read before leaving, as all three depend on the old parents.
  Vec3 position = Position(), scale = ScaleAbove();
  Quat rotation = Rotation();
  LeaveParent();
  JoinParent(parent);
  // The local pose is the same, but the world pose is not, and the setters below return early when
  // their value is equal.
  PoseChanged();
  if (keepWorldPose) {
    SetPosition(position);
    SetRotation(rotation);
    // Last, because the scale from above depends on the new local rotation. If it was 2 and is now
    // 4, a local scale of 1 becomes 0.5.
    ReplaceScaleAbove(scale);
  }
  // After the pose is settled, so that hooks run by the refresh see the object in its final place.
  Life::Instance().Refresh(*this);
  if (onParentChanged) onParentChanged(*this);
}

int SceneObject::SiblingIndex() const {
  // Renumbers all siblings at once when the numbers are out of date, so a series of moves costs
  // one pass at the next question.
  if (parent_ && !parent_->childrenNumbered_) parent_->NumberChildren();
  return siblingIndex_;
}

void SceneObject::SetSiblingIndex(int index) {
  if (!Alive()) return;
  auto& siblings = parent_->children_;
  auto from = siblings.begin() + SiblingIndex();
  auto to = siblings.begin() + std::clamp(index, 0, parent_->ChildCount() - 1);
  // With A B C D, moving A to 2 gives B C A D, and moving D to 1 gives A D B C. The others keep
  // their order.
  if (from < to)
    std::rotate(from, from + 1, to + 1);
  else
    std::rotate(to, from, from + 1);
  parent_->childrenNumbered_ = false;
}

void SceneObject::NumberChildren() const {
  for (int i = 0; i < ChildCount(); ++i) children_[i]->siblingIndex_ = i;
  childrenNumbered_ = true;
}

void SceneObject::JoinParent(SceneObject& parent) {
  parent_ = &parent;
  // Appending leaves the other numbers correct, so childrenNumbered_ need not change.
  siblingIndex_ = parent.ChildCount();
  parent.children_.push_back(this);
}

void SceneObject::LeaveParent() {
  auto& siblings = parent_->children_;
  auto place = siblings.begin() + siblingIndex_;  // out of date only when others have left or moved
  // The stored number is only a guess: it is checked, and the list searched when it is wrong.
  if (place >= siblings.end() || *place != this) place = std::ranges::find(siblings, this);
  // Taking the last child away does not shift any other, so the numbers stay good.
  if (place + 1 != siblings.end()) parent_->childrenNumbered_ = false;
  siblings.erase(place);
}

Ref<SceneObject> SceneObject::Child(int index) const {
  return index >= 0 && index < ChildCount() ? children_[index] : nullptr;
}

// A copy, so the caller may change the tree while going through it.
std::vector<Ref<SceneObject>> SceneObject::Children() const { return {children_.begin(), children_.end()}; }

int SceneObject::Depth() const {
  int depth = 0;
  for (const SceneObject* at = parent_; at; at = at->parent_) ++depth;
  return depth;
}

bool SceneObject::IsBelow(const SceneObject& other) const {
  // Starts at the object itself, which therefore counts as below itself.
  const SceneObject* at = this;
  while (at && at != &other) at = at->parent_;
  return at;
}

std::string SceneObject::Path(Ref<SceneObject> below) const {
  // Ends the recursion. For C below B below A, the path below A is "B/C"; if `below` is not among
  // the parents, the path starts under the top.
  if (IsTop() || this == below.Get()) return "";
  std::string above = parent_->Path(below);
  return above.empty() ? Name() : above + "/" + Name();
}

// --- components

Ref<Component> SceneObject::Add(const Type& type) {
  ComponentKind& kind = SceneIndex::Instance().KindOf(type);
  for (const Type* required : kind.required) {
    // Required components go on first, each with its own requirements through the same call, so
    // they are there when this one wakes.
    if (!FindComponent(required->CompilerType().name())) Add(*required);
  }
  auto* component = type.IsComponent() ? static_cast<Component*>(type.MakeComponent()) : nullptr;
  if (!component) throw std::logic_error(type.Name() + " cannot be put on an object");
  // On an active object this runs Awake and OnEnable before Add returns.
  Life::Instance().Begin(*component, *this, kind);
  return component;
}

Object* SceneObject::AddComponent(const char* typeName) {
  const Type* type = TypeRegistry::Instance().OfName(typeName);
  if (!type) throw std::logic_error(ReadableTypeName(typeName) + " was never added to the type registry");
  return Add(*type).GetHandle().Target();
}

std::vector<Ref<Component>> SceneObject::Components() const { return {components_.begin(), components_.end()}; }

// Calls `call` for those that were there when it began.
template <class Call>
void SceneObject::ForEachComponent(Call call) {
  std::byte place[256];  // enough for most objects
  // With pointers of 8 bytes the buffer holds 32 components; a longer list takes memory from the
  // default resource.
  std::pmr::monotonic_buffer_resource memory(place, sizeof(place));
  std::pmr::vector<Component*> present(components_.begin(), components_.end(), &memory);
  for (Component* each : present) {
    // A call may destroy components that are still to come. They stay allocated until Removal
    // frees them at the end of the frame, so they can be asked here.
    if (each->Alive()) call(*each);
  }
}

void SceneObject::SendMessage(std::string_view method) { SendMessage(method, {}); }

void SceneObject::SendMessage(std::string_view method, const std::vector<Value>& args) {
  ForEachComponent([&](Component& each) {
    // Chosen by name and number of arguments. Components without such a method are passed over,
    // and disabled ones are called too, unlike in CallTriggerHook.
    const TypeMember* member = each.kind_->type->FindMethod(method, args.size());
    if (!member || !member->IsMethod()) return;
    Guarded(member->name.c_str(), each, [&](Component& component) { member->Call(&component, args); });
  });
}

void SceneObject::CallTriggerHook(uint16_t hook, Ref<Collider> other) {
  struct Row {
    uint16_t hook;
    const char* name;
    void (Component::*method)(Ref<Collider>);
  };
  static constexpr Row kRows[] = {{Type::TriggerEnter, "OnTriggerEnter", &Component::OnTriggerEnter},
                                  {Type::TriggerStay, "OnTriggerStay", &Component::OnTriggerStay},
                                  {Type::TriggerExit, "OnTriggerExit", &Component::OnTriggerExit}};
  // `hook` must be exactly one of the three flags in the table, since the result is used without a
  // check.
  const Row& row = *std::ranges::find(kRows, hook, &Row::hook);
  ForEachComponent([&](Component& each) {
    // The kind's mask holds the hooks its type overrides, so the rest are skipped without a
    // virtual call. The enabled state is tested for each in turn, as an earlier hook may have
    // changed it.
    if (!(each.kind_->hooks & hook) || !each.ActiveAndEnabled()) return;
    Guarded(row.name, each, [&](Component& component) { (component.*row.method)(other); });
  });
}

// --- for scripts

Ref<Component> SceneObject::GetByName(std::string_view name) const {
  const Type* type = TypeRegistry::Instance().Find(name);
  // An unknown type name gives null, where AddComponent would throw.
  return type ? static_cast<Component*>(FindComponent(type->CompilerType().name())) : nullptr;
}

Ref<Component> SceneObject::AddByName(std::string_view name) {
  const Type* type = TypeRegistry::Instance().Find(name);
  return type ? Add(*type) : nullptr;
}

void SceneObject::Describe(TypeInfo<SceneObject>& type) {
  type.Property("name", &SceneObject::Name, &SceneObject::SetName)
      .Property("tag", &SceneObject::Tag, &SceneObject::SetTag);
  // Without a setter the property is read-only. SetLayer takes a second argument and is registered
  // as a method, as is SetParent below.
  type.Property("layer", &SceneObject::Layer, nullptr);
  METHODS(SetLayer);
  type.Property("active", &SceneObject::ActiveSelf, &SceneObject::SetActive);
  type.Property("parent", &SceneObject::Parent, nullptr);
  METHODS(SetParent);
  type.Property("siblingIndex", &SceneObject::SiblingIndex, &SceneObject::SetSiblingIndex);
  METHODS(ChildCount, Child, FindChild, Path);
  type.Method("Get", &SceneObject::GetByName).Method("Add", &SceneObject::AddByName);
  METHODS(KeepAcrossScenes);
  using Send = void (SceneObject::*)(std::string_view, const std::vector<Value>&);
  // SendMessage is overloaded, and the cast to this signature picks the form with arguments.
  type.Method("SendMessage", Send{&SceneObject::SendMessage});
  type.Property("position", &SceneObject::Position, &SceneObject::SetPosition);
  type.Property("rotation", &SceneObject::Rotation, &SceneObject::SetRotation);
  type.Property("eulerAngles", &SceneObject::EulerAngles, &SceneObject::SetEulerAngles);
  type.Property("localPosition", &SceneObject::LocalPosition, &SceneObject::SetLocalPosition);
  type.Property("localRotation", &SceneObject::LocalRotation, &SceneObject::SetLocalRotation);
  type.Property("localEulerAngles", &SceneObject::LocalEulerAngles, &SceneObject::SetLocalEulerAngles);
  type.Property("localScale", &SceneObject::LocalScale, &SceneObject::SetLocalScale);
  METHODS(LookAt, Rotate);
  STATICS(Create);
  type.Static("Find", &engine::Find).Static("FindByTag", &engine::FindByTag);
  type.Static<Ref<SceneObject>, Ref<SceneObject>, Ref<SceneObject>>("Instantiate", &engine::Instantiate);
  type.Static("Destroy", &engine::Destroy);
}

}  // namespace engine
