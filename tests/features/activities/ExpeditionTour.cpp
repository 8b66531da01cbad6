#include "features/activities/expedition/ExpeditionUI.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

// The map, with the player at this point of his walk.
std::vector<Step> OpenMapAt(int point) {
  const auto stand = [point](Player&) { CurrentUser().GetExpedition().SetIndex(point); };
  return {stand, Tap("Explore"), Tap("Expedition"), Wait(2)};
}

void StandOnLastChest(Player&) { CurrentUser().GetExpedition().SetIndex(16); }

const Tour kExpedition(
    {
        {"ExpeditionMap", From::Lobby, OpenMapAt(2), {"ExpeditionUI", "ExpeditionRewardsIcon"}, {Close()}, {}, 1},
        {"ExpeditionChest", From::Lobby, OpenMapAt(8), {"ExpeditionUI"}, {Close()}, {}, 1},
        {"ExpeditionMill", From::Lobby, OpenMapAt(9), {"ExpeditionUI"}, {Close()}, {}, 1},
        {"ExpeditionFinished", From::Lobby, OpenMapAt(0), {"ExpeditionUI"}, {Close()}, {}, 1},
        {"ExpeditionEnd",
         From::Lobby,
         {&StandOnLastChest, Tap("Explore"), Tap("Expedition"), Tap("Open the chest"), WaitFor("Loot"), Back(),
          WaitFor("The whole road shines!"), Wait(1)},
         {"ExpeditionEnd"},
         {Tap("Splendid")},
         {},
         1},
        {"ExpeditionRanking",
         From::Lobby,
         {Tap("Explore"), Tap("Expedition"), Tap("Ranking"), Wait(1)},
         {"ExpeditionBillboard"},
         {Close()},
         {},
         1},
        {"ExpeditionRankingPast",
         From::Lobby,
         {Tap("Explore"), Tap("Expedition"), Tap("Ranking"), Tap("Earlier levels"), Wait(1)},
         {"ExpeditionBillboard", "ExpeditionHistoryRanking"},
         {Close()},
         {},
         1},
    },
    {{"ExpHelpPanel", "only for templates: the map explains itself in a lesson"}});

}  // namespace
}  // namespace Tolvane::Touring
