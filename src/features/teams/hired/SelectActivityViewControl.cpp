#include "features/teams/hired/SelectActivityViewControl.h"

#include "config/Constants.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "features/guild/mercenaries/GuildMercenaryServantInfo.h"
#include "features/teams/hired/MercenaryOrder.h"
#include "features/teams/selection/HireMercenaryView.h"
#include "features/teams/selection/SelectCardsController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::MercenaryServant;
using Data::Entity::ObservablePlayerGuild;

void SelectActivityViewControl::Awake() {
  using Self = SelectActivityViewControl;
  UIPanelBase::Awake();
  OnClick(returnBtn, {this, &Self::ReturnAction});
  OnClick(disHireBtn, {this, [] { Warn(GlobalErrorCode::BATTLE_NEED_SELECT_SV); }});
  OnClick(hireBtn, {this, &Self::Hire});
  const auto redraw = [this] { OpenSelectMercenaryView(true); };
  for (const auto& sort : {sortDefult, sortRid}) sort->onChange.Add({this, redraw});
  if (!checkbox) return;
  const auto hideOrShow = [this] {
    isShow_ = !checkbox->Value();
    OpenSelectMercenaryView(true);
  };
  checkbox->onChange.Add({this, hideOrShow});
}

void SelectActivityViewControl::OpenPanel(UIDataPtr mData) {
  current = this;
  mercenaryServants.clear();
  UIPanelBase::OpenPanel(std::move(mData));
  OpenSelectMercenaryView(true);
}

void SelectActivityViewControl::OpenSelectMercenaryView(bool _isFresh) {
  if (!mecrenaryServant_)
    mecrenaryServant_ = AssetsManager::LoadResources("UI/Prefab/SelectFighting/Expedition/selectMercenaryServantItem",
                                                     AssetsType::UIPrefab);
  const Mercenaries servants = IsSelectList(CurrentUser().GetGuild().GuildMercenaryList());
  CreatePrefab(grid, static_cast<int>(servants.size()), grid->ChildCount(), mecrenaryServant_);
  for (int i = 0; i < std::ssize(servants); ++i) {
    const auto card = grid->Child(i)->Get<GuildMercenaryServantInfo>();
    card->SetActivityServantInfo(servants[i]);
    card->onChoose = {this, &SelectActivityViewControl::Mark};
    const auto isHe = [&](const MercenaryServant& each) {
      return each.RID == servants[i].RID && each.ServantCardID == servants[i].ServantCardID;
    };
    Show(card->SelectIcon, std::ranges::any_of(mercenaryServants, isHe));
  }
  Show(nobody, servants.empty());
  if (_isFresh) scroll->ResetPosition();
  SetHireBtnUI();
}

void SelectActivityViewControl::Mark(const SelectedServant& servant) {
  const auto isHe = [&](const MercenaryServant& each) {
    return each.ServantCardID == servant.sID && each.RID == servant.rID;
  };
  if (std::erase_if(mercenaryServants, isHe) == 0) {
    if (std::ssize(mercenaryServants) >= SelectCardsController::ActivityMercenaryCount)
      return Warn(GlobalErrorCode::GUILD_SV_NUM_OVER_MAX);
    mercenaryServants.push_back(*servant.mercenary);
  }
  OpenSelectMercenaryView(false);
}

SelectActivityViewControl::Mercenaries SelectActivityViewControl::IsSelectList(const Mercenaries& _list) const {
  Mercenaries list = _list;
  const int leastLevel = Constants::Number("CORE_INSTANCE_SERVANT_MIN_LEVEL");
  std::erase_if(list, [=](const MercenaryServant& each) { return each.Level < leastLevel; });
  if (sortDefult->Value()) MercenaryOrder::ByStrength(list);
  if (sortRid->Value()) MercenaryOrder::ByServant(list);
  return list;
}

void SelectActivityViewControl::SetHireBtnUI() {
  Show(hireBtn, !mercenaryServants.empty());
  Show(disHireBtn, mercenaryServants.empty());
}

void SelectActivityViewControl::Hire() {
  if (IsBusy()) return;
  std::vector<HireArgu> argu;
  for (const MercenaryServant& each : mercenaryServants) argu.emplace_back(each.RID, each.ServantCardID, each.AddTime);
  view->ExecuteHireMercenary(SelectSvGroup(1, std::move(argu)));
}

void SelectActivityViewControl::Describe(engine::TypeInfo<SelectActivityViewControl>& type) {
  FIELDS(view, scroll, grid, hireBtn, disHireBtn, returnBtn);
  OPTIONALS(checkbox);
  FIELDS(sortDefult, sortRid, nobody);
}

}  // namespace Tolvane::Mirel::View::Panel
