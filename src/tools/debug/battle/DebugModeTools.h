// What the developers' play modes share.
#pragma once

#include "core/Function.h"
#include "model/progress/IPlayMode.h"

namespace Tolvane {
struct TypeCsvInstance;
}
namespace Tolvane::LevelDesign {
struct AccountDataRow;
}

namespace Tolvane::Mirel::Playmode::DebugModeTools {

// Reads the shipped addresses and makes the router, unless the game has been here before.
void ConnectToServers();

using Steps = std::vector<IPlayMode::Request>;

// Sends them one after the other. When the last one has succeeded, `onFinish` is called.
void Send(const Steps& steps, Function onFinish);

// Signs the account in, and its role with the requests that `roleSteps` then makes. Another login that still waits is
// stopped, so that its late replies cannot change the session.
void Login(const LevelDesign::AccountDataRow& account, Delegate<Steps()> roleSteps, Function onFinish);

// The level's local file while those are to be used, or else the server's text.
std::string LevelText(const TypeCsvInstance* level, const std::string& fromServer);

}  // namespace Tolvane::Mirel::Playmode::DebugModeTools
