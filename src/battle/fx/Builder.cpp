#include "battle/fx/Builder.h"

#include "assets/AssetsManager.h"
#include "battle/fx/EffectBase.h"
#include "battle/fx/EffectCreater.h"
#include "battle/fx/EffectMaster.h"
#include "battle/fx/EffectsBander.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/base/Random.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

constexpr const char* kChangeEffect = "prefab/parts/battle/change_weapon/change_weapon";

int Builder::Init(Ref<SceneObject> heroObject, WeaponType type) {
  father = heroObject;
  weaponType = type;
  hero = father->Get<HeroEntity>();
  if (!hero || hero->currentBuild.Get() == this) return kNotAttached;
  if (const Ref<Builder> previous = std::exchange(hero->currentBuild, this)) previous->Sucide();
  Owner()->SetParent(father, false);

  const Ref<EffectsBander> binder = father->Get<EffectsBander>();
  if (!binder) return kNotAttached;
  HandOverEffects(binder);
  EffectCreater::CreateAtTargetPosition(kChangeEffect, hero->centerPosition(), {hero->effectMaster.get()});
  SwapController();
  return kAttached;
}

void Builder::HandOverEffects(const Ref<EffectsBander>& binder) const {
  if (const Ref<EffectsBander> own = Owner()->Get<EffectsBander>()) own->NTR(*binder);
  for (const Ref<EffectBase>& effect : effects) {
    if (effect) effect->Bind(binder, {});
  }
}

// Without a controller of its own the hero keeps the one it has: its attacks run on their animations' events.
void Builder::SwapController() const {
  const Ref<engine::Animator> animator = hero->animator();
  if (!animator) return;
  if (!controller.empty()) {
    auto wanted = AssetsManager::LoadResources<engine::AnimatorController>(controller, AssetsManager::AssetsType::Mob);
    if (wanted && wanted != animator->Controller()) animator->SetController(std::move(wanted));
  }
  animator->Rebind();
}

void Builder::Sucide() {
  for (const Ref<EffectBase>& effect : effects) {
    if (effect) effect->Sucide();
  }
  engine::Destroy(Owner());
}

int Builder::getRandomInt(std::span<const int> table, int lineCount) {
  for (int lines = lineCount; lines > 0; --lines) {
    subscript = currentLine + attackLines * engine::Random::Shared().Int(0, lines);
    if (subscript >= 0 && subscript < std::ssize(table) && table[subscript] > 0) return table[subscript];
  }
  return -1;
}

void Builder::Describe(engine::TypeInfo<Builder>& type) {
  FIELDS(effects, attackLines, attackStartDash, attackStartDashString, attackStartStand, attackStartStandString,
         attackMid, attackEnd);
}

}  // namespace Tolvane
