#include "features/growth/reveals/PropertyShowView.h"
#include "features/growth/reveals/ServantTips.h"
#include "tour/Tour.h"
#include "ui/items/ItemStage.h"
#include "ui/items/LotteryLoot.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::View::Panel;
Step Reveal(LotteryLootData loot) {
  return [loot](Player&) { UITool::TryPlayLootAnim(loot, [] {}); };
}

Step RevealPair(bool isNew) {
  return [isNew](Player& player) { Reveal({1003, isNew, 2301, isNew, true})(player); };
}

void RevealOutfit(Player& player) { Reveal({1001, ResType::ServantStandPaint, 2, 1, true})(player); }

void ShowAttributes(Player&) {
  AddPart(AddStage(), "UI/Prefab/WatchmenGrowUp/PropertyShowView", {311, -42})
      ->Get<PropertyShowView>()
      ->ShowProperty(1002);
}

// The page opens while the finger still lies on the button.
void HoldServants(Player& player) { player.Hold("dock/servants", 1); }

// The finger stays down, so that the tip is in the picture.
void HoldServantCell(Player& player) {
  const Ref<SceneObject> stage = AddStage();
  AddCell<LotteryLoot>(stage, LotteryLootData(1002, ResType::Servant, 1));
  AddPart(stage, "UI/Prefab/Items/ServantLoot", {-300, 0})
      ->Get<ServantLoot>()
      ->SetData(std::make_shared<ServantLootData>(1003, 1, 3));
  player.Wait(0.2f);
  player.FingerDown({667, 375});
  player.Wait(0.5f);
}

void ShowSkillTip(Player&) {
  const Ref<SceneObject> stage = AddStage();
  TipsPanel::GetInstance()->OpenPanel(std::make_shared<SkillTipsData>(4001, false), stage);
}

const Tour kReveals({
    {"ServantTip", From::Lobby, {HoldServantCell}, {"ServantTips", "ServantLoot"}, {}},
    {"SkillTip", From::Lobby, {ShowSkillTip, Wait(0.5f)}, {"SkillTips"}, {}},
    {"ServantPicture",
     From::Lobby,
     {Tap("dock/servants"), Tap("Lumi"), Tap("image/open"), Wait(0.5f)},
     {"ServantImagePanel"},
     {}},
    {"Postures",
     From::Lobby,
     {HoldServants, WaitFor("On the Isle"), Wait(1)},
     {"ServantDisplayGesturePanel", "SDGP_Item"}},
    {"PosturesMore",
     From::Lobby,
     {HoldServants, Tap("page/next"), Tap("Feast's Eve"), Wait(1)},
     {"ServantDisplayGesturePanel"}},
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
    {"ServantAttributesCard", From::Lobby, {ShowAttributes, Wait(0.5f)}, {"PropertyShowView", "PropertyRadar"}, {}},
});

}  // namespace
}  // namespace Tolvane::Touring
