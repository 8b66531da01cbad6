#include "battle/fx/MngrSharderData.h"

#include "assets/AssetsManager.h"
#include "battle/fx/MngrSharder.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"

namespace Tolvane {

using Part = MngrSharderData::MngrSharderDataValue;

Part::MngrSharderDataValue(Ref<SceneObject> view) : view_(view) {
  if (const auto renderer = view->Get<engine::Renderer>())
    shaderBaseCount_ = static_cast<int>(renderer->SharedMaterials().size());
}

void Part::addShader(const std::string& path) {
  if (++shader_[path] == 1) changeMaterial();
}

void Part::subShader(const std::string& path) {
  if (!Shows(path) || --shader_[path] > 0) return;
  shader_.Erase(path);
  changeMaterial();
}

// A material that does not load leaves an empty entry, which draws nothing.
void Part::changeMaterial() const {
  const Ref<engine::Renderer> renderer = view_ ? view_->Get<engine::Renderer>() : nullptr;
  if (!renderer) return;
  std::vector materials = renderer->SharedMaterials();
  materials.resize(shaderBaseCount_);
  for (const auto& [path, uses] : shader_) {
    const auto loaded = AssetsManager::LoadResources<engine::Material>(path, AssetsManager::AssetsType::Effect);
    materials.push_back(loaded ? loaded->Copy() : nullptr);
    if (loaded) instance().defaultColor_.try_emplace(loaded->Name(), loaded->GetColor(MngrSharder::MATERIAL_TINTCOLOR));
  }
  renderer->SetMaterials(std::move(materials));
}

Part* MngrSharderData::Item(Ref<SceneObject> object) {
  if (!object) return nullptr;
  if (const auto found = data_.find(object); found != data_.end()) return &found->second;
  std::erase_if(data_, [](const auto& entry) { return !entry.first; });
  return &data_.try_emplace(object, object).first->second;
}

size_t MngrSharderData::BaseCountOf(const engine::Renderer& renderer) const {
  const size_t all = renderer.SharedMaterials().size();
  const auto found = data_.find(renderer.Owner());
  return found == data_.end() ? all : std::min<size_t>(all, found->second.shaderBaseCount());
}

Color MngrSharderData::getColor(const std::string& materialName) const {
  const auto found = defaultColor_.find(materialName);
  return found == defaultColor_.end() ? Color{1, 1, 1, 1} : found->second;
}

}  // namespace Tolvane
