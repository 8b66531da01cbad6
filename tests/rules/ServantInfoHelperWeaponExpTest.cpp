#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/lua/Lua.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"
#include "rules/WeaponDevelopInfo.h"
#include "support/TestReasons.h"
#include "support/TestTables.h"
#include "ui/widgets/ConfirmPanel.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

constexpr int64_t kBig = 31, kSmall = 32, kUseless = 33, kHuge = 34, kEquip = 71;

// Each level of servant 1001's weapons takes a hundred more than the one before. The fifth is the last one.
class WeaponExpTest : public testing::Test {
 protected:
  using Rules = ServantInfoHelper;

  WeaponExpTest() {
    UseTables({{"Constant", "ID,value3\nCHARACTER_MAX_WEAPON_LEVEL,5"},
               {"Servant", "ID,can_see,weapon_info\n1001,1,1001"},
               {"ServantWeapon", "ID,servant_id,can_see\n2001,1001,1"},
               {"ServantWeaponAttr",
                "ID,min_level,levelup_exp,levelup_gold\n1001001,1,100,11\n1001002,10,200,40\n1001003,20,300,90\n"
                "1001004,30,400,160\n1001005,40,0,0"},
               {"Item", "ID,weapon_value\n31,100\n32,30\n33,0\n34,700"},
               {"ServantEquip", "ID,weapon_value\n71,50"}});
    player().SetLevel(50);
    player().SetGold(1000);
    Start(15, 1, 0);
  }
  void Start(int servantLevel, int weaponLevel, int64_t weaponExp) {
    UserInfo::GetInstance().GetServantInfo().AddObservableServant({.ServantCardID = 1001,
                                                                   .Level = servantLevel,
                                                                   .WeaponLv = weaponLevel,
                                                                   .WeaponExp = weaponExp,
                                                                   .WeaponCardIDs = {2001},
                                                                   .IsExist = true});
    servant().ServantWeapons()[0]->SetIsUnLock(true);
    preview = std::make_shared<WeaponDevelopInfo>(1001);
  }
  static std::shared_ptr<WeaponExpItemInfo> Offer(int64_t id, int num) {
    const std::map<int64_t, int> exp = {{kBig, 100}, {kSmall, 30}, {kHuge, 700}, {kEquip, 50}, {kUseless, 0}};
    return std::make_shared<WeaponExpItemInfo>(WeaponExpItemInfo{id, num, exp.at(id), num});
  }
  std::string Pick(const std::shared_ptr<WeaponExpItemInfo>& offer, int num, bool ask = false) {
    return Rules::TryAddWeaponExpFake(1001, preview->WeaponLevelFake, preview->WeaponExpFake, preview, offer, num, ask,
                                      [this](auto, const auto&) { ++refreshed; }, {});
  }
  int Picked(int64_t id) {
    auto entry = std::ranges::find(preview->useItemArgus.Arugs, id, &UseItemArgu::ID);
    return entry == preview->useItemArgus.Arugs.end() ? 0 : entry->Num;
  }
  void ExpectStart() {
    const WeaponDevelopInfo start(1001);
    EXPECT_EQ(preview->WeaponLevelFake, start.WeaponLevelFake);
    EXPECT_EQ(preview->WeaponExpFake, start.WeaponExpFake);
    EXPECT_EQ(preview->WeaponExpLimitFake, start.WeaponExpLimitFake);
    EXPECT_EQ(preview->OverFlowExp, 0);
    EXPECT_EQ(preview->increasedTotalExp, 0);
    EXPECT_EQ(preview->WeaponCostFake, 0);
    EXPECT_TRUE(preview->useItemArgus.Arugs.empty());
  }
  static ObservableSingleServant& servant() {
    return *UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(1001);
  }
  static ObservablePlayer& player() { return UserInfo::GetInstance().GetPlayer(); }

  engine::World world_;
  std::shared_ptr<WeaponDevelopInfo> preview;
  int refreshed = 0;
};

TEST_F(WeaponExpTest, CanAddWeaponExp) {
  int level = 2;
  int64_t exp = 199;
  const auto check = [&] { return Rules::CanAddWeaponExp(1001, level, exp); };
  ExpectReasons(check, {{[&] { exp = 200; }, "CE40201"},
                        {[&] { level = 5; }, "CE40202"},
                        {[] { servant().ServantWeapons()[0]->SetIsUnLock(false); }, "CE40103"}});
  EXPECT_EQ(Rules::CanAddWeaponExp(1009, 2, 0), "CE40102");
}

TEST_F(WeaponExpTest, MaterialRaisesThePreviewAndCanBeTakenBack) {
  struct Case {
    int servantLevel, level;
    int64_t exp;
    int64_t item;
    int num;
    int nextLevel;
    int64_t nextExp, limit;
    int overflow, used;
  } cases[] = {
      {15, 1, 20, kSmall, 2, 1, 80, 100, 0, 2},     // within the level
      {15, 1, 50, kEquip, 1, 2, 0, 200, 0, 1},      // fills the bar
      {25, 1, 90, kBig, 5, 3, 290, 300, 0, 5},      // over two levels at once
      {15, 1, 0, kBig, 9, 2, 200, 200, 0, 3},       // the third level waits for the servant's
      {15, 2, 150, kSmall, 5, 2, 200, 200, 10, 2},  // which holds up a part of the second one
      {45, 4, 250, kBig, 4, 5, 0, 0, 0, 4},         // to the top: the rest is lost
      {15, 1, 0, kUseless, 3, 1, 0, 100, 0, 0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(testing::Message() << each.level << " " << each.exp << " + " << each.num << " of " << each.item);
    Start(each.servantLevel, each.level, each.exp);
    const auto offer = Offer(each.item, each.num);
    Rules::ChangeWeaponExpFake(*preview, *offer, each.num + 2);
    EXPECT_EQ(preview->WeaponLevelFake, each.nextLevel);
    EXPECT_EQ(preview->WeaponExpFake, each.nextExp);
    EXPECT_EQ(preview->WeaponExpLimitFake, each.limit);
    EXPECT_EQ(preview->OverFlowExp, each.overflow);
    EXPECT_EQ(Picked(each.item), each.used);
    EXPECT_EQ(preview->increasedTotalExp, each.used * offer->Exp);
    EXPECT_EQ(offer->Num, each.num - each.used);
    Rules::ChangeWeaponExpFake(*preview, *offer, -each.num - 2);
    EXPECT_EQ(offer->Num, each.num);
    ExpectStart();
  }
}

TEST_F(WeaponExpTest, OnlyWhatTheGoldPaysForIsPicked) {
  Start(25, 1, 0);
  player().SetGold(100);
  const auto offer = Offer(kBig, 10);
  EXPECT_EQ(Pick(offer, 10), "0");
  EXPECT_EQ(Picked(kBig), 4);
  EXPECT_EQ(preview->WeaponCostFake, 11 + 40 + 30) << "two whole levels and a third of the next one";
  EXPECT_EQ(Pick(offer, 1), "CE40205");

  const auto other = Offer(kSmall, 3);
  EXPECT_EQ(Pick(other, 3), "0");
  EXPECT_EQ(Picked(kSmall), 2);
  EXPECT_EQ(preview->WeaponCostFake, 81 + 9 + 9);
  Rules::TryCancelWeaponExpFake(*preview, *offer, -4);
  EXPECT_FLOAT_EQ(preview->WeaponCostFake, 6.6) << "the others alone are cheaper";
  Rules::TryCancelWeaponExpFake(*preview, *other, -2);
  ExpectStart();

  EXPECT_EQ(Pick(Offer(kBig, 0), 1), "0") << "there is none to pick";
  ExpectStart();

  player().SetGold(5);
  EXPECT_EQ(Pick(Offer(kEquip, 1), 1), "CE40205") << "5.5 are 6";
  player().SetGold(6);
  EXPECT_EQ(Pick(Offer(kEquip, 1), 1), "0");
}

TEST_F(WeaponExpTest, NoItemIsPickedThatCountsNothing) {
  Start(45, 4, 250);
  const auto offer = Offer(kBig, 10);
  EXPECT_EQ(Pick(offer, 10), "0");
  EXPECT_EQ(Picked(kBig), 2) << "they reach the top";
  EXPECT_EQ(preview->WeaponCostFake, 60);
  EXPECT_EQ(Pick(offer, 1), "CE40202");
  Rules::TryCancelWeaponExpFake(*preview, *offer, -2);
  ExpectStart();
}

TEST_F(WeaponExpTest, ALevelWithoutABarCostsNothing) {
  for (int level : {0, 5}) {  // the table lacks it; the top
    Start(15, level, -20);
    EXPECT_EQ(Rules::CheckSvWeaponExpNeedGold(*preview, *Offer(kBig, 1), 1), 1);
    EXPECT_EQ(preview->WeaponCostFake, 0);
  }
}

TEST_F(WeaponExpTest, BeyondTheServantsLevelThePlayerIsAsked) {
  Start(15, 2, 50);
  auto& question = *View::Panel::ConfirmPanel::GetInstance();
  const auto offer = Offer(kBig, 9);
  EXPECT_EQ(Pick(offer, 9, true), "0");
  ExpectStart();
  question.OnButtonNoClick();
  EXPECT_EQ(Picked(kBig), 1);
  EXPECT_EQ(preview->WeaponCostFake, 20);

  EXPECT_EQ(Pick(offer, 9, true), "0");
  question.OnButtonNoClick();
  EXPECT_EQ(Picked(kBig), 1) << "there was only this one";
  EXPECT_EQ(refreshed, 1);
  EXPECT_EQ(Pick(offer, 9, true), "0");
  question.OnButtonYesClick();
  EXPECT_EQ(Picked(kBig), 2);
  EXPECT_EQ(preview->OverFlowExp, 50);
  EXPECT_EQ(preview->WeaponCostFake, 30 + 15) << "what the next level will get is paid now";
  EXPECT_EQ(refreshed, 2);
  EXPECT_EQ(Pick(offer, 1), "CE40201");
  Rules::TryCancelWeaponExpFake(*preview, *offer, -2);
  ExpectStart();

  EXPECT_EQ(Pick(offer, 9, true), "0");
  preview.reset();  // the screen has closed
  question.OnButtonYesClick();
  EXPECT_EQ(offer->Num, 9);

  Start(15, 2, 100);
  EXPECT_EQ(Pick(Offer(kHuge, 1), 1), "0") << "without a question";
  EXPECT_EQ(preview->OverFlowExp, 600);
  EXPECT_EQ(preview->WeaponCostFake, 20 + 90 + 120) << "over two levels";
}

TEST_F(WeaponExpTest, ScriptsFeedTheRecordsThatTheyHold) {
  Start(15, 2, 150);
  engine::Lua lua;
  auto run = [&](const char* text) { return lua.DoText(text, "test"); };
  EXPECT_THAT(run(R"(
      Entity = Tolvane.Mirel.Data.Entity
      preview, item = Entity.WeaponDevelopInfo(1001), Entity.WeaponExpItemInfo(32, 5, 30, 5)
      function pick(count)
        return Entity.ServantInfoHelper.TryAddWeaponExpFake(1001, 2, 150, preview, item, count, true,
                                                            function(cell, item) refreshed = cell .. item.Num end, "cell ")
      end
      return pick(1), preview.WeaponExpFake, preview.useItemArgus.Arugs[1].Num, pick(3), preview.WeaponExpFake)"),
              testing::ElementsAre(Value("0"), Value(180.0), Value(1.0), Value("0"), Value(180.0)));
  View::Panel::ConfirmPanel::GetInstance()->OnButtonYesClick();
  EXPECT_THAT(run(R"(
      local overflow = preview.OverFlowExp
      Entity.ServantInfoHelper.TryCancelWeaponExpFake(preview, item, -2)
      return refreshed, overflow, preview.WeaponExpFake, item.Num)"),
              testing::ElementsAre(Value("cell 3"), Value(10.0), Value(150.0), Value(5.0)));
  EXPECT_THAT(run("return Entity.ServantInfoHelper.ChangeWeaponExpFake(nil, item, 1)"), testing::IsEmpty());
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
