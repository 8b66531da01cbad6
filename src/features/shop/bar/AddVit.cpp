#include "features/shop/bar/AddVit.h"

#include "config/Constants.h"
#include "config/GlobalErrorMsgManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvDiamond.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/lobby/MainScenePanel.h"
#include "features/profile/UserPlayerManagerView.h"
#include "features/purchases/PurchaseSystemManager.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "features/shop/bar/ResBarViews.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/ConfirmPanel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::Data::Entity::UserInfoHelper;
using Mirel::View::Panel::ConfirmPanel;
using Mirel::View::Panel::MainScenePanel;
using Mirel::View::Panel::ResBarPanelController;
using Mirel::View::Panel::UITool;

namespace {

int PurchasesADay() { return Constants::Number("STAMINA_EVERYDAY"); }
int MealStamina() { return Constants::Number("STAMINA_TIME_GAIN"); }
bool IsFull() { return CurrentPlayer().Stamina() >= Constants::Number("STAMINA_CAP_INSIDE"); }

// Why some of it would be lost now.
std::string RefusalOf(int stamina) {
  if (IsFull()) return GlobalErrorCode::STAMINA_OVER_MAX;
  const bool fits = CurrentPlayer().Stamina() + stamina <= Constants::Number("STAMINA_CAP_INSIDE");
  return fits ? GlobalErrorCode::kAllowed : GlobalErrorCode::RECEIVE_STAMINA_NEAR_UPPER_LIMIT;
}

// The first purchase of a day is number 1.
TypeCsvDiamond OfferOf(int purchase) {
  const TypeCsvDiamond* row = GameTables().GetDiamond(purchase);
  if (!row) UtilLog::Log("no found");
  return row ? *row : TypeCsvDiamond();
}

}  // namespace

void AddVit::Awake() {
  UIPanelBase::Awake();
  OnClick(item1Btn, {this, [this] { Select(Selected::Item1); }});
  OnClick(item2Btn, {this, [this] { Select(Selected::Item2); }});
  OnClick(itemBtn, {this, &AddVit::ItemBtn});
  OnClick(diamondBtn, {this, &AddVit::OpenConfirm});
  OnClick(mealBtn, {this, &AddVit::Eat});
  OnClick(closeBtn, BackAction());
}

// Opening and closing. The lobby behind it does not turn meanwhile.

Function AddVit::BackAction() {
  return [] { ResBarPanelController::current->Return(); };
}

void AddVit::Open() {
  OpenPanel(nullptr);
  Init();
  holdsLobby_ |= MainScenePanel::current && MainScenePanel::current->TryCloseDrag();
}

void AddVit::Close() {
  ClosePanel({});
  if (std::exchange(holdsLobby_, false) && MainScenePanel::current) MainScenePanel::current->OpenDrag();
}

void AddVit::Init() {
  Select(Selected::Item1);
  FreshItem();
  FreshDiamond();
  FreshMeal();
}

void AddVit::Fresh() {
  if (!IsOpen()) return;
  Warn(GlobalErrorCode::BUY_STAMINA_SUCCESS);
  FreshItem();
  FreshDiamond();
}

void AddVit::FreshMeal() {
  Show(meal, CurrentPlayer().CanReceiveVit());
  SetText(mealGetVit, fmt::format("+{}", MealStamina()));
}

void AddVit::Eat() {
  if (IsBusy()) return;
  if (WarnIfRefused(RefusalOf(MealStamina()))) return;
  ResBarPanelController::current->user->ExecuteReceiveStamina();
}

// Items

void AddVit::Select(Selected item) {
  SelectItem = item;
  Show(select1, item == Selected::Item1);
  Show(select2, item == Selected::Item2);
}

void AddVit::FreshItem() {
  const struct {
    int64_t id;
    Ref<engine::Sprite> icon;
    Ref<engine::Label> count, stamina;
  } items[] = {{item1ID, item1Icon, item1Count, item1GetVit}, {item2ID, item2Icon, item2Count, item2GetVit}};
  for (const auto& each : items) {
    const TypeCsvItem* item = GameTables().GetItem(each.id);
    const TypeCsvItemClient* client = item ? GameTables().GetItemClient(item->item_client_id) : nullptr;
    const int count = CurrentUser().GetPackage().GetItemNum(each.id);
    SetIcon(each.icon, client ? client->item_icon : "");
    SetText(each.stamina, fmt::format("+{}", item ? item->stamina : 0));
    SetText(each.count, Tinted(Grouped(count), count > 0 ? Kit::kCream : Kit::kRose) + "/1");
  }
}

void AddVit::ItemBtn() {
  if (IsBusy()) return;
  if (IsFull()) return Warn(GlobalErrorCode::STAMINA_OVER_MAX);
  const int64_t item = SelectItem == Selected::Item1 ? item1ID : item2ID;
  if (WarnIfRefused(UserInfoHelper::CanUseItem(item, 1))) return;
  SellArgument use;
  use.SetId(item);
  use.SetNum(1);
  ResBarPanelController::current->Owner()->Get<ResourceBarUseStaminaItemView>()->ExecuteUseItem(use);
}

// Diamonds

void AddVit::FreshDiamond() {
  const int left = std::max(0, PurchasesADay() - CurrentPlayer().BuyVitTime());
  const TypeCsvDiamond offer = OfferOf(std::min(CurrentPlayer().BuyVitTime() + 1, PurchasesADay()));
  SetText(numText, StaticText("{0}/{1} left today", Tinted(Grouped(left), left > 0 ? Kit::kCream : Kit::kRose),
                              PurchasesADay()));
  SetText(DiamondValue, Grouped(offer.stamina_diamond));
  SetText(VitValue, fmt::format("+{}", offer.stamina));
}

void AddVit::OpenConfirm() {
  const bool isAsked = UITool::IsKrPlatform() && !Mirel::Data::NetIO::ProtocolConstant::Instance().IsSkinConfirmDiamond;
  const Ref<ConfirmPanel> box = isAsked ? ConfirmPanel::GetInstance() : nullptr;
  if (!box) return DiamondBuy();
  box->OpenDiamondPanel(Mirel::GlobalErrorMsgManager::GetInstance().GetItem(GlobalErrorCode::ARE_YOU_SURE),
                        StaticText("KrConfirm1") + DiamondValue->Text() + StaticText("KrConfirm2"),
                        ConfirmPanel::SkinConfirm::Diamond, {this, &AddVit::DiamondBuy});
}

void AddVit::DiamondBuy() {
  if (IsBusy()) return;
  const int purchases = CurrentPlayer().BuyVitTime();
  const TypeCsvDiamond offer = OfferOf(purchases + 1);
  if (CurrentPlayer().TotalDiamond() < offer.stamina_diamond) return Warn(GlobalErrorCode::SHOP_RMB_NOT_ENOUGH);
  if (purchases >= PurchasesADay()) return Warn(GlobalErrorCode::BUY_STAMINA_OVER_MAX_TIME);
  if (WarnIfRefused(RefusalOf(offer.stamina))) return;
  ResBarPanelController::current->Owner()->Get<PurchaseSystemManagerView>()->ExecuteBuyVit();
}

void AddVit::Describe(engine::TypeInfo<AddVit>& type) {
  OPTIONALS(item1ID, item2ID);
  FIELDS(DiamondValue, VitValue, numText, item1Count, item2Count, item1GetVit, item2GetVit, item1Icon, item2Icon,
         select1, select2, meal, mealGetVit, item1Btn, item2Btn, itemBtn, diamondBtn, mealBtn, closeBtn);
}

}  // namespace Tolvane
