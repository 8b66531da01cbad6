// What replies change beside their own result.
#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "features/lobby/MngrAntMethodData.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "net/ProtocolManager.h"
#include "proto/extra_info.pb.h"
#include "proto/loot_info.pb.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

class ProtocolManagerSideDataTest : public testing::Test {
 protected:
  static void Take(const std::string& text) {
    actionmod::ExtraInfo extra;
    ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &extra));
    ProtocolManager::GetInstance().ParseExtraInfo(extra);
  }

  engine::World world;
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  ProtocolConstant& session = ProtocolConstant::Instance();
};

TEST_F(ProtocolManagerSideDataTest, NothingChangesNothing) {
  info.GetPlayer().SetVipPoint(5);
  Take("");
  EXPECT_EQ(info.GetPlayer().VipPoint(), 5);
  EXPECT_FALSE(session.NeedGetCsc || session.NeedGetShopSet || session.NeedGetApInfo);
}

// Chapters 3010001 and 3010002 are the main story; 503 is another one, and begins with level 50301.
TEST_F(ProtocolManagerSideDataTest, ChaptersAndLevelsOpen) {
  Entity::Progress& progress = info.GetProgress();
  progress.UpdateProgress({}, 0);
  const auto* second = progress.GetProgressByChapterID(3010002);
  ASSERT_TRUE(second && second->IsLock());
  std::string notices;
  const auto take = [&](const std::string& text) {
    Take(text);
    notices.clear();
    for (const auto& item : MngrAntMethod::instance()->GetCurrPlayList()) {
      using Notice = MngrAntMethodData::IMngrAntMethod_ShowUnlockNotificationPanel;
      notices += dynamic_cast<Notice&>(*item).m_Data->context;
    }
    MngrAntMethod::instance()->Clear();
  };

  take("LevelEvent { Name: 'NextChapter' Value: ['9999', 'odd', '3010002'] } RateInfo { RateID: 5 }");
  EXPECT_FALSE(second->IsLock());
  EXPECT_EQ(notices, "Chapter 2 is open");
  EXPECT_TRUE(progress.GetLevelByID(3110002001)->UnLocok());
  EXPECT_EQ(info.RateInfos().ratemap().count(5), 1u) << "what is unknown is left out alone";
  take("LevelEvent { Name: 'NextChapter' Value: '3010002' }");
  EXPECT_EQ(notices, "") << "it was open";
  take("LevelEvent { Name: 'NextChapter' Value: '503' }");
  EXPECT_EQ(notices, "");
  EXPECT_FALSE(progress.GetProgressByChapterID(503)->IsLock());

  take("LevelEvent { Name: 'OpenLevel' Value: ['9999', 'odd', '3110002003'] } RateInfo { RateID: 6 }");
  EXPECT_FALSE(progress.GetLevelByID(3110002002)->UnLocok());
  EXPECT_TRUE(progress.GetLevelByID(3110002003)->UnLocok());
  EXPECT_EQ(info.RateInfos().ratemap().count(6), 1u);
}

TEST_F(ProtocolManagerSideDataTest, AchievementsAndQuestsMoveTogether) {
  UseTables({{"Achievement", "ID,channel_group,quest_type\n1,0,1\n2,0,2\n3,0,1"}});
  Take(R"(AchieveResult {
    Jobs { ID: 1 Status: 0 } Jobs { ID: 1 Status: 1 } Jobs { ID: 2 Status: 0 } Jobs { ID: 99 }
    Metas { JobID: 3 TypeID: 'odd' Meta: 4 } Metas { JobID: 3 Meta: 5 } Metas { JobID: 2 TypeID: '7' Meta: 6 }
  })");
  Entity::Achievement& achievements = info.GetAchievement();
  ASSERT_EQ(achievements.AchieveJob().size(), 1u);
  EXPECT_EQ(achievements.AchieveJob()[0].Status, 0);
  EXPECT_EQ(info.GetQuest().QuestJob.Count(), 1);
  EXPECT_EQ(info.GetQuest().QuestMeta.Count(), 1);

  std::vector<Entity::AchievementJob> jobs;
  std::vector<Entity::AchievementMeta> metas;
  achievemod::Result reply;
  ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(
      "Metas { TorD: 1 TypeID: 'odd' JobID: 3 Meta: 4 } Metas { JobID: 3 Meta: 5 }", &reply));
  ProtocolManager::GetAchiveByProtobuf(jobs, metas, reply);
  ASSERT_EQ(metas.size(), 1u);
  EXPECT_EQ(metas[0].AchieveType, 0);
  EXPECT_EQ(metas[0].Args, std::vector<std::string>{"4"});
}

TEST_F(ProtocolManagerSideDataTest, VipExperienceIsCounted) {
  Entity::ObservablePlayer& player = info.GetPlayer();
  const char* today = "OneDayVipExp { Exp: 30 ExpBySource { Source: 1 Exp: 20 } TodayExpireVipExp: 9 }";
  Take(today);
  EXPECT_TRUE(player.DayVipExps().empty());
  player.DayVipExps() = {{.Exp = 1, .TodayExpireVipExp = 2}, {.Exp = 7}};
  Take(std::string(today) + "VipExtra { RechargeVipExp: 1 TotalExpireVipExp: 2 VipLevel: 3 VipExp: 4 VipPoint: 5 }");
  ASSERT_EQ(player.DayVipExps().size(), 2u);
  EXPECT_EQ(player.DayVipExps()[0].Exp, 30);
  EXPECT_EQ(player.DayVipExps()[0].ExpBySource.at(0).Source, 1);
  EXPECT_EQ(player.DayVipExps()[0].TodayExpireVipExp, 0);
  EXPECT_EQ(player.DayVipExps()[1].Exp, 7);
  EXPECT_EQ(player.Vip(), 3);
  EXPECT_EQ(player.VipPoint(), 5);
}

TEST_F(ProtocolManagerSideDataTest, ModesAndShopsOpen) {
  Take("CscOpen: true ApOpen: 4 R4Data {} R2Data {} Story { StoryGroup { key: 7 value { Unlock: true } } }");
  EXPECT_TRUE(info.GetExpedition().IsOpen() && session.NeedGetCsc);
  EXPECT_EQ(session.NeedGetApInfo, 4);
  EXPECT_EQ(info.getActivityPlay().ActivityData()->GetModeType(), Entity::ActivityPlayModeType::ActivityPlayMode4);
  EXPECT_TRUE(info.getStory().GetStoryGroupById(7));

  Take("ShopEvent { Name: 'x' Value: [3, 4] } ShopEvent { Value: 5 }");
  EXPECT_EQ(session.NeedGetShopSetIds, (std::vector<int64_t>{3, 4, 5}));
  session.NeedGetShopSet = false;
  Take("ShopEvent {}");
  EXPECT_TRUE(session.NeedGetShopSet && session.NeedGetShopSetIds.empty());
}

TEST_F(ProtocolManagerSideDataTest, ScriptsHandInRewards) {
  lootmod::LootResult reply;
  ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString("lootObjects { Type: 13 Value: 50 }", &reply));
  info.GetPlayer().SetGold(7);
  EXPECT_TRUE(ProtocolManager::ProcessDataForLua(reply.SerializeAsString()));
  EXPECT_EQ(info.GetPlayer().Gold(), 57);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
