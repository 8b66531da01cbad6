#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const PlayerSetup kDebugForBattle{.scene = "DebugForBattle", .developer = true};

const Tour kDebugBattle({
    {"DebugBattle", From::Start, {WaitFor("Choose your team")}, {"DebugBattle"}, {}, kDebugForBattle},
    {"DebugBattleSwitches",
     From::Start,
     {WaitFor("Choose your team"), Tap("left/switches"), Wait(1)},
     {"DebugBattle"},
     {},
     kDebugForBattle},
});

}  // namespace
}  // namespace Tolvane::Touring
