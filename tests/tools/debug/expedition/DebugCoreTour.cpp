#include "tools/debug/expedition/CoreLevelArranger.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const PlayerSetup kDebugForCore{.scene = "DebugForCore", .developer = true};
const Step kSignedIn = [](Player& player) {
  player.WaitUntil([] { return CoreLevelArranger::GetInstance()->GetIsSync(); }, "the road");
};

const Tour kDebugCore({
    {"DebugCore", From::Start, {kSignedIn, Wait(1)}, {"DebugCore", "CoreLevelArranger"}, {}, kDebugForCore},
    {"DebugCoreTeam",
     From::Start,
     {kSignedIn, Tap("levels/close"), Tap("team/servant1"), Tap("Ember"), Tap("Continue"), Tap("Adjust")},
     {"CoreLevelSvCtrl", "SvAdjGroupSlot", "RoleLvAdjSlot"},
     {},
     kDebugForCore},
});

}  // namespace
}  // namespace Tolvane::Touring
