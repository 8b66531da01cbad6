#include <gmock/gmock.h>

#include "core/GlobalEnum.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/lua/Lua.h"
#include "model/UserInfo.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/LootList.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "proto/loot_info.pb.h"
#include "proto/role_info.pb.h"
#include "rules/ServantInfoHelper.h"
#include "rules/UserInfoHelper.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Kind = GlobalEnum::ResType;

// The player owns servant 1001 with weapon 2001, and nothing of 1002.
class RewardTest : public testing::Test {
 protected:
  RewardTest() {
    UseTables(
        {{"Constant",
          "ID,channel_group,value3\nSERVANT_PIECE_WITH_WEAPON_SSR,0,50\nSERVANT_PIECE_WITH_WEAPON_SR,0,20\n"
          "SERVANT_PIECE_WITH_WEAPON_R,0,10\nSTAMINA_CAP_INSIDE,0,100\nCHARACTER_MAX_LEVEL,0,4\n"
          "FAVORABILITY_VALUE,0,100"},
         {"CharacterLevelInfo", "ID,levelup_exp,levelup_stamina\n1,10,5\n2,20,6\n3,30,7\n4,40,8"},
         {"Servant",
          "ID,can_see,image_info,image_num,item_id,favorability_level\n1001,1,1001,3,11,4\n"
          "1002,1,1002,2,12,4"},
         {"ServantImage", "ID,servant,serial,link_image_servant1,link_image_serial1\n100102,1001,2,1002,2"},
         {"ServantWeapon",
          "ID,servant_id,can_see,weapon_rare,decompose_item_id1,decompose_item_num1,knife_stone_id,knife_stone_num\n"
          "2001,1001,1,4,21,5,22,3\n2002,1002,1,2,21,4,22,1\n2003,1002,1,4,21,6,22,1\n2004,1009,1,4,21,6,22,1"},
         {"Item", "ID,max_stack,item_sub_type\n11,999,0\n12,999,0\n21,999,0\n22,999,9\n31,999,0\n41,999,0"},
         {"ServantEquip", "ID,max_stack\n71,99"},
         {"Fashion", "ID,channel_group,piece_id,decompose_piece_num\n81,0,31,7\n82,0,31,7"},
         {"MonthCard", "ID,days\n1,30"},
         {"Head", "ID,channel_group\n5,0"},
         {"HeadBox", "ID,channel_group\n5,0"},
         {"Title", "ID,channel_group\n5,0"},
         {"Interaction", "ID,channel_group\n5,0"},
         {"Kanban", "ID,channel_group\n5,0"}});
    SingleServant owned = ServantCore::NotOwned(1001);
    owned.IsExist = true;
    owned.WeaponCardIDs = {2001}, owned.WeaponSpellPromoteLvs = owned.WpSkins = owned.WpCurSkin = {1};
    info.SetServantInfo({owned});
    player.AddFashion(81);
  }
  ObservableSingleServant& Servant(int64_t id) { return *info.GetServantInfo().GetObservableServantsByID(id); }
  std::vector<std::pair<int64_t, int>> Bag() {
    std::vector<std::pair<int64_t, int>> items;
    for (const auto& item : info.GetPackage().ObservableItems()) items.emplace_back(item->ID(), item->Num());
    return items;
  }

  engine::World world_;
  UserInfo& info = UserInfo::GetInstance();
  ObservablePlayer& player = info.GetPlayer();
};

TEST_F(RewardTest, AFirstMonthCardCountsForARoleWithoutAny) {
  LootList loot;
  loot.LootMonthCardList = {1};
  UserInfoHelper::AddLoot(loot);
  EXPECT_TRUE(player.GetMonthCardSendById(1));
  EXPECT_EQ(player.GetMonthCardDayById(1), 29);
}

TEST_F(RewardTest, WhatTheServerGrantsReachesEveryRecord) {
  rolemod::ComplexRole role;
  role.mutable_roleinstanceproto()->set_level(1);
  role.mutable_roleinstanceproto()->add_monthcarddays(0);
  role.mutable_roleinstanceproto()->add_monthcardsend(false);
  info.SetObservablePlayer({5, role});

  LootList loot;
  loot.LootItemsDict = {{41, 3}};
  loot.LootSvEquipDict = {{71, 4}};
  loot.PlayerExpInc = 35, loot.GoldInc = 1, loot.CscInc = 2, loot.RedInc = 3, loot.YellowInc = 4, loot.BlueInc = 5;
  loot.GreenInc = 6, loot.LootGuildInc = 7, loot.VipExp = 8, loot.VipPoint = 9, loot.DrawCurrencyInc = 10;
  loot.StoryInc = 11, loot.ActivityStoryInc = int64_t{1} << 40, loot.RmbInc = 13, loot.RealRmbInc = 14;
  loot.LootStaminaInc = 15, loot.LootActivityStaminaInc = 16, loot.LootGuildvitalityInc = 17;
  loot.FavInc = {{1001, 260}, {1009, 1}};
  loot.LootHeadList = loot.LootHeadFrameList = loot.LootTitleList = {5, 6};
  loot.LootCharactorGestureList = loot.LootSvDisplayGestureList = {5, 6};
  loot.LootMonthCardList = {1, 1, 2};
  loot.LootServantImageList = {{1001, 2}, {1009, 1}};
  loot.LootSvWeaponFashionList = {{2001, 2}, {2009, 1}};
  Servant(1001).SetFavorabilityLevel(2);
  Servant(1001).SetFavorabilityExp(50);

  std::vector<DrawResultData> rewards, weapons;
  std::vector<int64_t> seen;
  UserInfoHelper::LootToDrawResultData(loot, rewards, weapons, seen, seen, seen, true);
  std::string shown;
  for (const DrawResultData& each : rewards) shown += fmt::format(" {}:{}:{}", each.LootType, each.LootID, each.Value);
  EXPECT_EQ(
      shown,
      " 3:41:0 2:71:0 13:0:1 19:0:7 14:0:2 15:0:3 16:0:4 17:0:5 18:0:6 20:0:8 21:0:9 23:0:10 24:1001:260 24:1009:1"
      " 25:0:11 26:0:2147483647 70:0:17 80:5:0 80:6:0 81:5:0 81:6:0 82:1:0 82:1:0 82:2:0 83:5:0 83:6:0 84:5:0"
      " 84:6:0 85:1001:2 85:1009:1 86:2001:2 86:2009:1 87:5:0 87:6:0 99:0:13 98:0:14 22:0:16 10:0:35 12:0:15");
  UserInfoHelper::AddLoot(loot);

  EXPECT_THAT(Bag(), ElementsAre(std::pair(41, 3)));
  EXPECT_EQ(info.GetPackage().GetItemOrEquipNum(71), 4);
  EXPECT_EQ(player.Level(), 3);
  EXPECT_EQ(player.Exp(), 5);
  EXPECT_EQ(player.Stamina(), 5 + 6 + 15);
  EXPECT_EQ(player.ActivityStamina(), 16);
  EXPECT_THAT((std::vector<int64_t>{player.Gold(), player.CscCurrency(), player.ActiveCurrencyRed(),
                                    player.ActiveCurrencyYellow(), player.ActiveCurrencyBlue(),
                                    player.ActiveCurrencyGreen(), player.GuildCurrency()}),
              ElementsAre(1, 2, 3, 4, 5, 6, 7));
  EXPECT_EQ(player.VipExp(), 0) << "it comes with the side data";
  EXPECT_EQ(player.VipPoint(), 9);
  EXPECT_EQ(player.DrawCurrency(), 10);
  EXPECT_EQ(player.StoryCurrency(), 11);
  EXPECT_EQ(player.ActivityStoryCurrency(), std::numeric_limits<int>::max());
  EXPECT_EQ(player.Diamond(), 13);
  EXPECT_EQ(player.RealRmb(), 14);
  EXPECT_EQ(info.GetGuild().GuildInfo()->Vitality, 0) << "he is in no guild";
  EXPECT_EQ(Servant(1001).FavorabilityLevel(), 4);
  EXPECT_EQ(Servant(1001).FavorabilityExp(), 110);
  EXPECT_TRUE(player.HeadList()[0].Unlock && player.HeadBoxList()[0].Unlock && player.GetTitleById(5)->Unlock);
  EXPECT_TRUE(player.GetActionById(5)->Unlock && player.GetBordActionById(5)->Unlock);
  EXPECT_TRUE(player.GetMonthCardSendById(1));
  EXPECT_EQ(player.GetMonthCardDayById(1), 29 + 30);
  EXPECT_TRUE(Servant(1001).ChechServantImage(2) && Servant(1002).ChechServantImage(2)) << "one is linked";
  EXPECT_EQ(Servant(1001).ServantWeapons()[0]->WpSkins(), 3);

  player.SetLevel(4);
  player.SetExp(0);
  UserInfoHelper::AddExp(1000);
  EXPECT_EQ(player.Exp(), 40) << "the last level's bar is full";
}

// Ten draws: the new servant 1002 and its weapon 2002 come twice, and 1001 and 2001, which the player has, once more.
TEST_F(RewardTest, DuplicatesBecomePieces) {
  google::protobuf::RepeatedPtrField<lootmod::LootObject> reply;
  for (auto [type, id, num] : {std::tuple(1, 1002, 1),
                               {4, 2002, 1},
                               {1, 1002, 1},
                               {4, 2002, 1},
                               {3, 22, 1},
                               {1, 1001, 1},
                               {4, 2001, 1},
                               {3, 22, 3},
                               {5, 81, 1},
                               {5, 82, 1},
                               {3, 22, 2}}) {  // these stones are no weapon's
    lootmod::LootObject& loot = *reply.Add();
    loot.set_type(type), loot.set_id(id), loot.set_num(num);
  }
  LootList loot;
  loot.Parse(reply);

  std::vector<DrawResultData> rewards, weapons;
  std::vector<int64_t> seen[3];
  UserInfoHelper::DrawtListToDrawResultData(reply, rewards, weapons, seen[0], seen[1], seen[2]);
  const auto entry = [](Kind kind, int64_t id, int num, bool first = false, std::vector<Piece> pieces = {},
                        bool stones = false) {
    return DrawResultData{static_cast<int>(kind), id, 0, num, first, pieces, stones};
  };
  const Piece none{0, 0};
  EXPECT_THAT(
      rewards,
      ElementsAre(entry(Kind::Servant, 1002, 1, true), entry(Kind::Servant, 1002, 1, false, {{12, 10}}),
                  entry(Kind::Servant, 1001, 1, false, {{11, 50}}), entry(Kind::Fashion, 81, 1, false, {{31, 7}}),
                  entry(Kind::Fashion, 82, 1, true), entry(Kind::Item, 22, 2)));
  EXPECT_THAT(weapons, ElementsAre(entry(Kind::Weapon, 2002, 1, true),
                                   entry(Kind::Weapon, 2002, 1, false, {{21, 4}, none, none}, true),
                                   entry(Kind::Weapon, 2001, 1, false, {{21, 5}, none, none}, true)));
  EXPECT_EQ(reply.size(), 8) << "the stones are out of it";

  rewards.clear(), weapons.clear();
  for (auto& ids : seen) ids.clear();
  UserInfoHelper::LootToDrawResultData(loot, rewards, weapons, seen[0], seen[1], seen[2], false);
  EXPECT_THAT(rewards, ElementsAre(entry(Kind::Fashion, 82, 0, true), entry(Kind::Servant, 1002, 0, true),
                                   entry(Kind::Servant, 1002, 0, false, {{12, 10}}),
                                   entry(Kind::Servant, 1001, 0, false, {{11, 50}}), entry(Kind::Item, 31, 7),
                                   entry(Kind::Item, 12, 10), entry(Kind::Item, 11, 50), entry(Kind::Item, 21, 9),
                                   entry(Kind::Item, 22, 6)));
  EXPECT_EQ(weapons.size(), 3);

  UserInfoHelper::AddLoot(loot);
  EXPECT_THAT(Bag(), testing::UnorderedElementsAre(std::pair(31, 7), std::pair(12, 10), std::pair(11, 50),
                                                   std::pair(21, 9), std::pair(22, 6)));
  EXPECT_TRUE(Servant(1002).IsExist());
  EXPECT_TRUE(info.GetServantInfo().GetObservableServantWeaponByID(1002, 2002)->IsUnLock());
  EXPECT_FALSE(info.GetServantInfo().GetObservableServantWeaponByID(1002, 2003)->IsUnLock());
  EXPECT_TRUE(player.GetFashionByID(82));
}

TEST_F(RewardTest, AnUnknownIdCostsOnlyItself) {
  LootList loot;
  loot.LootSvCardIDList = {1009, 1001, 1002};  // the second one without a weapon beside it
  loot.LootSvWeaponDict = {2009, 2004, 2002};
  std::vector<DrawResultData> rewards, weapons;
  std::vector<int64_t> seen[3];
  UserInfoHelper::LootToDrawResultData(loot, rewards, weapons, seen[0], seen[1], seen[2], false);
  ASSERT_EQ(rewards.size(), 2);
  EXPECT_THAT(rewards[0].Pieces, IsEmpty());
  EXPECT_EQ(weapons.size(), 3);

  UserInfoHelper::AddLoot(loot);
  EXPECT_THAT(Bag(), IsEmpty());
  EXPECT_TRUE(Servant(1002).IsExist());
  EXPECT_TRUE(info.GetServantInfo().GetObservableServantWeaponByID(1002, 2002)->IsUnLock());
}

TEST_F(RewardTest, UnknownLooksAreLogged) {
  info.SetObservablePlayer({});  // with the looks of these tables
  UtilLog::clear();
  LootList loot;
  loot.LootHeadList = loot.LootHeadFrameList = loot.LootTitleList = {6, 5};
  loot.LootCharactorGestureList = loot.LootSvDisplayGestureList = {6, 5};
  UserInfoHelper::AddLoot(loot);
  EXPECT_THAT(UtilLog::Logs(), testing::SizeIs(5));
  EXPECT_THAT(UtilLog::Logs(), testing::Each(testing::Field(&UIScreenLogInfo::myValue, testing::HasSubstr(" 6"))));
  EXPECT_TRUE(player.GetTitleById(5)->Unlock);
}

TEST_F(RewardTest, ScriptsShowAndApplyRewards) {
  const std::vector<Value> answers = engine::Lua().DoText(R"(
      local Entity = Tolvane.Mirel.Data.Entity
      local loot = Entity.LootList()
      loot.GoldInc = 500
      loot.LootSvWeaponDict = {2001}
      local lists = Entity.UserInfoHelper.LootToDrawResultData(loot, false)
      Entity.UserInfoHelper.AddLoot(loot)
      return lists[1][2].Value, lists[2][1].Pieces[1].Num)",
                                                          "test");
  EXPECT_THAT(answers, ElementsAre(Value(500.0), Value(5.0)));
  EXPECT_EQ(player.Gold(), 500);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
