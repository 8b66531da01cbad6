// The game without a server: the replies and tables that are shipped fit each other.
#include <gtest/gtest.h>

#include "assets/servers/NetMsgRouter.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetMsgSeq.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/ServantRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/StoryRequests.h"
#include "net/requests/TimeRequests.h"
#include "rules/ServantPropertyInfo.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST(SampleRepliesTest, ARoleLogsIn) {
  engine::World world;
  engine::Options::Set("offline.mode", "read");
  NetMsgRouter::Create(std::make_shared<Domain>());
  auto login = std::make_shared<NetMsgSeq>(true);
  login->AddOneStep(std::make_shared<RoleLoginLogic>());
  login->AddOneStep(std::make_shared<RoleGetRoleInfoLogic>());
  login->AddOneStep({std::make_shared<GetTimeDatas>(), std::make_shared<GetServerTime>(),
                     std::make_shared<TimerSync>("0"), std::make_shared<BuyGold>(),
                     std::make_shared<GetServantListLogic>(), std::make_shared<UserAllProgressLogic>()});
  login->StartSendMsg();
  world.Steps(20);
  EXPECT_TRUE(login->IsComplete());

  Entity::ObservablePlayer& player = Entity::UserInfo::GetInstance().GetPlayer();
  EXPECT_EQ(player.Rolename(), "Mira");
  EXPECT_TRUE(player.GetHeadStateById(player.CurHead()));
  EXPECT_TRUE(player.GetHeadBoxStateById(player.CurHeadBox()));
  EXPECT_TRUE(player.GetTitleById(player.CurTitle())->Unlock);
  EXPECT_TRUE(player.GetBordActionById(player.CurBoard())->Unlock);
  EXPECT_NE(player.GetActionById(1)->Description, "");

  for (const auto& servant : Entity::UserInfo::GetInstance().GetServantInfo().ObservableServants()) {
    EXPECT_EQ(servant->IsExist(), servant->ServantCardID() <= 1002);
    EXPECT_TRUE(servant->GetSvCTD() && servant->GetStarTD() && servant->GetEquipCTD(1));
    EXPECT_EQ(servant->ServantWeapons().Count(), 2);
    EXPECT_TRUE(servant->ChechServantImage(servant->CurrentImage()));
    EXPECT_GT(ServantPropertyInfo(servant->ServantCardID(), 0, false, false).SVCS, 0);
  }

  Entity::Progress& progress = Entity::UserInfo::GetInstance().GetProgress();
  EXPECT_EQ(progress.GetProgressByChapterID(3010002)->Count(), 0);
  EXPECT_EQ(progress.ObservableNewUnlockMainLevel(), 3110002002);
  EXPECT_EQ(Entity::UserInfoHelper::CanLevelBattle(3110002002), "0");
}

// Every record that a screen may watch.
std::vector<const void*> Records() {
  const Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  std::vector<const void*> records = {&info.GetPlayer(), &info.getStory()};
  const auto add = [&](const auto& list) {
    for (const auto& record : list) records.push_back(record.get());
  };
  add(info.GetServantInfo().ObservableServants());
  for (const auto& servant : info.GetServantInfo().ObservableServants()) add(servant->ServantWeapons());
  add(info.GetPackage().ObservableItems());
  const Entity::Progress& progress = info.GetProgress();
  for (const auto* chapters : {&progress.GetObservableMainChapters(), &progress.GetObservableDailyChapters()}) {
    add(*chapters);
    for (const auto& chapter : *chapters) add(chapter->Levels());
  }
  add(info.GetShopAllSets().AllShopSetInfos());
  add(info.GetQuest().QuestJob);
  return records;
}

std::string Stories() {
  std::string told;
  for (const auto& [id, group] : Entity::UserInfo::GetInstance().getStory().StoryGroups) {
    told += fmt::format("{}:", id);
    for (const auto& story : group.SequenceStory) told += story.Unlock ? " open" : story.CanUnLock ? " for sale" : " -";
    for (const auto& [key, story] : group.SeparatedStory) told += story.Unlock ? " open" : " for sale";
    told += "\n";
  }
  return told;
}

TEST(SampleRepliesTest, TheSameRepliesAgainReplaceNothing) {
  engine::World world;
  engine::Options::Set("offline.mode", "read");
  NetMsgRouter::Create(std::make_shared<Domain>());
  std::vector<const void*> before;
  for (int i = 0; i < 2; ++i) {
    auto fetches = std::make_shared<NetMsgSeq>(true);
    fetches->AddOneStep(std::make_shared<RoleGetRoleInfoLogic>());
    fetches->AddOneStep({std::make_shared<GetServantListLogic>(), std::make_shared<BackpackGetAllItemsLogic>(),
                         std::make_shared<UserAllProgressLogic>(), std::make_shared<AllShopSet>(),
                         std::make_shared<GetAllQuest>(), std::make_shared<GetStoryInfo>()});
    fetches->StartSendMsg();
    world.Steps(20);
    EXPECT_TRUE(fetches->IsComplete());
    EXPECT_EQ(Stories(),
              "6020001: for sale open\n6010001: open for sale -\n6030001: for sale\n6010004: for sale - -\n6010005: -\n"
              "6030002: for sale -\n");
    EXPECT_EQ(Entity::UserInfo::GetInstance().GetProgress().GetProgressByChapterID(3010002)->Count(), 0);
    if (i == 0) before = Records();
  }
  EXPECT_GT(before.size(), 30);
  EXPECT_EQ(Records(), before);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
