#include "features/growth/development/DevelopmentViews.h"

#include "features/chapters/AcquiringWay.h"
#include "features/growth/development/SingleServantEvent.h"
#include "features/growth/favour/FavorPanelControl.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using Mirel::View::Panel::AcquiringWay;
using Mirel::View::Panel::FavorPanelControl;
using Mirel::View::Panel::SingleServantEvent;
using Mirel::View::Panel::UITool;

void ServantDevelopMainInfoView::Bind(SingleServantViewModel& vm) {
  const auto redraw = [this](const auto&) { UITool::Refresh(this); };
  Watch(vm.ServantMainInfoComputedProperty, redraw);
  Watch(vm.ServantPropertyComputedProperty, redraw);
  Watch(vm.ShowCanRankup, redraw);
  Watch(vm.ShowCanStarUp, redraw);
  Watch(vm.ShowFavRedStar, redraw);
  Watch(vm.FavQuestStatus, redraw);
  Watch(vm.ShowNewImage, [this](bool) {
    UITool::Refresh(this);
    if (FavorPanelControl::current) FavorPanelControl::current->ReSetRemind();
  });
  Executed(vm.ChangeImage, [] { SingleServantEvent::GetInstance().Rebind(); });
}

void ServantChangeImageView::Bind(SingleServantViewModel& vm) {
  const auto redrawMain = [] {
    if (FavorPanelControl::current) FavorPanelControl::current->InitMain();
  };
  Executed(vm.ChangeImage, [&vm] {
    if (FavorPanelControl::current) FavorPanelControl::current->ReDraw(vm.CurrentImange);
  });
  Executed(vm.ReceiveImageFav, redrawMain);
  Executed(vm.FinishFavQuest, redrawMain);
}

void ServantEquipSweepView::Bind(ProgressSystemManagerViewModel& vm) {
  Executed(vm.SweepFinish, [this] {
    const auto panel = Owner()->Get<AcquiringWay>();
    if (ActiveAndEnabled() && panel) panel->SweepSuccessful();
  });
}

}  // namespace Tolvane
