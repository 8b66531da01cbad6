#include "features/shop/payment/ActivityBuyView.h"

#include "core/GUtilListener.h"
#include "core/GlobalErrorCode.h"
#include "features/activities/AwardUtils.h"

namespace Tolvane {

using Mirel::Common::Utils::AwardUtils;

void ActivityBuyView::Bind(ShopSystemManagerViewModel& vm) {
  Executed(vm.FinishPay, {this, &ActivityBuyView::FinishPayExecuted});
}

// Payments of the shop's own screen end here, too.
void ActivityBuyView::FinishPayExecuted() {
  const int64_t good = std::exchange(itemid, 0);
  if (good == 0) return;
  const std::string& result = Model().PayResult.Get();
  const bool isPaid =
      result == GlobalErrorCode::kAllowed || result == GlobalErrorCode::SHOP_RMB_BUY_SUCCESS_AND_ADD_PLUS;
  if (!isPaid || Model().PaidGood != good) return GUtilListener::dispatch(AwardUtils::kPurchaseFailed);
  Model().ShowPaidGoods();
  GUtilListener::dispatch(AwardUtils::kPurchaseSucceeded);
}

}  // namespace Tolvane
