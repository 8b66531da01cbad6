#include "engine/render/Renderer.h"

#include <glm/common.hpp>

#include "engine/core/Services.h"
#include "engine/render/Material.h"
#include "engine/render/Stage.h"
#include "engine/render/Texture.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

Asset<Texture> SoftDot() {
  constexpr int kSize = 64;
  Image image{kSize, kSize, std::vector<uint8_t>(kSize * kSize * 4, 255)};
  for (int i = 0; i < kSize * kSize; ++i) {
    float x = (float(i % kSize) + 0.5f) * 2 / kSize - 1, y = (float(i / kSize) + 0.5f) * 2 / kSize - 1;
    float edge = std::clamp((1 - std::hypot(x, y)) * 2, 0.0f, 1.0f);
    image.rgba[size_t(i) * 4 + 3] = static_cast<uint8_t>(255 * edge * edge * (3 - 2 * edge));
  }
  return Texture::Make(std::move(image), "Dot");
}

// By look.
struct PlainMaterials {
  PlainMaterials() {
    for (size_t i = 1; i < lists.size(); ++i) lists[i] = {std::make_shared<Material>(Shader::Find("Engine/Particle"))};
    lists[2][0]->SetMainTexture(SoftDot());
  }
  std::array<std::vector<Asset<Material>>, 3> lists;
};

}  // namespace

const std::vector<Asset<Material>>& Renderer::SharedMaterials() const {
  bool plain = look_ != Look::None && !hasMaterials_;
  return plain ? Services::Get<PlainMaterials>().lists[static_cast<size_t>(look_)] : materials_;
}

void Renderer::SetMaterials(std::vector<Asset<Material>> list) {
  materials_ = std::move(list);
  hasMaterials_ = true;
  ownsMaterials_ = false;
}

Asset<Material> Renderer::SharedMaterial() const {
  const auto& list = SharedMaterials();
  return list.empty() ? nullptr : list[0];
}

const std::vector<Asset<Material>>& Renderer::Materials() {
  if (ownsMaterials_) return materials_;
  SetMaterials(SharedMaterials());
  for (auto& each : materials_) {
    if (!each) continue;
    each = each->Copy();
    each->owned_ = true;
  }
  ownsMaterials_ = true;
  return materials_;
}

Asset<Material> Renderer::OwnMaterial() {
  const auto& list = Materials();
  return list.empty() ? nullptr : list[0];
}

void Renderer::OnEnable() { Stage::Instance().renderers.push_back(this); }

void Renderer::OnDisable() { TakeOut(Stage::Instance().renderers, static_cast<const Renderer*>(this)); }

// A copied object brings the list of its source: what that owned for itself alone is copied again.
void Renderer::TakeMaterials(std::vector<Asset<Material>> list) {
  bool owned = std::ranges::any_of(list, [](const auto& each) { return each && each->owned_; });
  SetMaterials(std::move(list));
  if (owned) Materials();
}

Bounds Renderer::Moved(const Bounds& box, const Mat4& transform) {
  Vec3 center = Vec3(transform * Vec4(box.Center(), 1)), half = box.Size() * 0.5f;
  Vec3 reach = glm::abs(Vec3(transform[0])) * half.x + glm::abs(Vec3(transform[1])) * half.y +
               glm::abs(Vec3(transform[2])) * half.z;
  return {center - reach, center + reach};
}

void Renderer::Describe(TypeInfo<Renderer>& type) {
  type.Property("sortingOrder", &Renderer::SortingOrder, &Renderer::SetSortingOrder);
  type.Property("materials", &Renderer::SharedMaterials, &Renderer::TakeMaterials);
}

}  // namespace engine
