// Connects the bag screen with the bag's view model.
#pragma once

#include "features/bag/PackageManager.h"

namespace Tolvane {

// Sits on the screen's panel.
class PackageManagerView : public PackageManagerViewBase {
 public:
  using Item = PackageManagerViewModel::ItemPtr;

  void SellItemExecuted();
  void UseItemExecuted();
  void ItemToRefreshChanged(const Item& item);
  void AllBagAdded(const Item& item);
  void AllBagRemoved(const Item& item);
  void FinishOpenChestExecuted();

 private:
  void Bind(PackageManagerViewModel& vm) override;
};

}  // namespace Tolvane
