#include "rules/ServantInfoHelper.h"

#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/TestReasons.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Servant 1001 owns weapon 2001, but not 2002, which can be made, and 2003, which cannot. Nobody has servant 1009.
class ServantInfoHelperTest : public testing::Test {
 protected:
  using Rules = ServantInfoHelper;

  ServantInfoHelperTest() {
    UseTables({
        {"Constant",
         "ID,value3\nCHARACTER_MAX_STAR,2\nCHARACTER_MAX_RANK,100\nSPELL_UNLOCK_ACTIVE,2\nSPELL_UNLOCK_PASSIVE1,3\n"
         "SPELL_UNLOCK_PASSIVE2,4\nPROMOTE_UNLOCK_RANK,3\nCHARACTER_MAX_WEAPON_SPELL_PROMOTE,3"},
        {"Servant", "ID,star_info,rank_info\n1001,1001,1001\n1002,1001,1001"},
        {"ServantStarInfo", "ID,cost,levelup_item_id,levelup_item_num\n100101,500,31,20"},
        {"ServantRankInfo", "ID,min_level\n100105,10\n1001100,30"},
        {"ServantLevelInfo", "ID,spell_cost_active,spell_cost_passive\n8,500,400\n9,600,500"},
        {"ServantWeapon",
         "ID,servant_id,can_see,compose_item_id1,compose_item_num1,compose_item_id2,compose_item_num2,compose_item_id3,"
         "compose_item_num3,promote1_item1,promote1_item_num1,promote1_item2,promote1_item_num2,promote1_item3,"
         "promote1_item_num3,promote1_gold\n"
         "2001,1001,1,31,20,0,0,0,0,31,20,0,99,32,5,500\n2002,1001,1,31,20,0,99,32,5,0,0,0,0,0,0,0\n"
         "2003,1001,1,0,0,31,1,0,0,0,0,0,0,0,0,0\n2009,1009,1,31,1,0,0,0,0,0,0,0,0,0,0,0\n"
         "2010,1009,1,0,1,0,0,0,0,0,0,0,0,0,0,0"},
    });
    roster().AddObservableServant({.ServantCardID = 1001,
                                   .Level = 10,
                                   .Rank = 4,
                                   .Star = 1,
                                   .SpellActiveLevel = 8,
                                   .SpellPassiveLevel1 = 9,
                                   .SpellPassiveLevel2 = 9,
                                   .WeaponCardIDs = {2001},
                                   .WeaponSpellPromoteLvs = {2},
                                   .IsExist = true});
    servant().SetEquipIDArr(1, 1, 1, 1, 1, 1);
    player().SetGold(500);
    bag().AddItem(31, 20);
    bag().AddItem(32, 5);
  }
  static ServantCore& roster() { return UserInfo::GetInstance().GetServantInfo(); }
  static ObservableSingleServant& servant() { return *roster().GetObservableServantsByID(1001); }
  static ObservableServantWeapon& weapon(int64_t id) { return *roster().GetObservableServantWeaponByID(1001, id); }
  static ObservablePlayer& player() { return UserInfo::GetInstance().GetPlayer(); }
  static Package& bag() { return UserInfo::GetInstance().GetPackage(); }

  engine::World world_;
};

TEST_F(ServantInfoHelperTest, Star) {
  const Conditions conditions = {
      {[] { player().SetGold(499); }, "CE41403"},
      {[] { bag().ChangeItemCount(31, -1); }, "CE41402"},
      {[] { bag().ChangeItemCount(31, -19); }, "CE41402"},
      {[] { servant().SetStar(2); }, "CE41404"},
  };
  ExpectReasons([] { return Rules::CanAddServantStar(1001); }, conditions);
  EXPECT_EQ(Rules::CanAddServantStar(1009), "CE41401");
}

TEST_F(ServantInfoHelperTest, Rank) {
  const Conditions conditions = {
      {[] { servant().SetLevel(9); }, "CE40401"},
      {[] { servant().SetEquip(3, 0); }, "CE40403"},
      {[] { servant().SetRank(100); }, "CE40402"},
  };
  ExpectReasons([] { return Rules::CanRankUp(1001); }, conditions);
  servant().SetEquip(3, 1);
  servant().SetRank(99);  // its next rank has three digits
  servant().SetLevel(29);
  EXPECT_EQ(Rules::CanRankUp(1001), "CE40401");
  servant().SetLevel(30);
  EXPECT_EQ(Rules::CanRankUp(1001), "0");
  EXPECT_EQ(Rules::CanRankUp(1009), "CE40402");
}

TEST_F(ServantInfoHelperTest, Spells) {
  struct Case {
    int spell, rank;
    void (ObservableSingleServant::*setLevel)(int);
  } cases[] = {{0, 2, &ObservableSingleServant::SetSpellActiveLevel},
               {1, 3, &ObservableSingleServant::SetSpellPassiveLevel1},
               {2, 4, &ObservableSingleServant::SetSpellPassiveLevel2}};
  for (const Case& each : cases) {
    player().SetGold(500);
    servant().SetRank(each.rank);
    const Conditions conditions = {
        {[] { player().SetGold(499); }, "CE40303"},
        {[&] { (servant().*each.setLevel)(10); }, "CE40301"},
        {[&] { servant().SetRank(each.rank - 1); }, "CE40302"},
    };
    ExpectReasons([&] { return Rules::CanAddSpell(1001, each.spell); }, conditions);
  }
  EXPECT_EQ(Rules::CanAddSpell(1001, 3), "CE40302");
  EXPECT_EQ(Rules::CanAddSpell(1001, 7), "0");
  EXPECT_EQ(Rules::CanAddSpell(1009, 7), "CE40304");
}

TEST_F(ServantInfoHelperTest, PromotingAWeaponsSpell) {
  const Conditions conditions = {
      {[] { player().SetGold(499); }, "CE40507"},
      {[] { bag().ChangeItemCount(32, -1); }, "CE40508"},
      {[] { weapon(2001).SetWaponSpellPromoteLv(3); }, "CE40506"},
      {[] { servant().SetRank(2); }, "CE40505"},
      {[] { weapon(2001).SetIsUnLock(false); }, "CE40103"},
      {[] { servant().SetIsExist(false); }, "CE40102"},
  };
  ExpectReasons([] { return Rules::CanPromoteWeaponSpell(2001); }, conditions);
  EXPECT_EQ(Rules::CanPromoteWeaponSpell(2999), "CE40103");
}

TEST_F(ServantInfoHelperTest, WhetherPromotingIsOpenDependsOnNothingElse) {
  player().SetGold(0);
  servant().SetIsExist(false);
  const Conditions conditions = {
      {[] { servant().SetRank(2); }, "CE40505"},
      {[] { weapon(2001).SetIsUnLock(false); }, "CE40103"},
  };
  ExpectReasons([] { return Rules::isUnlockPromoteWeaponFunc(2001); }, conditions);
  EXPECT_EQ(Rules::isUnlockPromoteWeaponFunc(2009), "CE40102");
  EXPECT_EQ(Rules::isUnlockPromoteWeaponFunc(2999), "CE40103");
}

TEST_F(ServantInfoHelperTest, MakingAWeapon) {
  const Conditions conditions = {
      {[] { bag().ChangeItemCount(32, -1); }, "CE40523"},
      {[] { weapon(2002).SetIsUnLock(true); }, "CE40522"},
  };
  ExpectReasons([] { return Rules::CanComposeWeapon(2002); }, conditions);
  EXPECT_EQ(Rules::CanComposeWeapon(2009), "CE40102");
  EXPECT_EQ(Rules::CanComposeWeapon(2010), "CE40524");  // before it looks for the servant
  EXPECT_EQ(Rules::CanComposeWeapon(2999), "CE40103");
}

TEST_F(ServantInfoHelperTest, GettingAServantWithAWeapon) {
  servant().SetIsExist(false);
  const Conditions conditions = {
      {[] { bag().ChangeItemCount(32, -1); }, "CE41003"},
      {[] { servant().SetIsExist(true); }, "CE41002"},
  };
  ExpectReasons([] { return Rules::CanComposeSvByWeapon(1001); }, conditions);
  EXPECT_EQ(Rules::CanComposeSvByWeapon(1009), "CE41001");
}

TEST_F(ServantInfoHelperTest, ScriptsAskTheSame) {
  const engine::Type& type = *engine::TypeRegistry::Instance().Find("Tolvane.Mirel.Data.Entity.ServantInfoHelper");
  auto ask = [&](const char* name, std::vector<Value> args) {
    return *type.Call(static_cast<void*>(nullptr), name, args);
  };
  EXPECT_EQ(ask("CanAddServantStar", {int64_t{1009}}), Value("CE41401"));
  EXPECT_EQ(ask("CanAddSpell", {int64_t{1001}, 3}), Value("CE40302"));
  EXPECT_EQ(ask("CanAddSpellActive", {Value(Ref<ObservableSingleServant>(&servant()))}), Value("0"));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
