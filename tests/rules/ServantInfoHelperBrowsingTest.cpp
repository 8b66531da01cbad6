#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/files/Settings.h"
#include "model/UserInfo.h"
#include "model/player/ProtocolConstant.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

class ServantInfoHelperBrowsingTest : public testing::Test {
 protected:
  using Rules = ServantInfoHelper;

  ServantInfoHelperBrowsingTest() {
    UseTables({{"Servant", "ID,can_see,image_info,image_num\n1001,1,1001,3"}});
    SignIn("7");
  }
  static void SignIn(const char* role) { NetIO::ProtocolConstant::Instance().RoleID = role; }

  engine::World world_;
};

TEST_F(ServantInfoHelperBrowsingTest, WhatARoleHasLookedAtIsNewToOthers) {
  EXPECT_TRUE(Rules::IsNewServant(1001));
  Rules::SetServantNotNew(1001);
  EXPECT_FALSE(Rules::IsNewServant(1001));
  EXPECT_TRUE(Rules::IsNewServant(1002));
  EXPECT_EQ(engine::Settings::GetText("com.brevandor.servant_7_1001"), "1001");

  EXPECT_FALSE(Rules::IsNewServantImage(1001, 0));
  EXPECT_FALSE(Rules::IsNewServantImage(1001, 1));
  EXPECT_TRUE(Rules::IsNewServantImage(1001, 2));
  Rules::SetServantImageNotNew(1001, 2);
  EXPECT_FALSE(Rules::IsNewServantImage(1001, 2));
  EXPECT_TRUE(Rules::IsNewServantImage(1001, 3));
  EXPECT_EQ(engine::Settings::GetText("com.brevandor.servantImage_7_1001_2"), "1001");

  SignIn("8");
  EXPECT_TRUE(Rules::IsNewServant(1001));
  EXPECT_TRUE(Rules::IsNewServantImage(1001, 2));
}

TEST_F(ServantInfoHelperBrowsingTest, OnlyUnlockedOutfitsAreNewAndLookingAtThemEndsThat) {
  ServantCore& roster = UserInfo::GetInstance().GetServantInfo();
  roster.AddObservableServant({.ServantCardID = 1001, .IsExist = true, .ImageState = 0b001});
  ObservableSingleServant& servant = *roster.GetObservableServantsByID(1001);
  EXPECT_FALSE(Rules::HaveNewServantImage(1001));
  servant.UnlockServantImage(3);
  EXPECT_TRUE(Rules::HaveNewServantImage(1001));

  Rules::SetSvHaveNoNewImage(1001);
  EXPECT_FALSE(Rules::HaveNewServantImage(1001));
  EXPECT_FALSE(servant.ServantImageList()[2].IsNew);
  EXPECT_TRUE(Rules::IsNewServantImage(1001, 2));  // still locked
  EXPECT_FALSE(Rules::HaveNewServantImage(1002));
}

TEST_F(ServantInfoHelperBrowsingTest, StepsRoundTheLists) {
  EXPECT_EQ(Rules::GetNextUnLockServant(1001), 1001);  // nothing to step through

  Rules::SortedUnLockServants() = {1001, 1002, 1003};
  struct Case {
    int64_t from, previous, next;
  } cases[] = {{1001, 1003, 1002}, {1002, 1001, 1003}, {1003, 1002, 1001}, {9999, 1003, 1001}};
  for (const Case& each : cases) {
    EXPECT_EQ(Rules::GetPreUnLockServant(each.from), each.previous) << each.from;
    EXPECT_EQ(Rules::GetNextUnLockServant(each.from), each.next) << each.from;
  }
  EXPECT_FALSE(Rules::IsNewServant(1003));

  Rules::SortedLockServants() = {2001, 2002, 2003};
  Rules::SetCurrentPreviewSV(2002);
  EXPECT_EQ(Rules::GetNextLockServant(), 2003);
  EXPECT_EQ(Rules::GetNextLockServant(), 2001);
  EXPECT_EQ(Rules::GetPreLockServant(), 2003);
  EXPECT_EQ(Rules::CurrentPreviewSV(), 2003);
  EXPECT_TRUE(Rules::IsNewServant(2003));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
