/*
 * Checks how attribute values, their tagged additions, state counters and a frame-bound velocity
 * answer after being written. Base values are stored per index, additions hang on them under bit
 * tags, and the indices 1000 to 1003 are computed from stored ones.
 */
#include <gtest/gtest.h>

#include "battle/skills/PropertiesVO.h"
#include "battle/skills/SkillModfiyPost.h"
#include "battle/skills/StateVO.h"
#include "engine/app/World.h"

namespace Tolvane {
namespace {

constexpr int kAttack = 2;

TEST(PropertiesVO, EachIndexHasAnAttributeOfItsOwn) {
  PropertiesVO set;
  // None of these four writes may stick: -1, 0 and 48 read as 0 below, and 1000 is computed when
  // read.
  for (int index : {-1, 0, 48, 1000}) set.SetValue(index, 1000);
  for (int index = 1; index <= 47; ++index) set.SetValue(index, static_cast<float>(index));
  set.SetValue(99, 99, 4);
  for (int index = -1; index < 101; ++index)
    EXPECT_EQ(set.GetValue(index), (index >= 1 && index <= 47) || index == 99 ? index : 0);

  // Index n holds the value n, so this is 2 * 26 + 30 = 82, and a wrong operand index would show.
  EXPECT_EQ(set.GetValue(1000), 2 * (1 + 25) + 30);
  EXPECT_EQ(set.GetValue(1001), 3 * (1 + 26) + 31);
  EXPECT_EQ(set.GetValue(1002), 4 * (1 + 27) + 32);
  EXPECT_EQ(set.GetValue(1003), 5 * (1 + 28) + 33);
  EXPECT_EQ(set.GetValueByAll(1000, 0) + set.GetInteralValue(99, 0), 0);
}

TEST(PropertiesVO, AdditionsApplyWhenAllTheirBitsAreAskedFor) {
  PropertiesVO set{.HP = 5, .HM = 2};
  set.SetValue(kAttack, 100);
  set.SetValue(kAttack, 30, 4);
  set.SetValue(kAttack, 5, 3);
  EXPECT_EQ(set.GetValue(kAttack), 100);
  // Tag 3 covers the addition 3 but lacks bit 4, giving 105; tag 2 lacks bit 1 and adds nothing.
  for (auto [tag, value] : {std::pair(0, 100), {2, 100}, {4, 130}, {6, 130}, {3, 105}, {7, 135}})
    EXPECT_EQ(set.GetValueByAll(kAttack, tag), value) << tag;
  // Here the condition must equal the stored tag: 6 contains 4 and still finds nothing.
  for (auto [condition, value] : {std::pair(0, 100), {4, 30}, {6, 0}})
    EXPECT_EQ(set.GetInteralValue(kAttack, condition), value) << condition;

  // A clone keeps base values and fields but drops the additions, hence 100 and not 135.
  PropertiesVO clone = set.Clone();
  EXPECT_EQ(clone.GetValueByAll(kAttack, 7), 100);
  EXPECT_EQ(clone.HP * clone.HM, 10);
}

TEST(PropertiesVO, WritingZeroRemovesAnAdditionAndKeysAreNotReused) {
  PropertyValue value;
  EXPECT_EQ(value.AddAdditionValue(4, 10), 1);
  EXPECT_EQ(value.AddAdditionValue(4, 30), 1);
  EXPECT_EQ(value.AddAdditionValue(4, 0), -1);
  // The removed key 1 is not handed out again, so the late removal of key 1 below cannot hit this
  // addition.
  EXPECT_EQ(value.AddAdditionValue(4, 7), 2);
  value.RemoveAdditionValue(1);
  EXPECT_EQ(value.GetValue(4), 7);
  value.RemoveAdditionValue(2);
  EXPECT_EQ(value.GetValue(4), 0);
}

TEST(StateVO, StatesAreCountedByTag) {
  StateVO state;
  for (int tag : {2, 2, 1024, 8192, 4096, 3}) state.ChangeStateTag(tag, StateVO::TYPE_ADD);
  state.ChangeStateTag(2, StateVO::TYPE_SUB);
  state.ChangeStateTag(1024, 7);
  EXPECT_EQ(state.isPhysicDamageImmue, 1);
  EXPECT_EQ(state.isCannotChangeWeaponSharp, 1);
  EXPECT_EQ(state.isAllImmue + state.isCannotChangeWeapon + state.isBuffNagtiveImmue, 0);
}

TEST(SkillModfiyPost, AVelocityAddedAfterTheReadIsCarriedIntoTheNextFrame) {
  engine::World world;
  world.Steps(2);
  SkillModfiyPost post;
  post.addVelocity({1, 0, 0});
  EXPECT_EQ(post.velocity().x, 1);
  post.addVelocity({2, 0, 0});
  EXPECT_EQ(post.velocity().x, 3);
  world.Steps(1);
  // The 1 was present at the first read and is dropped; the 2 came after it and is carried, so 2 +
  // 4 = 6.
  post.addVelocity({4, 0, 0});
  EXPECT_EQ(post.velocity().x, 6);
  world.Steps(2);
  EXPECT_EQ(post.velocity().x, 0);
}

}  // namespace
}  // namespace Tolvane
