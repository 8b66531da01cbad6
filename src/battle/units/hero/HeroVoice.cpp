#include "battle/units/hero/HeroVoice.h"

#include "battle/units/hero/HeroEntity.h"

namespace Tolvane {

using Mirel::Core::Manager::Audio::CharacterVoice;

void SayAsHero(CharacterVoice::CVMainRoleEventType event) {
  constexpr int kAnySentence = -1;
  if (HeroEntity::instance && !HeroEntity::instance->isGirlBattleModel) return;
  CharacterVoice::GetInstance().PlayMainRoleCV(event, kAnySentence, false, false);
}

}  // namespace Tolvane
