#include "support/SampleRole.h"
#include "tour/Tour.h"
#include "ui/items/ItemStage.h"
#include "ui/items/LotteryLoot.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::View::Panel;

std::vector<Step> Gear(std::string servant, std::vector<Step> more = {}) {
  std::vector<Step> steps{Tap("dock/servants"), Tap(std::move(servant)), Wait(0.5f), Tap("Gear"), Wait(0.5f)};
  steps.insert(steps.end(), more.begin(), more.end());
  return steps;
}

// She lacks nothing for the rank that brings a skill.
void CompleteEmber(Player&) {
  auto& ember = Servant(kEmber);
  ember.SetLevel(13);
  ember.SetRank(3);
  for (int slot = 0; slot < 6; ++slot) ember.SetEquip(slot, 1);
}

// The finger stays down, so that the tip is in the picture.
void HoldEquipCell(Player& player) {
  AddCell<LotteryLoot>(AddStage(), LotteryLootData(7005, ResType::Equip, 2));
  player.Wait(0.2f);
  player.FingerDown({667, 375});
  player.Wait(0.5f);
}

const Tour kEquipment({
    {"EquipTip", From::Lobby, {HoldEquipCell}, {"EquipTips"}, {}},
    {"ServantRankUp",
     From::Lobby,
     {CompleteEmber, Tap("dock/servants"), Tap("Ember"), Tap("Gear"), Tap("Rank up"), WaitFor("Splendid"), Wait(0.5f)},
     {"RankUpPanel"}},
    {"ServantGear",
     From::Lobby,
     Gear("Lumi"),
     {"VGUSummary", "EquipSlots", "EquipSlotsItem", "EquipDetailPanel", "EquipInfo"}},
    {"ServantGearTaken",
     From::Lobby,
     Gear("Lumi", {Tap("Equip all"), Wait(1)}),
     {"VGUS_UseEquipEffect", "VGUS_UseEquipEffectItem"},
     {}},
    {"GearForge",
     From::Lobby,
     Gear("Lumi", {Tap("EquipSlots/5"), Wait(0.3f), Tap("info/formula"), Wait(0.5f)}),
     {"ForgeStep"},
     {}},
    {"GearSources",
     From::Lobby,
     Gear("Lumi", {Tap("EquipSlots/3"), Wait(0.3f), Tap("info/way"), Wait(0.5f)}),
     {"AcquiringWay", "LevelButtonItem"},
     {}},
    {"RankGearSources",
     From::Lobby,
     Gear("Lumi", {Tap("Ranks"), Wait(0.5f), Tap("info/way"), Wait(0.5f)}),
     {"AcquiringWay"},
     {}},
    {"ServantRanksPassed", From::Lobby, Gear("Ember", {Tap("Ranks"), Wait(0.5f)}), {"RankUpEquip", "EquipInfo"}, {}},
    {"ServantRanks", From::Lobby, Gear("Lumi", {Tap("Ranks"), Wait(0.5f)}), {"RankUpEquip", "EquipInfo"}, {}},
});

}  // namespace
}  // namespace Tolvane::Touring
