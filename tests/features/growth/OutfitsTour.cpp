#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Step kHero = Tap("buttons/hero"), kBack = Tap("bar/left/back");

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
        {"HeroStats",
         From::Lobby,
         {kHero, Tap("Stats"), Wait(0.5f)},
         {"HeroDevPanel", "HeroPropPanel", "PropItem"},
         {kBack}},
    },
    {{"HeroStroyPanel", "has no behaviour, and no template carries it"}});

}  // namespace
}  // namespace Tolvane::Touring
