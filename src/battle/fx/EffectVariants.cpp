/*
 * Gives three kinds of effect their own way of binding and, for two of them, of ending. The first
 * turns to its source and the second tilts itself before the camera and goes back to a pool
 * instead of being destroyed. The third moves its children to a proxy object outside its own
 * hierarchy; from then on enabling and disabling the effect shows and hides that proxy, which has
 * to be destroyed along with it.
 */
#include "battle/fx/EffectVariants.h"

#include "assets/AssetsManager.h"
#include "battle/fx/EffectRandom.h"
#include "battle/fx/EffectsBander.h"
#include "battle/pools/ObjectPool.h"
#include "battle/units/ConstData.h"
#include "battle/units/GroundMath.h"
#include "battle/units/Hierarchy.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

void FocusEffectBase::Bind(Ref<EffectsBander> bander, Ref<CharacterBase> source, Ref<SceneObject>) {
  EffectBase::Bind(bander, source);
  if (source) Owner()->LookAt(source->Owner()->Position());
}

// Slasher

void Slasher::initPool() {
  const Ref<SceneObject> model = AssetsManager::LoadResources(kTemplate, AssetsManager::AssetsType::Effect);
  if (model && model->Get<Slasher>()) ObjectPool::CreatePool(model->Get<Slasher>());
}

void Slasher::Bind(Ref<EffectsBander> bander, Ref<CharacterBase> source, Ref<SceneObject>) {
  constexpr float kMostTilt = 45;
  EffectBase::Bind(bander, source);
  const Ref<engine::Camera> camera = engine::Camera::Main();
  // Without a main camera or a hero the flash keeps the rotation and scale it has after the base
  // Bind.
  if (!camera || !HeroEntity::instance) return;
  const float across = ConstData::get2DVerticalRotation(HeroEntity::instance->Owner()->Position(), Owner()->Position());
  // The angle is turned from radians to degrees before the random tilt is added: a line at 30
  // degrees gives a flash between -15 and 75.
  ConstData::reset2dEffect(Owner(), camera, glm::degrees(across) + EffectRandom().Float(-kMostTilt, kMostTilt));
  Owner()->SetLocalScale(Vec3(1));
}

// Several masters may end it, but it must enter the pool only once.
void Slasher::SelfDestruct() {
  if (Owner()->ActiveSelf()) ObjectPool::Recycle(this);
}

// WeaponGenEffectBase

void WeaponGenEffectBase::Bind(Ref<EffectsBander> bander, Ref<CharacterBase> source, Ref<SceneObject>) {
  if (!isIndependentEff) return EffectBase::Bind(bander, source);
  // A second Bind does nothing, because the children have already moved to the proxy.
  if (!bander || proxyObject) return;
  father = bander;
  Owner()->SetParent(bander->Owner());
  resetTransform();
  CreateProxy();
  RelayAnimationEvents();
  for (const Ref<EffectBase>& sub : subEffects) {
    if (sub) sub->Bind(bander, source);
  }
}

void WeaponGenEffectBase::CreateProxy() {
  proxyObject = SceneObject::Create("Proxy-" + Owner()->Name(), Hierarchy::mainLayer());
  proxyObject->SetActive(false);
  // Counts down because each SetParent takes a child away from the owner, which would shift the
  // indices of those after it.
  for (int i = Owner()->ChildCount() - 1; i >= 0; --i) Owner()->Child(i)->SetParent(proxyObject, false);
}

void WeaponGenEffectBase::OnEnable() {
  // There is no proxy before the first independent Bind, nor for an ordinary effect.
  if (!proxyObject || !father || !father->characterBase) return;
  const CharacterBase& unit = *father->characterBase;
  proxyObject->SetLocalPosition(isEffOnGround ? Flat(ProxyPlace(unit)) : ProxyPlace(unit));
  if (isAlign2PlayerRotation) proxyObject->SetLocalRotation(unit.Owner()->LocalRotation());
  proxyObject->SetActive(true);
}

Vec3 WeaponGenEffectBase::ProxyPlace(const CharacterBase& unit) const {
  if (effTarget == EffectTarget::PlayerSelf) return unit.Owner()->LocalPosition();
  // A unit without a target puts the proxy at the origin of its layer.
  return unit.currentTarget ? unit.currentTarget->Owner()->LocalPosition() : Vec3(0);
}

void WeaponGenEffectBase::OnDisable() {
  if (proxyObject) proxyObject->SetActive(false);
}

void WeaponGenEffectBase::Sucide() {
  // The proxy is not a child of this object, so it would outlast the effect if it were not
  // destroyed here.
  engine::Destroy(proxyObject);
  EffectBase::Sucide();
}

void Slasher::Describe(engine::TypeInfo<Slasher>& type) { METHODS(SelfDestruct); }

void WeaponGenEffectBase::Describe(engine::TypeInfo<WeaponGenEffectBase>& type) {
  FIELDS(effTarget, isIndependentEff, isEffOnGround, isAlign2PlayerRotation);
}

}  // namespace Tolvane
