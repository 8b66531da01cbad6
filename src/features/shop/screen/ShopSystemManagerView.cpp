#include "features/shop/screen/ShopSystemManagerView.h"

#include "core/GlobalErrorCode.h"
#include "features/shop/screen/NewShopPanelControl.h"

namespace Tolvane {

using Mirel::View::Panel::NewShopPanelControl;

namespace {

void EndPurchase(NewShopPanelControl& shop) {
  shop.CloseInfoVIew();
  shop.CloseBuyWaitView();
}

// The goods with their new stock, where the player has scrolled to.
void DrawAgain(NewShopPanelControl& shop) { shop.OpenShopSet(shop.currentBigSetID, false); }

}  // namespace

void ShopSystemManagerView::Bind(ShopSystemManagerViewModel& vm) {
  using Self = ShopSystemManagerView;
  Executed(vm.FinishRefresh, {this, &Self::FinishRefreshExecuted});
  Executed(vm.FinishPay, {this, &Self::FinishPayExecuted});
  Executed(vm.FinishBuyGood, {this, &Self::FinishBuyGoodExecuted});
}

void ShopSystemManagerView::FinishBuyGoodExecuted() {
  const Ref<NewShopPanelControl> shop = NewShopPanelControl::current;
  if (!shop) return;
  EndPurchase(*shop);
  if (Model().BuyResult.Get() != GlobalErrorCode::kAllowed) return;
  shop->ShowBuyGoods();
  DrawAgain(*shop);
}

void ShopSystemManagerView::FinishRefreshExecuted() {
  const Ref<NewShopPanelControl> shop = NewShopPanelControl::current;
  if (!shop) return;
  shop->CloseWaitView();
  shop->CloseInfoVIew();  // the price that stands there may have changed
  DrawAgain(*shop);
}

void ShopSystemManagerView::FinishPayExecuted() {
  const Ref<NewShopPanelControl> shop = NewShopPanelControl::current;
  if (!shop) return;
  EndPurchase(*shop);
  const std::string& result = Model().PayResult.Get();
  const bool isFirst = result == GlobalErrorCode::SHOP_RMB_BUY_SUCCESS_AND_ADD_PLUS;
  if (result != GlobalErrorCode::kAllowed && !isFirst) return;
  shop->ShowPayGoods();
  DrawAgain(*shop);
}

void ShopSystemManagerView::ceshi() {
  const Ref<NewShopPanelControl> shop = NewShopPanelControl::current;
  if (!shop) return;
  shop->CloseBuyWaitView();
  shop->ShowBuyGoods();
  DrawAgain(*shop);
}

void ShopSystemManagerView::Describe(engine::TypeInfo<ShopSystemManagerView>& type) { METHODS(ceshi); }

}  // namespace Tolvane
