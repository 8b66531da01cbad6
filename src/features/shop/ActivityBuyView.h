// The view through which an activity's panel pays with real money.
// Incomplete: is bound to no view model; it logs the payment that it is asked for.
#pragma once

#include "core/UtilLog.h"

namespace Tolvane {

struct BuyGoodArug {
  int64_t SetID = 0;
  int64_t ShopID = 0;
  int64_t GoodID = 0;
  int Num = 0;
  int PayType = 0;
};

class ActivityBuyView : public engine::Component {
 public:
  void ExecuteCreatePay(const BuyGoodArug& purchase) {
    UtilLog::Log("a payment for the goods {} was asked for", purchase.GoodID);
  }

  int64_t itemid = 0;  // the goods being paid for
};

}  // namespace Tolvane
