#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

// Only a servant with all stars has no more use for her pieces.
void RaiseToLastStar(Player&) { CurrentUser().GetServantInfo().GetObservableServantsByID(1001)->SetStar(5); }

Step TapSupply(std::string cell) { return Tap("Container/" + cell + "/Bot/button"); }

const Tour kChests({
    {"Chest",
     From::Lobby,
     {Tap("Bag"), Tap("Supplies"), TapSupply("8"), Tap("detail/open")},
     {"UIChest", "ChestItemCell"}},
    {"ChestOpen",
     From::Lobby,
     {Tap("Bag"), Tap("Supplies"), TapSupply("8"), Tap("detail/open"), Tap("grid/ChestItem#1"), Tap("amount/plus")},
     {"UIChest", "UIChestChooseItemInfo"},
     {Back(), Back()}},
    {"ChestOfOneThing", From::Lobby, {Tap("Bag"), Tap("Supplies"), TapSupply("10"), Tap("detail/open")}, {"UIChest"}},
    {"Recycle",
     From::Lobby,
     {&RaiseToLastStar, Tap("dock/servants"), Tap("Ember"), Tap("Stars"), Tap("window/recycle"),
      WaitFor("detail/sell")},
     {"RecoveryPanelController", "UIRecoveryItemSpriteEx"}},
});

}  // namespace
}  // namespace Tolvane::Touring
