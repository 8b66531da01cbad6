#include "battle/levels/UserInfoSimple.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Story.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/story.pb.h"
#include "support/TestBattle.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using Kind = GlobalEnum::ResType;
using Mode = TestBattle::ModeType;

// The player, at level 1, owns servant 1001 with weapon 2001. Level 502 follows 501, which can be played again.
class UserInfoSimpleTest : public testing::Test {
 protected:
  UserInfoSimpleTest() {
    UseTables({{"Constant",
                "ID,channel_group,value2,value3\nSTAMINA_CAP_INSIDE,0,0,100\nCHARACTER_MAX_LEVEL,0,0,4\n"
                "WEAPON_PIECE_LOOT_NUM,0,0,2\nACTIVE_CURRENCY_MAX,0,0,500\nFIRST_MAIN_INSTANCE_SET,0,50,0\n"
                "LAST_CAMPAIGN_INSTANCE_SET,0,50,0\nSERVANT_PIECE_WITH_WEAPON_SSR,0,0,30\n"
                "SERVANT_PIECE_WITH_WEAPON_R,0,0,4"},
               {"InstanceSet", "ID,instance_set_type\n50,1"},
               {"CharacterLevelInfo", "ID,levelup_exp,stamina_cap\n1,10,60\n2,20,61\n3,30,62\n4,40,63"},
               {"Vip", "ID,exp\n0,5\n1,10\n2,0"},
               {"Servant", "ID,can_see,item_id,image_info,image_num\n1001,1,42,1001,2\n1002,1,43,1002,3"},
               {"ServantImage",
                "ID,servant,serial,link_image_servant1,link_image_serial1,link_image_servant2,link_image_serial2\n"
                "100102,1001,2,1002,3,1002,2"},
               {"Fashion", "ID,piece_id,decompose_piece_num\n61,44,7"},
               {"Head", "ID,channel_group\n1,0\n2,0"},
               {"HeadBox", "ID,channel_group\n1,0"},
               {"Title", "ID,channel_group\n3,0"},
               {"ServantLevelInfo", "ID,levelup_exp\n1,100\n2,100\n3,100\n4,100"},
               {"ServantWeapon",
                "ID,servant_id,can_see,weapon_rare,decompose_item_id1,decompose_item_num1\n2001,1001,1,4,41,5\n"
                "2002,1002,1,4,41,5\n2003,1001,1,2,41,5"},
               {"Item", "ID,max_stack\n41,99\n42,99\n43,99\n44,99"},
               {"Instance",
                "ID,instance_set_attached,instance_type,instance_repeatable,instance_stamina_victory,unlock_story\n"
                "501,50,2,1,12,1\n502,50,2,0,12,0\n503,50,2,1,12,0\n504,50,3,1,12,0"},
               {"InstanceStructure", "ID,next_instance1,next_instance2\n501,502,509\n502,503,0\n504,503,0"},
               {"Story", "ID,channel_group,story_group\n1,0,10"},
               {"StoryGroup", "ID,channel_group\n10,0"}});
    SingleServant owned = ServantCore::NotOwned(1001);
    owned.IsExist = true;
    owned.WeaponCardIDs = {2001}, owned.WeaponSpellPromoteLvs = owned.WpSkins = owned.WpCurSkin = {1};
    info.SetServantInfo({owned});
    info.SetProgress(
        {{.levelData = {{.ID = 501, .Status = 1}, {.ID = 502}, {.ID = 503}, {.ID = 504}}, .chapterData = {.ID = 50}}},
        0);
    StoryGroup& stories = info.getStory().StoryGroups.Set(10, StoryGroup(10, {}));
    stories.SeparatedStory.Set(1, {1});
    player.SetLevel(1), player.SetGold(100), player.SetStamina(50);
    Enter(501);
  }
  void Enter(int64_t level, Mode mode = Mode::storyline) {
    battle = std::make_shared<TestBattle>(level, 50, mode);
    battle->servants = {0, 1001, 0, 0};
    Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
  }
  static void Add(google::protobuf::RepeatedPtrField<lootmod::LootObject>& loots, Kind kind, int64_t id, int64_t value,
                  int num) {
    lootmod::LootObject& loot = *loots.Add();
    loot.set_type(static_cast<int>(kind)), loot.set_id(id), loot.set_value(value), loot.set_num(num);
  }
  UserInfoSimple Settle(bool won, const levelmod::BattleResult& reply = {}) {
    battle->ParseBattleResult(&reply);
    battle->result.Pass = won;
    return UserInfoSimple(battle->result);
  }
  ObservableSingleServant& Servant(int64_t id) { return *info.GetServantInfo().GetObservableServantsByID(id); }
  ObservableSingleLevel& Level(int64_t id) { return *info.GetProgress().GetLevelByID(id); }

  engine::World world_;
  UserInfo& info = UserInfo::GetInstance();
  ObservablePlayer& player = info.GetPlayer();
  std::shared_ptr<TestBattle> battle;
};

levelmod::BattleResult Rewards() {
  levelmod::BattleResult reply;
  reply.set_stamina(38);
  reply.mutable_oneofrandom()->set_id(43);
  return reply;
}

TEST_F(UserInfoSimpleTest, AVictoryReachesAllRecordsInOrder) {
  levelmod::BattleResult reply = Rewards();
  Add(*reply.mutable_lootresult(), Kind::Gold, 0, 30, 0);
  Add(*reply.mutable_lootresult(), Kind::ServantExp, 0, 250, 0);
  Add(*reply.mutable_lootresult(), Kind::VipExp, 0, 7, 0);
  Add(*reply.mutable_lootresult(), Kind::Diamond, 0, 3, 0);
  Add(*reply.mutable_lootresult(), Kind::Item, 42, 0, 2);
  Add(*reply.mutable_lootresult(), Kind::Weapon, 2001, 0, 1);
  Add(*reply.mutable_lootresult(), Kind::Weapon, 2002, 0, 1);
  Add(*reply.mutable_lootresult(), Kind::Servant, 1002, 0, 1);
  Add(*reply.mutable_specifiedloot(), Kind::Item, 44, 0, 4);

  std::vector<std::string> told;
  const auto tells = [&](const char* what) {
    return [&told, what](const auto&) {
      if (told.empty() || told.back() != what) told.push_back(what);
    };
  };
  const engine::Subscription watched[] = {
      player.Subscribe(tells("player")),
      info.GetPackage().ObservableItems().Subscribe(tells("bag")),
      Servant(1001).Subscribe(tells("team")),
      Servant(1002).Subscribe(tells("new servant")),
      Level(501).Subscribe(tells("level")),
      info.GetProgress().GetProgressByChapterID(50)->Subscribe(tells("chapter")),
      Level(502).Subscribe(tells("next level")),
  };
  const UserInfoSimple outcome = Settle(true, reply);
  EXPECT_THAT(told, ElementsAre("player", "bag", "team", "bag", "new servant", "level", "chapter", "next level"));

  EXPECT_EQ(player.Level(), 2);
  EXPECT_EQ(player.Exp(), 2);
  EXPECT_EQ(player.Gold(), 130);
  EXPECT_EQ(player.Vip(), 1);
  EXPECT_EQ(player.VipExp(), 2);
  EXPECT_EQ(player.Stamina(), 38);
  EXPECT_EQ(player.Diamond(), 3);
  for (auto [id, num] : {std::pair(41, 5), {42, 2}, {43, 1}, {44, 4}}) EXPECT_EQ(info.GetPackage().GetItemNum(id), num);
  EXPECT_EQ(Servant(1001).Level(), 2) << "no further than the player";
  EXPECT_EQ(Servant(1001).Exp(), 100);
  EXPECT_TRUE(Servant(1002).IsExist() && Servant(1002).ServantWeapons()[0]->IsUnLock());
  EXPECT_TRUE(Level(501).IsClear() && Level(501).UnLocok() && Level(502).UnLocok() && !Level(503).UnLocok());
  EXPECT_EQ(Level(501).BattleCount(), 1);
  EXPECT_EQ(info.GetProgress().GetProgressByChapterID(50)->Count(), 1);
  EXPECT_EQ(info.GetProgress().ObservableNewUnlockMainLevel(), 502);
  EXPECT_TRUE(info.getStory().GetStoryGroupById(10)->GetStoryById(1)->Unlock);
  EXPECT_TRUE(battle->result.isFirstTimeWinCurrInstance);
  EXPECT_EQ(info.GetProgress().GetNewClearStoryLineInstance(), 501);

  EXPECT_EQ(outcome.PlayerS().PlayerLevelBefore, 1);
  EXPECT_EQ(outcome.GetLevel(), 2);
  EXPECT_EQ(outcome.GetVit(), 38);
  ASSERT_EQ(outcome.ServantSL().size(), 1);
  EXPECT_EQ(outcome.ServantSL()[0].ServantLevelBefore, 1);
  std::vector<Kind> shown;
  for (const LotteryLootData& reward : outcome.LootItemDataList()) shown.push_back(reward.OriginType);
  EXPECT_THAT(shown,
              ElementsAre(Kind::Item, Kind::Item, Kind::VipExp, Kind::Diamond, Kind::WeaponAndServant, Kind::Item));

  battle->result.Reset();
  Settle(true);
  EXPECT_FALSE(battle->result.isFirstTimeWinCurrInstance);
  EXPECT_EQ(Level(501).BattleCount(), 2);
}

TEST_F(UserInfoSimpleTest, WhatThePlayerOwnsAlreadyBecomesPieces) {
  levelmod::BattleResult reply;
  auto& loots = *reply.mutable_lootresult();
  for (int64_t weapon : {2001, 2003}) Add(loots, Kind::Weapon, weapon, 0, 1);
  for (int copy = 0; copy < 3; ++copy) Add(loots, Kind::Servant, 1001, 0, 1);
  for (int copy = 0; copy < 2; ++copy) Add(loots, Kind::Fashion, 61, 0, 1);
  Settle(true, reply);
  const Package& bag = info.GetPackage();
  EXPECT_EQ(bag.GetItemNum(42), 30 + 4) << "by the rarity of each weapon; the third copy came without one";
  EXPECT_EQ(bag.GetItemNum(41), 5) << "one of the weapons was new";
  EXPECT_EQ(bag.GetItemNum(44), 7);
  EXPECT_EQ(player.Fashions().Count(), 1);
}

TEST_F(UserInfoSimpleTest, PicturesAndTitlesAreUnlockedAndUnknownOnesSkipped) {
  player.setContent(ObservablePlayer());  // lists what these tables offer
  levelmod::BattleResult reply;
  auto& loots = *reply.mutable_lootresult();
  for (int64_t head : {9, 2}) Add(loots, Kind::Avatar, 0, head, 1);
  Add(loots, Kind::AvatarFrame, 0, 1, 1);
  for (int64_t title : {9, 3}) Add(loots, Kind::Title, 0, title, 1);
  for (int64_t servant : {9, 1001}) Add(loots, Kind::ServantStandPaint, servant, 2, 1);
  Settle(false, reply);
  EXPECT_TRUE(player.GetHeadStateById(2) && !player.GetHeadStateById(1));
  EXPECT_TRUE(player.GetHeadBoxStateById(1));
  EXPECT_TRUE(player.GetTitleById(3)->Unlock);
  EXPECT_TRUE(Servant(1001).ChechServantImage(2));
  for (int linked : {3, 2}) EXPECT_TRUE(Servant(1002).ChechServantImage(linked)) << linked;
}

TEST_F(UserInfoSimpleTest, ADefeatChangesNoLevel) {
  levelmod::BattleResult reply = Rewards();
  Settle(false, reply);
  EXPECT_EQ(player.Level(), 1);
  EXPECT_EQ(player.Exp(), 0);
  EXPECT_EQ(player.Stamina(), 38);
  EXPECT_EQ(info.GetPackage().GetItemNum(43), 1);
  EXPECT_FALSE(Level(501).IsClear());
  EXPECT_EQ(Level(501).BattleCount(), 0);
}

TEST_F(UserInfoSimpleTest, WhatWasNeverSettledChangesNothing) {
  player.SetLevel(2), player.SetExp(20), player.SetVipExp(5), Servant(1001).SetExp(100);  // all bars are full
  int changes = 0;
  const auto count = [&](const auto&) { ++changes; };
  const engine::Subscription watched[] = {player.Subscribe(count), Servant(1001).Subscribe(count),
                                          Level(501).Subscribe(count)};
  battle->result.Pass = true;
  const UserInfoSimple outcome(battle->result);
  EXPECT_EQ(changes, 0);
  EXPECT_EQ(info.GetPackage().GetAllCount(), 0);
  const PlayerSimple& after = outcome.PlayerS();
  EXPECT_EQ(after.PlayerLevelCurrent, 2);
  EXPECT_EQ(after.PlayerExpCurrent, 20);
  EXPECT_EQ(after.VipLevelCurrent, 0);
  EXPECT_EQ(after.PlayerGoldCurrent, 100);
  EXPECT_EQ(after.PlayerVitCurrent, 50);
  EXPECT_EQ(after.PlayerVitLimitCurrent, 61);
  ASSERT_EQ(outcome.ServantSL().size(), 1);
  EXPECT_EQ(outcome.ServantSL()[0].ServantLevelCurrent, 1);
  EXPECT_EQ(outcome.ServantSL()[0].ServantExpCurrent, 100);
}

TEST_F(UserInfoSimpleTest, TheKindOfBattleDecidesWhatCounts) {
  const struct {
    Mode mode;
    int stamina, exp;
  } modes[] = {{Mode::daily, 38, 12},       {Mode::expediton, 50, 12},         {Mode::challenge, 50, 12},
               {Mode::activity, 50, 0},     {Mode::activityAccelerate, 50, 0}, {Mode::weaponDaily, 38, 12},
               {Mode::weaponDaily, 38, 12}, {Mode::weaponDaily, 38, 24}};
  for (const auto& [mode, stamina, exp] : modes) {
    player.SetLevel(3), player.SetExp(0), player.SetStamina(50);
    Enter(503, mode);
    Settle(true, Rewards());
    EXPECT_EQ(player.Stamina(), stamina) << static_cast<int>(mode);
    EXPECT_EQ(player.Exp(), exp) << static_cast<int>(mode);
  }
  EXPECT_EQ(info.GetProgress().ObservableSetWeaoponTime(), 2) << "as many as a day allows";
  EXPECT_EQ(Level(503).BattleCount(), 8);

  Enter(502);
  battle->sameDay = false;
  Settle(true);
  EXPECT_TRUE(Level(502).IsClear() && !Level(502).UnLocok()) << "it cannot be played again";
  EXPECT_EQ(Level(502).BattleCount(), 0);
}

TEST_F(UserInfoSimpleTest, OnlyMainLevelsOpenTheNext) {
  Enter(504);
  Settle(true);
  EXPECT_TRUE(Level(504).IsClear());
  EXPECT_FALSE(Level(503).UnLocok());
  Enter(502);
  Settle(true);
  EXPECT_TRUE(Level(503).UnLocok());
}

TEST_F(UserInfoSimpleTest, HiredServantsLearnNothing) {
  MercenaryServant hired;
  hired.ServantCardID = 1001, hired.Level = 3, hired.RID = 8;
  levelmod::BattleResult reply;
  Add(*reply.mutable_lootresult(), Kind::ServantExp, 0, 50, 0);
  for (auto [mode, list] : {std::pair(Mode::expediton, 0), {Mode::activity, 1}}) {
    info.GetGuild().HiredMercenaryList() = {{list, {hired}}};
    Enter(501, mode);
    battle->owners = {0, 8, 0, 0};
    const UserInfoSimple outcome = Settle(true, reply);
    EXPECT_TRUE(outcome.ServantSL()[0].IsMercenary);
    EXPECT_EQ(outcome.ServantSL()[0].ServantLevelCurrent, 3);
    EXPECT_EQ(Servant(1001).Exp(), 0);
  }
  battle->result.Reset();
  battle->owners = {};
  Settle(true, reply);
  EXPECT_EQ(Servant(1001).Exp(), 50) << "this one is the player's own";
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
