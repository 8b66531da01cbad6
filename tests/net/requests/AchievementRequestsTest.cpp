#include "net/requests/AchievementRequests.h"

#include "model/Achievement.h"
#include "model/Quest.h"
#include "model/UserInfo.h"
#include "proto/achievemod.pb.h"
#include "support/RequestTable.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Achievement) {
  UseTables({{"Achievement", "ID,channel_group,quest_type\n1,0,1\n2,0,2"}});
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  info.SetAchievement({{.ID = 5}}, {{.HeadID = 5}});
  const auto all = Reply<achievemod::Result>("Jobs { ID: 1 } Jobs { ID: 2 }");
  Check({
      {Make<GetAllAchieve>(), "roleid=7", all, "success",
       [&] {
         ASSERT_EQ(info.GetAchievement().AchieveJob().size(), 1u);
         EXPECT_EQ(info.GetAchievement().AchieveJob()[0].ID, 1);
         EXPECT_EQ(info.GetQuest().QuestJob.Count(), 0);
       }},
      {Make<GetAllQuest>(), "roleid=7", all, "success", [&] { EXPECT_EQ(info.GetQuest().QuestJob.Count(), 1); }},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
