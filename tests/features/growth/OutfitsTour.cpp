#include "core/GlobalConstant.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Step kHero = Tap("buttons/hero"), kBack = Tap("bar/left/back");

void OwnCoupons(Player&) {
  CurrentUser().GetPackage().ChangeItemCount(Mirel::GlobalConstant::FASHION_EXCHANGE_CERTIFICATE, 12);
}

const Tour kOutfits(
    {
        {"Hero", From::Lobby, {kHero, WaitFor("Gestures"), Wait(0.5f)}, {"HeroDevPanel"}, {kBack}},
        {"HeroGestures",
         From::Lobby,
         {kHero, Tap("Gestures"), Wait(0.5f)},
         {"HeroDevPanel", "HeroActionPanel", "HAP_Item"},
         {kBack}},
        {"HeroOutfits",
         From::Lobby,
         {kHero, Tap("Outfits"), Wait(0.5f)},
         {"HeroDevPanel", "HeroClothPanel", "SgcClothItem"},
         {kBack}},
        {"HeroOutfitLocked",
         From::Lobby,
         {kHero, Tap("Outfits"), Tap("SgcClothItem#4"), Wait(1)},
         {"HeroDevPanel", "HeroClothPanel"},
         {kBack}},
        {"HeroOutfitBought",
         From::Lobby,
         {&OwnCoupons, kHero, Tap("Outfits"), Tap("SgcClothItem#4"), Tap("Buy"), Tap("Confirm"), WaitFor("New outfit"),
          Wait(1)},
         {"GetServantImagePanel"},
         {Close()},
         {},
         2},
        {"HeroStats",
         From::Lobby,
         {kHero, Tap("Stats"), Wait(0.5f)},
         {"HeroDevPanel", "HeroPropPanel", "PropItem"},
         {kBack}},
    },
    {{"HeroStroyPanel", "has no behaviour, and no template carries it"}});

}  // namespace
}  // namespace Tolvane::Touring
