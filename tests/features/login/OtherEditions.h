// The ways from the start into the lobby in the editions for Japan (channel 70) and Korea (channel 80).
#pragma once

#include "core/GlobalConstant.h"
#include "support/Player.h"
#include "support/TestNative.h"

namespace Tolvane::OtherEditions {

inline void Enter(Player& player) {
  player.WaitFor("role/enter");
  player.Tap("role/enter");
  player.ArriveInLobby();
}

// The player has given his consent already.
inline void EnterLobbyInJapan(Player& player) {
  player.WaitFor("platforms");
  player.Tap("platforms/guest");
  player.Tap("gameNotice/popup/done");
  Enter(player);
}

inline void EnterLobbyInKorea(Player& player) {
  TestNative::SetClientVersion(Mirel::GlobalConstant::CLIENT_VERSION_ORVIK);
  player.WaitFor("opening");
  player.Tap("cover/opening");
  Enter(player);
}

}  // namespace Tolvane::OtherEditions
