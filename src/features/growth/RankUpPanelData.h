// What the rank-up panel shows of a servant's promotion.
// Incomplete: has no fields.
#pragma once

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::Panel {

struct RankUpPanelData : UIDataBase {};

}  // namespace Tolvane::Mirel::View::Panel
