#include "features/growth/equipment/RankUpEquip.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantRankInfo.h"
#include "core/GMath.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/viewmodel/ViewModelContainer.h"
#include "features/growth/development/ServantDevelopUIData.h"
#include "features/growth/equipment/EquipDetailPanel.h"
#include "features/growth/equipment/ForgeStep.h"
#include "features/growth/equipment/RankTips.h"
#include "features/servants/ServantListManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/Article.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

// One rank

RankUpEquipData::RankUpEquipData(int64_t servant, int rank)
    : UIDataBase(servant), rank(rank), maxRank(Constants::Number("CHARACTER_MAX_RANK")) {
  const TypeCsvServant* row = rank <= maxRank ? NeededRow(&ManagerCsv::GetServant, servant) : nullptr;
  if (!row) return;
  color = static_cast<int>(UITool::GetRankColor(rank));
  colorIndex = UITool::GetRankLevel(rank);
  const TypeCsvServantRankInfo* next = GameTables().GetServantRankInfo(GMath::IdOfLevel(row->rank_info, rank + 1, 100));
  rankUpLevel = next ? next->min_level : 0;
  const auto* own = NeededRow(&ManagerCsv::GetServantRankInfo, GMath::IdOfLevel(row->rank_info, rank, 100));
  for (int i = 0; own && i < std::ssize(equips); ++i) equips[i] = own->equipment(i + 1);
}

// Opening and closing

void RankUpEquip::Awake() {
  UIPanelSingle::Awake();
  instace = this;
  for (const Ref<SceneObject>& row : uiGrid->Owner()->Children()) {
    if (const auto cells = row->Get<UIPanelSingleContainer>()) uIPanelSingleContainers.push_back(cells);
  }
  OnClick(CloseBtn, {this, &RankUpEquip::Leave});
}

void RankUpEquip::OnDestroy() {
  if (instace == this) instace = nullptr;
}

int RankUpEquip::SelectedIndex() { return instace && instace->selectTrsItem ? instace->selectTrsItem->index : 0; }

void RankUpEquip::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(data);
  selectItemIndex = 0;
  const auto opening = std::dynamic_pointer_cast<ServantDevelopUIData>(data);
  // The lobby is made anew after every battle and then shows nobody.
  const auto list = engine::ViewModelContainer::Current().Find<ServantListManagerViewModel>();
  if (opening && list) list->SelectSvFoDevelop(opening->ServantID);
  const auto* servant =
      opening ? CurrentUser().GetServantInfo().GetObservableServantsByID(opening->ServantID) : nullptr;
  rData = servant ? std::make_shared<RankUpEquipData>(opening->ServantID, servant->Rank())
                  : std::dynamic_pointer_cast<RankUpEquipData>(data);
  if (!rData) return engine::Log::Error("the equipment of all ranks was opened without a servant");
  FillRows();
  const auto kept = opening ? opening->equipDetailPanelCacheData : nullptr;
  const Ref<EquipDetailPanel> detail = EquipDetailPanel::GetInstance();
  constexpr int kSlots = 6;
  selectTrsItem = nullptr;
  if (const auto item = ItemAt(kept ? kept->rankUpEquipSelectIndex : (rData->rank - 1) * kSlots + 1)) Select(item);
  if (kept && detail) detail->OpenPanel(kept);
  ScrollToRank();
}

void RankUpEquip::ClosePanel(Function action) {
  const bool wasOpen = isOpen;
  UIPanelSingle::ClosePanel(std::move(action));
  if (wasOpen && EquipDetailPanel::current) EquipDetailPanel::current->DirectClosePanel();
}

void RankUpEquip::Leave() { UIFrame::UISceneManager::getInstance().BackPreScene(); }

// The rows

void RankUpEquip::FillRows() {
  int rank = 1;
  for (const Ref<UIPanelSingleContainer>& row : uIPanelSingleContainers) {
    const RankUpEquipData data(rData->id, rank);
    Show(row, rank <= data.maxRank);
    if (rank <= data.maxRank) UpdateEquipDatas(row, data);
    Show(Child(row->Owner(), "Mask"), rank < rData->rank);
    Show(Child(row->Owner(), "Present"), rank == rData->rank);
    ++rank;
  }
  uiGrid->Reposition();
}

void RankUpEquip::UpdateEquipDatas(Ref<UIPanelSingleContainer> container, const RankUpEquipData& data) {
  if (data.rank > data.maxRank) return;
  const Ref<SceneObject> row = container->Owner();
  RankTips::ShowRank(data.rank, Child<engine::Sprite>(row, "Rank/Rank"), Child<engine::Sprite>(row, "RankNameIcon"),
                     Child<engine::Label>(row, "Label_RankLevel"));
  SetText(Child<engine::Label>(row, "Rank/Label_RankUp"),
          data.rank < rData->rank ? StaticText("RankPassed")
          : data.rankUpLevel != 0 ? StaticText("突破要求 Lv.") + std::to_string(data.rankUpLevel)
                                  : StaticText("原质突破 MAX"));

  std::vector<UIDataPtr> pieces;
  for (int64_t equip : data.equips) pieces.push_back(std::make_shared<ArticleData>(equip));
  constexpr float kCellScale = 0.6f;
  for (const Ref<UIPanelBase>& cell : container->Create(pieces, kCellScale)) {
    cell->Owner()->GetOrAdd<RankUpEquipItem>()->index = SelectItemIndex();
    Hide(cell.As<Article>()->count);
  }
}

// The selection

Ref<RankUpEquipItem> RankUpEquip::ItemAt(int index) const {
  for (const auto& item : uiGrid->Owner()->GetAllInChildren<RankUpEquipItem>(false)) {
    if (item->index == index) return item;
  }
  return nullptr;
}

void RankUpEquip::Select(Ref<RankUpEquipItem> item) {
  if (selectTrsItem == item) return;
  selectTrsItem = item;
  const int64_t piece = item->Owner()->Get<Article>()->id;
  const Ref<EquipDetailPanel> detail = EquipDetailPanel::GetInstance();
  if (!detail) return;
  detail->forgeStepPanel->ClosePanel({});
  detail->OpenPanel(piece, {}, EquipDetailPos->Position());
}

void RankUpEquip::LateUpdate() {
  Show(selectTrs, bool(selectTrsItem));
  if (selectTrsItem) selectTrs->SetPosition(selectTrsItem->Owner()->Position());
}

// Keeps two more ranks in view below the present one.
void RankUpEquip::ScrollToRank() {
  scrollView->ResetPosition();
  const int rows = std::min<int>(std::ssize(uIPanelSingleContainers), rData->maxRank);
  const int hidden = std::clamp(rData->rank - 1, 0, std::max(rows - 3, 0));
  scrollView->MoveRelative({0, uiGrid->cellHeight * static_cast<float>(hidden), 0});
  scrollView->RestrictWithinBounds(true);
}

void RankUpEquip::Describe(engine::TypeInfo<RankUpEquip>& type) {
  FIELDS(uiGrid, scrollView, EquipDetailPos, CloseBtn, selectTrs);
}

void RankUpEquipItem::Awake() {
  OnClick(Owner()->Get<ButtonEx>(), {this, [this] { RankUpEquip::instace->Select(this); }});
}

}  // namespace Tolvane::Mirel::View::Panel
