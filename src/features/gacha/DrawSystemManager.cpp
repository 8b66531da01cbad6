#include "features/gacha/DrawSystemManager.h"

#include "config/Constants.h"
#include "features/gacha/stars/LotteryResultPanel.h"
#include "features/gacha/stars/LotteryUniverse.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/loot_info.pb.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::View::Panel::LotteryResultPanel;
using Mirel::View::Panel::LotteryUniverse;

DrawSystemManagerViewModel::DrawSystemManagerViewModel() : OriginalLoots(std::make_unique<LootObjects>()) {}
DrawSystemManagerViewModel::~DrawSystemManagerViewModel() = default;

// What the element follows

void DrawSystemManagerController::Initialize(ViewModel& vm) {
  using Self = DrawSystemManagerController;
  giftCouponID_ = Constants::Id("RMB_DRAW_ITEM");
  vm.HaveFreeDraw = CurrentPlayer().CanFreeDraw();
  UpdatePlayer(CurrentPlayer());
  vm.AddBinding(CurrentPlayer().Subscribe({this, &Self::UpdatePlayer}));
  engine::BindCollection<StackPtr>(CurrentUser().GetPackage().ObservableItems(), vm, {this, &Self::AddItem},
                                   {this, &Self::RemoveItem});
  vm.AddBinding(CurrentPlayer().CanFreeDrawChange().Subscribe({this, &Self::UpdateCanFreeDraw}));
  KeepWithPlayer(vm);
}

void DrawSystemManagerController::UpdatePlayer(PropertyChangeedObservable&) {
  SetIfChanged(DrawSystemManager->RemainFreeGoldTime, UserInfoHelper::FreeGoldDrawRemainTime());
  SetIfChanged(DrawSystemManager->RemainFreeRMBTime, UserInfoHelper::FreeRMBDrawRemainTime());
}

void DrawSystemManagerController::UpdateCanFreeDraw(PropertyChangeedObservable&) {
  SetIfChanged(DrawSystemManager->HaveFreeDraw, CurrentPlayer().CanFreeDraw());
}

void DrawSystemManagerController::AddItem(const StackPtr& item) {
  if (item->ID() != giftCouponID_) return;
  UpdateItem(*item);
  DrawSystemManager->AddBinding(item->Subscribe({this, &DrawSystemManagerController::UpdateItem}));
}

void DrawSystemManagerController::UpdateItem(PropertyChangeedObservable& item) {
  DrawSystemManager->GiftCouponNum = static_cast<ObservableSingleItem&>(item).Num();
}

void DrawSystemManagerController::RemoveItem(const StackPtr& item) {
  if (item->ID() == giftCouponID_) DrawSystemManager->GiftCouponNum = 0;
}

// The views

void DrawSystemManagerView::Bind(DrawSystemManagerViewModel& vm) {
  Executed(vm.DrawFinish, {this, &DrawSystemManagerView::DrawFinishExecuted});
}

void DrawSystemManagerView::DrawFinishExecuted() {
  if (const auto stars = Owner()->Get<LotteryUniverse>()) stars->DrawFinishExecuted();
  if (const auto list = Owner()->Get<LotteryResultPanel>()) list->JPDrawFinishExecuted();
  Owner()->SendMessage("OnDrawFinished");  // for the developers' panels
}

void DrawSystemHaveFreeDrawView::Bind(DrawSystemManagerViewModel& vm) {
  Watch(vm.HaveFreeDraw, [this](bool isFree) { ScreenTools::Show(drawIcon, isFree); });
}

}  // namespace Tolvane
