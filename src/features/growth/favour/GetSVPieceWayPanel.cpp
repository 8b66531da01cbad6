#include "features/growth/favour/GetSVPieceWayPanel.h"

#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "engine/ui/UiTween.h"
#include "features/chapters/sources/LevelButtonItem.h"
#include "features/growth/development/ServantDevelopUIData.h"
#include "features/growth/development/SingleServantEvent.h"
#include "features/growth/equipment/ForgeInfo.h"
#include "features/lobby/MngrAntMethodData.h"
#include "model/GameState.h"
#include "model/bag/LotteryLootData.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

void ServantStarSweepView::Bind(ProgressSystemManagerViewModel& vm) {
  Executed(vm.SweepFinish, [this, &vm] {
    const auto panel = Owner()->Get<Mirel::View::Panel::GetSVPieceWayPanel>();
    const bool hasSucceeded = vm.SweepResult == ProgressSystemManagerViewModel::kSweepSucceeded;
    if (hasSucceeded && ActiveAndEnabled() && panel) panel->SweepSuccessful();
  });
}

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ServantInfoHelper;

void GetSVPieceWayPanel::Awake() {
  UIPanelSingle::Awake();
  servantStarSweepView = Owner()->Get<ServantStarSweepView>();
  OnClick(closeButton, {this, &GetSVPieceWayPanel::Close});
  OnClick(openWayButton, {this, &GetSVPieceWayPanel::OpenWayPanel});
  OnClick(closeWayButton, {this, &GetSVPieceWayPanel::CloseWayPanel});
}

void GetSVPieceWayPanel::OpenPanel(int64_t pieceId) {
  pieceId_ = pieceId;
  OpenPanel(UIDataPtr());
  CloseWayPanel();
}

void GetSVPieceWayPanel::OpenPanelTest(const std::string& pieceId) {
  if (const auto id = engine::Text::ToInt64(pieceId)) OpenPanel(*id);
}

// Drawing

void GetSVPieceWayPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  if (pieceId_ == 0) return;
  ShowItem();
  ShowSources();
}

void GetSVPieceWayPanel::ShowItem() {
  UITool::DestroyChildren(iconContainer);
  UIPanelBase::Create(std::make_shared<LotteryLootData>(pieceId_, GlobalEnum::ResType::Item, -1), 1, iconContainer,
                      AssetsType::UIPrefab);
  SetText(numLabel, Grouped(ServantInfoHelper::GetServantEquipOrItemCurrentNum(pieceId_)));
  const TypeCsvItem* item = NeededRow(&ManagerCsv::GetItem, pieceId_);
  const TypeCsvItemClient* row = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
  if (!row) return;
  SetText(nameLabel, GameTables().GetName(row->item_name));
  SetText(topDescLabel, GameTables().GetName(row->item_desc));
  const bool hasUseText = row->item_func_desc != row->item_desc;
  SetText(bottomDescLabel, hasUseText ? GameTables().GetName(row->item_func_desc) : "");
}

void GetSVPieceWayPanel::ShowSources() {
  wayDataList = LevelButtonItemData::OfShops(ForgeInfo::GetShopWays(pieceId_));
  std::ranges::copy(LevelButtonItemData::OfLevels(ForgeInfo::GetInstanceWays(pieceId_)),
                    std::back_inserter(wayDataList));
  for (const auto& cell : instanceContainer->Create(wayDataList)) {
    const auto row = cell.As<LevelButtonItem>();
    if (!row) continue;
    row->OnGotoWay = {this, &GetSVPieceWayPanel::OnGotoWay};
    row->OnSweep = {this, &GetSVPieceWayPanel::OnSweep};
  }
  openWayButton->SetState(wayDataList.empty() ? ButtonEx::Disabled : ButtonEx::Normal, true);
}

void GetSVPieceWayPanel::OpenWayPanel() {
  if (wayDataList.empty()) return Warn(GlobalErrorCode::SV_PIECE_FROM_WAY);
  Unfold(true);
}

void GetSVPieceWayPanel::Unfold(bool isOpen) {
  detailTweener->Owner()->SetLocalPosition(isOpen ? detailTweener->to : detailTweener->from);
  Show(wayTweener, isOpen);
  Show(closeWayButton, isOpen);
  Show(openWayButton, !isOpen);
}

// The rows

void GetSVPieceWayPanel::OnGotoWay(Ref<LevelButtonItem> row) {
  const UISceneStatePtr target = row->Target();
  if (!target) return;
  const auto shown = std::make_shared<ServantDevelopUIData>(SingleServantEvent::GetInstance().servantInfo->id);
  shown->part = ServantDevelopUIData::kStar;
  UIFrame::UISceneManager::getInstance().Goto(StateOf(UISceneID::SERVANT_DEVELOP_SCENE, shown), target);
}

void GetSVPieceWayPanel::OnSweep(const SweepArgu& argu) {
  cacheSweepArgu = argu;
  servantStarSweepView->ExecuteSweep(argu);
}

void GetSVPieceWayPanel::SweepSuccessful() {
  const int64_t level = engine::Text::ToInt64(std::exchange(cacheSweepArgu, {}).InstanceID()).value_or(0);
  if (level == 0) return;  // another panel has asked for that sweep
  MngrAntMethod::instance()->AddAnt(std::make_shared<MngrAntMethodData::IMngrAntMethod_Sweep>(
      level, SweepPanel::SweepTypes::General, Function{this, &GetSVPieceWayPanel::UpdatePanel}));
}

void GetSVPieceWayPanel::Describe(engine::TypeInfo<GetSVPieceWayPanel>& type) {
  FIELDS(iconContainer, detailTweener, nameLabel, numLabel, topDescLabel, bottomDescLabel, closeWayButton,
         openWayButton, closeButton, wayTweener, instanceContainer);
  METHODS(OpenPanelTest);
}

}  // namespace Tolvane::Mirel::View::Panel
