#include "battle/fx/MngrSharderData.h"

#include "assets/AssetsManager.h"
#include "battle/fx/MngrSharder.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"

namespace Tolvane {

using Part = MngrSharderData::MngrSharderDataValue;

Part::MngrSharderDataValue(Ref<SceneObject> view) : _view(view) {
  if (const auto renderer = view->Get<engine::Renderer>())
    _shaderBaseCount = static_cast<int>(renderer->SharedMaterials().size());
}

void Part::addShader(const std::string& path) {
  if (++_shader[path] == 1) changeMaterial();
}

void Part::subShader(const std::string& path) {
  if (!Shows(path) || --_shader[path] > 0) return;
  _shader.Erase(path);
  changeMaterial();
}

// A material that does not load leaves an empty entry, which draws nothing.
void Part::changeMaterial() const {
  const Ref<engine::Renderer> renderer = _view ? _view->Get<engine::Renderer>() : nullptr;
  if (!renderer) return;
  std::vector materials = renderer->SharedMaterials();
  materials.resize(_shaderBaseCount);
  for (const auto& [path, uses] : _shader) {
    const auto loaded = AssetsManager::LoadResources<engine::Material>(path, AssetsManager::AssetsType::Effect);
    materials.push_back(loaded ? loaded->Copy() : nullptr);
    if (loaded) instance()._defaultColor.try_emplace(loaded->Name(), loaded->GetColor(MngrSharder::MATERIAL_TINTCOLOR));
  }
  renderer->SetMaterials(std::move(materials));
}

Part* MngrSharderData::Item(Ref<SceneObject> object) {
  if (!object) return nullptr;
  if (const auto found = _data.find(object); found != _data.end()) return &found->second;
  std::erase_if(_data, [](const auto& entry) { return !entry.first; });
  return &_data.try_emplace(object, object).first->second;
}

size_t MngrSharderData::BaseCountOf(const engine::Renderer& renderer) const {
  const size_t all = renderer.SharedMaterials().size();
  const auto found = _data.find(renderer.Owner());
  return found == _data.end() ? all : std::min<size_t>(all, found->second.shaderBaseCount());
}

Color MngrSharderData::getColor(const std::string& materialName) const {
  const auto found = _defaultColor.find(materialName);
  return found == _defaultColor.end() ? Color{1, 1, 1, 1} : found->second;
}

}  // namespace Tolvane
