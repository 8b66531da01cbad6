#include "tour/Tour.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Touring {
namespace {

// The way from the star page comes with that page.
void GoToRecycling(Player& player) {
  ScreenTools::GoTo(ScreenTools::UISceneID::RECYCLE_SCENE);
  player.WaitFor("detail/sell");
}

Step TapSupply(std::string cell) { return Tap("Container/" + cell + "/Bot/button"); }

const Tour kChests({
    {"Chest",
     From::Lobby,
     {Tap("Bag"), Tap("Supplies"), TapSupply("6"), Tap("detail/open")},
     {"UIChest", "ChestItemCell"}},
    {"ChestOpen",
     From::Lobby,
     {Tap("Bag"), Tap("Supplies"), TapSupply("6"), Tap("detail/open"), Tap("grid/ChestItem#1"), Tap("amount/plus")},
     {"UIChest", "UIChestChooseItemInfo"},
     {Back(), Back()}},
    {"ChestOfOneThing", From::Lobby, {Tap("Bag"), Tap("Supplies"), TapSupply("8"), Tap("detail/open")}, {"UIChest"}},
    {"Recycle", From::Lobby, {Wait(1), &GoToRecycling}, {"RecoveryPanelController"}},
});

}  // namespace
}  // namespace Tolvane::Touring
