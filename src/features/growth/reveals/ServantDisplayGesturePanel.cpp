#include "features/growth/reveals/ServantDisplayGesturePanel.h"

#include "config/NeededRow.h"
#include "config/TypeCsvKanban.h"
#include "core/GlobalErrorCode.h"
#include "features/growth/reveals/ServantDisplayGestureControl.h"
#include "features/lobby/MainScenePanel.h"
#include "features/profile/UserPlayerManagerView.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::BordAction;

// The page

Ref<ServantDisplayGesturePanel> ServantDisplayGesturePanel::GetInstance() {
  return SharedPopup(current, PREFAB_PATH, AssetsType::Temp_ServantDisplayGesturePanel);
}

void ServantDisplayGesturePanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  userPlayerManagerView = Owner()->Get<UserPlayerManagerViewBase>();
  OnClick(prevButton, {this, [this] { Turn(-1); }});
  OnClick(nextButton, {this, [this] { Turn(1); }});
  OnClick(closeButton, {this, &ServantDisplayGesturePanel::Leave});
}

void ServantDisplayGesturePanel::OpenPanel(UIDataPtr data) {
  selectID = CurrentPlayer().CurBoard();
  UIPanelSingle::OpenPanel(std::move(data));
  if (const auto& display = ServantDisplayGestureControl::current) display->TakeStage(true);
  resourceBar_ = engine::FindFirst<ResBarPanelController>();
  Hide(resourceBar_);
}

void ServantDisplayGesturePanel::Leave() {
  if (isOpen && MainScenePanel::current) MainScenePanel::current->CloseSvBoardPanel();
  ClosePanel({});
}

void ServantDisplayGesturePanel::ClosePanel(Function action) {
  const bool wasOpen = isOpen;
  UIPanelSingle::ClosePanel(std::move(action));
  if (!wasOpen) return;
  userPlayerManagerView->ExecuteChangeCurrentSvAction(selectID);
  ServantDisplayGestureControl::SetGesture(CurrentPlayer().CurBoard());
  if (const auto& display = ServantDisplayGestureControl::current) display->TakeStage(false);
  Show(resourceBar_);
}

void ServantDisplayGesturePanel::OnItemClick(int64_t id) {
  const BordAction* action = CurrentPlayer().GetBordActionById(id);
  if (!action || !action->Unlock) return Warn(GlobalErrorCode::SERVAN_ACTION_NOT_GET);
  selectID = id;
  ServantDisplayGestureControl::SetGesture(id);
  UpdatePanel();
}

int ServantDisplayGesturePanel::LastPage() const {
  const auto count = static_cast<int>(CurrentPlayer().BoardActionList().size());
  return std::max(count - 1, 0) / MAX_COUNT_ONE_SCREEN;
}

void ServantDisplayGesturePanel::Turn(int pagesOn) {
  index = std::clamp(index + pagesOn, 0, LastPage());
  UpdatePanel();
}

void ServantDisplayGesturePanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  std::vector<UIDataPtr> cells;
  int place = 0;
  for (const BordAction& action : CurrentPlayer().BoardActionList()) {
    if (place++ / MAX_COUNT_ONE_SCREEN == index) cells.push_back(std::make_shared<SDGP_ItemData>(action.ID));
  }
  items->Create(cells);
  Show(prevButton, index > 0);
  Show(nextButton, index < LastPage());
  ShowPages();
}

void ServantDisplayGesturePanel::ShowPages() {
  if (!pages) return;
  Show(pages, LastPage() < pages->ChildCount());
  for (int page = 0; page < pages->ChildCount(); ++page) {
    const Ref<SceneObject> dot = pages->Child(page);
    Show(dot, LastPage() > 0 && page <= LastPage());
    SetSpriteName(dot->Get<engine::Sprite>(), page == index ? "dot" : "dot_off");
  }
}

void ServantDisplayGesturePanel::Describe(engine::TypeInfo<ServantDisplayGesturePanel>& type) {
  FIELDS(prevButton, nextButton, closeButton, items);
  OPTIONALS(pages);
  METHODS(Leave);
  STATICS(GetInstance);
}

// A card

void SDGP_Item::Awake() {
  UIPanelSingle::Awake();
  button = Owner()->GetOrAdd<ButtonEx>();
  OnClick(button, {this, [this] { ServantDisplayGesturePanel::GetInstance()->OnItemClick(id); }});
}

void SDGP_Item::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const BordAction* action = CurrentPlayer().GetBordActionById(id);
  const TypeCsvKanban* row = action ? NeededRow(&ManagerCsv::GetKanban, id) : nullptr;
  if (!row) return;
  constexpr Color kLocked{70 / 255.f, 70 / 255.f, 70 / 255.f, 1};
  const std::string& way = GameTables().GetName(row->desc);
  SetSpriteName(icon, action->Icon);
  SetText(nameLabel, action->Name);
  SetText(wayLabel, way);
  Show(wayLabel, !way.empty());
  SetIcon(wayIcon, UITool::GetActivityIcon(action->Activity_Game));
  FitIcon(thumb, action->Icon);
  SetTint(thumb, action->Unlock ? Kit::kWhite : kLocked);
  Show(lockIcon, !action->Unlock);
  const auto& page = ServantDisplayGesturePanel::current;
  Show(halo, page && page->selectID == id);
}

void SDGP_Item::Describe(engine::TypeInfo<SDGP_Item>& type) {
  FIELDS(nameLabel, wayLabel, thumb, wayIcon, lockIcon);
  OPTIONALS(icon, halo);
}

}  // namespace Tolvane::Mirel::View::Panel
