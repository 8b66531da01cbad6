// The former name of the toolbox. New code uses it directly.
#pragma once

#include "ui/framework/ScreenTools.h"

namespace Tolvane {
namespace CellParts = ScreenTools;
}
