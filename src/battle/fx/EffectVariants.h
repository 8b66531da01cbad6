// Effects that bind to their unit in a way of their own. None of them turns to `faceTo`.
#pragma once

#include "battle/fx/EffectBase.h"

namespace Tolvane {

// Faces the unit that caused it.
class FocusEffectBase : public EffectBase {
 public:
  void Bind(Ref<EffectsBander> bander, Ref<CharacterBase> source, Ref<SceneObject> faceTo = {}) override;
};

// A pooled flash that faces the camera and lies roughly across the line from the hero to it.
class Slasher : public EffectBase {
 public:
  static constexpr const char* kTemplate = "prefab/parts/battle/slash/slash_g";
  static void initPool();

  void Bind(Ref<EffectsBander> bander, Ref<CharacterBase> source, Ref<SceneObject> faceTo = {}) override;
  void Sucide() override { SelfDestruct(); }
  void SelfDestruct();  // returns it to its pool
  static void Describe(engine::TypeInfo<Slasher>& type);
};

// A weapon's effect that can stay behind in the world: its children move to a proxy object, which appears at the
// unit or at its target whenever the effect is enabled.
class WeaponGenEffectBase : public EffectBase {
 public:
  enum class EffectTarget { AtkTarget, PlayerSelf };

  void Bind(Ref<EffectsBander> bander, Ref<CharacterBase> source, Ref<SceneObject> faceTo = {}) override;
  void Sucide() override;

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override { engine::Destroy(proxyObject); }
  static void Describe(engine::TypeInfo<WeaponGenEffectBase>& type);

  EffectTarget effTarget = EffectTarget::AtkTarget;
  bool isIndependentEff = true;  // otherwise it is an ordinary effect
  bool isEffOnGround = true;
  bool isAlign2PlayerRotation = true;
  Ref<SceneObject> proxyObject;

 private:
  void CreateProxy();
  Vec3 ProxyPlace(const CharacterBase& unit) const;
};

}  // namespace Tolvane
