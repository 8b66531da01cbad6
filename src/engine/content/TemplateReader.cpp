/*
 * Builds scene objects from JSON in two passes. The first goes down the tree, makes or copies
 * objects, sets their own members and finds or adds their components, but only queues what is to
 * be read into those components. The second, ReadFields, works through the queue when the tree is
 * complete, so that a field can refer to an object further down in the file. The queue points into
 * the caller's JSON, which must stay unchanged until then. at_ and on_ follow the work so that
 * complaints can tell the place.
 */
#include "engine/content/TemplateReader.h"

#include <charconv>

#include "engine/content/Library.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneTops.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

using Json = TemplateReader::Json;

// A missing member and one that is not a string both give "", which callers treat as not given.
std::string TextIn(const Json& json, const char* member) {
  auto place = json.find(member);
  return place != json.end() && place->is_string() ? place->get<std::string>() : std::string();
}

// What an object has besides its components and children. `set` returns false if the value does not fit.
struct Member {
  std::string_view name;
  bool (*set)(SceneObject& object, const Json& value);
};

template <void (SceneObject::*set)(Vec3)>
bool SetVector(SceneObject& object, const Json& value) {
  Vec3 vector;
  bool fits = KindOf<Vec3>().Read(&vector, value, "");  // complains itself
  if (fits) (object.*set)(vector);
  // True even if the vector could not be read, or ReadKey would complain a second time.
  return true;
}

bool SetLayer(SceneObject& object, const Json& value) {
  // -1 stands for whatever is neither an integer nor a string, so 3 is taken but 3.5 is refused by
  // the range check.
  int layer = value.is_number_integer() ? value.get<int>() : -1;
  if (value.is_string()) layer = LayerNumber(value.get_ref<const std::string&>());
  if (layer >= 0 && layer < 32) MoveToLayer(object, layer);
  return layer >= 0 && layer < 32;
}

bool SetTag(SceneObject& object, const Json& value) {
  if (value.is_string()) object.SetTag(value);
  return value.is_string();
}

bool SetActive(SceneObject& object, const Json& value) {
  if (value.is_boolean()) object.SetActive(value);
  return value.is_boolean();
}

bool IsText(SceneObject&, const Json& value) { return value.is_string(); }  // taken when the object was made

const Member kMembers[] = {
    {"name", IsText},
    {"template", IsText},
    {"layer", SetLayer},
    {"tag", SetTag},
    {"active", SetActive},
    {"position", SetVector<&SceneObject::SetLocalPosition>},
    {"rotation", SetVector<&SceneObject::SetLocalEulerAngles>},
    {"scale", SetVector<&SceneObject::SetLocalScale>},
};

// "icon[1]" is the second child named icon.
Ref<SceneObject> ChildAt(const Ref<SceneObject>& parent, std::string_view step) {
  int skip = 0;
  if (size_t bracket = step.rfind('['); bracket != step.npos && step.ends_with(']')) {
    const char* end = step.data() + step.size() - 1;
    // The number counts only if it reaches up to the bracket: "icon[1]" gives skip 1 and the name
    // "icon", while "icon[x]" remains a name as it is.
    if (std::from_chars(step.data() + bracket + 1, end, skip).ptr == end) step = step.substr(0, bracket);
  }
  for (int i = 0; i < parent->ChildCount(); ++i) {
    Ref<SceneObject> child = parent->Child(i);
    // skip goes down only on children whose name matches. For "icon[1]" the first icon lowers it
    // from 1 to 0 and the second is returned.
    if (child->Name() == step && skip-- == 0) return child;
  }
  return {};
}

// An empty path gives the object itself, and "." or an empty step stays where it is, so "a//b"
// equals "a/b". The first step that finds no child ends the walk with null.
Ref<SceneObject> ObjectAt(Ref<SceneObject> object, std::string_view path) {
  while (object && !path.empty()) {
    std::string_view step = path.substr(0, path.find('/'));
    // The last step has no slash after it, hence the limit to what is left.
    path.remove_prefix(std::min(path.size(), step.size() + 1));
    if (step != "." && !step.empty()) object = ChildAt(object, step);
  }
  return object;
}

}  // namespace

TemplateReader::TemplateReader(std::string file, std::shared_ptr<LoadedTemplate> record)
    : AssetScope(std::move(file)), record_(std::move(record)) {}

void TemplateReader::ReadTemplate(const Json& json, const std::function<void()>& begun) {
  if (!json.is_object()) throw std::runtime_error("a template is one object");
  // The root must be in the record before begun is called, and fields come last because they may
  // name any object of the tree.
  record_->root = MakeObject(json, {});
  begun();
  ReadObject(json, record_->root);
  ReadFields();
}

void TemplateReader::ReadScene(const Json& json, const std::function<void()>& begun) {
  // find is called on objects only; any other JSON takes the end and is refused with the same
  // message.
  auto objects = json.is_object() ? json.find("objects") : json.end();
  if (objects == json.end() || !objects->is_array()) throw std::runtime_error("a scene has a list of objects");
  isScene_ = true;
  record_->root = SceneObject::CreateTemplate("");
  record_->root->SetOrigin(record_);
  begun();
  AddChildren(*objects, record_->root);
  ReadFields();
}

// Empty, or a copy of another template.
Ref<SceneObject> TemplateReader::MakeObject(const Json& json, Ref<SceneObject> parent) {
  std::string name = TextIn(json, "name"), source = TextIn(json, "template");
  // The object does not exist yet, so a fault in finding its original is told at the parent.
  at_ = parent;
  // If the original cannot be had, an ordinary object is made below instead, so that the children
  // and components listed for it still have a place.
  if (Ref<SceneObject> original = source.empty() ? nullptr : FindOriginal(source, name.empty() ? "a child" : name)) {
    Ref<SceneObject> copy = Instantiate(original, parent ? parent : &SceneTops::Instance().Templates());
    copy->SetName(name.empty() ? original->Name() : name);
    // A copy at the top, which includes those right below a scene's root, keeps the layers of its
    // original. Further down it takes the parent's layer; a "layer" key of its own is read later
    // and wins.
    bool isTop = !parent || (isScene_ && parent == record_->root);
    if (!isTop) MoveToLayer(*copy, parent->Layer());
    return copy;
  }
  Ref<SceneObject> object = parent ? SceneObject::Create(name, parent) : SceneObject::CreateTemplate(name);
  object->SetOrigin(record_);
  if (parent) object->SetLayer(parent->Layer());
  return object;
}

// A template that is still being read may be named, but not copied: the copy would be half of it.
Ref<SceneObject> TemplateReader::FindOriginal(const std::string& source, const std::string& user) {
  Library& library = Library::Instance();
  StoredAsset* asset = library.FindContent(source, TypeName<SceneObject>());
  // This must come before Load: if A copies B and B copies A, the second request for A finds it
  // still loading and stops the circle here.
  if (asset && asset->loading) {
    Complain("the template \"" + source + "\" would contain itself");
    return nullptr;
  }
  Ref<SceneObject> original = asset ? library.Load(*asset, TypeName<SceneObject>()).root : nullptr;
  if (!original) Complain("there is no template \"" + source + "\" for " + user);
  return original;
}

void TemplateReader::ReadObject(const Json& json, Ref<SceneObject> object) {
  auto above = std::exchange(place, {});  // places are told from the object on
  at_ = object;
  on_ = nullptr;
  // Keys come before children because a new child takes its parent's layer, which "layer" may just
  // have changed. They also come before components: fields are read in the order in which they
  // were queued, so a value under "components" overrides the same field set by a plain key.
  for (const auto& [key, value] : json.items()) {
    if (key != "components" && key != "children") ReadKey(key, value, object, json.contains("template"));
  }
  if (auto list = json.find("components"); list != json.end()) AddComponents(*list, object);
  if (auto list = json.find("children"); list != json.end()) AddChildren(*list, object);
  place = std::move(above);
}

void TemplateReader::ReadKey(std::string_view key, const Json& value, Ref<SceneObject> object, bool isPart) {
  Step step(key);
  at_ = object;
  // The last slash divides the key: "panel/icon/tint" goes to the child icon of panel and leaves
  // "tint". Without a "template" the key stays whole and is refused as unknown.
  if (size_t slash = key.rfind('/'); isPart && slash != key.npos) {
    object = ObjectAt(object, key.substr(0, slash));
    if (!object) return Complain("the part has no such child");
    key.remove_prefix(slash + 1);
    if (key == "components") return AddComponents(value, object);
    if (key == "children") return AddChildren(value, object);
    if (key == "template") return Complain("a child of a part cannot be exchanged");
    // The table would accept a name but do nothing with it, since MakeObject sees only the name of
    // the copy itself.
    if (key == "name" && value.is_string()) return object->SetName(value.get<std::string>());
  }
  // Members of the object go before fields of components, so "position" moves the object even if a
  // component has a field of that name.
  auto member = std::ranges::find(kMembers, key, &Member::name);
  bool isMember = member != std::end(kMembers);
  if (isPart && !isMember) {
    if (!SetFirstField(key, value, object)) Complain("nothing in the part has such a field");
  } else if (!isMember || !member->set(*object, value)) {
    Complain("an object has no such member, or not with the value " + value.dump());
  }
}

// Searches depth first, in the order of the part's file.
bool TemplateReader::SetFirstField(std::string_view name, const Json& value, Ref<SceneObject> object) {
  for (const Ref<Component>& component : object->Components()) {
    // The type is that of the actual component, not of the base class. Components without a
    // registered type, and fields that are read-only, are passed over and the search goes on.
    const Type* type = TypeRegistry::Instance().Of(typeid(*component.Get()));
    const TypeMember* member = type ? type->Find(name) : nullptr;
    if (!member || !member->IsField() || member->readOnly) continue;
    // The value is wrapped as {"tint": value}, the form of a component's own entry, so ReadFields
    // can treat both alike. A deque does not move its elements when it grows at the end, so the
    // queued pointers hold.
    fields_.push_back({component, type, &keyFields_.emplace_back(Json{{name, value}})});
    return true;
  }
  for (int i = 0; i < object->ChildCount(); ++i) {
    if (SetFirstField(name, value, object->Child(i))) return true;
  }
  return false;
}

void TemplateReader::AddChildren(const Json& list, Ref<SceneObject> object) {
  // Counted before anything is added, so only names that came with the copy are compared. Two new
  // children may share a name and are told apart as "icon[0]" and "icon[1]".
  const int fromPart = object->ChildCount();
  for (const Json& each : list) {
    if (!each.is_object()) {
      Complain("an object is expected in place of " + each.dump());
      continue;
    }
    Ref<SceneObject> child = MakeObject(each, object);
    for (int i = 0; i < fromPart; ++i) {
      if (object->Child(i)->Name() == child->Name()) Complain("the part has a child \"" + child->Name() + "\" already");
    }
    ReadObject(each, child);
  }
}

// A component that is there already, from a copied template or because another needs it, is taken before one is added.
void TemplateReader::AddComponents(const Json& list, Ref<SceneObject> object) {
  Step step("components");
  // Each present component serves one entry. With one Image present and two in the list, the first
  // entry takes it and the second adds another.
  std::vector<Ref<Component>> taken;
  for (const Json& each : list) {
    std::string name = each.is_object() ? TextIn(each, "type") : "";
    const Type* type = name.empty() ? nullptr : TypeRegistry::Instance().Find(name);
    if (!type || !type->IsComponent()) {
      Complain("there is no component type \"" + name + "\"");
      continue;
    }
    Ref<Component> component;
    for (const Ref<Component>& present : object->Components()) {
      bool free = std::ranges::find(taken, present) == taken.end();
      if (free && typeid(*present.Get()) == type->CompilerType()) component = present;
      if (component) break;
    }
    // Adding may throw. Then component stays null and the fields of this entry are left out, but
    // the rest of the list is still read.
    if (!component) Attempt([&] { component = object->Add(*type); });
    if (!component) continue;
    taken.push_back(component);
    fields_.push_back({component, type, &each});
  }
}

void TemplateReader::ReadFields() {
  for (const Fields& fields : fields_) {
    at_ = fields.component->Owner();
    on_ = fields.type;
    // "enabled" belongs to every component rather than to its type's fields, so it is handled
    // here, before the fields are read.
    if (auto enabled = fields.json->find("enabled"); enabled != fields.json->end()) {
      if (enabled->is_boolean())
        fields.component->SetEnabled(enabled->get<bool>());
      else
        Complain("enabled is true or false");
    }
    Attempt([&] { fields.type->Read(fields.component.Get(), *fields.json); });
  }
  fields_.clear();
  // Cleared after fields_, which points into it.
  keyFields_.clear();
}

void TemplateReader::Attempt(const std::function<void()>& work) {
  try {
    work();
  } catch (const std::exception& error) {
    Complain(error.what());
  }
}

Ref<Object> TemplateReader::FindObject(std::string_view path, const char* typeName) {
  if (path.starts_with("asset:")) return AssetScope::FindObject(path, typeName);
  // Paths start at the root of the template, not at the object whose field is being read.
  Ref<SceneObject> object = ObjectAt(record_->root, path);
  if (isScene_ && object == record_->root) return {};  // only its objects come into the world
  return On(object, typeName);
}

// A path "panel/icon", a type Image and the members "tint" give "panel/icon Image.tint". Parts
// that are empty leave out their separator too.
std::string TemplateReader::Where() const {
  std::string where = at_ ? at_->Path(record_->root) : "";
  if (on_) where += (where.empty() ? "" : " ") + on_->Name();
  std::string members = AssetScope::Where();
  return members.empty() ? where : where + (where.empty() ? "" : ".") + members;
}

}  // namespace engine
