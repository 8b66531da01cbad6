#include "features/shop/ShopSystemManager.h"

#include "core/GlobalErrorCode.h"

namespace Tolvane {

ShopSet* ShopSystemManagerViewModel::FindSet(int64_t id) const {
  const auto found = std::ranges::find(AllShopSets, id, &ShopSet::ID);
  return found == AllShopSets.end() ? nullptr : found->get();
}

void ShopSystemManagerController::Wire(ViewModel& vm) { On(vm.CreatePay, &ShopSystemManagerController::CreatePay); }

void ShopSystemManagerController::Initialize(ViewModel& vm) { KeepWithPlayer(vm); }

void ShopSystemManagerController::CreatePay(ViewModel& vm, BuyGoodArug) {
  vm.PayResult = GlobalErrorCode::SHOP_PAY_CREATE_ORDER_FAIL;
  vm.FinishPay();
}

}  // namespace Tolvane
