#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const PlayerSetup kDebugForBattle{.scene = "DebugForBattle", .developer = true};

const Tour kDebugBattle({
    {"DebugBattle", From::Start, {WaitFor("Choose your team")}, {"DebugBattle"}, {}, kDebugForBattle},
    {"DebugBattleLevels",
     From::Start,
     {Expect("(不可用)"), WaitFor("Choose your team"), Tap("right/set"), Tap("507The Dreaming Maze"),
      WaitFor("Choose your team"), Wait(1), Tap("right/level"), Wait(1)},
     {"DebugBattle"},
     {},
     kDebugForBattle},
    {"DebugBattleSwitches",
     From::Start,
     {WaitFor("Choose your team"), Tap("left/switches"), Wait(1)},
     {"DebugBattle"},
     {},
     kDebugForBattle},
    {"DebugBattleMonsters",
     From::Start,
     {WaitFor("Choose your team"), Tap("left/switches"), Tap("Tools"), Tap("Monsters"), Tap("close"), Wait(1)},
     {"DebugBattle"},
     {},
     kDebugForBattle},
});

}  // namespace
}  // namespace Tolvane::Touring
