#include "platforms/retired/TalkingData.h"

#include <gmock/gmock.h>

#include "core/GlobalConstant.h"
#include "engine/app/World.h"
#include "engine/native/Native.h"

namespace Tolvane {
namespace {

TEST(TalkingDataTest, SendsPairsAsTheyAre) {
  engine::World world;
  std::vector<std::string> events;
  engine::Native::Handle(std::string(Mirel::GlobalConstant::ANDROID_DIRECT_CALL) + ".TDGA_Event",
                         [&](const std::vector<engine::Value>& args) {
                           events.push_back(args.at(0).Text() + " " + args.at(1).Text());
                           return engine::Value();
                         });
  TalkingData::SendLevelUp(12);
  TalkingData::SendLoginEvent("A", "B;=", "C");
  TalkingData::SendChargeSuccess("7");
  EXPECT_THAT(events, testing::ElementsAre("3 level=12;", "0 userId=A;username=B;=;gameserver=C", "5 orderId=7;"));
}

}  // namespace
}  // namespace Tolvane
