/*
 * Keeps the active objects in linked lists by name, the components on them in lists by type, and
 * tagged objects in a vector. Life and Removal add and remove entries as objects change state.
 * Those collections are in no useful order, so the searches compare candidates by their place in
 * the tree. Names are shared between objects and counted by their users.
 */
#include "engine/scene/SceneIndex.h"

#include <algorithm>

#include "engine/core/Services.h"
#include "engine/scene/Component.h"
#include "engine/types/Type.h"

namespace engine {
namespace {

// Pushes the item to the front in constant time. The member pointers say which pair of links to
// use, so objects and components share the code.
template <class T>
void Link(T*& first, T& item, T* T::* before, T* T::* behind) {
  item.*before = nullptr;
  item.*behind = first;
  if (first) first->*before = &item;
  first = &item;
}

template <class T>
void Unlink(T*& first, T& item, T* T::* before, T* T::* behind) {
  (item.*before ? item.*before->*behind : first) = item.*behind;
  // The item must be in this list: without a predecessor it is taken for the first. Its own links
  // keep their old values until the next Link.
  if (item.*behind) item.*behind->*before = item.*before;
}

}  // namespace

SceneIndex& SceneIndex::Instance() { return Services::Get<SceneIndex>(); }

SceneObject::SharedName& SceneIndex::TakeName(std::string_view text) {
  if (auto known = names_.find(text); known != names_.end()) return TakeName(*known->second);
  auto name = std::make_unique<SceneObject::SharedName>();
  name->text = text;
  // The key views the text inside the allocated name, not the caller's, so it lives as long as the
  // entry, even when the map rehashes.
  std::string_view key = name->text;
  return TakeName(*names_.emplace(key, std::move(name)).first->second);
}

SceneObject::SharedName& SceneIndex::TakeName(SceneObject::SharedName& name) {
  ++name.users;
  return name;
}

void SceneIndex::DropName(SceneObject::SharedName& name) {
  // Erased by iterator, because the key's characters belong to the name that is freed with the
  // entry.
  if (--name.users == 0) names_.erase(names_.find(name.text));
}

ComponentKind& SceneIndex::KindOf(const Type& type) {
  // Each kind has its own allocation, so the pointers that components keep to it survive growth of
  // the map.
  auto& kind = kinds_[&type];
  if (!kind) kind.reset(new ComponentKind{&type, type.Order(), type.OverriddenHooks(), type.Required()});
  return *kind;
}

void SceneIndex::Add(SceneObject& object) {
  if (object.IsTop()) return;
  Link(object.name_->active, object, &SceneObject::namesakeBefore_, &SceneObject::namesakeBehind_);
  if (!object.tag_.empty()) tagged_.push_back(&object);
}

void SceneIndex::Remove(SceneObject& object) {
  if (object.IsTop()) return;
  Unlink(object.name_->active, object, &SceneObject::namesakeBefore_, &SceneObject::namesakeBehind_);
  if (!object.tag_.empty()) std::erase(tagged_, &object);
}

void SceneIndex::Add(Component& component) {
  Link(component.kind_->active, component, &Component::twinBefore_, &Component::twinBehind_);
}

void SceneIndex::Remove(Component& component) {
  Unlink(component.kind_->active, component, &Component::twinBefore_, &Component::twinBehind_);
}

void SceneIndex::Rename(SceneObject& object, std::string_view text) {
  // The new name is taken before the old one is dropped, so the text may be a view into the old
  // name. The object leaves the old name's list while name_ still leads to it.
  SceneObject::SharedName& name = TakeName(text);
  if (object.active_) Remove(object);
  DropName(*std::exchange(object.name_, &name));
  if (object.active_) Add(object);
}

void SceneIndex::SetTag(SceneObject& object, std::string tag) {
  // Remove and Add both look at tag_, so the first must see the old tag and the second the new
  // one.
  if (object.active_) Remove(object);
  object.tag_ = std::move(tag);
  if (object.active_) Add(object);
}

namespace {

// Without a slash rfind gives npos, and adding 1 wraps to 0: the whole path is the name.
std::string_view LastName(std::string_view path) { return path.substr(path.rfind('/') + 1); }

}  // namespace

SceneObject* SceneIndex::Find(std::string_view path) const {
  // "A/B/" counts as "A/B", while "/" alone becomes empty and finds nothing.
  if (path.ends_with('/')) path.remove_suffix(1);
  auto name = names_.find(LastName(path));
  if (path.empty() || name == names_.end()) return nullptr;
  SceneObject* first = nullptr;
  // Only active objects with the path's last name are visited, so StandsAt need not check that
  // name.
  for (SceneObject* each = name->second->active; each; each = each->namesakeBehind_) {
    if (StandsAt(*each, path) && (!first || Before(*each, *first))) first = each;
  }
  return first;
}

SceneObject* SceneIndex::FindByTag(std::string_view tag) const {
  SceneObject* first = nullptr;
  for (SceneObject* each : tagged_) {
    if (each->tag_ == tag && (!first || Before(*each, *first))) first = each;
  }
  return first;
}

Component* SceneIndex::FindComponent(const char* typeName) const {
  Component* first = nullptr;
  for (const auto& [type, kind] : kinds_) {
    // One component answers for its whole kind, as all in the list have the same type.
    if (!CastObject(kind->active, typeName)) continue;
    for (Component* each = kind->active; each; each = each->twinBehind_) {
      if (!first || Before(*each, *first)) first = each;
    }
  }
  return first;
}

std::vector<Component*> SceneIndex::FindComponents(const char* typeName) const {
  std::vector<Component*> all;
  for (const auto& [type, kind] : kinds_) {
    if (!CastObject(kind->active, typeName)) continue;
    for (Component* each = kind->active; each; each = each->twinBehind_) all.push_back(each);
  }
  std::ranges::sort(all, [](Component* a, Component* b) { return Before(*a, *b); });
  return all;
}

// The names above it are those of the path, up to the top if that begins with a "/".
bool SceneIndex::StandsAt(const SceneObject& object, std::string_view path) {
  const SceneObject* at = &object;
  // For "/A/B" the parent must be called A; then the path is empty and A's parent must be the top.
  // "A/B" is satisfied once A matches, at any depth.
  for (size_t cut = path.rfind('/'); cut != path.npos; cut = path.rfind('/')) {
    path = path.substr(0, cut);
    at = at->parent_;
    if (path.empty()) return at->IsTop();
    if (at->IsTop() || at->Name() != LastName(path)) return false;
  }
  return true;
}

// On the way down from the top, the one more to the left goes first, and who stands above another goes before it.
bool SceneIndex::Before(const SceneObject& first, const SceneObject& second) {
  const SceneObject *a = &first, *b = &second;
  int depthA = a->Depth(), depthB = b->Depth();
  // Lifts the deeper one to the depth of the other. If they meet, one stands above the other and
  // the shallower goes first.
  for (int depth = depthA; depth > depthB; --depth) a = a->parent_;
  for (int depth = depthB; depth > depthA; --depth) b = b->parent_;
  if (a == b) return depthA < depthB;
  // Climbs until both are siblings. Roots of different trees share the null parent, so their own
  // sibling indices decide.
  while (a->parent_ != b->parent_) {
    a = a->parent_;
    b = b->parent_;
  }
  return a->SiblingIndex() < b->SiblingIndex();
}

bool SceneIndex::Before(const Component& a, const Component& b) {
  if (!(a.owner_ == b.owner_)) return Before(*a.owner_, *b.owner_);
  const auto& side = a.owner_->components_;
  // On the same object, the order in which the components were added decides.
  return std::ranges::find(side, &a) < std::ranges::find(side, &b);
}

}  // namespace engine
