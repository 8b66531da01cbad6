// What the hero says in a battle.
#pragma once

#include "audio/CharacterVoice.h"

namespace Tolvane {

// Any sentence for the event. A hero who does not look like the main role has no voice.
void SayAsHero(Mirel::Core::Manager::Audio::CharacterVoice::CVMainRoleEventType event);

}  // namespace Tolvane
