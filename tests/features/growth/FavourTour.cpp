#include "support/SampleRole.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

void OwnOutfit(Player&) { Servant(kEmber).UnlockServantImage(2); }

const Tour kFavour(
    {
        {"ServantLevelUp",
         From::Lobby,
         {Tap("dock/servants"), Tap("Ember"), Tap("Level up"), Wait(0.5f)},
         {"ServantLevelUpPanel", "ExpProps"},
         {Tap("popup/close")}},
        {"ServantLevelGained",
         From::Lobby,
         {Tap("dock/servants"), Tap("Lumi"), Tap("Level up"), Wait(0.5f), Tap("+500"), Wait(0.2f)},
         {"ServantLevelUpPanel"},
         {Tap("popup/close")}},
        {"ServantFavour",
         From::Lobby,
         {Tap("dock/servants"), Tap("Ember"), Tap("Favour"), Wait(0.5f)},
         {"FavorPanelControl", "FavorHead"}},
        {"ServantOutfits",
         From::Lobby,
         {Tap("dock/servants"), Tap("Ember"), Tap("Favour"), Tap("Outfits"), Wait(0.5f)},
         {"FavorPanelControl"},
         {Back(), Back()}},
        {"ServantGiftOutfit",
         From::Lobby,
         {&OwnOutfit, Tap("dock/servants"), Tap("Ember"), Tap("Favour"), Tap("Outfits"), Tap("fashion/next"),
          Tap("Wear"), Wait(1)},
         {"FavorPanelControl"},
         {Back(), Back()}},
        {"PieceDetails",
         From::Lobby,
         {Tap("dock/servants"), Tap("Ember"), Tap("Stars"), Tap("window/piece"), Wait(0.5f)},
         {"GetSVPieceWayPanel"},
         {Tap("popup/close")}},
        {"ItemSources",
         From::Lobby,
         {Tap("dock/servants"), Tap("Ember"), Tap("Stars"), Tap("window/piece"), Tap("Show the places"), Wait(0.5f)},
         {"GetSVPieceWayPanel", "LevelButtonItem"},
         {Tap("popup/close")}},
        {"SourceSwept",
         From::Lobby,
         {Tap("dock/servants"), Tap("Ember"), Tap("Stars"), Tap("window/piece"), Tap("Show the places"),
          Tap("LevelButtonItem/once"), Wait(2)},
         {"SweepPanel"}},
    },
    {});

}  // namespace
}  // namespace Tolvane::Touring
