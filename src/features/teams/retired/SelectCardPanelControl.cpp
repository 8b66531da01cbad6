/*
 * Works out a team's hit points and fighting score, writes both to the screen and offers one of
 * two fight buttons. OpenPanel publishes the panel through `current` and takes the current play
 * mode, which SetFightingBtnUI and DisFighting then ask whether the team is ready. The two ReSet
 * methods get servants and weapons as parallel lists, so one index has to mean the same place in
 * both. Without a play mode the figures still work, but the team counts as not ready.
 */
#include "features/teams/retired/SelectCardPanelControl.h"

#include "battle/levels/BasicPlayMode.h"
#include "config/NeededRow.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "core/GMath.h"
#include "features/growth/outfits/HeroClothPanel.h"
#include "features/teams/TeamTools.h"
#include "features/teams/selection/SelectCardsData.h"
#include "features/teams/selection/SelectProperty.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void SelectCardPanelControl::Awake() {
  UIPanelBase::Awake();
  // The outfit panel is fetched at the tap, not when this one wakes. With no loader, or nothing
  // loaded, the tap does nothing.
  OnClick(ClothBtn, {this, [this] {
                       const Ref<UIPanelSingle> outfits =
                           clothLoader ? clothLoader->GetUIPanelSingle(AssetsType::UIPrefab) : nullptr;
                       if (outfits) outfits->OpenPanel(nullptr);
                     }});
  // The three arrays are read at the tap, so the property view gets the team as it stands then.
  OnClick(OpenPropertyBtn, {this, [this] { property->SetInfo(selectSvs, selectWps, selectRids); }});
  OnClick(ClosePropertyBtn, {this, [this] { Hide(property); }});
  OnClick(DisFightingBtn, {this, &SelectCardPanelControl::DisFighting});
}

void SelectCardPanelControl::OpenPanel(UIDataPtr data) {
  UIPanelBase::OpenPanel(std::move(data));
  current = this;
  currentMode = TeamTools::CurrentMode();
  if (currentMode) currentMode->OnSelectCardBegin();
}

bool SelectCardPanelControl::IsUsed(int64_t servantID) { return SelectCardsData::IsUsed(servantID); }

// Starts from the expedition's present hit points and adds those of the servants who have not
// fought in it yet. With a cap of 5000, 3000 in the expedition and one fresh servant of 800,
// totalHp is 3800 and the bar stands at 0.76. The label stops at the cap, while totalHp keeps the
// full sum.
void SelectCardPanelControl::ReSetHpUI(Ids servants, Ids weapons) {
  const auto* level = NeededRow(&ManagerCsv::GetCharacterLevelInfo, CurrentPlayer().Level());
  // A level without a row gives a cap of 0. The label then shows no more than 0, and the test
  // before the division below leaves the bar empty.
  limitHp = level ? level->core_instance_hp_cap : 0;
  totalHp = CurrentUser().GetExpedition().Hp();
  for (size_t i = 0; i < std::min(servants.size(), weapons.size()); ++i) {
    if (servants[i] != 0 && !IsUsed(servants[i]))
      totalHp = GMath::Sum(totalHp, ServantPropertyInfo(servants[i], weapons[i], false, false).SSVHP);
  }
  SetText(hpText, std::to_string(std::min(limitHp, totalHp)));
  SetFill(slider, limitHp > 0 ? static_cast<float>(totalHp) / static_cast<float>(limitHp) : 0);
}

// Starts from the share that the player's level gives, so an empty team still has that score.
// Unlike the hit points, a servant who has already fought counts here too.
void SelectCardPanelControl::ReSetFightingUI(Ids servants, Ids weapons) {
  totalFighting = UIUtil::GetPCS(CurrentPlayer().Level());
  for (size_t i = 0; i < std::min(servants.size(), weapons.size()); ++i) {
    if (servants[i] != 0)
      totalFighting = GMath::Sum(totalFighting, ServantPropertyInfo(servants[i], weapons[i], false, false).SVCS);
  }
  SetText(fightingText, std::to_string(totalFighting));
}

// Exactly one of the two buttons is shown. No mode counts as not ready.
void SelectCardPanelControl::SetFightingBtnUI() {
  const bool isReady = currentMode && TeamTools::IsReadyToFight(*currentMode);
  Show(FightingBtn, isReady);
  Show(DisFightingBtn, !isReady);
}

void SelectCardPanelControl::DisFighting() {
  if (currentMode) TeamTools::TellWhyNotToFight(*currentMode);
}

void SelectCardPanelControl::Describe(engine::TypeInfo<SelectCardPanelControl>& type) {
  OPTIONALS(ReturnBtn, FightingBtn, DisFightingBtn, ClothBtn, OpenPropertyBtn, ClosePropertyBtn, titleLabel, hpText,
            fightingText, slider, servantPrefab, selectedView, selectingView, clothLoader, property);
  FIELDS(servantBoxs, weaponBoxs);
}

}  // namespace Tolvane::Mirel::View::Panel
