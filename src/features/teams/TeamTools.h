// What the level detail and the team screen both need.
#pragma once

#include <string_view>

namespace Tolvane::Mirel::Playmode {
class BasicPlayMode;
enum class ModeType;
enum class PlayModeState;
}  // namespace Tolvane::Mirel::Playmode

namespace Tolvane::TeamTools {

Mirel::Playmode::BasicPlayMode* CurrentMode();  // null when there is none
std::string_view NameOf(Mirel::Playmode::ModeType type);
std::string_view NameOf(Mirel::Playmode::PlayModeState state);

// The fight button is greyed while the team cannot fight; a tap on the greyed one tells why.
bool IsReadyToFight(const Mirel::Playmode::BasicPlayMode& mode);
void TellWhyNotToFight(const Mirel::Playmode::BasicPlayMode& mode);

}  // namespace Tolvane::TeamTools
