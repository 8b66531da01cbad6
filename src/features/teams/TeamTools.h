// What the level detail and the team screen both need.
#pragma once

#include <string_view>

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::Playmode {
class BasicPlayMode;
enum class ModeType;
enum class PlayModeState;
}  // namespace Tolvane::Mirel::Playmode

namespace Tolvane::TeamTools {

Mirel::Playmode::BasicPlayMode* CurrentMode();  // null when there is none
std::string_view NameOf(Mirel::Playmode::ModeType type);
std::string_view NameOf(Mirel::Playmode::PlayModeState state);

// The way back to a level's detail or team leads to the same level, whatever the player has looked at or fought since.
void RememberLevel();                                           // for the screen that opens
void ReturnToLevel(const Mirel::View::Panel::UIDataPtr& data);  // that the screen opens with

// The fight button is greyed while the team cannot fight; a tap on the greyed one tells why.
bool IsReadyToFight(const Mirel::Playmode::BasicPlayMode& mode);
void TellWhyNotToFight(const Mirel::Playmode::BasicPlayMode& mode);

}  // namespace Tolvane::TeamTools
