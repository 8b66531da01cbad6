#include "features/growth/equipment/EquipDetailPanel.h"

#include "engine/core/Services.h"
#include "features/growth/equipment/VGUSummary.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

struct LastOpening {
  std::optional<int> serviceDuct;
  int64_t rootEquipId = 0;
};
LastOpening& Last() { return engine::Services::Get<LastOpening>(); }

}  // namespace

std::optional<int>& EquipDetailPanel::serviceDuct() { return Last().serviceDuct; }
int64_t& EquipDetailPanel::rootEquipId() { return Last().rootEquipId; }

EquipDetailPanelCacheData::EquipDetailPanelCacheData(ForgeInfoPtr rootForgeInfo, std::optional<int> serviceDuct,
                                                     ForgeInfoPtr currentForgeInfo, Vec3 pos)
    : rootForgeInfo(std::move(rootForgeInfo)),
      serviceDuct(serviceDuct),
      currentForgeInfo(std::move(currentForgeInfo)),
      pos(pos),
      summarySelectIndex(VGUSummary::current ? VGUSummary::current->selcetIndex : 0),
      rootEquipId(EquipDetailPanel::rootEquipId()) {}

}  // namespace Tolvane::Mirel::View::Panel
