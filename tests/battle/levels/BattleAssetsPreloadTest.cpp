#include "battle/levels/runtime/BattleAssetsPreload.h"

#include <gtest/gtest.h>

#include "assets/AssetsManager.h"
#include "assets/Bundles.h"

namespace Tolvane {
namespace {

TEST(BattleAssetsPreloadTest, KeepsTheAnimationsOfTheLastFourWeapons) {
  engine::TestContent content;
  for (int i = 1; i <= 5; ++i) {
    content.Write(fmt::format("assetbundle/assets/resources/characters/w{}.controller.json", i),
                  R"({"states": {"a": {}}})");
  }
  ASSERT_EQ(content.Pack(), "");
  engine::World world({.data = content.Data()});
  auto open = [] {
    std::string all;
    for (int i = 1; i <= 5; ++i) all += IsOpen(fmt::format("characters/w{}", i)) ? std::to_string(i) : "";
    return all;
  };
  auto use = [](int weapon) {
    BattleAssetsPreload::PreLoadWeaponAnimator(fmt::format("prefab/3d/characters/w{}", weapon));
  };
  for (int weapon : {1, 2, 3, 4, 1, 5}) use(weapon);
  BattleAssetsPreload::UnLoadWeaponAnimatorOutLen();
  AssetsManager::UnloadCache();
  EXPECT_EQ(open(), "1345");
  use(2);
  BattleAssetsPreload::UnLoadWeaponAnimatorOutLen();
  EXPECT_EQ(open(), "1245");
}

}  // namespace
}  // namespace Tolvane
