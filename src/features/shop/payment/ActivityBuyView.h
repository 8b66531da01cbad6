// The view through which an activity's panel sells for money. It shows what was bought, and tells the panel.
#pragma once

#include "features/shop/ShopSystemManager.h"

namespace Tolvane {

//   view->itemid = goods;
//   view->ExecuteCreatePay({set, shop, goods, 1, payType});
class ActivityBuyView : public ShopSystemManagerViewBase {
 public:
  int64_t itemid = 0;  // the goods being paid for; 0 when the payment has ended

 private:
  void Bind(ShopSystemManagerViewModel& vm) override;
  void FinishPayExecuted();
};

}  // namespace Tolvane
