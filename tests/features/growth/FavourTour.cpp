#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Step kServants = Tap("dock/servants"), kEilin = Tap("Ember");

void OwnOutfit(Player&) { CurrentUser().GetServantInfo().GetObservableServantsByID(1001)->UnlockServantImage(2); }

const Tour kFavour(
    {
        {"ServantLevelUp",
         From::Lobby,
         {kServants, kEilin, Tap("Level up"), Wait(0.5f)},
         {"ServantLevelUpPanel", "ExpProps"},
         {Tap("popup/close")}},
        {"ServantLevelGained",
         From::Lobby,
         {kServants, Tap("Lumi"), Tap("Level up"), Wait(0.5f), Tap("+500"), Wait(0.2f)},
         {"ServantLevelUpPanel"},
         {Tap("popup/close")}},
        {"ServantFavour",
         From::Lobby,
         {kServants, kEilin, Tap("Favour"), Wait(0.5f)},
         {"FavorPanelControl", "FavorHead"}},
        {"ServantOutfits",
         From::Lobby,
         {kServants, kEilin, Tap("Favour"), Tap("Outfits"), Wait(0.5f)},
         {"FavorPanelControl"},
         {Back(), Back()}},
        {"ServantGiftOutfit",
         From::Lobby,
         {&OwnOutfit, kServants, kEilin, Tap("Favour"), Tap("Outfits"), Tap("fashion/next"), Tap("Wear"), Wait(1)},
         {"FavorPanelControl"},
         {Back(), Back()}},
        {"PieceDetails",
         From::Lobby,
         {kServants, kEilin, Tap("Stars"), Tap("window/piece"), Wait(0.5f)},
         {"GetSVPieceWayPanel"},
         {Tap("popup/close")}},
        {"ItemSources",
         From::Lobby,
         {kServants, kEilin, Tap("Stars"), Tap("window/piece"), Tap("Show the places"), Wait(0.5f)},
         {"GetSVPieceWayPanel", "LevelButtonItem"},
         {Tap("popup/close")}},
        {"SourceSwept",
         From::Lobby,
         {kServants, kEilin, Tap("Stars"), Tap("window/piece"), Tap("Show the places"), Tap("LevelButtonItem/once"),
          Wait(2)},
         {"SweepPanel"}},
    },
    {});

}  // namespace
}  // namespace Tolvane::Touring
