#include "tools/InstallTools.h"

namespace Tolvane {

#define TOOL(name) void Install##name();
#include "tools/Tools.inc"
#undef TOOL

void InstallTools() {
#define TOOL(name) Install##name();
#include "tools/Tools.inc"
#undef TOOL
}

}  // namespace Tolvane
