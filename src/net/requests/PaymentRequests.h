// Requests of purchases with money.
#pragma once

#include "net/requests/GameRequest.h"
#include "platforms/IAPStoreHelper.h"

namespace shopmod {
class BuyResult;
class IOSPay;
class OrderResult;
class PayResult;
}  // namespace shopmod

namespace Tolvane::Mirel::Data::NetIO {

// Makes an order, which the edition's payment platform is to charge.
class ShopCreateOrder : public GameRequest<shopmod::BuyResult> {
 public:
  ShopCreateOrder(int64_t setId, int64_t shopId, int64_t goodId, int paytype);
  Signal<const std::string&, const std::string&, const std::string&>
      DealResult;  // how it went, the order, the pay type

 private:
  void OnReply(const shopmod::BuyResult& reply) override;

  const std::string paytype_;
};

// Reports what the platform has said of a payment.
class ShopCheckPayment : public GameRequest<shopmod::PayResult> {
 public:
  ShopCheckPayment(int64_t paytype, const std::string& orderno, int64_t returncode, const std::string& goodsid);
  Signal<const std::string&, const std::string&> DealResult;  // the error code and the order's number

 private:
  void Apply(const shopmod::PayResult& reply) override;
};

// Fetches the player's orders.
class AllOrderInfo : public GameRequest<shopmod::OrderResult> {
 public:
  AllOrderInfo();
  void AddArgumentsBeforeSend() override;

 private:
  void Apply(const shopmod::OrderResult& reply) override;

  std::vector<std::string> known_;  // the orders when it was sent: the reply may lack those that are made later
};

// Has the server verify what a store says that the player has bought.
class StorePurchase : public GameRequest<shopmod::IOSPay> {
 public:
  Signal<int, const std::string&, const Entity::LootObjects&> DealResult;  // 1 if it counts, the transaction, the goods
  static constexpr int kAccepted = 1;

 protected:
  StorePurchase(int code, Arguments arguments) : GameRequest(code, NetMsgType::shop, arguments) {}

 private:
  void OnReply(const shopmod::IOSPay& reply) override;
};

class JpGooglePay : public StorePurchase {
 public:
  JpGooglePay(const std::string& goodsid, const std::string& googledata, const std::string& transactionid,
              const std::string& productId);
};

class IOSPay : public StorePurchase {
 public:
  IOSPay(const std::string& goodsid, const std::string& iosdata, const std::string& transactionid);
  static void IOSPaySend(const IAPStoreHelper::IAPStoreHelperData& purchase);
};

}  // namespace Tolvane::Mirel::Data::NetIO
