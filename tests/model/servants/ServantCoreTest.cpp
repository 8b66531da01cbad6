#include "model/servants/ServantCore.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "model/servants/ObservableSingleServant.h"
#include "proto/mosaic.pb.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

class ServantCoreTest : public testing::Test {
 protected:
  ServantCoreTest() {
    UseTables({{"Servant", "ID,can_see\n1001,1\n1002,1"},
               {"ServantWeapon", "ID,servant_id,can_see\n2001,1001,1\n2002,1001,1\n2003,1002,1"}});
  }
  engine::World world_;
  ServantCore roster_;
};

TEST_F(ServantCoreTest, FindsServantsTheirStatesAndWeapons) {
  roster_.AddObservableServant({.ServantCardID = 1001,
                                .Level = 3,
                                .WeaponCardIDs = {2002},
                                .WeaponSpellPromoteLvs = {2},
                                .WpSkins = {1},
                                .WpCurSkin = {1},
                                .IsExist = true});
  roster_.AddObservableServant(ServantCore::NotOwned(1002));
  EXPECT_EQ(roster_.GetAllServantsCount(), 2);
  EXPECT_THAT(roster_.GetAllUnlockSv(),
              ElementsAre(testing::Pointee(testing::Property(&ObservableSingleServant::ServantCardID, 1001))));
  EXPECT_EQ(roster_.GetInfoByServantID(1001)->Level, 3);
  EXPECT_EQ(roster_.GetInfoByServantID(1002)->SpellPassiveLevel3, 20);
  EXPECT_EQ(roster_.GetInfoByServantID(1003), nullptr);
  EXPECT_EQ(roster_.GetObservableServantsByID(1003), nullptr);

  EXPECT_TRUE(roster_.GetObservableServantWeaponByID(1001, 2002)->IsUnLock());
  EXPECT_FALSE(roster_.GetObservableServantWeaponByID(1001, 2001)->IsUnLock());
  EXPECT_EQ(roster_.GetObservableServantWeaponByID(1001, 2003), nullptr);
  EXPECT_EQ(roster_.GetObservableServantWeaponByID(1003, 2003), nullptr);
}

TEST_F(ServantCoreTest, KeepsTheRunesOfTheLastReply) {
  mosaicmod::MosaicRoleInfo reply;
  auto* slots = reply.add_svruneinfos();
  slots->set_servantid(1001);
  slots->add_commonruneid(11);
  slots->add_specialruneid(21);
  slots->add_commonruneid(12);
  roster_.UpdateServantRuneInfos(reply);
  ASSERT_EQ(roster_.GetAllServantRuneInfos().size(), 1u);
  EXPECT_EQ(roster_.GetAllServantRuneInfos()[0].ID, 1001);
  EXPECT_THAT(roster_.GetAllServantRuneInfos()[0].RuneSlots, ElementsAre(11, 12, 21));
  roster_.UpdateServantRuneInfos({});
  EXPECT_TRUE(roster_.GetAllServantRuneInfos().empty());

  EXPECT_EQ(roster_.GetServantRuneSlotInfoBySvIDAndIndex(1001, 5).Index, 5);
  EXPECT_THROW(roster_.GetServantRuneSlotInfoBySvIDAndIndex(1001, 6), std::out_of_range);
}

TEST_F(ServantCoreTest, AStoredStateHasSixSlots) {
  SingleServant servant;
  servant.SetEquipIDArr(1, 0, 1, 0, 0, 1);
  servant.SetEquip(6, 1);
  servant.SetEquip(-1, 1);
  servant.SetEquip(1, 5);
  EXPECT_THAT(servant.GetEquipStateArr(), ElementsAre(true, true, true, false, false, true));
  EXPECT_EQ(servant.GetEquip(1), 5);
  EXPECT_EQ(servant.GetEquip(6), -1);
  EXPECT_EQ(servant.GetEquip(-1), -1);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
