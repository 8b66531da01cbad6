#include "tour/Tour.h"
#include "ui/teams/BattleEndings.h"

namespace Tolvane::Touring {
namespace {

using namespace BattleEndings;

const Tour kResults({
    {"ResultVictory",
     From::Lobby,
     {&Start, &Win, Tap("Tap to go on"), WaitFor("Continue")},
     {"SettlementUI", "SettlementTask", "SUT_Item", "SeetlementWatchmenUI", "SettlementLoot"},
     {Tap("Continue")}},
    {"ResultDefeat",
     From::Lobby,
     {&Start, &Lose, Tap("Tap to go on"), WaitFor("Leave"), Wait(0.5f)},
     {"SettlementUI", "FailCausePanel", "FCP_Item"},
     {Tap("Leave")}},
});

}  // namespace
}  // namespace Tolvane::Touring
