#include "features/growth/equipment/VGUSummary.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantRankInfo.h"
#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "features/growth/development/VGUMain.h"
#include "features/growth/equipment/EquipDetailPanel.h"
#include "features/growth/equipment/EquipInfo.h"
#include "features/growth/equipment/EquipSlots.h"
#include "features/growth/equipment/ForgeStep.h"
#include "features/growth/equipment/RankTips.h"
#include "features/growth/equipment/RankUpEquip.h"
#include "features/growth/equipment/RankUpPanelData.h"
#include "features/growth/equipment/UseEquipEffect.h"
#include "features/growth/servant/SingleServantViews.h"
#include "features/lobby/MngrAntMethodData.h"
#include "model/GameState.h"
#include "rules/ServantInfoHelper.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ServantInfoHelper;

namespace {

constexpr float kRankUpSeconds = 1;

const TypeCsvServantRankInfo* RankRow(int64_t servantID, int rank) {
  const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, servantID);
  return servant ? NeededRow(&ManagerCsv::GetServantRankInfo, GMath::IdOfLevel(servant->rank_info, rank, 100))
                 : nullptr;
}

void Enable(const Ref<ButtonEx>& button, bool isEnabled) {
  button->SetState(isEnabled ? ButtonEx::Normal : ButtonEx::Disabled, true);
}

void Restart(Ref<SceneObject> effect) {
  Hide(effect);
  Show(effect);
}

}  // namespace

// Opening and closing

void VGUSummary::Awake() {
  current = this;
  singleServantEquipView = Owner()->Get<SingleServantEquipView>();
  HubPanel::Awake();
  for (const Ref<ButtonEx>& button : {rankUpButton, equipOnAllButton, showButton})
    OnClick(button, {this, [this, button] { OnButtonClick(button->Owner()); }});
}

void VGUSummary::OnDisable() {
  HubPanel::OnDisable();
  CloseDetail();
}

void VGUSummary::OpenPanel(UIDataPtr) {
  HubPanel::OpenPanel(nullptr);
  Hide(rakUpEquipEff);
  Hide(rankUpBtnEff);
  SetRankUpEquip(false);
  Hide(useEquipEffect);
}

void VGUSummary::ClosePanel(Function callback) {
  HubPanel::ClosePanel(std::move(callback));
  CloseDetail();
}

// The equipment of all ranks, which opens first, shows its piece in the same panel.
void VGUSummary::CloseDetail() {
  const bool isTaken = RankUpEquip::instace && RankUpEquip::instace->IsOpen();
  if (EquipDetailPanel::current && !isTaken) EquipDetailPanel::current->DirectClosePanel();
}

void VGUSummary::OnButtonClick(Ref<SceneObject> button) {
  if (button->Name() == "Button_Show") return SetRankUpEquip(true);
  if (button->Name() == "Button_RankUp") return RankUp();
  if (button->Name() == "Button_EquipOnAll") return EquipOnAll();
}

// Drawing

void VGUSummary::UpdatePanel() {
  HubPanel::UpdatePanel();
  if (!singleServantEquipView || singleServantEquipView->Model().ServantCardID == 0) return;
  BindView();
  UpdateEquips();
  UpdateRankInfo();
}

void VGUSummary::BindView() {
  const SingleServantViewModel& servant = singleServantEquipView->Model();
  const bool isOther = servantCardID != servant.ServantCardID;
  if (isOther && ForgeStep::current) ForgeStep::current->ClosePanel({});  // it holds a piece of the former one
  rank = servant.Rank;
  servantCardID = servant.ServantCardID;
}

void VGUSummary::UpdateEquips() {
  const TypeCsvServantRankInfo* row = RankRow(servantCardID, rank);
  equipSlotsItemDataList.clear();
  int slot = 1;
  for (const auto& each : singleServantEquipView->Model().EquipSlots())
    equipSlotsItemDataList.push_back(std::make_shared<EquipSlotsItemData>(
        row ? row->equipment(slot++) : 0, each.equip != 0, each.canCompose, each.canUse));
  equipmentContainer->OpenChild(servantCardID, std::make_shared<EquipSlotsData>(servantCardID, equipSlotsItemDataList),
                                true);
  ShowChosenPiece();
  ShowNextRank();
  ShowMainButton();
  RefreshEquipOnAllButton();
}

void VGUSummary::ShowChosenPiece() {
  const Ref<VGUMain>& screen = VGUMain::current;
  const auto opening = screen ? std::exchange(screen->servantDevelopUIData, nullptr) : nullptr;
  const auto kept = opening ? opening->equipDetailPanelCacheData : nullptr;
  if (kept && kept->rootEquipId != 0) {
    selcetIndex = std::max(kept->summarySelectIndex, 1);
    if (const auto detail = EquipDetailPanel::GetInstance()) detail->OpenPanel(kept);
    return;
  }
  if (selcetIndex == 0) selcetIndex = 1;
  OpenEquipDetailPanel(equipSlotsItemDataList[selcetIndex - 1]->id, selcetIndex);
}

void VGUSummary::ShowNextRank() {
  const bool isHighest = rank >= Constants::Number("CHARACTER_MAX_RANK");
  const TypeCsvServantRankInfo* next = isHighest ? nullptr : RankRow(servantCardID, rank + 1);
  SetText(rankUpLevelLimitLabel,
          next ? StaticText("突破要求 Lv.") + std::to_string(next->min_level) : StaticText("原质突破 MAX"));
}

void VGUSummary::ShowMainButton() {
  const bool isFull = std::ranges::all_of(equipSlotsItemDataList, [](const auto& slot) { return slot->isOwn; });
  Show(equipOnAllButton, !isFull);
  Show(rankUpButton, isFull && rank != Constants::Number("CHARACTER_MAX_RANK"));
  Enable(rankUpButton, ServantInfoHelper::CanRankUp(servantCardID) == GlobalErrorCode::kAllowed);
}

void VGUSummary::RefreshEquipOnAllButton() {
  const auto slots = singleServantEquipView->Model().EquipSlots();
  canUse = std::ranges::any_of(slots, [](const auto& slot) -> bool { return slot.canUse; });
  Enable(equipOnAllButton, canUse);
}

void VGUSummary::UpdateRankInfo() { RankTips::ShowRank(rank, rankIcon, rankNameIcon, rankLevelLabel); }

// The chosen piece and the equipment of all ranks

void VGUSummary::OpenEquipDetailPanel(int64_t equipId, std::optional<int> serviceDuct) {
  const Ref<EquipDetailPanel> detail = equipId != 0 ? EquipDetailPanel::GetInstance() : nullptr;
  if (!detail || !Owner()->ActiveSelf()) return;
  const bool isOverview = isRankUpEquipOpen && RankUpEquip::instace;
  detail->OpenPanel(equipId, serviceDuct,
                    isOverview ? RankUpEquip::instace->EquipDetailPos->Position() : DetailPlace());
}

// Where the place is when the part has come to rest.
Vec3 VGUSummary::DetailPlace() const {
  return Owner()->Parent()->ToWorld(Owner()->ToLocal(EquipDetailPos->Position()));
}

void VGUSummary::SetRankUpEquip(bool isOpen) {
  isRankUpEquipOpen = isOpen;
  if (!isOpen) return;
  const Vec3 place = EquipInfo::current ? EquipInfo::current->Owner()->Parent()->Position() : DetailPlace();
  const auto kept =
      std::make_shared<EquipDetailPanelCacheData>(nullptr, EquipDetailPanel::serviceDuct(), nullptr, place);
  const auto back =
      StateOf(UISceneID::SERVANT_DEVELOP_SCENE, std::make_shared<ServantDevelopUIData>(servantCardID, 0, kept));
  CloseDetail();  // it shall open above the other page
  GoTo(UISceneID::EQUIP_RANkUP_SCENE, std::make_shared<RankUpEquipData>(servantCardID, rank), back);
}

// Putting on

void VGUSummary::EquipOnAll() {
  if (IsBusy() || !canUse) return;
  singleServantEquipView->ExecuteEquipAll();
  SingleServantEvent::GetInstance().Rebind();
}

// The slots are still drawn as they were before.
void VGUSummary::UseAllEquipFinish() {
  const auto slots = singleServantEquipView->Model().EquipSlots();
  std::vector<int64_t>& added = VGUS_UseEquipEffectItem::cacheEquip();
  added.clear();
  for (size_t i = 0; i < equipSlotsItemDataList.size(); ++i) {
    if (!equipSlotsItemDataList[i]->isOwn && slots[i].equip != 0) added.push_back(equipSlotsItemDataList[i]->id);
  }
  UseEquipFinish();
}

void VGUSummary::UseEquipFinish() {
  if (useEquipEffect) useEquipEffect->OpenPanel(VGUS_UseEquipEffectItem::cacheEquip());
}

// Rising

void VGUSummary::RankUp() {
  if (IsBusy()) return;
  if (WarnIfRefused(ServantInfoHelper::CanRankUp(servantCardID))) return;
  Restart(rankUpBtnEff);
  Restart(rakUpEquipEff);
  UITool::DisabledInput(kRankUpSeconds);
  CancelCalls("RankUpAnim");
  CallLater("RankUpAnim", kRankUpSeconds);
  rankUpButton->PlaySoundEff(UIBtnSoundType::sephirot_fusion);
}

void VGUSummary::RankUpAnim() {
  if (WarnIfRefused(ServantInfoHelper::CanRankUp(servantCardID))) return;  // a second has passed
  const ServantPropertyInfo before(servantCardID, 0, false, false);
  singleServantEquipView->ExecuteAddRank();
  SingleServantEvent::GetInstance().Rebind();
  const ServantPropertyInfo after(servantCardID, 0, false, false);
  const int risen = singleServantEquipView->Model().Rank;
  const auto result = std::make_shared<RankUpPanelData>(servantCardID, risen - 1, risen, before.SSVHP, after.SSVHP,
                                                        before.SVCS, after.SVCS);
  MngrAntMethod::instance()->AddAnt(
      std::make_shared<MngrAntMethodData::IMngrAntMethod_ShowRankUp>(rankUpPanelLoader, result));
}

void VGUSummary::Describe(engine::TypeInfo<VGUSummary>& type) {
  FIELDS(equipmentContainer, rankUpLevelLimitLabel, rankLevelLabel, rankIcon, rankUpPanelLoader, rankUpButton,
         equipOnAllButton, showButton, slotsArea, EquipDetailPos);
  OPTIONALS(rankNameIcon, rankUpBtnEff, rakUpEquipEff, useEquipEffect);
  METHODS(RankUpAnim, SwitchRankUpEquip);
}

}  // namespace Tolvane::Mirel::View::Panel
