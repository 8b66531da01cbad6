// The round shadows under battle units.
#pragma once

#include <vector>

namespace Tolvane {

// A shadow is a child of its unit and stays on the floor while the unit flies.
class MeshYYManager : public engine::Component {
 public:
  static MeshYYManager& GetInstance();

  void AddYY(Ref<SceneObject> unit);  // once for each unit
  void RemoveYY(Ref<SceneObject> unit);
  void ResetPool() { shadows_.clear(); }                                // forgets the shadows without removing them
  static void SetLayerRecursively(Ref<SceneObject> object, int layer);  // of the objects with a skinned mesh

  void Awake() override;
  void LateUpdate() override;

 private:
  struct UnitShadow {
    Ref<SceneObject> unit;
    Ref<SceneObject> shadow;
  };

  Ref<SceneObject> template_;
  std::vector<UnitShadow> shadows_;
};

}  // namespace Tolvane
