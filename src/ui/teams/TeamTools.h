// What the level detail and the team screen both need.
#pragma once

#include <string>
#include <string_view>

#include "core/Function.h"

namespace Tolvane {
class ButtonEx;
struct TypeCsvServantClient;
}  // namespace Tolvane
namespace Tolvane::Mirel::Playmode {
class BasicPlayMode;
enum class ModeType;
enum class PlayModeState;
}  // namespace Tolvane::Mirel::Playmode

namespace Tolvane::TeamTools {

Mirel::Playmode::BasicPlayMode* CurrentMode();  // null when there is none
std::string_view NameOf(Mirel::Playmode::ModeType type);
std::string_view NameOf(Mirel::Playmode::PlayModeState state);

std::string StaticText(std::string_view key);
const TypeCsvServantClient* ServantClientOf(int64_t servantID);  // logs and returns null if a row is missing
std::string NicknameOf(int64_t servantID);
void Warn(const std::string& key);  // shows the warning tip with that key's text

// Both skip a button that the template lacks.
void OnClick(Ref<ButtonEx> button, Function handler);
void SetKey(Ref<ButtonEx> button, int64_t id);  // by which lessons find it; empty for 0

}  // namespace Tolvane::TeamTools
