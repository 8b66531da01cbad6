// The ways from the start into the lobby in the editions for Japan (channel 70) and Korea (channel 80).
#pragma once

#include "assets/_DocumentFlow.h"
#include "core/GlobalConstant.h"
#include "engine/files/Settings.h"
#include "support/Player.h"
#include "support/TestNative.h"

namespace Tolvane::OtherEditions {

inline void Enter(Player& player) {
  player.WaitFor("role/enter");
  player.Tap("role/enter");
  player.ArriveInLobby();
}

inline void EnterLobbyInJapan(Player& player) {
  engine::Settings::SetInt(_DocumentFlow::OPEN_ONCE_KEY, 1);  // the player has given his consent already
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
