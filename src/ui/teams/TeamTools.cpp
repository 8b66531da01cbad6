#include "ui/teams/TeamTools.h"

#include "battle/levels/BasicPlayMode.h"
#include "battle/levels/PlayModeMngr.h"

namespace Tolvane::TeamTools {

using namespace Mirel::Playmode;

BasicPlayMode* CurrentMode() { return dynamic_cast<BasicPlayMode*>(PlayModeMngr::CurrentMode()); }

std::string_view NameOf(ModeType type) {
  constexpr std::string_view kNames[] = {"basic",           "storyline",          "storylineLocalGuide", "guideStory",
                                         "daily",           "weaponDaily",        "expediton",           "challenge",
                                         "activity",        "activityChallenge",  "debugNormal",         "debugLocal",
                                         "debugExpedition", "activityAccelerate", "activityProgressLine"};
  static_assert(std::size(kNames) == static_cast<size_t>(ModeType::activityProgressLine) + 1);
  return kNames[static_cast<size_t>(type)];
}

std::string_view NameOf(PlayModeState state) {
  constexpr std::string_view kNames[] = {"Empty",   "ShowDetail", "SelectCard", "TryStart",      "LoadIn",
                                         "LoadOut", "PreCombat",  "CoreCombat", "PostCombatWin", "PostCombatLose"};
  static_assert(std::size(kNames) == static_cast<size_t>(PlayModeState::PostCombatLose) + 1);
  return kNames[static_cast<size_t>(state)];
}

}  // namespace Tolvane::TeamTools
