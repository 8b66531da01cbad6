#include "battle/units/AssetsUtils.h"

#include <gtest/gtest.h>

namespace Tolvane {
namespace {

TEST(AssetsUtilsTest, NamesTheTemplatesOfUnits) {
  EXPECT_EQ(AssetsUtils::GetServantPrefabURL("sv_12"), "prefab/3d/characters/unit_12/servant/sv_12");
  EXPECT_EQ(AssetsUtils::GetMobPrefabURL("mob_1203_b"), "prefab/3d/characters/unit_1203/mob/mob_1203_b");
  EXPECT_EQ(AssetsUtils::GetCallSkillServantPrefabURL("sv_12"), "prefab/3d/characters/unit_12/skillanim/sv_12");
  EXPECT_EQ(AssetsUtils::GetCallSkillServantCameraAnimURL("sv_12"), "prefab/3d/characters/unit_12/skillanim/camera_12");
  EXPECT_EQ(AssetsUtils::GetEffectURLByName("cut", 12), "prefab/3d/characters/unit_12/effects/cut");
  EXPECT_EQ(AssetsUtils::GetBuilderEffectURLByName("glow", -1), "prefab/3d/characters/glow");
  EXPECT_EQ(AssetsUtils::GetPlayerWeaponHitSoundURL("12", "3"), "prefab/3d/characters/unit_12/snd/hit/12_p_s_hit3");
  EXPECT_EQ(AssetsUtils::GetTailNum("sv_012"), 12);
  EXPECT_THROW(AssetsUtils::GetTailNum("sv_x"), std::invalid_argument);
  EXPECT_THROW(AssetsUtils::GetMobPrefabURL("boss"), std::invalid_argument);
}

}  // namespace
}  // namespace Tolvane
