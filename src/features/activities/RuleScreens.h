// What the screens of the festival's rules have in common.
#pragma once

#include "battle/levels/PlayModeMngr.h"
#include "model/activities/ActivityPlayModeData.h"
#include "model/bag/LotteryLootData.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {
class ActivityPlaySystemManagerViewModel;
namespace Mirel::View::Panel {
class LotteryLoot;
class UIPanelSingleContainer;
}  // namespace Mirel::View::Panel
}  // namespace Tolvane

namespace Tolvane::RuleScreens {

// The current play mode, or null if it is of another kind.
template <class Mode>
Mode* Current() {
  return dynamic_cast<Mode*>(Mirel::Playmode::PlayModeMngr::CurrentMode());
}
// For the opening of a screen, since another battle may have been prepared meanwhile: makes the running activity's mode
// the current one. Null if that has another rule.
template <class Mode>
Mode* Ensure() {
  if (!Current<Mode>()) Mirel::Playmode::PlayModeMngr::GetInstance().GetNewActivityPlayMode();
  return Current<Mode>();
}

void SetUsable(Ref<ButtonEx> button, bool isUsable);  // only its look: it still reacts

void ShowIcon(Ref<engine::Sprite> icon, const std::string& name);  // from the atlas pool; none for an empty name

// An item's picture, which takes no touches. `cell` is made under `parent` when it is still null.
void ShowItem(Ref<Mirel::View::Panel::LotteryLoot>& cell, Ref<SceneObject> parent, int64_t item, float scale);

// The activity's buffs
void ShowBuffIcon(Ref<engine::Sprite> icon, int64_t buff);  // logs and shows none if its row is missing
std::string BuffText(int64_t buff);                         // "Keen edge: your weapons deal more damage"
int LayersOf(const Mirel::Data::Entity::ActivityPlayModeData::Buffs& owned, int64_t buff);

// What a command of the element has fetched, in the reward pop-up
void ShowFetchedRewards(const ActivityPlaySystemManagerViewModel& element, Function onClosed);

// The activity's six badges. Each one that the player owns raises what battles bring.
struct Badges {
  static Badges Read();
  double Bonus() const;  // in percent
  void ShowIn(Mirel::View::Panel::UIPanelSingleContainer& cells, float scale, float missingAlpha) const;

  std::vector<std::shared_ptr<LotteryLootData>> items;  // with how many of each are owned
  int owned = 0;                                        // kinds
};

}  // namespace Tolvane::RuleScreens
