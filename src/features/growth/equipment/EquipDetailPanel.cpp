#include "features/growth/equipment/EquipDetailPanel.h"

#include "engine/core/Services.h"
#include "features/chapters/AcquiringWay.h"
#include "features/growth/equipment/EquipInfo.h"
#include "features/growth/equipment/ForgeStep.h"
#include "features/growth/equipment/RankUpEquip.h"
#include "features/growth/equipment/VGUSummary.h"
#include "features/growth/servant/SingleServantViews.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;

struct LastOpening {
  std::optional<int> serviceDuct;
  int64_t rootEquipId = 0;
};
LastOpening& Last() { return engine::Services::Get<LastOpening>(); }

// Below the equipment of all ranks it rests, and would show its own piece there.
void RefreshSummary() {
  const Ref<VGUSummary>& summary = VGUSummary::current;
  if (summary && summary->Owner()->ActiveInHierarchy()) summary->UpdatePanel();
}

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
      rootEquipId(EquipDetailPanel::rootEquipId()),
      rankUpEquipSelectIndex(RankUpEquip::SelectedIndex()) {}

// Opening and closing

Ref<EquipDetailPanel> EquipDetailPanel::GetInstance() { return SharedPopup(current, PREFAB_PATH); }

void EquipDetailPanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  singleServantEquipComposeView = Owner()->Get<SingleServantEquipComposeView>();
  Hide(forgeStepPanel);
}

void EquipDetailPanel::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(data);
  const auto kept = std::dynamic_pointer_cast<EquipDetailPanelCacheData>(data);
  if (!kept) return;
  OpenPanel(kept->rootForgeInfo ? kept->rootForgeInfo->id : kept->rootEquipId, kept->serviceDuct, kept->pos);
  if (!kept->rootForgeInfo) return;
  equipInfoPanel->OpenForgeStepPanel();
  if (kept->currentForgeInfo) forgeStepPanel->ForgeTarget(kept->currentForgeInfo);
}

// An open panel changes its content only, so that it does not appear anew with each choice.
void EquipDetailPanel::OpenPanel(int64_t equipId, std::optional<int> serviceDuct, std::optional<Vec3> trsPos) {
  if (!isOpen) UIPanelSingle::OpenPanel(UIDataPtr());
  Last() = {serviceDuct, equipId};
  equipInfoPanel->OpenPanel(equipId, serviceDuct);
  if (trsPos) PlaceAt(*trsPos);
}

// The forge lies beside the piece, on the side where there is room.
void EquipDetailPanel::PlaceAt(Vec3 position) {
  constexpr float kToForge = 324, kForgeAside = -344;
  const Ref<SceneObject> place = equipInfoPanel->Owner()->Parent();
  place->SetPosition(position);
  const bool isInMiddle = PositionOf(place).x < kToForge;
  Place(forgeStepPanel, PositionOf(place) + Vec2(isInMiddle ? kToForge : kForgeAside, 0));
  forgeStepPanel->acquiringWay->PlaceOver(PositionOf(place).x, PositionOf(forgeStepPanel).x);
}

void EquipDetailPanel::ClosePanel(Function action) {
  UIPanelSingle::ClosePanel(std::move(action));
  forgeStepPanel->ClosePanel({});
}

// What the commands have done

void EquipDetailPanel::ComposeSucc() {
  equipInfoPanel->RefreshPanel();
  forgeStepPanel->ComposeSucc();
  RefreshSummary();
}

void EquipDetailPanel::UseEuipSucc() {
  equipInfoPanel->RefreshPanel();
  forgeStepPanel->UseEuipSucc();
  RefreshSummary();
}

void EquipDetailPanel::Describe(engine::TypeInfo<EquipDetailPanel>& type) { FIELDS(equipInfoPanel, forgeStepPanel); }

}  // namespace Tolvane::Mirel::View::Panel
