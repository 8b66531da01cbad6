#include <gtest/gtest.h>

#include <map>

#include "core/GUtilTime.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "net/NetMsgBase.h"
#include "net/ProtocolManager.h"
#include "support/Player.h"

namespace Tolvane {
namespace {

constexpr int kHour = 3600;

TEST(LongStayTest, AfterAnHourAndAChangeOfDayTheLobbyStillAnswers) {
  Player player;
  player.EnterLobby();
  GUtilTime::SetServerTime(GUtilTime::serverTime() + 11.5 * kHour);  // half an hour before midnight
  const double start = GUtilTime::serverTime();
  const int64_t day = CurrentPlayer().Time0();
  std::map<int64_t, std::string> sent;
  constexpr double kStep = 0.5;  // short enough for a reply in the same second
  for (double passed = 0; passed < kHour; passed += kStep) {
    player.world.Step(kStep);
    for (const auto& [id, request] : Mirel::Data::NetIO::ProtocolManager::GetInstance().MsgPool)
      sent[id] = request->TypeName();
  }
  EXPECT_NEAR(GUtilTime::serverTime() - start, kHour, 10) << "the clock runs";
  EXPECT_GT(CurrentPlayer().Time0(), day);
  std::map<std::string, int> counts;
  for (const auto& [id, name] : sent) ++counts[name];
  constexpr int kPoints = 16;  // of both kinds of stamina, in an hour
  for (const auto& [name, count] : counts) EXPECT_LE(count, kPoints + 2) << name;

  const int stamina = CurrentPlayer().Stamina();
  player.Tap("Stamina/plus");
  player.Tap("gems/buy");
  EXPECT_TRUE(player.WaitFor("You have more stamina now."));
  EXPECT_EQ(CurrentPlayer().Stamina(), stamina + 60);
}

}  // namespace
}  // namespace Tolvane
