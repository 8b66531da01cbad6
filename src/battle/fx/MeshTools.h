// Tools that combine, bake and exchange the meshes of models.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/fx/SkinMeshInfo.h"

namespace Tolvane {

// Dresses one model in the skinned meshes of another. They are matched by the names of their objects.
struct ChangeWearUtil {
  using Wear = std::map<std::string, SkinMeshInfo>;

  static Wear Collect(Ref<SceneObject> source);                          // of equal names, the first counts
  static Ref<SceneObject> Build(Ref<SceneObject> obj, const Wear* dic);  // returns `obj`; its bones stay
};

// At its start it merges the meshes of its children into one of its own, and hides or destroys them.
class DynamicCombineMeshesTool : public engine::Component {
 public:
  void Combine() const;

  void Start() override { Combine(); }
  static void Describe(engine::TypeInfo<DynamicCombineMeshesTool>& type);

  bool isDestroyChild = false;
  Asset<engine::Material> material;  // null: that of the first child
};

// For checking animations: shows the last ten poses of a skinned mesh side by side.
class BakeMeshTest : public engine::Component {
 public:
  void Update() override;
  static void Describe(engine::TypeInfo<BakeMeshTest>& type);

  Ref<engine::SkinnedMeshRenderer> m_skinnedMeshRenderer;

 private:
  void CreateFrames();

  std::vector<Asset<engine::Mesh>> frames_;
  size_t bakedIndex_ = 0;
};

}  // namespace Tolvane
