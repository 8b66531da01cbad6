// What the tests of the single play modes share.
#pragma once

#include <gmock/gmock.h>

#include "battle/levels/PlayModeMngr.h"
#include "battle/units/hero/HeroEntity.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "support/SampleBattle.h"

namespace Tolvane::Mirel::Playmode {

class ModeTest : public testing::Test, public SampleBattle {
 public:
  // A request by its code, with some of its arguments.
  struct Call {
    int code;
    Arguments arguments;
  };

  static PlayModeMngr& Modes() { return PlayModeMngr::GetInstance(); }

  void Lose() {
    HeroEntity::instance->ExecKillMe();
    ASSERT_TRUE(StepUntil(State::PostCombatLose, 1));
  }

  // Waits until the result has been applied, and then goes back to the lobby.
  void Settle() {
    ASSERT_TRUE(StepUntil([&] { return mode().GetBattleResult().isDirty; }, 10));
    Steps(10);
    mode().OnLoadOutBegin();
    ASSERT_TRUE(ReachLobby());
  }

  void ExpectSent(const Call& call, size_t times = 1) const {
    const std::vector<Arguments> sent = Sent(call.code);
    ASSERT_EQ(sent.size(), times) << "request " << call.code;
    for (const Arguments& each : sent) EXPECT_THAT(each, testing::IsSupersetOf(call.arguments)) << call.code;
  }
};

}  // namespace Tolvane::Mirel::Playmode
