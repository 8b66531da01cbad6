// A guild and its expedition without a server: the shipped replies and tables fit each other.
#include <gtest/gtest.h>

#include "battle/requests/CombatRequests.h"
#include "battle/requests/ExpeditionRequests.h"
#include "config/ManagerCsv.h"
#include "features/guild/GuildInfoHelper.h"
#include "model/GameDataHelper.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/RankData.h"
#include "net/requests/MercenaryRequests.h"
#include "support/SampleSession.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

struct SampleGuildTest : testing::Test, SampleSession {};

TEST_F(SampleGuildTest, ItHasALogAndBuffsAndServantsForHire) {
  Fetch({std::make_shared<GetUserGuildInfo>(), std::make_shared<GetAllMercenariesList>("lanterns")});
  const auto& rules = Entity::GuildInfoHelper::GetInstance();
  EXPECT_EQ(rules.CheckGuildOperation(Entity::GuildOperateEnum::Approve, "7000004"), "0");
  EXPECT_EQ(rules.CheckGuildOperation(Entity::GuildOperateEnum::DonateGold, ""), "0");
  EXPECT_EQ(rules.CheckGuildOperation(Entity::GuildOperateEnum::OpenBuff, "2"), "CE41521");
  EXPECT_EQ(rules.GetGuildLogContentList().at(2).GuidLogContent, "Jonas has sent Rook away.");
  EXPECT_EQ(rules.GetGuildBuffs().size(), 6u);
  for (const auto& buff : rules.GetGuildBuffs()) EXPECT_FALSE(buff.buff_name.empty() || buff.buff_desc.empty());
  Entity::ObservablePlayerGuild& own = Entity::UserInfo::GetInstance().GetGuild();
  EXPECT_EQ(own.OwnGuildMercenaryList().size(), 1u);
  EXPECT_EQ(own.GuildMercenaryList().size(), 3u);
}

TEST_F(SampleGuildTest, TheExpeditionGoesOn) {
  Entity::Expedition& expedition = Entity::UserInfo::GetInstance().GetExpedition();
  Fetch({std::make_shared<GetCSCInfo>(false), std::make_shared<GetCSCRank>()});
  ASSERT_EQ(std::ssize(expedition.ExpeditionInfo()),
            Entity::GameDataHelper::GetInstance().GetCoreInstanceAndChestTotal());
  int point = 0;
  for (const Entity::ExpeditionNode& node : expedition.ExpeditionInfo()) {
    const bool isChest = ++point % Entity::ExpeditionInfoHelper::chestPerCoreLevelNum == 0;
    EXPECT_EQ(ManagerCsv::GetInstance().GetInstance(static_cast<int64_t>(node.InstanceID)) == nullptr, isChest);
  }
  EXPECT_EQ(expedition.GetRankDataByType(1)->Top[1].Name, "Mira");
}

TEST_F(SampleGuildTest, TheExpeditionIsWalkedToItsEnd) {
  constexpr int kPoints = 16, kChest = 0, kOver = 3;
  constexpr std::array<int64_t, 1> kServant = {1001};
  constexpr std::array<float, 1> kEnergy = {65};
  const Entity::Expedition& walk = Entity::UserInfo::GetInstance().GetExpedition();
  Fetch({std::make_shared<ResetCSC>()});
  for (int point = 1; point <= kPoints; ++point) {
    SCOPED_TRACE(point);
    ASSERT_EQ(walk.Index(), point);
    if (Entity::ExpeditionInfoHelper::AlowFight() == kChest) {
      Fetch({std::make_shared<CscBonusCommit>()});
      continue;
    }
    const std::string level = walk.GetCurrentLevelID();
    Fetch({std::make_shared<StartBattleLogic>(level, ""), std::make_shared<ReBattleLogic>(level),
           std::make_shared<CSCNormalCommit>(level, 0.f, "", 0, kServant, kEnergy)});
    EXPECT_EQ(walk.Index(), point) << "a lost battle leads nowhere";
    EXPECT_EQ(walk.Hp(), 0);
    Fetch({std::make_shared<CSCNormalCommit>(level, 720.f, "", 1, kServant, kEnergy)});
    EXPECT_GT(walk.Hp(), 0);
  }
  EXPECT_EQ(Entity::ExpeditionInfoHelper::AlowFight(), kOver);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
