#include "engine/content/TemplateReader.h"

#include <charconv>

#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneTops.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

using Json = TemplateReader::Json;

std::string TextIn(const Json& json, const char* member) {
  auto place = json.find(member);
  return place != json.end() && place->is_string() ? place->get<std::string>() : std::string();
}

// "icon[1]" is the second child named icon.
Ref<SceneObject> ChildAt(const Ref<SceneObject>& parent, std::string_view step) {
  int skip = 0;
  if (size_t bracket = step.rfind('['); bracket != step.npos && step.ends_with(']')) {
    const char* end = step.data() + step.size() - 1;
    if (std::from_chars(step.data() + bracket + 1, end, skip).ptr == end) step = step.substr(0, bracket);
  }
  for (int i = 0; i < parent->ChildCount(); ++i) {
    Ref<SceneObject> child = parent->Child(i);
    if (child->Name() == step && skip-- == 0) return child;
  }
  return {};
}

}  // namespace

TemplateReader::TemplateReader(std::string file, std::shared_ptr<LoadedTemplate> record)
    : AssetScope(std::move(file)), record_(std::move(record)) {}

void TemplateReader::ReadTemplate(const Json& json, const std::function<void()>& begun) {
  if (!json.is_object()) throw std::runtime_error("a template is one object");
  record_->root = MakeObject(json, {});
  begun();
  ReadObject(json, record_->root);
  ReadFields();
}

void TemplateReader::ReadScene(const Json& json, const std::function<void()>& begun) {
  auto objects = json.is_object() ? json.find("objects") : json.end();
  if (objects == json.end() || !objects->is_array()) throw std::runtime_error("a scene has a list of objects");
  record_->root = SceneObject::CreateTemplate("");
  record_->root->SetOrigin(record_);
  begun();
  for (const Json& each : *objects) {
    if (each.is_object())
      ReadObject(each, MakeObject(each, record_->root));
    else
      Complain("an object is expected in place of " + each.dump());
  }
  ReadFields();
}

// Empty, or a copy of another template.
Ref<SceneObject> TemplateReader::MakeObject(const Json& json, Ref<SceneObject> parent) {
  std::string name = TextIn(json, "name"), source = TextIn(json, "template");
  if (!source.empty()) {
    Ref<SceneObject> original = FindObject("asset:" + source, TypeName<SceneObject>()).As<SceneObject>();
    if (original) {
      Ref<SceneObject> copy = Instantiate(original, parent ? parent : &SceneTops::Instance().Templates());
      copy->SetName(name.empty() ? original->Name() : name);
      return copy;
    }
    at_ = parent;
    Complain("there is no template \"" + source + "\" for " + (name.empty() ? "a child" : name));
  }
  Ref<SceneObject> object = parent ? SceneObject::Create(name, parent) : SceneObject::CreateTemplate(name);
  object->SetOrigin(record_);
  if (parent) object->SetLayer(parent->Layer());
  return object;
}

void TemplateReader::ReadObject(const Json& json, Ref<SceneObject> object) {
  auto above = std::exchange(place, {});  // places are told from the object on
  for (const auto& [name, value] : json.items()) {
    at_ = object;
    on_ = nullptr;
    Step step(name);
    ReadMember(name, value, object);
  }
  place = std::move(above);
}

void TemplateReader::ReadMember(const std::string& name, const Json& value, Ref<SceneObject> object) {
  Vec3 vector;
  auto isVector = [&] { return KindOf<Vec3>().Read(&vector, value, ""); };  // tells what is wrong itself
  if (name == "name" || name == "template") {
    if (!value.is_string()) Complain("a text is expected");
  } else if (name == "position") {
    if (isVector()) object->SetLocalPosition(vector);
  } else if (name == "rotation") {
    if (isVector()) object->SetLocalEulerAngles(vector);
  } else if (name == "scale") {
    if (isVector()) object->SetLocalScale(vector);
  } else if (name == "active" && value.is_boolean()) {
    object->SetActive(value.get<bool>());
  } else if (name == "tag" && value.is_string()) {
    object->SetTag(value.get<std::string>());
  } else if (name == "layer") {
    int layer = value.is_string()           ? LayerNumber(value.get_ref<const std::string&>())
                : value.is_number_integer() ? value.get<int>()
                                            : -1;
    if (layer < 0 || layer > 31)
      Complain("there is no layer " + value.dump());
    else
      object->SetLayer(layer);
  } else if (name == "components" && value.is_array()) {
    AddComponents(value, object);
  } else if (name == "children" && value.is_array()) {
    for (const Json& each : value) {
      if (each.is_object())
        ReadObject(each, MakeObject(each, object));
      else
        Complain("an object is expected in place of " + each.dump());
    }
  } else {
    Complain("an object has no such member, or not with this value");
  }
}

// A component that is there already, from a copied template or because another needs it, is taken before one is added.
void TemplateReader::AddComponents(const Json& list, Ref<SceneObject> object) {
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
    if (!component) component = object->Add(*type);
    if (!component) continue;
    taken.push_back(component);
    fields_.push_back({component, type, &each});
  }
}

void TemplateReader::ReadFields() {
  for (const Fields& fields : fields_) {
    at_ = fields.component->Owner();
    on_ = fields.type;
    if (auto enabled = fields.json->find("enabled"); enabled != fields.json->end()) {
      if (enabled->is_boolean())
        fields.component->SetEnabled(enabled->get<bool>());
      else
        Complain("enabled is true or false");
    }
    fields.type->Read(fields.component.Get(), *fields.json);
  }
  fields_.clear();
}

Ref<Object> TemplateReader::FindObject(std::string_view path, const char* typeName) {
  if (path.starts_with("asset:")) return AssetScope::FindObject(path, typeName);
  Ref<SceneObject> object = record_->root;
  while (object && !path.empty()) {
    std::string_view step = path.substr(0, path.find('/'));
    path.remove_prefix(std::min(path.size(), step.size() + 1));
    if (step != "." && !step.empty()) object = ChildAt(object, step);
  }
  return On(object, typeName);
}

std::string TemplateReader::Where() const {
  std::string where = at_ ? at_->Path(record_->root) : "";
  if (on_) where += (where.empty() ? "" : " ") + on_->Name();
  std::string members = AssetScope::Where();
  return members.empty() ? where : where + (where.empty() ? "" : ".") + members;
}

}  // namespace engine
