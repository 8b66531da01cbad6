#include "ui/widgets/SceneDecor.h"

#include "engine/core/Services.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

void PositionSync::Follow(bool isTween) {
  static Ref<engine::Camera> s_UICamera;
  if (!target || !targetByCamera) return;
  if (!s_UICamera) s_UICamera = UITool::GetMainCamera();
  if (!s_UICamera) return;

  const Vec3 onScreen = targetByCamera->WorldToScreen(target->Position());
  rawDistance = onScreen.z;

  // The interface lies in the plane z = 0. Meeting it with the pixel's ray is right for any projection of its camera.
  const engine::Ray ray = s_UICamera->ScreenToRay(Vec2(onScreen));
  if (ray.direction.z == 0) return;
  const Vec2 goal(ray.origin - ray.direction * (ray.origin.z / ray.direction.z));
  if (!std::isfinite(goal.x + goal.y)) return;  // the target is in its camera's own plane
  Owner()->SetPosition(glm::mix(Owner()->Position(), Vec3(goal, 0), isTween ? std::clamp(tweenTime, 0.f, 1.f) : 1));
}

void PositionSync::Describe(engine::TypeInfo<PositionSync>& type) {
  FIELDS(tweenTime);
  OPTIONALS(target, targetByCamera);
}

void RoadLoop::Start() {
  if (Ref<engine::Renderer> renderer = Owner()->Get<engine::Renderer>()) mat_ = renderer->OwnMaterial();
}

void RoadLoop::Update() {
  constexpr double kRepeatsPerSecond = 0.1;
  static const engine::ShaderId kMainTex("_MainTex");
  if (mat_) mat_->SetOffset(kMainTex, {0, static_cast<float>(engine::Time::Now() * speed * kRepeatsPerSecond)});
}

void RoadLoop::Describe(engine::TypeInfo<RoadLoop>& type) { FIELDS(speed); }

void SetMainMaterial(engine::MeshRenderer& mesh, const Asset<engine::Material>& material) {
  auto materials = mesh.SharedMaterials();
  materials.resize(std::max<size_t>(materials.size(), 1));
  materials[0] = material;
  mesh.SetMaterials(std::move(materials));
}

void ParticleSimpleControl::Start() {
  for (const Ref<engine::ParticleSystem>& particles : Owner()->GetAllInChildren<engine::ParticleSystem>()) {
    if (Asset<engine::Material> material = particles->OwnMaterial()) material->SetQueue(renderQueue);
    particles->SetSortingOrder(sortLayer);
  }
}

void ParticleSimpleControl::Describe(engine::TypeInfo<ParticleSimpleControl>& type) { FIELDS(sortLayer, renderQueue); }

}  // namespace Tolvane::Mirel::View::Panel

namespace Tolvane {
namespace {

bool CanTurnGrey(const Asset<engine::Material>& material) {
  return material && material->Program()->Name().starts_with("Kelvarn/");
}

std::vector<Ref<engine::SkinnedMeshRenderer>> ModelsOf(Ref<SceneObject> object) {
  if (!object) return {};
  return object->GetAllInChildren<engine::SkinnedMeshRenderer>(true);
}

}  // namespace

void SortParticles(const Ref<SceneObject>& root, int sortingOrder) {
  if (!root) return;
  for (const auto& particles : root->GetAllInChildren<engine::ParticleSystem>(true))
    particles->SetSortingOrder(sortingOrder);
}

MaterialEffectManager& MaterialEffectManager::getInstance() { return engine::Services::Get<MaterialEffectManager>(); }

void MaterialEffectManager::AddGrayScale(Ref<SceneObject> object) {
  std::erase_if(mesh2shared_, [](const Greyed& greyed) { return !greyed.renderer; });
  for (Ref<engine::Renderer> renderer : ModelsOf(object)) {
    if (!CanTurnGrey(renderer->SharedMaterial())) continue;
    if (std::ranges::count(mesh2shared_, renderer, &Greyed::renderer) > 0)
      return engine::Log::Error("{} is grey already", renderer->Owner()->Path());
    Materials materials = renderer->SharedMaterials();
    mesh2shared_.push_back({renderer, materials});
    for (Asset<engine::Material>& material : materials) {
      if (CanTurnGrey(material)) material = GreyCopyOf(material);
    }
    renderer->SetMaterials(std::move(materials));
  }
}

Asset<engine::Material> MaterialEffectManager::GreyCopyOf(const Asset<engine::Material>& source) {
  static const engine::ShaderId kEffectAmount("_EffectAmount");
  static const engine::ShaderId kBrightness("_Brightness");
  if (Asset<engine::Material> shared = shared2Unique_[source].lock()) return shared;
  Asset<engine::Material> grey = source->Copy();
  grey->SetFloat(kEffectAmount, SATURATION_PAUSE);
  grey->SetFloat(kBrightness, BRIGHTNESS_PAUSE);
  shared2Unique_[source] = grey;
  return grey;
}

void MaterialEffectManager::RemoveGrayScale(Ref<SceneObject> object) {
  for (Ref<engine::Renderer> renderer : ModelsOf(object)) {
    const auto greyed = std::ranges::find(mesh2shared_, renderer, &Greyed::renderer);
    if (greyed == mesh2shared_.end()) continue;
    renderer->SetMaterials(std::move(greyed->original));
    mesh2shared_.erase(greyed);
  }
  std::erase_if(shared2Unique_, [](const auto& entry) { return entry.second.expired(); });
}

void MaterialEffectManager::Clear() {
  mesh2shared_.clear();
  shared2Unique_.clear();
}

}  // namespace Tolvane
