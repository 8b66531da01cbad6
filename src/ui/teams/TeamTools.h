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

}  // namespace Tolvane::TeamTools
