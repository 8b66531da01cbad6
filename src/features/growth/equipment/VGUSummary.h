// The growth screen's part "Summary": the equipment that the servant's rank asks for, and the way to the next rank.
// Incomplete: has no template and draws nothing.
#pragma once

#include <vector>

#include "engine/core/Services.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class VGUSummary : public UIPanelSingle {
 public:
  static inline Ref<VGUSummary> current;

  void OpenEquipDetailPanel(int64_t equipId, std::optional<int> serviceDuct = {}) {}  // for a slot from 1 to 6
  void RefreshEquipOnAllButton() {}
  void UseEquipFinish() {}     // the shown servant has put on one piece
  void UseAllEquipFinish() {}  // or all that the bag held

  int selcetIndex = 0;  // the selected slot, from 1; 0 until the first redraw
};

// One label of the effect that names what new equipment brings.
class VGUS_UseEquipEffectItem : public UIPanelSingle {
 public:
  // The equipment, which is set before it is put on.
  static std::vector<int64_t>& cacheEquip() { return engine::Services::Get<Cache>().equip; }

 private:
  struct Cache {
    std::vector<int64_t> equip;
  };
};

}  // namespace Tolvane::Mirel::View::Panel
