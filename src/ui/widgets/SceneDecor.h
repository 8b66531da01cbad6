// Small links between the interface and 3D objects: markers that follow them, greyed models, roads and particles.
#pragma once

#include <unordered_map>
#include <vector>

namespace Tolvane::Mirel::View::Panel {

// Pins an interface object to a 3D object that another camera sees.
class PositionSync : public engine::Component {
 public:
  virtual void Follow(bool isTween);

  Ref<SceneObject> target;
  Ref<engine::Camera> targetByCamera;
  float tweenTime = 0.2f;  // the share of the way that one smooth step goes
  float rawDistance = 0;   // the target's depth in front of its camera; negative behind it

  void OnEnable() override { Follow(false); }
  void LateUpdate() override { Follow(false); }
  static void Describe(engine::TypeInfo<PositionSync>& type);
};

// Scrolls the texture of its renderer, for an endless road or belt.
class RoadLoop : public engine::Component {
 public:
  float speed = 1;

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<RoadLoop>& type);

 private:
  Asset<engine::Material> mat_;
};

// Shadows and pools of light, which are the further materials of a model, stay as they are.
void SetMainMaterial(engine::MeshRenderer& mesh, const Asset<engine::Material>& material);

// Puts the particle effects below it into a render queue and sorting order.
class ParticleSimpleControl : public engine::Component {
 public:
  int sortLayer = 0;
  int renderQueue = 0;

  void Start() override;
  static void Describe(engine::TypeInfo<ParticleSimpleControl>& type);
};

}  // namespace Tolvane::Mirel::View::Panel

namespace Tolvane {

// Gives all particle effects below `root`, hidden ones too, a sorting order: above widgets from 1 on.
void SortParticles(const Ref<SceneObject>& root, int sortingOrder);

// Greys skinned models. All users of one material share one grey copy, which lives as long as any of them is grey.
class MaterialEffectManager {
 public:
  static constexpr float SATURATION_PAUSE = 0.6f;
  static constexpr float BRIGHTNESS_PAUSE = 0.6f;

  static MaterialEffectManager& getInstance();

  void AddGrayScale(Ref<SceneObject> object);  // logs an error and stops at a renderer that is grey already
  void RemoveGrayScale(Ref<SceneObject> object);
  void Clear();  // forgets all without restoring them

 private:
  using Materials = std::vector<Asset<engine::Material>>;
  struct Greyed {
    Ref<engine::Renderer> renderer;
    Materials original;
  };

  Asset<engine::Material> GreyCopyOf(const Asset<engine::Material>& source);

  std::vector<Greyed> mesh2shared_;
  std::unordered_map<Asset<engine::Material>, std::weak_ptr<engine::Material>> shared2Unique_;
};

}  // namespace Tolvane
