/*
 * Shows the servant list as sorted cards and leads from a card to the next screen.
 * ServantListManagerView makes a card for each entry, and the panel draws the cards, sorts them by
 * SortKey and scrolls to the top. Before it opens another screen it stores the order of the cards,
 * so that the screen can step through the same servants. The chosen servant is handed over before
 * the scene changes.
 */
#include "features/servants/ServantListPanelController.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "features/growth/development/ServantDevelopUIData.h"
#include "features/growth/development/SingleServantEvent.h"
#include "features/servants/ServantListItemView.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::ServantListPanelController;

// The cards

void ServantListManagerView::Bind(ServantListManagerViewModel& vm) {
  using Self = ServantListManagerView;
  Rows<ServantListItemView>(vm.UserServants, userServants, {this, &Self::CreateUserServantsView},
                            {this, &Self::UserServantsAdded});
}

Ref<ServantListItemView> ServantListManagerView::CreateUserServantsView(ServantListItemViewModel& entry) {
  // Loaded for the first card and kept for the rest. If loading fails, no card is made and the
  // next entry tries again.
  if (!template_) template_ = AssetsManager::LoadResources(ServantListItemView::kTemplate, AssetsType::UIPrefab);
  const Ref<SceneObject> card = template_ ? engine::AddChild(userServants.container, template_) : nullptr;
  return card ? card->Get<ServantListItemView>() : nullptr;
}

void ServantListManagerView::UserServantsAdded(Ref<ServantListItemView> card) {
  // Called for its effect, the drawing; the number it returns is not needed here.
  card->GetSortNum();
  const auto& list = ServantListPanelController::current;
  // Sorts once, with the last card: of 30 entries the first 29 cards do nothing here. At the first
  // opening current is not set yet, and OpenPanel does the sorting.
  if (list && list->grid->Owner()->ChildCount() == Model().UserServants.Count()) list->FreshGrid();
}

void ServantListManagerView::Describe(engine::TypeInfo<ServantListManagerView>& type) { FIELDS(userServants); }

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

using Data::Entity::ServantInfoHelper;
using UIFrame::UISceneManager;
using State = ServantListItemView::State;

namespace {

// Compared from left to right, so a later part counts only when the earlier ones are equal: {2,
// 10, 3, 1} beats {2, 10, 2, 5} by its stars, whatever the rank. The parts must share one type, or
// std::array cannot deduce its own.
auto SortKey(const Ref<SceneObject>& card) {
  const auto view = card->Get<ServantListItemView>();
  const auto& servant = view->Model();
  return std::array{view->sortNum, servant.Lv.Get(), servant.Star.Get(), servant.Rank.Get()};
}

}  // namespace

void ServantListPanelController::Awake() {
  UIPanelSingle::Awake();
  OnClick(returnViewButton, {this, &ServantListPanelController::Return});
  grid->compare = [](Ref<SceneObject> a, Ref<SceneObject> b) {
    // The sides are swapped to put greater keys first. With a at level 20, b at level 5 and equal
    // sortNum, the result is -1 and a leads.
    const auto order = SortKey(b) <=> SortKey(a);
    return order < 0 ? -1 : order > 0 ? 1 : 0;
  };
}

// The cards must exist before SetNormalState and FreshGrid, which both work on the children of the
// grid.
void ServantListPanelController::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  List().Model();  // makes the cards, which else would come in the next frame
  current = this;
  SetNormalState();
  FreshGrid();
}

void ServantListPanelController::AddConfigItem() {
  UIPanelSingle::AddConfigItem();
  btnList.push_back(returnViewButton);
}

void ServantListPanelController::Return() { UISceneManager::getInstance().BackPreScene(); }

// Looks on the panel's own object, so the list view has to sit on the same one.
ServantListManagerView& ServantListPanelController::List() const { return *Owner()->Get<ServantListManagerView>(); }

void ServantListPanelController::FreshGrid() {
  grid->Reposition();
  servant_Scroll->ResetPosition();
}

std::vector<Ref<ServantListItemView>> ServantListPanelController::Cards() const {
  std::vector<Ref<ServantListItemView>> cards;
  // Uses the grid's own comparison, so this order agrees with the one on the screen.
  for (const auto& object : engine::SortedChildren(*grid->Owner(), false, grid->compare))
    cards.push_back(object->Get<ServantListItemView>());
  return cards;
}

// A card in neither state, such as one that can join now, is left as it was drawn.
void ServantListPanelController::SetNormalState() {
  for (const auto& card : Cards()) {
    if (card->servantState == State::HAVESERVANT) card->SetServantInfo();
    if (card->servantState == State::HAVENOTSERVANT) card->SetNotServantInfo();
  }
}

// Where a card leads

// The servant screens step from one servant to the next in the order of the cards.
void ServantListPanelController::KeepOrder() const {
  // References to the helper's own lists, which are refilled in place; copies would leave the
  // other screens with the old order.
  auto &owned = ServantInfoHelper::SortedUnLockServants(), &others = ServantInfoHelper::SortedLockServants();
  // Without clearing, each visit would append the same ids again.
  owned.clear();
  others.clear();
  // Split by isExist, not by the card's state. Cards 1003, 1001, 1002, of which only 1001 is
  // owned, give {1001} and {1003, 1002}.
  for (const auto& card : Cards()) {
    const auto& servant = card->Model();
    (servant.isExist ? owned : others).push_back(servant.ServantID);
  }
}

void ServantListPanelController::SelectServantPreview(int64_t id) {
  // Has to come before GoTo, as it reads the cards of this screen.
  KeepOrder();
  ServantInfoHelper::SetCurrentPreviewSV(id);
  GoTo(UISceneID::SERVANT_PREVIEW_SCENE);
}

void ServantListPanelController::SelectServantDevelop(int64_t id) {
  KeepOrder();
  List().ExecuteSelectSvFoDevelop(id);
  GoTo(UISceneID::SERVANT_DEVELOP_SCENE);
}

// An owned servant leads to the develop screen, with the weapon passed along. For another, the
// weapon preview opens if one of his weapons can be composed; if none can, the list stays open.
void ServantListPanelController::ComposeWp(int64_t sID, int64_t wID) {
  KeepOrder();
  const auto* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(sID);
  // A record alone does not mean that the player has the servant, so IsExist is asked too.
  if (servant && servant->IsExist()) {
    List().ExecuteSelectSvFoDevelop(sID);
    return GoTo(UISceneID::SERVANT_DEVELOP_SCENE, std::make_shared<ServantDevelopUIData>(sID, wID));
  }
  for (const TypeCsvServantWeapon* row : GameTables().GetServantWeaponDictionary()) {
    if (row->servant_id != sID || ServantInfoHelper::CanComposeWeapon(row->ID) != GlobalErrorCode::kAllowed) continue;
    ServantInfoHelper::SetCurrentPreviewSV(sID);
    SingleServantInfo& preview = *ServantPreviewEvent::GetInstance().servantInfo;
    preview.Bind(sID);
    // The first weapon found that can be composed, which need not be wID; that one travels in the
    // scene's data.
    preview.currentWeaponID = row->ID;
    return GoTo(UISceneID::SERVANT_WEAPON_PREVIEW_SCENE, std::make_shared<ServantPreviewData>(wID));
  }
}

void ServantListPanelController::Describe(engine::TypeInfo<ServantListPanelController>& type) {
  FIELDS(servant_Scroll, grid);
  OPTIONALS(returnViewButton);
  METHODS(Return);
}

}  // namespace Tolvane::Mirel::View::Panel
