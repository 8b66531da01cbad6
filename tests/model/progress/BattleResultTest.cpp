#include "model/progress/BattleResult.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"
#include "support/TestMessage.h"

namespace Tolvane {
namespace {

TEST(BattleResultTest, AnUnreadableEntryCostsOnlyItself) {
  const engine::World world;
  const auto reply = MessageOf<levelmod::BattleResult>(
      "LootResult { Type: 13 Value: 300 } LootResult { Type: 3 id: 3001 Num: 99999999999 } "
      "LootResult { Type: 11 Value: 120 }");
  lootmod::LootResult loot;
  *loot.mutable_lootobjects() = reply.lootresult();

  BattleResult story, expedition;
  story.Parse(&reply);
  expedition.ParseForExpeditionAndAP(&loot);
  for (const BattleResult* result : {&story, &expedition}) {
    EXPECT_TRUE(result->isAssignedValue);
    EXPECT_EQ(result->lootList.GoldInc, 300);
    EXPECT_EQ(result->lootList.ServantExpInc, 120);
  }
}

}  // namespace
}  // namespace Tolvane
