#include "support/DevWindow.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const PlayerSetup kDeveloper{.developer = true};

void ShowLines(Player& player) { DevWindow(player, "LogView").Press("Log"); }

const Tour kTesters({
    {"TestersMirrors",
     From::Lobby,
     {Tap("Mirrors"), Tap("Battles"), Tap("4002")},
     {"Tolvane.LevelDesign.MirrorCtrl"},
     {},
     kDeveloper},
    {"TestersConsole", From::Lobby, {Tap("Tools"), Tap("GM")}, {"UIToolGM"}, {Close()}, kDeveloper, 1},
    {"TestersLog", From::Lobby, {Tap("Tools"), Tap("Log"), &ShowLines}, {"LogView"}, {}, kDeveloper},
    {"TestersReport",
     From::Lobby,
     {Tap("Tools"), Tap("Report"), Tap("btnCenter")},
     {"UIBugCommitPoint"},
     {},
     kDeveloper},
});

}  // namespace
}  // namespace Tolvane::Touring
