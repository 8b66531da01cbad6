// The presentation of a newly acquired cosmetic.
// Incomplete: has no window; it logs and goes on at once.
#pragma once

#include "core/Function.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "model/bag/LotteryLootData.h"

namespace Tolvane::Mirel::View::Panel {

class GetSoleItemPanel {
 public:
  static GetSoleItemPanel& GetInstance() { return engine::Services::Get<GetSoleItemPanel>(); }

  void OpenPanel(const LotteryLootData& loot, Function onClose) {
    UtilLog::Log("acquired the cosmetic {}", loot.rawID);
    onClose();
  }
};

}  // namespace Tolvane::Mirel::View::Panel
