// The game without a server: the replies and tables that are shipped fit each other.
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "model/ObservablePlayer.h"
#include "model/ObservableSingleChapter.h"
#include "model/ObservableSingleServant.h"
#include "model/Progress.h"
#include "model/ServantCore.h"
#include "model/UserInfo.h"
#include "net/NetMsgRouter.h"
#include "net/NetMsgSeq.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/ServantRequests.h"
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
    EXPECT_EQ(servant->IsExist(), servant->ServantCardID() != 1003);
    EXPECT_TRUE(servant->GetSvCTD() && servant->GetStarTD() && servant->GetEquipCTD(1));
    EXPECT_EQ(servant->ServantWeapons().Count(), 2);
    EXPECT_TRUE(servant->ChechServantImage(servant->CurrentImage()));
    EXPECT_GT(ServantPropertyInfo(servant->ServantCardID(), 0, false, false).SVCS, 0);
  }

  Entity::Progress& progress = Entity::UserInfo::GetInstance().GetProgress();
  EXPECT_EQ(progress.GetProgressByChapterID(501)->Count(), 4);
  EXPECT_EQ(progress.ObservableNewUnlockMainLevel(), 50202);
  EXPECT_EQ(Entity::UserInfoHelper::CanLevelBattle(50202), "0");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
