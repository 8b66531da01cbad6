// For trigger volumes that react only to the hero.
#pragma once

#include "battle/units/hero/HeroEntity.h"
#include "engine/physics/Collider.h"

namespace Tolvane {

inline bool IsHeroCollider(const Ref<engine::Collider>& collider) {
  return collider && HeroEntity::instance && collider->Owner() == HeroEntity::instance->Owner();
}

}  // namespace Tolvane
