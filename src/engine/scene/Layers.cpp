#include "engine/scene/Layers.h"

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

// In project.json: {"layers": {"Default": 0, "UI": 8}}
struct LayerNames {
  std::array<std::string, 32> names;

  LayerNames() {
    names[0] = "Default";
    names[8] = "UI";
    std::string file = Files::ShippedPath() + "/project.json";
    if (!Files::Exists(file)) return;
    auto project = ParseJson(Files::Read(file).value_or(""), file);
    if (!project || !project->is_object() || !project->contains("layers")) return;
    for (const auto& [name, number] : (*project)["layers"].items()) {
      if (!number.is_number_integer() || number < 0 || number > 31)
        Log::Warning("{}: layer {} needs a number from 0 to 31", file, name);
      else
        names[number.get<int>()] = name;
    }
  }
};

void ReplaceLayer(SceneObject& object, int from, int to) {
  if (object.Layer() == from) object.SetLayer(to);
  for (int i = 0; i < object.ChildCount(); ++i) {
    if (Ref<SceneObject> child = object.Child(i)) ReplaceLayer(*child, from, to);
  }
}

}  // namespace

int LayerNumber(std::string_view name) {
  const auto& names = Services::Get<LayerNames>().names;
  auto place = name.empty() ? names.end() : std::ranges::find(names, name);
  return place == names.end() ? -1 : static_cast<int>(place - names.begin());
}

const std::string& LayerName(int number) {
  static const std::string unknown;
  return number >= 0 && number < 32 ? Services::Get<LayerNames>().names[number] : unknown;
}

void MoveToLayer(SceneObject& top, int layer) {
  if (top.Layer() != layer) ReplaceLayer(top, top.Layer(), layer);
}

}  // namespace engine
