#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Tour kBag({
    {"Bag", From::Lobby, {Tap("Bag"), Tap("Container/2/Bot/button")}, {"PackagePanelController", "UIPkgItemSpriteEx"}},
    {"BagGear", From::Lobby, {Tap("Bag"), Tap("Gear"), Tap("Container/0/Bot/button")}, {"PackagePanelController"}},
    {"BagUse", From::Lobby, {Tap("Bag"), Tap("Container/2/Bot/button"), Tap("detail/use")}, {"ChangePanel"}},
    {"BagSell", From::Lobby, {Tap("Bag"), Tap("Container/1/Bot/button"), Tap("detail/sell")}, {"ChangePanel"}},
});

}  // namespace
}  // namespace Tolvane::Touring
