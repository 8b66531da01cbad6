// The view through which an activity's panel pays with real money.
// Incomplete: is bound to no view model; it logs the payment that it is asked for.
#pragma once

#include "core/UtilLog.h"
#include "features/shop/ShopRecords.h"

namespace Tolvane {

class ActivityBuyView : public engine::Component {
 public:
  void ExecuteCreatePay(const BuyGoodArug& purchase) {
    UtilLog::Log("a payment for the goods {} was asked for", purchase.GoodID());
  }

  int64_t itemid = 0;  // the goods being paid for
};

}  // namespace Tolvane
