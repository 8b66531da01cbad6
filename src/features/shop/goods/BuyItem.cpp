#include "features/shop/goods/BuyItem.h"

#include "config/NeededRow.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvShop.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Label.h"
#include "features/login/IdCardCheckControl.h"
#include "features/shop/ShopPurse.h"
#include "features/shop/goods/ShopItemInfo.h"
#include "features/shop/screen/NewShopPanelControl.h"
#include "features/shop/screen/ShopSystemManagerView.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "rules/ShopInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/ConfirmPanel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::NetIO::ProtocolConstant;

void BuyItem::Awake() { OnClick(Owner()->Get<ButtonEx>(), {this, &BuyItem::Ask}); }

// The mainland has to know who pays, and the Korean editions let nobody spend gems unawares.
BuyItem::Question BuyItem::QuestionFor(int priceType) {
  using enum ManagerCsv::SDKPlatform;
  const ManagerCsv::SDKPlatform edition = ManagerCsv::sdkPlatform();
  const ProtocolConstant& session = ProtocolConstant::Instance();
  const bool isMainland = edition == android_taptap || edition == ios_taptap;
  if (priceType == GlobalConstant::SHOP_PRICE_TYPE_RMB && isMainland && !session.IsRealNameUser)
    return Question::RealName;
  if (priceType == GlobalConstant::SHOP_PRICE_TYPE_DIAMOND && UITool::IsKrPlatform() && !session.IsSkinConfirmDiamond)
    return Question::Gems;
  return Question::None;
}

void BuyItem::Ask() {
  const Ref<NewShopPanelControl> shop = NewShopPanelControl::current;
  if (!shop) return;
  const Function buy(this, &BuyItem::BuyAction);
  for (const ShopItemInfo::Price& price : shop->ShopItemInfoView->Prices()) {
    switch (QuestionFor(price.type)) {
      case Question::None:
        continue;
      case Question::RealName:
        if (const auto check = IdCardCheckControl::GetInstance()) check->OpenIdCardRemindPanel(buy);
        return;
      case Question::Gems:
        if (const auto box = ConfirmPanel::GetInstance())
          box->OpenDiamondPanel(StaticText(GlobalErrorCode::ARE_YOU_SURE),
                                StaticText("KrConfirm1") + price.label->Text() + StaticText("KrConfirm2"),
                                ConfirmPanel::SkinConfirm::Diamond, buy);
        return;
    }
  }
  BuyAction();
}

void BuyItem::BuyAction() {
  const Ref<NewShopPanelControl> shop = NewShopPanelControl::current;
  if (!shop || !IsShown(shop->ShopItemInfoView) || IsBusy()) return;  // new goods close the details under a question
  const ShopItemInfo& goods = *shop->ShopItemInfoView;
  const TypeCsvShop* shopRow = NeededRow(&ManagerCsv::GetShop, goods.shopId);
  const TypeCsvGoods* row = NeededRow(&ManagerCsv::GetGoods, goods.itemId);
  if (!shopRow || !row) return;

  arug = BuyGoodArug(goods.setId, goods.shopId, goods.itemId, goods.CurrentNumber(), shop->payType);
  const std::string answer = Data::Entity::ShopInfoHelper::CanBuyGood(arug.SetID(), arug.ShopID(), arug.GoodID(),
                                                                      arug.Num(), shopRow->currency_id);
  if (answer != GlobalErrorCode::kAllowed) return Refuse(answer);
  type = row->price1 != 0 ? row->price_type1 : shopRow->price_type;
  if (type == GlobalConstant::SHOP_PRICE_TYPE_RMB) return ShopPurse::PayWithMoney({this, &BuyItem::Pay});
  shop->ShowBuyWaitView();  // first, since the command may end at once
  shop->view->ExecuteBuyGood(arug);
}

void BuyItem::Refuse(const std::string& reason) {
  if (reason != GlobalErrorCode::SHOP_SET_CLOSE) return Warn(reason);
  const Function leave(this, &BuyItem::ConfirmEvent);
  ScreenTools::Ask(StaticText(GlobalErrorCode::INFO_TITLE), StaticText(reason), leave, leave);
}

void BuyItem::ConfirmEvent() { UIFrame::UISceneManager::getInstance().GoBackMainScene(); }

void BuyItem::Pay() {
  const Ref<NewShopPanelControl> shop = NewShopPanelControl::current;
  if (!shop || IsBusy()) return;
  shop->ShowBuyWaitView();
  shop->view->ExecuteCreatePay(arug);
}

}  // namespace Tolvane::Mirel::View::Panel
