#include "rules/ReminderInfoHelper.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "proto/story.pb.h"
#include "support/TestMessage.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Of servants 1001 to 1003, each with two weapons, the player owns the second with one weapon.
class ReminderInfoHelperTest : public testing::Test {
 protected:
  using Rules = ReminderInfoHelper;

  ReminderInfoHelperTest() {
    UseTables({{"Constant",
                "ID,channel_group,value3\nCHARACTER_MAX_STAR,0,2\nCHARACTER_MAX_RANK,0,9\nPROMOTE_UNLOCK_RANK,0,1\n"
                "CHARACTER_MAX_WEAPON_SPELL_PROMOTE,0,3"},
               {"Servant", "ID,star_info,rank_info,favorability_quest\n1001,1,1,81\n1002,1,1,82\n1003,1,1,83"},
               {"ServantStarInfo", "ID,levelup_item_id,levelup_item_num\n100,31,1"},
               {"ServantRankInfo", "ID,min_level\n102,1"},
               {"ServantWeapon",
                "ID,servant_id,can_see,compose_item_id1,compose_item_num1,promote1_item1,promote1_item_num1\n"
                "2001,1001,1,32,1,33,1\n2002,1001,1,0,0,33,1\n2003,1002,1,0,0,33,1\n2004,1002,1,0,0,0,0\n"
                "2005,1003,1,0,0,33,1\n2006,1003,1,0,0,33,1"},
               {"Item", "ID,max_stack\n31,99\n32,99\n33,99"},
               {"Achievement", "ID,quest_type\n1,1\n2,2\n3,3\n4,4\n5,5\n6,6\n7,7\n8,8\n9,9\n10,1\n22,2\n82,8"},
               {"Story", "ID,channel_group,story_group\n1,0,10\n2,0,10\n3,0,10\n4,0,20"}});
    SingleServant owned = ServantCore::NotOwned(1002);
    owned.IsExist = true, owned.WeaponCardIDs = {2003};
    owned.WeaponSpellPromoteLvs = owned.WpSkins = owned.WpCurSkin = {1};
    for (const SingleServant& servant : {ServantCore::NotOwned(1001), owned, ServantCore::NotOwned(1003)})
      info.GetServantInfo().AddObservableServant(servant);
    for (const auto& servant : info.GetServantInfo().ObservableServants()) {
      servant->SetServantImageList({{.Serial = 1, .Unlock = true}, {.Serial = 2}});
      servant->SetServantImageFavState({servant->IsExist(), false});
    }
  }
  void Finish(int64_t quest, int type, int status = 0) {
    info.GetQuest().QuestJob.Clear();
    info.GetQuest().QuestJob.Add(std::make_shared<ObservableJob>(quest, status, 1, type, false));
  }

  engine::World world_;
  UserInfo& info = UserInfo::GetInstance();
};

TEST_F(ReminderInfoHelperTest, ServantsCallForThePlayer) {
  ObservableSingleServant& owned = *info.GetServantInfo().GetObservableServantsByID(1002);
  Package& bag = info.GetPackage();
  const struct {
    const char* what;
    bool (*waits)();
    std::function<void()> come, go;
  } cases[] = {
      {"compose", &Rules::CanComposeSv, [&] { bag.ChangeItemCount(32, 1); }, [&] { bag.ChangeItemCount(32, -1); }},
      {"star", &Rules::HaveSvCanAddStar, [&] { bag.ChangeItemCount(31, 1); }, [&] { bag.ChangeItemCount(31, -1); }},
      {"rank", &Rules::HaveSvCanAddRank, [&] { owned.SetEquipIDArr(1, 1, 1, 1, 1, 1); }, [&] { owned.SetEquip(0, 0); }},
      {"favour", &Rules::CanReceiveSvFavQuest, [&] { Finish(82, 8); }, [&] { Finish(82, 8, 1); }},
      {"weapon", &Rules::HaveSvCanPromoteWpSpell, [&] { bag.ChangeItemCount(33, 1); },
       [&] { bag.ChangeItemCount(33, -1); }},
      {"new outfit", &Rules::HaveSvImageNew,
       [&] { owned.SetServantImageList({{.Serial = 1, .Unlock = true, .IsNew = true}}); },
       [&] { owned.SetServantImageNotNew(1); }},
      {"outfit's reward", &Rules::HaveSvImageReward, [&] { owned.SetServantImageFavState({false}); },
       [&] { owned.SetServantImageFavState({true}); }},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    EXPECT_FALSE(each.waits());
    EXPECT_FALSE(Rules::IsNeedToShowSvRedStarOnMainUIOrPhone());
    each.come();
    EXPECT_TRUE(each.waits());
    EXPECT_TRUE(Rules::IsNeedToShowSvRedStarOnMainUIOrPhone());
    each.go();
  }
}

TEST_F(ReminderInfoHelperTest, RewardsMailsAndGuildCallForThePlayer) {
  for (int type = 0; type <= 9; ++type) {
    Finish(type, 2);  // the table tells the kind
    EXPECT_EQ(Rules::CanReceiveQuest(), type == 2 || type == 3 || type == 4 || type == 6) << type;
  }
  for (int status : {-1, 1}) {
    Finish(2, 2, status);
    EXPECT_FALSE(Rules::CanReceiveQuest());
    info.GetAchievement().UpdateAchievements({{1, status}}, {});
    EXPECT_FALSE(Rules::CanReceiveAchivement());
  }
  info.GetAchievement().UpdateAchievements({{1, 1}, {10, 0}}, {});
  EXPECT_TRUE(Rules::CanReceiveAchivement());

  EXPECT_FALSE(Rules::HaveNewMail());
  info.GetMails().SetHaveNewMail(true);
  EXPECT_TRUE(Rules::HaveNewMail());

  ObservablePlayerGuild& guild = info.GetGuild();
  guild.SetIsOpen(true);
  guild.SetGuildState(1);
  EXPECT_FALSE(Rules::HaveNewGuildRequest());
  guild.GuildInfo()->Requests.emplace_back();
  EXPECT_TRUE(Rules::HaveNewGuildRequest());
  guild.SetGuildState(0);
  EXPECT_FALSE(Rules::HaveNewGuildRequest()) << "he has left";
}

TEST_F(ReminderInfoHelperTest, CountsTheCollection) {
  EXPECT_EQ(Rules::GetServantCompleteness(), (Completeness{1, 3}));
  EXPECT_EQ(Rules::GetWeaponCompleteness(), (Completeness{1, 6}));

  info.GetAchievement().UpdateAchievements({{1, 1}, {10, 0}}, {});
  EXPECT_EQ(Rules::GetAchieveCompleteness(), (Completeness{1, 2}));

  Finish(2, 2, 1);
  for (int status : {-1, 0}) info.GetQuest().QuestJob.Add(std::make_shared<ObservableJob>(22, status, 1, 2, false));
  info.GetQuest().QuestJob.Add(std::make_shared<ObservableJob>(3, 1, 1, 3, false));
  EXPECT_EQ(Rules::GetDailyQuestCompleteness(), (Completeness{1, 3}));

  info.getStory().UpdateStoryByProtoBuf(MessageOf<storymod::Story>(R"(
      StoryGroup { key: 10 value { Unlock: true SequenceStory { StoryID: 1 Unlock: true } SequenceStory { StoryID: 2 }
                                   SeparatedStory { key: 3 value { StoryID: 3 Unlock: true } } } }
      StoryGroup { key: 20 value { SequenceStory { StoryID: 4 Unlock: true } } })"));
  EXPECT_EQ(Rules::GetStoryCompleteness(), (Completeness{2, 4}));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
