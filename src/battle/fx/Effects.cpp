/*
 * Sets up the effect pools of a battle, pauses effects over a whole object tree and hands out
 * pooled splashes. Awake of the layer fills the pools that getBlooder later spawns from. Each
 * splash sits under a fresh holder object that carries its position, scale and facing; sucide
 * gives the splash back to its pool and destroys that holder.
 */
#include "battle/fx/Effects.h"

#include "assets/AssetsManager.h"
#include "battle/fx/EffectRandom.h"
#include "battle/fx/EffectVariants.h"
#include "battle/pools/ObjectPool.h"
#include "battle/units/ConstData.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/TypeInfo.h"
#include "ui/widgets/HalfColorUISprite.h"

namespace Tolvane {
namespace {

constexpr float kSplashScale = 1.5f;

Ref<Blooder> SplashTemplate(const std::string& path) {
  const Ref<SceneObject> model = AssetsManager::LoadResources(path, AssetsManager::AssetsType::Effect);
  return model ? model->Get<Blooder>() : nullptr;
}

void MarkSprites(const SceneObject& node, bool isPaused) {
  if (const auto widget = node.Get<HalfColorUISprite>()) widget->SetPauseColor(isPaused);
  if (const auto sprite = node.Get<engine::SpriteRenderer>())
    sprite->SetTint(isPaused ? HalfColorUISprite::PAUSE_COLOR : HalfColorUISprite::HALF_COLOR);
}

}  // namespace

void Effects::Awake() {
  // A second layer is only logged; it still replaces the first.
  if (effects) UtilLog::Log("DOUBLE EFFECTS LAYER?");
  effects = this;
  initPools();
}

void Effects::initPools() {
  Blooder::initPool();
  Slasher::initPool();
}

void Effects::pauseThis(const SceneObject& node, PauseType level) {
  for (const Ref<SceneObject>& child : node.Children()) pauseThis(*child, level);
  const bool isNonStop = node.Layer() == ConstData::LayerMask_3D_Nostop();
  // OnlyPauseButton stops all but the non-stop layer, and None lets everything run. SkillAndButton
  // stops both kinds.
  const bool runs = level == PauseType::None || (level == PauseType::OnlyPauseButton && isNonStop);
  if (const auto animator = node.Get<engine::Animator>()) animator->SetSpeed(runs ? 1 : 0);
  // SkillAndButton leaves the colors as they are. OnlyPauseButton sets the pause color and None
  // takes it back.
  if (!isNonStop && level != PauseType::SkillAndButton) MarkSprites(node, level == PauseType::OnlyPauseButton);
}

const char* Blooder::RANDOM() { return EffectRandom().Unit() < 0.5f ? TYPE_UNDER : TYPE_FX; }

void Blooder::initPool() {
  for (const char* path : {TYPE_BLACK, TYPE_DEAD, TYPE_DEAD_LARGE, TYPE_FX, TYPE_UNDER}) {
    // A path that does not load, or that has no Blooder on it, just gets no pool.
    if (const Ref<Blooder> splash = SplashTemplate(path)) ObjectPool::CreatePool(splash);
  }
}

Ref<SceneObject> Blooder::getBlooder(const std::string& type, Vec3 localPosition, Ref<SceneObject> parent) {
  const Ref<Blooder> model = SplashTemplate(type);
  if (!model) return nullptr;
  const Ref<SceneObject> holder = SceneObject::Create("blood_splash", parent);
  holder->SetLocalPosition(localPosition);
  holder->SetLocalScale(Vec3(kSplashScale));

  const Ref<Blooder> splash = ObjectPool::Spawn(model);
  splash->holder_ = holder;
  SceneObject& object = *splash->Owner();
  object.SetParent(holder, false);
  // A splash from the pool may still carry the state of its last use, so scale, animator and color
  // are set again for each spawn.
  object.SetLocalScale(Vec3(1));
  if (const auto animator = object.Get<engine::Animator>()) animator->SetEnabled(true);
  MarkSprites(object, false);

  // Comes after the splash is attached, so that the splash is already below the holder when the
  // layer is set.
  holder->SetLayer(ConstData::LayerMask_3D_Paused(), true);
  ConstData::faceToCamera(holder);
  return holder;
}

void Blooder::sucide() {
  // Cleared first, so that a splash waiting in the pool keeps no reference to a destroyed holder.
  const Ref<SceneObject> holder = std::exchange(holder_, {});
  // Recycled before the holder is destroyed, since destroying an object takes along the children
  // still attached to it.
  ObjectPool::Recycle(this);
  engine::Destroy(holder);
}

void Blooder::Describe(engine::TypeInfo<Blooder>& type) { METHODS(sucide); }

}  // namespace Tolvane
