#include "model/bag/LootList.h"

#include <gtest/gtest.h>

#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

class LootListTest : public testing::Test {
 protected:
  struct Loot {
    int type;
    int64_t id = 5, value = 7, num = 2;
  };
  static LootObjects Reward(const std::vector<Loot>& entries) {
    LootObjects reward;
    for (const Loot& each : entries) {
      lootmod::LootObject& loot = *reward.Add();
      loot.set_type(each.type);
      loot.set_id(each.id);
      loot.set_value(each.value);
      loot.set_num(each.num);
    }
    return reward;
  }
  static LootList Parsed(const std::vector<Loot>& entries) {
    LootList list;
    list.Parse(Reward(entries));
    return list;
  }

  engine::World world_;
};

TEST_F(LootListTest, SortsEveryKind) {
  const struct {
    int type;
    void (*expect)(LootList&);
  } kinds[] = {
      {1, [](LootList& list) { list.LootSvCardIDList = {5}; }},
      {2, [](LootList& list) { list.LootSvEquipDict[5] = 2; }},
      {3, [](LootList& list) { list.LootItemsDict[5] = 2; }},
      {4, [](LootList& list) { list.LootSvWeaponDict = {5}; }},
      {5, [](LootList& list) { list.LootFashionList = {5}; }},
      {6, [](LootList&) {}},
      {10, [](LootList& list) { list.PlayerExpInc = 7; }},
      {11, [](LootList& list) { list.ServantExpInc = 7; }},
      {12, [](LootList& list) { list.LootStaminaInc = 7; }},
      {13, [](LootList& list) { list.GoldInc = 7; }},
      {14, [](LootList& list) { list.CscInc = 7; }},
      {15, [](LootList& list) { list.RedInc = 7; }},
      {16, [](LootList& list) { list.YellowInc = 7; }},
      {17, [](LootList& list) { list.BlueInc = 7; }},
      {18, [](LootList& list) { list.GreenInc = 7; }},
      {19, [](LootList& list) { list.LootGuildInc = 7; }},
      {20, [](LootList& list) { list.VipExp = 7; }},
      {21, [](LootList& list) { list.VipPoint = 7; }},
      {22, [](LootList& list) { list.LootActivityStaminaInc = 7; }},
      {23, [](LootList& list) { list.DrawCurrencyInc = 7; }},
      {24, [](LootList& list) { list.FavInc = {{5, 7}}; }},
      {25, [](LootList& list) { list.StoryInc = 7; }},
      {26, [](LootList& list) { list.ActivityStoryInc = 7; }},
      {70, [](LootList& list) { list.LootGuildvitalityInc = 7; }},
      {80, [](LootList& list) { list.LootHeadList = {7}; }},
      {81, [](LootList& list) { list.LootHeadFrameList = {7}; }},
      {82, [](LootList& list) { list.LootMonthCardList = {5}; }},
      {83, [](LootList& list) { list.LootCharactorGestureList = {7}; }},
      {84, [](LootList& list) { list.LootSvDisplayGestureList = {7}; }},
      {85, [](LootList& list) { list.LootServantImageList = {{5, 7}}; }},
      {86, [](LootList& list) { list.LootSvWeaponFashionList = {{5, 7}}; }},
      {87, [](LootList& list) { list.LootTitleList = {7}; }},
      {98, [](LootList& list) { list.RealRmbInc = 7; }},
      {99, [](LootList& list) { list.RmbInc = 7; }},
      {-1, [](LootList&) {}},
      {27, [](LootList&) {}},
      {1000, [](LootList&) {}},
  };
  for (const auto& [type, expect] : kinds) {
    LootList expected;
    expect(expected);
    EXPECT_EQ(Parsed({{type}}), expected) << type;
  }
  ASSERT_EQ(UtilLog::Logs().size(), 1);
  EXPECT_EQ(UtilLog::Logs()[0].myValue, "待增加符文掉落处理");
}

TEST_F(LootListTest, AddsUp) {
  LootList list = Parsed({{1}, {3}, {13}, {13, 0, int64_t{1} << 40}, {19}});
  list.Parse(Reward({{1}, {3, 5, 0, 3}, {3, 6, 0, 1}, {13}, {19}}));
  LootList expected;
  expected.LootSvCardIDList = {5, 5};
  expected.LootItemsDict = {{5, 5}, {6, 1}};
  expected.GoldInc = (int64_t{1} << 40) + 14;
  expected.LootGuildInc = 14;
  EXPECT_EQ(list, expected);
  list.Reset();
  EXPECT_EQ(list, LootList());
}

TEST_F(LootListTest, StopsAtANumberThatDoesNotFit) {
  const int64_t big = int64_t{1} << 31;
  for (const Loot& bad : {Loot{13, 0, 1, big}, Loot{3, 5, 0, big}, Loot{14, 0, -big - 1}, Loot{25, 0, big}}) {
    LootList list, expected;
    EXPECT_THROW(list.Parse(Reward({{13}, bad, {13}})), std::out_of_range);
    expected.GoldInc = 7;
    EXPECT_EQ(list, expected);
  }
  EXPECT_EQ(Parsed({{14, 0, big - 1}, {14, 0, 1}}).CscInc, -big) << "it runs over";
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
