#include "net/requests/PaymentRequests.h"

#include "model/UserInfo.h"
#include "model/shop/OrderInfo.h"
#include "net/requests/GameReply.h"
#include "proto/shop.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

ShopCreateOrder::ShopCreateOrder(int64_t setId, int64_t shopId, int64_t goodId, int paytype)
    : GameRequest(30115, NetMsgType::shop,
                  {{NetMsgField::shopsetid, setId},
                   {NetMsgField::shopid, shopId},
                   {NetMsgField::goodsid, goodId},
                   {NetMsgField::paytype, paytype},
                   {NetMsgField::channelid, ProtocolConstant::Instance().cid},
                   {NetMsgField::userid, ProtocolConstant::Instance().UID},
                   {NetMsgField::zoneid, ProtocolConstant::Instance().ZoneID},
                   {NetMsgField::type, "android"}}),  // whatever the edition
      paytype_(std::to_string(paytype)) {}

void ShopCreateOrder::OnReply(const shopmod::BuyResult& reply) {
  DealResult.CallGuarded(reply.result(), reply.orderinfo(), paytype_);
  OnSuccess();
}

ShopCheckPayment::ShopCheckPayment(int64_t paytype, const std::string& orderno, int64_t returncode,
                                   const std::string& goodsid)
    : GameRequest(30116, NetMsgType::shop,
                  {{NetMsgField::paytype, paytype},
                   {NetMsgField::orderno, orderno},
                   {NetMsgField::returncode, returncode},
                   {NetMsgField::goodsid, goodsid}}) {}

void ShopCheckPayment::Apply(const shopmod::PayResult& reply) {
  DealResult.CallGuarded(reply.errcode(), reply.orderno());
}

namespace {

Entity::OrderInfo& Orders() { return Entity::UserInfo::GetInstance().GetOrderInfo(); }

}  // namespace

AllOrderInfo::AllOrderInfo() : GameRequest(30117, NetMsgType::shop) {}

void AllOrderInfo::AddArgumentsBeforeSend() {
  known_ = Orders().Numbers();
  GameRequest::AddArgumentsBeforeSend();
}

void AllOrderInfo::Apply(const shopmod::OrderResult& reply) { Orders().UpdateOrderInfo(reply, known_); }

void StorePurchase::OnReply(const shopmod::IOSPay& reply) {
  DealResult.CallGuarded(reply.result(), reply.transactionid(), reply.loots());
  OnSuccess();
}

JpGooglePay::JpGooglePay(const std::string& goodsid, const std::string& googledata, const std::string& transactionid,
                         const std::string& productId)
    : StorePurchase(30119, {{NetMsgField::goodsid, goodsid},
                            {NetMsgField::userid, ProtocolConstant::Instance().UID},
                            {NetMsgField::googledata, googledata},
                            {NetMsgField::transactionid, transactionid},
                            {NetMsgField::zoneid, ProtocolConstant::Instance().ZoneID},
                            {NetMsgField::productId, productId}}) {}

IOSPay::IOSPay(const std::string& goodsid, const std::string& iosdata, const std::string& transactionid)
    : StorePurchase(30118, {{NetMsgField::goodsid, goodsid},
                            {NetMsgField::userid, ProtocolConstant::Instance().UID},
                            {NetMsgField::iosdata, iosdata},
                            {NetMsgField::transactionid, transactionid},
                            {NetMsgField::zoneid, ProtocolConstant::Instance().ZoneID}}) {}

void IOSPay::IOSPaySend(const IAPStoreHelper::IAPStoreHelperData& purchase) {
  ProtocolManager::GetInstance().SendNormalMassage(
      std::make_shared<IOSPay>(purchase.ID, purchase.transactionData, purchase.transactionID));
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterPaymentRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<ShopCreateOrder>();
  types.Add<ShopCheckPayment>();
  types.Add<AllOrderInfo>();
  types.Add<JpGooglePay>();
  types.Add<IOSPay>();
}

}  // namespace Tolvane
