#include "model/servants/ObservableSingleServant.h"

#include <gmock/gmock.h>

#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantRankInfo.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/SingleServant.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

class ObservableSingleServantTest : public testing::Test {
 protected:
  ObservableSingleServantTest() {
    UseTables({{"Constant", "ID,value3\nCHARACTER_MAX_WEAPON_LEVEL,5"},
               {"Servant", "ID,rank_info,weapon_info,image_info,image_num\n1001,1001,1001,1001,3"},
               {"ServantRankInfo", "ID,equipment1\n100101,7001\n100103,7003"},
               {"ServantEquip", "ID\n7001\n7003"},
               {"ServantLevelInfo", "ID,levelup_exp\n29,500\n30,500\n31,600"},
               {"ServantWeapon", "ID,servant_id,can_see\n2001,1001,1\n2002,1001,1\n2003,1001,0"},
               {"ServantWeaponAttr", "ID,min_level,levelup_exp\n1001001,1,100\n1001002,31,200\n1001003,40,300"}});
  }

  engine::World world_;
  SingleServant state_{.ServantCardID = 1001,
                       .Level = 30,
                       .Rank = 1,
                       .WeaponLv = 1,
                       .WeaponCardIDs = {2002},
                       .WeaponSpellPromoteLvs = {3},
                       .WpSkins = {0b11},
                       .WpCurSkin = {2},
                       .IsExist = true,
                       .ImageState = 0b101,
                       .ImagesForFavor = 0b001};
};

struct Counter : engine::Object {
  void Changed(PropertyChangeedObservable&) { ++calls; }
  int calls = 0;
};

TEST_F(ObservableSingleServantTest, HasItsWeaponsAndOutfitsFromTheTables) {
  ObservableSingleServant servant(state_);
  std::vector<std::string> weapons, images;
  for (const auto& each : servant.ServantWeapons())
    weapons.push_back(fmt::format("{} {} {} {} {}", each->WeaponCardID(), each->IsUnLock(), each->WaponSpellPromoteLv(),
                                  each->WpSkins(), each->WpCurSkin()));
  for (const ServantImage& each : servant.ServantImageList())
    images.push_back(fmt::format("{} {} {}", each.ID, each.Unlock, each.IsNew));
  EXPECT_THAT(weapons, ElementsAre("2001 false 1 1 1", "2002 true 3 3 2"));
  EXPECT_THAT(images, ElementsAre("100101 true false", "100102 false true", "100103 true true"));
  EXPECT_THAT(servant.ServantImageFavState(), ElementsAre(true, false, false));

  EXPECT_EQ(servant.GetEquipTD(1)->ID, 7001);
  servant.SetRank(3);
  EXPECT_EQ(servant.GetEquipTD(1)->ID, 7003);
  EXPECT_EQ(servant.GetEquipTD(7), nullptr);
  EXPECT_FALSE(servant.getServantImageFavStateBySerial(4));
  servant.UnlockServantImageFavState(0);
}

TEST_F(ObservableSingleServantTest, HasNoMoreOutfitsThanTheirIdsCanNumber) {
  UseTables({{"Servant", "ID,image_info,image_num\n1001,1001,2147483647"}});
  const ObservableSingleServant servant(state_);
  EXPECT_EQ(servant.ServantImageList().size(), 99u);
  EXPECT_EQ(servant.ServantImageList().back().ID, 100199);
}

TEST_F(ObservableSingleServantTest, ALaterReplyLocksWeaponsAndUnlocksNone) {
  ObservableSingleServant servant(state_);
  Counter counter;
  engine::Subscription watch = servant.Subscribe({&counter, &Counter::Changed});
  state_.WeaponCardIDs = {2001};
  state_.Star = 4;
  servant.UpdateContent(state_);
  for (const auto& each : servant.ServantWeapons()) EXPECT_FALSE(each->IsUnLock()) << each->WeaponCardID();
  EXPECT_EQ(servant.Star(), 4);
  EXPECT_GT(counter.calls, 0);

  counter.calls = 0;
  servant.ServantWeapons()[0]->SetIsUnLock(true);
  EXPECT_EQ(counter.calls, 1);
}

TEST_F(ObservableSingleServantTest, RisesWithThePlayerFromAFullBarByOneLevel) {
  ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  player.SetLevel(30);
  struct Case {
    int level;
    int64_t exp;
    int levelAfter;
    int64_t expAfter;
  } cases[] = {{30, 500, 31, 0}, {30, 499, 30, 499}, {29, 500, 29, 500}};
  std::vector<std::unique_ptr<ObservableSingleServant>> servants;
  for (const Case& each : cases) {
    state_.Level = each.level, state_.Exp = each.exp;
    servants.push_back(std::make_unique<ObservableSingleServant>(state_));
  }
  player.SetLevel(33);
  player.SelfChange();
  for (size_t i = 0; i < servants.size(); ++i) {
    EXPECT_EQ(servants[i]->Level(), cases[i].levelAfter) << i;
    EXPECT_EQ(servants[i]->Exp(), cases[i].expAfter) << i;
  }
}

TEST_F(ObservableSingleServantTest, AWeaponThatWaitedForItsLevelRisesToo) {
  state_.Exp = 500, state_.WeaponExp = 130;
  ObservableSingleServant servant(state_);
  for (int level : {30, 31}) UserInfo::GetInstance().GetPlayer().SetLevel(level);
  EXPECT_EQ(servant.Level(), 31);
  EXPECT_EQ(servant.WeaponLevel(), 2);
  EXPECT_EQ(servant.WeaponExp(), 30);
  EXPECT_EQ(servant.SpellActiveLevel(), 31);
  EXPECT_EQ(servant.SpellPassiveLevel3(), 31);

  servant.SetWeaponLevel(5);  // the last
  servant.SetLevel(32);
  EXPECT_EQ(servant.SpellActiveLevel(), 32);

  state_.IsExist = false, state_.Level = 1, state_.SpellActiveLevel = 5;
  ObservableSingleServant newcomer(state_);
  newcomer.SetIsExist(true);
  EXPECT_EQ(newcomer.SpellActiveLevel(), 1);
}

TEST_F(ObservableSingleServantTest, SixSlotsTakeEquipment) {
  ObservableSingleServant servant(state_);
  servant.SetEquipIDArr(1, 0, 1, 0, 0, 1);
  servant.SetEquip(1, 1);
  for (int outside : {-1, 6}) {
    servant.SetEquip(outside, 1);
    servant.SetEquipIDArrByIndex(outside, 1);
    EXPECT_EQ(servant.GetEquip(outside), -1);
  }
  EXPECT_THAT(servant.GetEquipStateArr(), ElementsAre(true, true, true, false, false, true));
}

TEST_F(ObservableSingleServantTest, ScriptsSeeItsOutfits) {
  ObservableSingleServant servant(state_);
  const engine::Type& type =
      *engine::TypeRegistry::Instance().Find("Tolvane.Mirel.Data.Entity.ObservableSingleServant");
  EXPECT_EQ(type.Get(&servant, "Level"), Value(30));
  EXPECT_EQ(type.Get(&servant, "ServantImageList")->As<std::vector<Value>>().size(), 3u);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
