// Shows on the shop screen what has become of a purchase or a refresh.
#pragma once

#include "features/shop/ShopSystemManager.h"

namespace Tolvane {

// Sits on the screen's panel, which gives its commands through it. What ends while no shop is open shows nothing here.
class ShopSystemManagerView : public ShopSystemManagerViewBase {
 public:
  void FinishBuyGoodExecuted();
  void FinishRefreshExecuted();
  void FinishPayExecuted();
  void ceshi();  // shows the last purchase once more, for a control of a template

  static void Describe(engine::TypeInfo<ShopSystemManagerView>& type);

 private:
  void Bind(ShopSystemManagerViewModel& vm) override;
};

}  // namespace Tolvane
