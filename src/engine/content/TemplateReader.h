// Makes scene objects from their files.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/AssetScope.h"

namespace engine {

class Component;
class Type;

// First come all objects with their components, then the fields, which may refer to any of them.
//
// An object with a "template" is a copy of that part. Its other keys set fields inside the copy: "text" that of the
// first component, on or below the object, that has such a field; "icon/tint" does the same from the child `icon` on.
class TemplateReader : public AssetScope {
 public:
  using Json = nlohmann::ordered_json;

  TemplateReader(std::string file, std::shared_ptr<LoadedTemplate> record);

  // `begun` is called as soon as the record has its root.
  void ReadTemplate(const Json& json, const std::function<void()>& begun);
  void ReadScene(const Json& json, const std::function<void()>& begun);  // its objects stand below one root

  Ref<Object> FindObject(std::string_view path, const char* typeName) override;

 protected:
  std::string Where() const override;

 private:
  struct Fields {  // still to be read into a component
    Ref<Component> component;
    const Type* type;
    const Json* json;
  };

  Ref<SceneObject> MakeObject(const Json& json, Ref<SceneObject> parent);
  Ref<SceneObject> FindOriginal(const std::string& source, const std::string& user);
  void ReadObject(const Json& json, Ref<SceneObject> object);
  void ReadKey(std::string_view key, const Json& value, Ref<SceneObject> object, bool isPart);
  bool SetFirstField(std::string_view name, const Json& value, Ref<SceneObject> object);
  void AddComponents(const Json& list, Ref<SceneObject> object);
  void AddChildren(const Json& list, Ref<SceneObject> object);
  void ReadFields();
  void Attempt(const std::function<void()>& work);  // a component's own code: its failure is one fault among others

  std::shared_ptr<LoadedTemplate> record_;
  std::vector<Fields> fields_;
  std::deque<Json> keyFields_;  // the fields that keys of parts stand for
  bool isScene_ = false;
  Ref<SceneObject> at_;  // what is read at the moment: for faults
  const Type* on_ = nullptr;
};

}  // namespace engine
