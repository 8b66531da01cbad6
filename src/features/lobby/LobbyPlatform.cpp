// What the lobby does with the publishers' platforms.
// Incomplete: the bridges have none of the calls yet.
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"

namespace Tolvane {

void MainUIRoot::SetListeningToPlatform(bool) {}
void MainUIRoot::CheckUploadDeviceInfo() {}
void Mirel::View::Panel::MainScenePanel::QueryPlatformMessages() {}
void Mirel::View::Panel::MainScenePanel::ForgetPlatformMessages() {}

}  // namespace Tolvane
