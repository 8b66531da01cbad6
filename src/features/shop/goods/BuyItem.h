// The buy button in the details of a goods entry.
#pragma once

#include "features/shop/ShopRecords.h"

namespace Tolvane::Mirel::View::Panel {

// Asks what the edition wants asked before a purchase, then starts it and covers the shop until it ends.
class BuyItem : public engine::Component {
 public:
  enum class Question { None, RealName, Gems };
  static Question QuestionFor(int priceType);  // in the running edition, for this player

  void BuyAction();  // after that question
  void ConfirmEvent();

  BuyGoodArug arug;  // the last purchase
  int type = 0;      // of its price, a SHOP_PRICE_TYPE_

  void Awake() override;
  static void Describe(engine::TypeInfo<BuyItem>& type) {}

 private:
  void Ask();
  void Refuse(const std::string& reason);
  void Pay();
};

}  // namespace Tolvane::Mirel::View::Panel
