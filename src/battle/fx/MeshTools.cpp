#include "battle/fx/MeshTools.h"

#include <glm/matrix.hpp>

#include "core/UtilLog.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

using engine::Mesh;
using engine::MeshRenderer;
using engine::SkinnedMeshRenderer;

ChangeWearUtil::Wear ChangeWearUtil::Collect(Ref<SceneObject> source) {
  Wear wear;
  if (!source) {
    UtilLog::LogError("Can not find gameobject null ");
    return wear;
  }
  for (const auto& skin : source->GetAllInChildren<SkinnedMeshRenderer>(true)) {
    SkinMeshInfo info{.materials = skin->SharedMaterials(), .mesh = skin->Shape()};
    for (const Ref<SceneObject>& bone : skin->Bones()) info.boneNames.push_back(bone ? bone->Name() : "");
    wear.try_emplace(skin->Owner()->Name(), std::move(info));
  }
  return wear;
}

Ref<SceneObject> ChangeWearUtil::Build(Ref<SceneObject> obj, const Wear* dic) {
  if (!dic) UtilLog::LogError("param could not be null");
  if (!obj || !dic || dic->empty()) return obj;
  for (const auto& skin : obj->GetAllInChildren<SkinnedMeshRenderer>(true)) {
    const auto found = dic->find(skin->Owner()->Name());
    if (found == dic->end()) {
      engine::Log::Warning("Can not find SkinMeshRenderer comp in target bone: {}", skin->Owner()->Name());
      continue;
    }
    skin->SetMaterials(found->second.materials);
    skin->SetShape(found->second.mesh);
  }
  return obj;
}

void DynamicCombineMeshesTool::Combine() const {
  if (Owner()->ChildCount() == 0) return;
  const engine::Mat4 intoOwnSpace = glm::inverse(Owner()->WorldMatrix());
  const auto combined = std::make_shared<Mesh>();
  Asset<engine::Material> look = material;
  for (const Ref<SceneObject>& child : Owner()->Children()) {
    const Ref<MeshRenderer> part = child->Get<MeshRenderer>();
    if (!part || !part->Shape()) continue;
    combined->Append(*part->Shape(), intoOwnSpace * child->WorldMatrix());
    if (!look) look = part->SharedMaterial();
    child->SetActive(false);
    if (isDestroyChild) engine::Destroy(child);
  }
  combined->parts.clear();
  const Ref<MeshRenderer> whole = Owner()->GetOrAdd<MeshRenderer>();
  whole->SetShape(combined);
  whole->SetMaterials({look});
}

void BakeMeshTest::Update() {
  if (!m_skinnedMeshRenderer) return;
  if (frames_.empty()) CreateFrames();
  m_skinnedMeshRenderer->Bake(*frames_[bakedIndex_]);
  bakedIndex_ = (bakedIndex_ + 1) % frames_.size();
}

void BakeMeshTest::CreateFrames() {
  constexpr int kFrames = 10;
  for (int i = 0; i < kFrames; ++i) {
    m_skinnedMeshRenderer->Bake(*frames_.emplace_back(std::make_shared<Mesh>()));
    const Ref<MeshRenderer> frame = SceneObject::Create(fmt::format("BakedFrame{}", i), Owner())->Add<MeshRenderer>();
    frame->Owner()->SetLocalPosition(Vec3(i, 0, 0));
    frame->SetShape(frames_.back());
    frame->SetMaterials(m_skinnedMeshRenderer->SharedMaterials());
  }
}

void DynamicCombineMeshesTool::Describe(engine::TypeInfo<DynamicCombineMeshesTool>& type) {
  FIELDS(isDestroyChild, material);
}

void BakeMeshTest::Describe(engine::TypeInfo<BakeMeshTest>& type) { OPTIONALS(m_skinnedMeshRenderer); }

}  // namespace Tolvane
