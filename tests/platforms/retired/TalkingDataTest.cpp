#include "platforms/retired/TalkingData.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "support/TestNative.h"

namespace Tolvane {
namespace {

TEST(TalkingDataTest, SendsPairsAsTheyAre) {
  engine::World world;
  const auto events = TestNative::ListenToGame("TDGA_Event");
  TalkingData::SendLevelUp(12);
  TalkingData::SendLoginEvent("A", "B;=", "C");
  TalkingData::SendChargeSuccess("7");
  EXPECT_THAT(*events, testing::ElementsAre("3 level=12;", "0 userId=A;username=B;=;gameserver=C", "5 orderId=7;"));
}

}  // namespace
}  // namespace Tolvane
