#include "TeamSteps.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using namespace TeamSteps;

const Step kExpedition = [](Player& player) { OpenExpedition(player); };
const Step kFestival = [](Player& player) { OpenActivity(player); };

const Tour kHiredServants(
    {
        {"HireForFestival",
         From::Lobby,
         {kFestival, &Road::OpenTeam, Tap("team/servant1"), Tap("servantItem/empty"), WaitFor("Jonas"), Tap("Corin")},
         {"SelectActivityViewControl"},
         {Tap("activitySelectingView/titleBar/left/back"), Tap("corner/cancel")}},
        {"HiredForFestival",
         From::Lobby,
         {kFestival, &Road::OpenTeam, Tap("team/servant1"), Tap("servantItem/empty"), Tap("Corin"), Tap("hire"),
          Wait(0.5f)},
         {"SelectingViewControl"},
         {Tap("corner/cancel")}},
        {"ExpeditionPlaces",
         From::Lobby,
         {kExpedition, &Road::OpenTeam, Tap("team/servant1")},
         {"SelectExpeditionViewControl"},
         {Tap("corner/cancel")}},
        {"ExpeditionBattle",
         From::Lobby,
         {kExpedition, &Road::OpenTeam, Tap("team/servant1"), Tap("Ember")},
         {"SelectExpeditionViewControl"},
         {Tap("corner/cancel")}},
        {"ExpeditionTeam",
         From::Lobby,
         {kExpedition, &Road::OpenTeam, Tap("team/servant1"), Tap("servantSpecialItem/empty")},
         {"SetTeamPanelControl"},
         {Tap("team/titleBar/left/back"), Tap("corner/cancel")}},
        {"ExpeditionHired",
         From::Lobby,
         {kExpedition, &Road::OpenTeam, Tap("team/servant1"), Tap("hired/view/grid/servantSpecialItem/empty"),
          Tap("Tilda"), Tap("hide")},
         {"SetTeamPanelControl"},
         {Tap("team/titleBar/left/back"), Tap("corner/cancel")}},
    },
    {
        {"ReadyFightingControl", "an older screen, which nothing opens"},
    });

}  // namespace
}  // namespace Tolvane::Touring
