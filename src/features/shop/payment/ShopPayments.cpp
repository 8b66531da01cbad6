// How the shop sells for money: order, payment platform, delivery.
#include <nlohmann/json.hpp>

#include "config/TypeCsvKrGoods.h"
#include "core/Edition.h"
#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/native/Device.h"
#include "features/chat/LeanCloudHandler.h"
#include "features/login/YijieHelper.h"
#include "features/shop/ShopSystemManager.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/ZoneRoleInfo.h"
#include "model/shop/OrderInfo.h"
#include "net/NetIOErrorCode.h"
#include "net/NetMsgField.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/PaymentRequests.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Mirel::GlobalConstant;
using Mirel::View::Panel::GetAwardsPanel;

namespace {

constexpr const char* kUnderWay = "-1";

// Seconds
constexpr float REFRESH_INTERN = 1;
constexpr int64_t WAIT_TIME_MAX = 1;   // after the payment, before the orders are looked at
constexpr int64_t RETRY_TIME_MAX = 8;  // that the goods may be late
constexpr int64_t RETRY_TIME_INTERN = 2;
constexpr int64_t BACKGROUND_RETRY_TIME_INTERN = 100;

OrderInfo& Orders() { return CurrentUser().GetOrderInfo(); }

bool IsJapaneseAndroid() {
  const Edition::SDKPlatform platform = Edition::sdkPlatform();
  return platform == Edition::SDKPlatform::android_jp || platform == Edition::SDKPlatform::android_jp_test;
}

// The name under which the application store sells the goods.
std::string ProductOf(int64_t good) { return fmt::format("{}.{}", engine::Device::PackageId(), good); }

}  // namespace

void ShopSystemManagerController::FollowPayments() {
  using Self = ShopSystemManagerController;
  Mirel::Tools::LeanCloudHandler::GetInstance().DealPayResult += {this, &Self::DealSDKPayResult};
  const int client = GlobalConstant::CLIENT_VERSION();
  if (client == GlobalConstant::CLIENT_VERSION_YIJIE)
    YijieHelper::GetInstance()->DealPayResult += {this, &Self::DealSDKPayResult};
  if (client == GlobalConstant::CLIENT_VERSION_ORVIK)
    OrvikHelper::GetInstance().OrvikPayResult += {this, &Self::DealOrvikPayResult};
  if (IsJapaneseAndroid()) JPSDKHelper::GetInstance().OnGooglePayResult += {this, &Self::DealJPGoogleSDKPayResult};
  Orders().DealOrderResult += {this, &Self::DealOrderResult};
  GUtilListener::calledTime({this, &Self::RefreshOrderHandler}, REFRESH_INTERN);
}

// The order

void ShopSystemManagerController::CreatePay(ViewModel& vm, BuyGoodArug wanted) {
  vm.PayResult = kUnderWay;
  if (!ProtocolConstant::Instance().CanPay) {
    UtilLog::LogWarning("Can not Pay!!!!");
    NetworkAlertUI::TryShowWarningTipBox("Can not Pay!!!!");
    return vm.FinishPay();
  }
  UtilLog::Log("CreatePay: pay type {}, set {}, shop {}, goods {}", wanted.PayType(), wanted.SetID(), wanted.ShopID(),
               wanted.GoodID());
  if (const Payment replaced = Orders().Payment; replaced && Orders().IsShipped(replaced->orderid))
    GetAwardsPanel::ShowShowPayFallItem(replaced->GoodID, Deliver(*replaced));
  ResetArgu();
  const auto payment =
      std::make_shared<OpenPayment>(wanted.SetID(), wanted.ShopID(), wanted.GoodID(), wanted.Num(), wanted.PayType());
  Orders().Payment = payment;

  auto request = std::make_shared<ShopCreateOrder>(wanted.SetID(), wanted.ShopID(), wanted.GoodID(), wanted.PayType());
  request->DealResult += {this, [this, payment](const std::string& result, const std::string& order,
                                                const std::string&) { FinishCreateOrder(payment, result, order); }};
  request->OnFailedDelegate += {this, [this, payment](const std::string& why) { FailhPay(payment, why); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void ShopSystemManagerController::ResetArgu() {
  UtilLog::Log("ResetArgu!");
  Orders().Payment = nullptr;
}

namespace {

using Members = NativeBridge::Parameters;

std::string TextOf(const Members& order, const char* name) {
  const std::string* member = order.Find(name);
  return member ? *member : "";
}

// kAllowed, or the key of the text that says why there is nothing to pay.
std::string CheckOrder(const std::string& result, const Members& order) {
  if (TextOf(order, "OrderNO").empty()) return GlobalErrorCode::SHOP_PAY_CREATE_ORDER_FAIL;
  if (result == NetIOErrorCode::SHOP_BUY_NO_GOODS) return GlobalErrorCode::SHOP_BUY_NO_SUCH_GOOD;
  if (result == NetIOErrorCode::SHOP_BUY_SOLD_OUT) return GlobalErrorCode::SHOP_BUY_SOLD_OUT;
  const bool isSound = result == NetIOErrorCode::SHOP_CREATE_ORDER_SUCCESS && TextOf(order, "ECode").empty();
  return isSound ? GlobalErrorCode::kAllowed : GlobalErrorCode::SHOP_PAY_CREATE_ORDER_FAIL;
}

// The platforms: each returns false if it was not asked to charge the player.

std::string KoreanStoreItem(const TypeCsvKrGoods& goods) {
  switch (Edition::sdkPlatform()) {
    case Edition::SDKPlatform::android_kr_google:
    case Edition::SDKPlatform::android_kr_google_test:
      return goods.channel_url1;
    case Edition::SDKPlatform::android_kr_one:
    case Edition::SDKPlatform::android_kr_one_test:
      return goods.channel_url2;
    default:
      return goods.channel_url3;
  }
}

bool ChargeInKorea(const OpenPayment& payment) {
  const TypeCsvKrGoods* goods = GameDataHelper::GetInstance().GetKrGood(payment.GoodID);
  if (!goods) {
    UtilLog::LogError("KrGood is null : {}", payment.GoodID);
    return false;
  }
  const SvrZone* zone = ZoneRoleInfo::GetInstance().GetCurrZone();
  const ObservablePlayer& player = CurrentPlayer();
  return OrvikHelper::GetInstance().OrvikPay(zone ? zone->zid : "", ProtocolConstant::Instance().RoleID,
                                             player.Rolename(), std::to_string(player.Level()), payment.orderid,
                                             KoreanStoreItem(*goods), "0", "0");
}

bool ChargeByYijie(const Members& order) {
  const auto price = engine::Text::ToInt(TextOf(order, "Price"));  // in fen
  if (!price) return false;
  return YijieHelper::GetInstance()->DoPay(TextOf(order, "Subject"), *price, TextOf(order, "OrderNO"),
                                           TextOf(order, "ReturnUrl"));
}

// kAllowed, or the key of the text that says why the player cannot pay.
std::string Charge(const OpenPayment& payment, const Members& order, const std::string& orderInfo) {
  constexpr int kAliPay = 101, kWeChat = 102;  // channels of the phone's side
  const auto check = [](bool isAsked) {
    return isAsked ? GlobalErrorCode::kAllowed : GlobalErrorCode::SHOP_PAY_PROCESS_FAIL;
  };
  if (Edition::languageDefault() == Edition::Language::kr) return check(ChargeInKorea(payment));
  if (IsJapaneseAndroid()) return check(JPSDKHelper::GetInstance().DoGooglePay(ProductOf(payment.GoodID)));
  const std::string type = std::to_string(payment.payType);
  if (type == NetMsgField::paytype_ali) return check(NativeBridge::Call("DoPay", {kAliPay, orderInfo}));
  if (type == NetMsgField::paytype_weixin) return check(NativeBridge::Call("DoPay", {kWeChat, orderInfo}));
  if (type == NetMsgField::paytype_yijie) return check(ChargeByYijie(order));
  return GlobalErrorCode::SHOP_PAY_CREATE_ORDER_FAIL;
}

}  // namespace

// The order's text signs the payment, so it must not reach the log: a parser's own error would quote it.
void ShopSystemManagerController::FinishCreateOrder(const Payment& payment, const std::string& result,
                                                    const std::string& orderInfo) {
  const Members order = NativeBridge::Flatten(NativeBridge::Json::parse(orderInfo, nullptr, false));
  const std::string number = TextOf(order, "OrderNO");
  if (!number.empty() && result == NetIOErrorCode::SHOP_CREATE_ORDER_SUCCESS)
    Orders().AddOrderInfo(number, payment->GoodID);
  if (Orders().Payment != payment) return UtilLog::Log("order {} is for a payment that was replaced", number);

  std::string reason = CheckOrder(result, order);
  if (reason == GlobalErrorCode::kAllowed) {
    payment->orderid = number;
    Orders().Charged = payment;
    reason = Charge(*payment, order, orderInfo);
  }
  if (reason != GlobalErrorCode::kAllowed) EndPayment(reason, reason.c_str());
}

void ShopSystemManagerController::FailhPay(const Payment& payment, const std::string& reason) {
  UtilLog::Log("FailhPay:{}", reason);
  if (Orders().Payment == payment) EndPayment(kUnderWay);
}

// The platform's report

namespace {

// How the platforms say that the player has paid, and what the server is told then.
constexpr struct {
  const char* payType;
  int64_t code, reported;
} kPaidCodes[] = {{NetMsgField::paytype_weixin, 0, 8888},
                  {NetMsgField::paytype_ali, 9000, 9000},
                  {NetMsgField::paytype_ali, 8000, 8000},  // the payment is being processed
                  {NetMsgField::paytype_yijie, YijieHelper::kPaid, YijieHelper::kPaid}};

}  // namespace

void ShopSystemManagerController::DealSDKPayResult(int64_t code) {
  const Payment payment = Orders().Charged;
  if (!payment) return UtilLog::Log("DealSDKPayResult:null {}", code);
  const std::string type = std::to_string(payment->payType);
  bool isOfPlatform = false, isPaid = false;
  int64_t reported = code;
  for (const auto& each : kPaidCodes) {
    if (type != each.payType) continue;
    isOfPlatform = true;
    if (code != each.code) continue;
    isPaid = true;
    reported = each.reported;
  }
  if (isOfPlatform) TakeReport(payment, isPaid);

  const std::string order = payment->orderid;
  const auto request =
      std::make_shared<ShopCheckPayment>(payment->payType, order, reported, std::to_string(payment->GoodID));
  request->OnFailedDelegate += [order](const std::string& why) {
    UtilLog::LogWarning("ShopCheckPayment :the report on order {} was refused: {}", order, why);
  };
  request->SendMsg();  // without alerts: whatever comes of it, the player has paid
}

void ShopSystemManagerController::DealOrvikPayResult(bool isPaid) {
  const Payment payment = Orders().Charged;
  if (!payment) return UtilLog::Log("DealOrvikPayResult:null {}", isPaid);
  TakeReport(payment, isPaid);
}

void ShopSystemManagerController::DealJPGoogleSDKPayResult(bool isPaid, const std::string& token) {
  const Payment payment = Orders().Charged;
  if (!payment) return UtilLog::Log("DealJPGoogleSDKPayResult:null {}", isPaid);
  if (!isPaid || token.empty()) return TakeReport(payment, false);
  const auto request = std::make_shared<JpGooglePay>(std::to_string(payment->GoodID), token, payment->orderid,
                                                     ProductOf(payment->GoodID));
  request->DealResult += {this, [this, payment](int result, const std::string&, const LootObjects&) {
                            TakeReport(payment, result == JpGooglePay::kAccepted);
                          }};
  request->OnFailedDelegate += {this, [this, payment](const std::string& why) { FailhPay(payment, why); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void ShopSystemManagerController::TakeReport(const Payment& payment, bool isPaid) {
  if (Orders().Payment != payment) return;  // it was replaced: its goods come with the server's notice
  if (!isPaid) return EndPayment(GlobalErrorCode::SHOP_PAY_PROCESS_FAIL);
  if (payment->FinishPayTime == 0) {  // platforms may report twice
    AfterFinishPayRefreshShopGoodNum(*payment);
    payment->FinishPayTime = GUtilTime::toUtcTimestamp();
  }
  if (Orders().IsShipped(payment->orderid)) EndPayment(kUnderWay);
}

// Delivery

void ShopSystemManagerController::DealOrderResult(const std::string& order, int64_t good) {
  const Payment payment = Orders().Payment;
  const bool isOpen = payment && payment->orderid == order;
  if (!isOpen) return GetAwardsPanel::ShowShowPayFallItem(good, UserInfoHelper::ShipGoods(good, order));
  if (payment->FinishPayTime != 0) EndPayment(kUnderWay);  // else the platform's report ends it
}

bool ShopSystemManagerController::Deliver(const OpenPayment& payment) {
  if (payment.FinishPayTime == 0) AfterFinishPayRefreshShopGoodNum(payment);
  return UserInfoHelper::ShipGoods(payment.GoodID, payment.orderid);
}

// What the server has shipped is paid, whatever the platform says.
void ShopSystemManagerController::EndPayment(const std::string& reason, const char* tip) {
  ClosePayment(Orders().IsShipped(Orders().Payment->orderid), reason, tip);
}

void ShopSystemManagerController::ClosePayment(bool isShipped, const std::string& reason, const char* tip) {
  ViewModel& vm = *ShopSystemManager;
  const Payment payment = Orders().Payment;
  ResetArgu();
  if (Orders().Charged == payment) Orders().Charged = nullptr;
  std::string result = reason;
  if (isShipped)
    result = Deliver(*payment) ? GlobalErrorCode::SHOP_RMB_BUY_SUCCESS_AND_ADD_PLUS : GlobalErrorCode::kAllowed;
  vm.PayResult = result;
  vm.PaidGood = payment->GoodID;
  vm.hasGoodsToShow = isShipped;
  vm.FinishPay();
  vm.ShowPaidGoods();
  if (!isShipped && tip) ScreenTools::Warn(tip);
  BuyDiamondAdjust(payment->GoodID, isShipped);
}

void ShopSystemManagerViewModel::ShowPaidGoods() {
  if (!std::exchange(hasGoodsToShow, false)) return;
  GetAwardsPanel::ShowShowPayFallItem(PaidGood, PayResult == GlobalErrorCode::SHOP_RMB_BUY_SUCCESS_AND_ADD_PLUS);
}

void ShopSystemManagerController::AfterFinishPayRefreshShopGoodNum(const OpenPayment& payment) {
  ShopInfoHelper::TakeFromStock(payment.buySetID, payment.buyShopID, payment.GoodID, payment.Num);
}

void ShopSystemManagerController::SuccessBuyProduct(const std::string&) {
  if (Orders().Payment) ClosePayment(true, kUnderWay);
}

void ShopSystemManagerController::FailBuyProduct(const std::string&) {
  if (Orders().Payment) EndPayment(GlobalErrorCode::SHOP_PAY_PROCESS_FAIL, GlobalErrorCode::SHOP_PAY_PROCESS_FAIL);
}

void ShopSystemManagerController::FinishCheckPay(const std::string& error, const std::string& order) {
  UtilLog::Log("FinishCheckPay {} {}", error, order);
}

// Orders that are late

void ShopSystemManagerController::RefreshOrderHandler() {
  if (!ProtocolConstant::Instance().IsInGame) return;
  GUtilListener::calledTime({this, &ShopSystemManagerController::RefreshOrderHandler}, REFRESH_INTERN);
  RefreshOrderInfo();
}

void ShopSystemManagerController::RefreshOrderInfo() {
  if (const Payment payment = Orders().Payment; payment && !payment->orderid.empty()) return WaitForGoods(*payment);
  if (++Orders().BackgroundWaitTime < BACKGROUND_RETRY_TIME_INTERN) return;
  if (ProtocolManager::GetInstance().getNormalMsgCount() == 0) Orders().CheckUnShipOrder();
}

// Notice or report may be lost, but not both for long: the one that has come is followed by the end.
void ShopSystemManagerController::WaitForGoods(OpenPayment& payment) {
  const bool isShipped = Orders().IsShipped(payment.orderid);
  if (payment.FinishPayTime == 0 && !isShipped) return;  // the player is still paying
  ++payment.ForegroundWaitTime;
  if (payment.ForegroundWaitTime > RETRY_TIME_MAX) {
    UtilLog::Log("RefreshOrderInfo RETRY_TIME_MAX ");
    return EndPayment(kUnderWay, GlobalErrorCode::RMB_BUY_TIME_OUT);
  }
  if (payment.ForegroundWaitTime <= WAIT_TIME_MAX || isShipped) return;
  if (++payment.TotalWaitTime < RETRY_TIME_INTERN) return;
  payment.TotalWaitTime = 0;
  if (ProtocolManager::GetInstance().getNormalMsgCount() == 0) Orders().CheckUnShipOrder();
}

}  // namespace Tolvane
