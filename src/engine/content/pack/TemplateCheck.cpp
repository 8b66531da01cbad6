#include "engine/content/pack/TemplateCheck.h"

#include <fmt/core.h>

#include "engine/base/Errors.h"
#include "engine/base/TypeNames.h"
#include "engine/content/Library.h"
#include "engine/content/pack/CheckedContent.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/EventList.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiEvents.h"

namespace engine {
namespace {

// The engine's components are registered without a namespace, all others with one.
bool IsEngineType(const Type& type) { return type.Name().find('.') == std::string::npos; }

// There is one kind for each Ref<T>, so only their template tells them from other kinds.
bool IsReference(const TypeMember& member) {
  if (!member.IsField() || !member.type) return false;
  return ReadableTypeName(typeid(*member.type).name()).starts_with("engine::kinds::Reference<");
}

// Read-only properties do not count: no template could set them.
bool IsUnset(const TypeMember& member, Object& component) {
  try {
    std::optional<Value> value = member.Get(&component);
    return value && !*value && member.Set(&component, *value);
  } catch (const MissingReference&) {
    return false;  // a getter that needs a live object
  }
}

bool HasTouchArea(const SceneObject& object, const Collider& collider) {
  const auto* box = dynamic_cast<const BoxCollider*>(&collider);
  if (!box) return true;
  if (Ref<Widget> widget = object.Get<Widget>(); widget && widget->ResizeCollider()) return true;
  return box->Size().x > 1 && box->Size().y > 1;  // the default size of one unit is no area for a finger
}

class Checker {
 public:
  Checker() {
    for (const Type* type : TypeRegistry::Instance().All()) {
      if (type->IsComponent() && IsEngineType(*type)) engineTypes_.push_back(type);
    }
  }

  void CheckTree(const SceneObject& object, const std::string& path) {
    for (const Ref<Component>& component : object.Components()) {
      type_ = TypeRegistry::Instance().Of(typeid(*component));
      path_ = path;
      if (type_) CheckComponent(*component);
    }
    for (const Ref<SceneObject>& child : object.Children()) CheckTree(*child, path + "/" + child->Name());
  }

  std::vector<std::string> faults;

 private:
  void CheckComponent(Component& component) {
    for (const TypeMember& member : type_->Members()) {
      if (IsRequired(member) && IsUnset(member, component)) Fault(member.name, "is not set, and not marked Optional");
      if (const EventList* list = EventListIn(member, component)) CheckCalls(member.name, *list);
    }
    if (const auto* sprite = dynamic_cast<const Sprite*>(&component)) CheckSprite(*sprite);
    if (dynamic_cast<const UiHandler*>(&component)) CheckCollider(*component.Owner());
    if (const auto* checked = dynamic_cast<const CheckedContent*>(&component)) {
      if (const auto fault = checked->ContentFault()) Fault(fault->field, fault->what);
    }
  }

  // What a game component inherits from the engine is as optional as it is there.
  bool IsRequired(const TypeMember& member) const {
    if (member.optional || IsEngineType(*type_) || !IsReference(member)) return false;
    return std::ranges::none_of(engineTypes_,
                                [&](const Type* base) { return type_->Is(*base) && base->Find(member.name); });
  }

  static const EventList* EventListIn(const TypeMember& member, const Object& component) {
    if (!member.IsField()) return nullptr;
    RecordPlace place = member.Part(&component);
    return place.type == &TypeOfRecord<EventList>() ? static_cast<const EventList*>(place.address) : nullptr;
  }

  void CheckCalls(const std::string& field, const EventList& list) {
    for (const EventCall& call : list.calls) {
      EventList alone;
      alone.calls = {call};
      if (!call.target)
        Fault(field, "the call of " + call.method + " has no target");
      else if (!alone.IsValid())
        Fault(field, "no component of " + call.target->Name() + " has the method " + call.method);
    }
  }

  void CheckSprite(const Sprite& sprite) {
    const std::string& name = sprite.SpriteName();
    if (name.empty()) return;
    if (!sprite.Sheet())
      Fault("spriteName", name + " is named without a sheet");
    else if (!sprite.Sheet()->Find(name))
      Fault("spriteName", "the atlas " + sprite.Sheet()->Name() + " has no sprite " + name);
  }

  void CheckCollider(const SceneObject& object) {
    Ref<Collider> collider = object.Get<Collider>();
    if (!collider)
      Fault("", "a control needs a collider");
    else if (!HasTouchArea(object, *collider))
      Fault("", "its box collider has no size, and no widget with resizeCollider gives it one");
  }

  void Fault(const std::string& field, const std::string& what) {
    faults.push_back(fmt::format("{}: {}{}{}: {}", path_, type_->Name(), field.empty() ? "" : ".", field, what));
  }

  std::vector<const Type*> engineTypes_;
  std::string path_;            // of the object being checked
  const Type* type_ = nullptr;  // of the component being checked
};

}  // namespace

std::optional<std::string> CheckedContent::ReadContent(std::string_view path) {
  const StoredAsset* file = Library::Instance().FindContent(path, TypeName<RawAsset>());
  return file ? file->shelf->Read(file->file) : std::nullopt;
}

std::vector<std::string> CheckTemplate(Ref<SceneObject> root) {
  Checker checker;
  checker.CheckTree(*root, root->Name());
  return std::move(checker.faults);
}

}  // namespace engine
