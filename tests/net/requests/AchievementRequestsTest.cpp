#include "net/requests/AchievementRequests.h"

#include "model/UserInfo.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "net/ProtocolManager.h"
#include "proto/achievemod.pb.h"
#include "proto/common_info.pb.h"
#include "proto/loot_info.pb.h"
#include "support/RequestTable.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Achievement) {
  UseTables({{"Achievement", "ID,quest_type\n11,1\n12,1\n21,2"}});
  const Entity::Achievement& achievement = Entity::UserInfo::GetInstance().GetAchievement();
  const Entity::Quest& quest = Entity::UserInfo::GetInstance().GetQuest();
  const auto all = Reply<achievemod::Result>("Jobs { ID: 11 } Jobs { ID: 21 } Metas { JobID: 12 TypeID: '5' }");
  const auto reward = Reply<lootmod::LootResult>("lootObjects { Type: 13 } extraInfo { ApOpen: 1 }");
  const auto claimed = "result 0 [1], side data, success";
  Check({
      {Make<GetAllAchieve>(), "roleid=7", all, "success",
       [&] {
         EXPECT_TRUE(achievement.IsAchievementFinished(11));
         EXPECT_FALSE(achievement.GetAchieveJobByID(21));
         EXPECT_TRUE(achievement.GetProgressingAchieveByID(12));
       }},
      {Make<GetAllAchieve>(), "roleid=7", Reply<achievemod::Result>("Jobs { ID: 21 }"), "success",
       [&] { EXPECT_EQ(achievement.GetAchieveJobLength() + achievement.GetProgressingAchieveLength(), 0); }},
      {Make<GetAllQuest>(), "roleid=7", all, "success",
       [&] {
         EXPECT_TRUE(quest.GetJobByID(21));
         EXPECT_FALSE(quest.GetJobByID(11));
       }},
      {Make<AchieveUpdate>("11", "5"), "roleid=7&jobid=11&typeid=5", reward, claimed},
      {Make<UpdateQuest>("21", "5"), "roleid=7&jobid=21&typeid=5", reward, claimed},
      {Make<UpdateQuest>("21", "5"), "roleid=7&jobid=21&typeid=5", "", "result 0 [0], success"},
      {Make<BatchUpdateQuest>("21|22", "5|6"), "roleid=7&jobids=21|22&typeids=5|6", reward, claimed},
      {Make<OpenGuild>("21"), "roleid=7&jobid=21", reward, claimed},
      {Make<EnterUI>("5"), "roleid=7&typeid=5", Reply<actionmod::CommonInfo>("extraInfo { ApOpen: 1 }"),
       "side data, success"},
  });
}

// The screens note a taken reward at once, and fetch everything after the claim.
TEST_F(RequestTable, AClaimEndsWithTheServersState) {
  UseTables({{"Achievement", "ID,quest_type\n11,1\n12,1"}});
  Entity::Achievement& achievement = Entity::UserInfo::GetInstance().GetAchievement();
  achievement.UpdateAchievements({{11, 0}, {12, 0}}, {});
  session.server.Answer(
      "/AchieveUpdate",
      {.body = Reply<lootmod::LootResult>("extraInfo { AchieveResult { Jobs { ID: 11 Status: 1 } } }")});
  session.server.Answer("/GetAllAchieve", {.body = Reply<achievemod::Result>("Jobs { ID: 12 } Jobs { ID: 11 }")});

  bool finished = false;
  achievement.FinishAchievement("11");
  ProtocolManager::GetInstance().SendNormalMessageSeq(
      {std::make_shared<AchieveUpdate>("11", "5"), std::make_shared<GetAllAchieve>()}, [&] {
        EXPECT_TRUE(achievement.IsAchievementFinished(11)) << "the server has not given it";
        EXPECT_EQ(achievement.GetAchieveJobByIndex(0)->ID, 12);
        finished = true;
      });
  for (int i = 0; i < 2; ++i) session.Arrive();
  EXPECT_TRUE(finished);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
