/*
 * Builds a table of 32 layer names and a bit mask of interface layers from project.json when
 * LayerNames is constructed. The lookup functions reach that one table through Services. Moving
 * objects between layers works on numbers alone and walks the object tree.
 */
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

constexpr int kUi = 8;

// In project.json: {"layers": {"Default": 0, "UI": 8, "Hud": 9}, "interfaceLayers": ["Hud"]}
struct LayerNames {
  std::array<std::string, 32> names;
  uint32_t interface = 1u << kUi;

  LayerNames() {
    // Set before the file is looked for, so these two names hold even when it is absent or cannot
    // be parsed.
    names[0] = "Default";
    names[kUi] = "UI";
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
    // Comes after all names are stored, since Find resolves against them. With "Hud" as 9 the mask
    // becomes 256 + 512 = 768.
    if (!project->contains("interfaceLayers")) return;
    for (const auto& name : (*project)["interfaceLayers"]) {
      const int number = name.is_string() ? Find(name.get<std::string>()) : -1;
      if (number < 0)
        Log::Warning("{}: interface layer {} is no layer's name", file, name.dump());
      else
        interface |= 1u << number;
    }
  }

  int Find(std::string_view name) const {
    // Unused slots hold empty strings, so an empty name would match the first of them.
    auto place = name.empty() ? names.end() : std::ranges::find(names, name);
    return place == names.end() ? -1 : static_cast<int>(place - names.begin());
  }
};

void ReplaceLayer(SceneObject& object, int from, int to) {
  if (object.Layer() == from) object.SetLayer(to);
  // Goes on below a child of another layer too: that child keeps its layer, its own children may
  // still match.
  for (int i = 0; i < object.ChildCount(); ++i) {
    if (Ref<SceneObject> child = object.Child(i)) ReplaceLayer(*child, from, to);
  }
}

}  // namespace

int LayerNumber(std::string_view name) { return Services::Get<LayerNames>().Find(name); }
uint32_t InterfaceLayers() { return Services::Get<LayerNames>().interface; }

const std::string& LayerName(int number) {
  static const std::string unknown;
  return number >= 0 && number < 32 ? Services::Get<LayerNames>().names[number] : unknown;
}

void MoveToLayer(SceneObject& top, int layer) {
  if (top.Layer() != layer) ReplaceLayer(top, top.Layer(), layer);
}

}  // namespace engine
