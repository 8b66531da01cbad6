// The shop's argument record.
// Incomplete: only what the screen manager reads.
#pragma once

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::Panel {

struct ShopData : UIDataBase {
  explicit ShopData(bool needRecord) : needRecord(needRecord) {}

  bool needRecord;  // the screen that opens the shop stays on the back stack
};

}  // namespace Tolvane::Mirel::View::Panel
