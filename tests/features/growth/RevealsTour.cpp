#include "features/growth/reveals/PropertyShowView.h"
#include "tour/Tour.h"
#include "ui/items/ItemStage.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::View::Panel;
Step Reveal(LotteryLootData loot) {
  return [loot](Player&) { UITool::TryPlayLootAnim(loot, [] {}); };
}

Step RevealPair(bool isNew) {
  return [isNew](Player& player) { Reveal({1003, isNew, 2003, isNew, true})(player); };
}

void RevealOutfit(Player& player) { Reveal({1001, ResType::ServantStandPaint, 2, 1, true})(player); }

void ShowAttributes(Player&) {
  AddPart(AddStage(), "UI/Prefab/WatchmenGrowUp/PropertyShowView", {311, -42})
      ->Get<PropertyShowView>()
      ->ShowProperty(1002);
}

const Tour kReveals({
    {"WeaponGathers", From::Lobby, {RevealPair(true), Wait(6)}, {"GetWeaponAnimPanel"}, {}},
    {"WeaponReveal",
     From::Lobby,
     {RevealPair(true), Tap("Skip"), WaitFor("Continue")},
     {"GetWeaponAndSvPanel", "GetWeaponAnimPanel"},
     {Tap("Continue"), Tap("Tap to go on"), Tap("Welcome!"), Wait(0.5f)}},
    {"WeaponRevealAgain",
     From::Lobby,
     {RevealPair(false), Tap("Skip"), WaitFor("Continue")},
     {"GetWeaponAndSvPanel"},
     {Tap("Continue"), Tap("Continue"), Wait(0.5f)}},
    {"ServantIntroduces",
     From::Lobby,
     {RevealPair(true), Tap("Skip"), Tap("Continue"), WaitFor("Tap to go on"), Wait(3)},
     {"GetWeaponAndSvPanel", "GetServantAnimPanel"},
     {}},
    {"ServantReveal",
     From::Lobby,
     {RevealPair(true), Tap("Skip"), Tap("Continue"), Tap("Tap to go on"), WaitFor("Welcome!"), Wait(1)},
     {"GetWeaponAndSvPanel", "GetServantAnimPanel", "PropertyRadar"}},
    {"ServantRevealAgain",
     From::Lobby,
     {RevealPair(false), Tap("Skip"), Tap("Continue"), WaitFor("Continue"), Wait(1)},
     {"GetWeaponAndSvPanel", "GetServantAnimPanel"}},
    {"OutfitReveal", From::Lobby, {RevealOutfit, Wait(1)}, {"GetServantImagePanel", "ServantGiftCloth"}},
    {"ServantAttributes", From::Lobby, {ShowAttributes, Wait(0.5f)}, {"PropertyShowView", "PropertyRadar"}, {}},
});

}  // namespace
}  // namespace Tolvane::Touring
