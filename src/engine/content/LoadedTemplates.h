// The templates in memory, and which of them may go.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

// A template with the other templates that its fields name. Its objects, their copies and whatever names it share the
// record; it goes when only its own objects do.
struct LoadedTemplate {
  Ref<SceneObject> root;
  std::vector<std::shared_ptr<LoadedTemplate>> names;
};

class LoadedTemplates {
 public:
  ~LoadedTemplates();

  std::shared_ptr<LoadedTemplate> Add();
  void Keep(std::shared_ptr<LoadedTemplate> record) { kept_.push_back(std::move(record)); }  // though nothing uses it
  void DestroyUnused();

 private:
  std::vector<std::shared_ptr<LoadedTemplate>> all_, kept_;
};

}  // namespace engine
