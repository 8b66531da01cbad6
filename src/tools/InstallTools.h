// The developers' tools. The game runs without them: they stand beside it and fill the hooks that it calls.
#pragma once

namespace Tolvane {

void InstallTools();  // only for developers, before the first scene

}  // namespace Tolvane
