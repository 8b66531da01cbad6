#include "config/ObservableRows.h"

#include <gtest/gtest.h>

namespace Tolvane {
namespace {

TEST(ObservableRowsTest, TellEveryWrite) {
  ServantEquipment equipment;
  std::string told;
  Delegate<void(const ObservableRow&, std::string_view)> listen = [&](const ObservableRow& row, std::string_view name) {
    EXPECT_EQ(&row, &equipment);
    told += std::string(name) + "=" + equipment.EquipName.Get() + " ";
  };
  equipment.EquipName = "Ring";
  equipment.PropertyChanged += listen;
  equipment.EquipName = "Ring";
  equipment.EquipColor = 3;
  equipment.PropertyChanged -= listen;
  equipment.EquipName = "Sword";
  EXPECT_EQ(told, "EquipName=Ring EquipColor=Ring ");
  EXPECT_EQ(equipment.EquipColor, 3);

  InstanceSet set({7, "Forest", 1, 2, 3, 4, 5, "12"});
  EXPECT_EQ(set.ID.Get() + set.instanceSetName.Get(), "7Forest");
  EXPECT_EQ(set.instanceSetEnterLimit, 12);
}

}  // namespace
}  // namespace Tolvane
