#include "rules/UserInfoHelper.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "engine/types/TypeRegistry.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ServantCore.h"
#include "proto/common_info.pb.h"
#include "proto/mail.pb.h"
#include "support/TestNative.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

class UserInfoHelperTest : public testing::Test {
 protected:
  using Rules = UserInfoHelper;

  UserInfoHelperTest() {
    UseTables(
        {{"Constant",
          "ID,value2,value3\nCHARACTER_MAX_LEVEL,0,4\nCHARACTER_MAX_VIP_LEVEL,0,4\nSTAMINA_CAP_INSIDE,0,100\n"
          "RMB_DRAW_ITEM,31,0"},
         {"CharacterLevelInfo", "ID,levelup_exp,levelup_stamina\n1,50,10\n2,100,20\n3,150,30\n4,200,40\n5,250,50"},
         {"Vip", "ID,exp\n0,100\n1,300\n2,600\n3,0"},
         {"ServantWeapon", "ID,servant_id\n1001030102,1001\n1001030202,1009"},
         {"ServantWeaponAttr", "ID,weapon_spell_level\n10010301007,3\n10010301012,4"}});
  }
  static ObservablePlayer& player() { return UserInfo::GetInstance().GetPlayer(); }

  engine::World world_;
};

TEST_F(UserInfoHelperTest, ExperienceRaisesThePlayerByAsManyLevelsAsItFills) {
  struct Case {
    int level, exp, add, levelAfter, expAfter, stamina;
  } cases[] = {{1, 20, 29, 1, 49, 0},    {1, 20, 30, 2, 0, 10},   {1, 20, 140, 3, 10, 30}, {1, 50, 0, 2, 0, 10},
               {2, 0, 9999, 4, 200, 50}, {4, 190, 20, 4, 200, 0}, {4, 190, 5, 4, 195, 0}};
  for (const Case& each : cases) {
    player().SetLevel(each.level), player().SetExp(each.exp), player().SetStamina(5);
    Rules::AddExp(each.add);
    EXPECT_EQ(player().Level(), each.levelAfter) << each.add;
    EXPECT_EQ(player().Exp(), each.expAfter) << each.add;
    EXPECT_EQ(player().Stamina(), 5 + each.stamina) << each.add;
  }
  player().SetLevel(2), player().SetStamina(70);
  Rules::AddExp(250);
  EXPECT_EQ(player().Stamina(), 100);  // its limit
}

TEST_F(UserInfoHelperTest, ARiseOverSeveralLevelsIsOneRise) {
  engine::Options::Set("channelId", "82");  // a Korean edition reports them
  const auto tracked = TestNative::PublisherEvents();
  player().SetLevel(1), player().SetExp(20);
  Rules::AddExp(160);  // more than he had on his old level
  EXPECT_THAT(*tracked, testing::ElementsAre(testing::HasSubstr("|roleLevel=3|")));
}

TEST_F(UserInfoHelperTest, VipExperienceStaysWhereNoLevelFollows) {
  struct Case {
    int level, exp, add, levelAfter, expAfter, total;
  } cases[] = {
      {0, 10, 89, 0, 99, 99}, {0, 10, 90, 1, 0, 100}, {0, 0, 1500, 3, 500, 1500}, {3, 500, 700, 3, 1200, 2200}};
  for (const Case& each : cases) {
    player().SetVip(each.level), player().SetVipExp(each.exp);
    Rules::AddVipExp(each.add);
    EXPECT_EQ(player().Vip(), each.levelAfter);
    EXPECT_EQ(player().VipExp(), each.expAfter);
    EXPECT_EQ(Rules::GetTotalVipExp(), each.total);
  }
}

TEST_F(UserInfoHelperTest, LooksUpWhatTheScreensShow) {
  EXPECT_EQ(Rules::GetGiftCouponNum(), 0);
  UserInfo::GetInstance().GetPackage().AddItem(31, 7);
  EXPECT_EQ(Rules::GetGiftCouponNum(), 7);
  EXPECT_EQ(Rules::GetItemNum(32), 0);
  EXPECT_EQ(Rules::GetShopSetTimeLeft(101), 0);

  EXPECT_EQ(Rules::GetWepaonSpellLevel(1001030102, 7), 3);
  EXPECT_EQ(Rules::GetWepaonSpellLevel(1001030102, 8), -1);
  EXPECT_EQ(Rules::GetWepaonSpellLevel(1001030102), -1);  // nobody has the servant
  UserInfo::GetInstance().GetServantInfo().AddObservableServant({.ServantCardID = 1001, .WeaponLv = 12});
  EXPECT_EQ(Rules::GetWepaonSpellLevel(1001030102), 4);
  EXPECT_EQ(Rules::GetWepaonSpellLevel(7), -1);

  const engine::Type& type = *engine::TypeRegistry::Instance().Find("Tolvane.Mirel.Data.Entity.UserInfoHelper");
  auto level = [&](std::vector<Value> args) {
    return *type.Call(static_cast<void*>(nullptr), "GetWepaonSpellLevel", args);
  };
  EXPECT_EQ(level({int64_t{1001030102}, 7}), Value(3));
  EXPECT_EQ(level({int64_t{1001030102}}), Value(4));
}

TEST(FakeMailTest, IsInTheMailboxWhenTheCallerHearsOfIt) {
  TestSession session;
  actionmod::CommonInfo done;
  done.set_result("ok");
  mailmod::MailResult mailbox;
  mailbox.add_normalmail()->set_mailid("a");
  session.server.Answer("/MailDrawFake", {.body = done.SerializeAsString()});
  session.server.Answer("/MailFatchAll", {.body = mailbox.SerializeAsString()});
  int mails = -1;
  UserInfoHelper::RequstFakeMail([&] { mails = UserInfo::GetInstance().GetMails().getCommonMails().Count(); });
  session.Arrive();
  EXPECT_EQ(mails, -1);
  session.Arrive();
  EXPECT_EQ(mails, 1);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
