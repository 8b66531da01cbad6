#include "features/growth/development/StarPanelController.h"

#include <fmt/format.h>

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantStarInfo.h"
#include "engine/base/Text.h"
#include "engine/ui/ProgressBar.h"
#include "features/growth/development/DevelopmentViews.h"
#include "features/growth/development/ServantDevelopUIData.h"
#include "features/growth/elements/CurrentServantStarInfo.h"
#include "features/growth/favour/GetSVPieceWayPanel.h"
#include "features/lobby/MngrAntMethodData.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "rules/Allowed.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UIUtil.h"
#include "ui/widgets/text/PlatformHide.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::Data::Entity::ServantInfoHelper;
using Mirel::View::Panel::GetSVPieceWayPanel;
using Mirel::View::Panel::ServantDevelopUIData;

namespace {

constexpr const char *kStar = "Icon_Astrolabe_Star_1", *kNoStar = "Icon_Astrolabe_Star_2";
constexpr Color kEnough = Kit::kGold, kTooLittle = Kit::kRose;

// The table counts in ten thousandths; the page shows tenths.
double GrowthOf(int column) { return column / 1000 / 10.0; }

std::string NameOfItem(int64_t id) {
  const TypeCsvItem* item = GameTables().GetItem(id);
  const TypeCsvItemClient* row = item ? GameTables().GetItemClient(item->item_client_id) : nullptr;
  return row ? GameTables().GetName(row->item_name) : "";
}

Loot OwnPiece(int64_t servant) {
  const TypeCsvServant* row = NeededRow(&ManagerCsv::GetServant, servant);
  return row ? Loot(row->item_id, GlobalEnum::ResType::Item) : Loot();
}

std::string AgainstNeed(int64_t held, int64_t needed) {
  return Tinted(Grouped(held), held < needed ? kTooLittle : kEnough);
}

}  // namespace

void StarPanelController::Awake() {
  if (!current) current = this;
  HubPanel::Awake();
  view = Owner()->Get<CurrentServantStarInfoView>();
  servant = Owner()->Get<ServantDevelopMainInfoView>();
  OnClick(StarUpButton, {this, &StarPanelController::OpenConfirmPanel});
  OnClick(NoStarUpButton, {this, &StarPanelController::NoStarUp});
  OnClick(goRecoveryButton, {this, &StarPanelController::GoRecovery});
  goRecoveryButton->SetBtnName(StaticText("RecoveryShop"));
  OnClick(itemIcon->Owner()->GetInParents<ButtonEx>(),
          {this, [this] {
             const auto piece = engine::Text::ToInt64(view->Model().NeedItem->Item().lootID());
             if (piece && *piece != 0) OpenGetSVPieceWayPanel(*piece);
           }});
}

// Drawing

void StarPanelController::UpdatePanel() {
  HubPanel::UpdatePanel();
  ShowButtons();
  ShowGrowth();
  ShowPiece();
  ShowCost();
  if (const auto way = getSVPieceWayPanelLoader->uiPanelSingle()) Hide(way);
}

bool StarPanelController::IsAtHighestStar() const {
  return servant->Model().Star == Constants::Number("CHARACTER_MAX_STAR");
}

const TypeCsvServantStarInfo* StarPanelController::RowOf(int star) const {
  return NeededRow(&ManagerCsv::GetServantStarInfo, view->Model().StarInfoID * 100 + star);
}

void StarPanelController::ShowButtons() {
  const bool isAtHighest = IsAtHighestStar();
  const bool canRise = IsAllowed(ServantInfoHelper::CanAddServantStar(servant->Model().ServantCardID));
  Show(StarUpButton, !isAtHighest && canRise);
  Show(NoStarUpButton, !isAtHighest && !canRise);
  Show(goRecoveryButton, isAtHighest);
  if (const auto editions = goRecoveryButton->Owner()->Get<PlatformHide>()) editions->Check();
}

void StarPanelController::ShowGrowth() {
  const int star = view->Model().StarLevel;
  for (int i = 0; stars && i < stars->ChildCount(); ++i)
    SetSpriteName(ChildAt<engine::Sprite>(stars, i), i < star ? kStar : kNoStar);
  const TypeCsvServantStarInfo* row = RowOf(star);
  if (!row) return;
  const std::pair<Ref<engine::Label>, int> values[] = {{hp, row->hp_grow},
                                                       {wg, row->physical_attack_grow},
                                                       {wf, row->physical_defense_grow},
                                                       {mg, row->magical_attack_grow},
                                                       {mf, row->magical_defense_grow}};
  for (const auto& [label, value] : values) SetText(label, fmt::format("{}", GrowthOf(value)));
}

// At the highest star, which needs no pieces, those of the servant are counted.
void StarPanelController::ShowPiece() {
  const CurrentServantStarInfoViewModel& next = view->Model();
  const bool isAtHighest = IsAtHighestStar();
  const Loot piece = isAtHighest ? OwnPiece(servant->Model().ServantCardID) : next.NeedItem->Item();
  const int64_t id = engine::Text::ToInt64(piece.lootID()).value_or(0);
  const int held = isAtHighest ? CurrentUser().GetPackage().GetItemNum(id) : next.ItemNum.Get();
  const int needed = next.NeedItem->NeedNum();
  FitIcon(itemIcon, piece.itemIcon());
  SetSpriteName(itemRank, UIUtil::GetSprite(piece.itemQuality(), piece.lootType()));
  SetText(itemName, NameOfItem(id));
  SetText(itemNum, AgainstNeed(held, needed));
  SetText(itemLimit, isAtHighest ? "MAX" : Grouped(needed));
  slider->SetValue(needed > 0 ? static_cast<float>(held) / static_cast<float>(needed) : 1);
}

void StarPanelController::ShowCost() {
  Show(bottom, !IsAtHighestStar());
  const int cost = view->Model().Cost;
  SetText(gold, Tinted(Grouped(cost), CurrentPlayer().Gold() < cost ? kTooLittle : kEnough));
}

// The buttons

void StarPanelController::OpenConfirmPanel() {
  Ask(StaticText("StarUp"), StaticText("StarIsUp"), {this, &StarPanelController::StarUp});
}

void StarPanelController::StarUp() {
  if (IsBusy()) return;
  const CurrentServantStarInfoViewModel& model = view->Model();
  const int before = model.StarLevel;
  view->ExecuteAddStartLv();
  const int star = model.StarLevel;
  if (star <= before) return NoStarUp();
  const TypeCsvServantStarInfo *row = RowOf(star), *rowBefore = RowOf(star - 1);
  if (!row || !rowBefore) return;
  MngrAntMethod::instance()->AddAnt(
      std::make_shared<MngrAntMethodData::IMngrAntMethod_ShowStarUp>(starUpSuccPanelLoader, star, row, rowBefore));
}

void StarPanelController::NoStarUp() {
  if (IsBusy()) return;
  WarnIfRefused(ServantInfoHelper::CanAddServantStar(servant->Model().ServantCardID));
}

void StarPanelController::OpenGetSVPieceWayPanel(int64_t pieceId) {
  const auto panel = getSVPieceWayPanelLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<GetSVPieceWayPanel>();
  if (panel) panel->OpenPanel(pieceId);
}

void StarPanelController::GoRecovery() {
  const auto shown = std::make_shared<ServantDevelopUIData>(servant->Model().ServantCardID);
  shown->part = ServantDevelopUIData::kStar;
  GoTo(UISceneID::RECYCLE_SCENE, nullptr, StateOf(UISceneID::SERVANT_DEVELOP_SCENE, shown));
}

void StarPanelController::Describe(engine::TypeInfo<StarPanelController>& type) {
  FIELDS(StarUpButton, NoStarUpButton, goRecoveryButton, hp, wg, wf, mg, mf, itemIcon, itemRank, itemNum, itemLimit,
         gold, slider, bottom, starUpSuccPanelLoader, getSVPieceWayPanelLoader);
  OPTIONALS(stars, itemName);
}

}  // namespace Tolvane
