#include "battle/levels/PlayerSimple.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/BattleResult.h"
#include "support/TestBattle.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

TEST(PlayerSimpleTest, LevelsRiseAsFarAsTheyCan) {
  engine::World world;
  UseTables({{"Constant", "ID,channel_group,value3\nCHARACTER_MAX_LEVEL,0,4"},
             {"CharacterLevelInfo", "ID,levelup_exp\n1,10\n2,20\n3,30\n4,40"},
             {"Vip", "ID,exp\n0,5\n1,10\n2,0"},
             {"Instance", "ID,instance_stamina_victory\n501,35"}});
  ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>(501);
  struct Case {
    int level;
    int64_t exp;
    int vip, vipExp;
    bool won;
    int levelAfter;
    int64_t expAfter;
    int vipAfter, vipExpAfter;
  } cases[] = {
      {1, 0, 0, 0, true, 3, 5, 1, 2},      // two levels
      {3, 0, 0, 8, true, 4, 5, 2, 0},      // the last ones
      {4, 10, 2, 90, true, 4, 40, 2, 97},  // experience for VIP has no end
      {4, 10, 1, 2, false, 4, 10, 1, 9},   // what was lost brings loot alone
      {2, 20, 0, 0, false, 3, 0, 1, 2},    // it was due before
  };
  for (const Case& each : cases) {
    player.SetLevel(each.level), player.SetExp(each.exp), player.SetVip(each.vip), player.SetVipExp(each.vipExp);
    BattleResult result;
    result.Pass = each.won;
    result.lootList.VipExp = 7;
    PlayerSimple snapshot;
    snapshot.Update(result);
    EXPECT_EQ(snapshot.PlayerLevelCurrent, each.levelAfter) << each.level;
    EXPECT_EQ(snapshot.PlayerExpCurrent, each.expAfter) << each.level;
    EXPECT_EQ(snapshot.VipLevelCurrent, each.vipAfter) << each.vip;
    EXPECT_EQ(snapshot.VipExpCurrent, each.vipExpAfter) << each.vip;
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
