/*
 * Gives templates to callers that have only JSON text or a scene's name. Failures are reported to
 * the Library rather than thrown on.
 */
#include "engine/content/Template.h"

#include "engine/content/TemplateReader.h"

namespace engine {

Ref<SceneObject> ParseTemplate(std::string_view json) {
  auto record = Library::Instance().Templates().Add();
  Library::Instance().Templates().Keep(record);
  try {
    TemplateReader("template", record).ReadTemplate(MustParseJson(json), [] {});
  } catch (const std::exception& error) {
    Library::Instance().Fault(std::string("template: ") + error.what());
  }
  // Null if the reader threw before it had a root, as it does when the JSON is not an object.
  return record->root;
}

Ref<SceneObject> LoadSceneTemplate(std::string_view name) {
  Library& library = Library::Instance();
  if (StoredAsset* scene = library.FindScene(name)) return library.Load(*scene, TypeName<SceneObject>()).root;
  library.Fault("there is no scene \"" + std::string(name) + "\"");
  return {};
}

}  // namespace engine
