// One entry of the bag screen.
// Incomplete: only the properties that the bag's cell and item panel read.
#pragma once

#include <string>

#include "engine/viewmodel/Property.h"
#include "engine/viewmodel/ViewModel.h"

namespace Tolvane {

struct PackageItemDetail {
  std::string ItemName;
  int BackGround = 0;  // the quality, 1 to 5
  int Cost = 0;        // the sale price of one; below 1 if it cannot be sold
  bool IsEquip = false;

  bool operator==(const PackageItemDetail&) const = default;
};

class PackageItemViewModel : public engine::ViewModel {
 public:
  engine::Property<int64_t> ID{this, "ID"};
  engine::Property<int64_t> Num{this, "Num"};
  engine::Property<PackageItemDetail> Detail{this, "Detail"};
};

}  // namespace Tolvane
