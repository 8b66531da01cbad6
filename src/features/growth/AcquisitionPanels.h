// The presentations of a newly acquired weapon with its servant, and of a servant's new picture.
// Incomplete: they have no window; they log and go on at once.
#pragma once

#include "core/Function.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "model/bag/LotteryLootData.h"

namespace Tolvane::Mirel::View::Panel {

class GetWeaponAndSvPanel {
 public:
  static GetWeaponAndSvPanel& GetInstance() { return engine::Services::Get<GetWeaponAndSvPanel>(); }

  void OpenPanel(const LotteryLootData& loot, Function onClose) {
    UtilLog::Log("acquired the weapon {}", loot.rawID);
    onClose();
  }
};

class GetServantImagePanel {
 public:
  static GetServantImagePanel& GetInstance() { return engine::Services::Get<GetServantImagePanel>(); }

  void OpenPanel(const LotteryLootData& loot, Function onClose) {
    UtilLog::Log("acquired a picture of the servant {}", loot.rawID);
    onClose();
  }
};

}  // namespace Tolvane::Mirel::View::Panel
