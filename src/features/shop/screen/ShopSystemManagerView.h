// Shows on the shop screen what has become of a purchase or a refresh.
// Incomplete: only takes the screen's commands.
#pragma once

#include "features/shop/ShopSystemManager.h"

namespace Tolvane {

class ShopSystemManagerView : public ShopSystemManagerViewBase {};

}  // namespace Tolvane
