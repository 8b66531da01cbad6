#include "battle/units/HeroEntity.h"

namespace Tolvane {

Ref<HeroEntity> HeroEntity::instance;

void HeroEntity::Awake() { instance = this; }

}  // namespace Tolvane
