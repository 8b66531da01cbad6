// Hears what the Apple store says of purchases. Nothing sells through that store yet.
#pragma once

#include <memory>
#include <string>

namespace Tolvane {

// The store answers by calling this component by name.
class IAPStoreHelper : public engine::Component {
 public:
  using Text = const std::string&;
  using FunctionString = Delegate<void(const std::string&)>;

  // One purchase
  struct IAPStoreHelperData {
    std::string productID() const;  // the name under which the store sells the goods: the package's id and theirs
    void SetProductID(Text product);
    std::string ID, userName;                    // of the goods and the player
    FunctionString succeed, failed;              // told of the product
    std::string transactionID, transactionData;  // what the server verifies
  };
  using ServerSend = Delegate<void(const IAPStoreHelperData&)>;

  static Ref<IAPStoreHelper> instance();

  // Refused while another purchase is under way.
  void StartBuyProduct(Text good, Text userName, FunctionString succeed, FunctionString failed, ServerSend serverSend);
  void recvGameServerHD(Text transaction) {}  // the server has verified it

  // The store's answers. They may hold a receipt, so the log gets only their names.
  void PayHDPreBuyProductFailed(Text answer) { Finish("PayHDPreBuyProductFailed", &IAPStoreHelperData::failed); }
  void PayHDBuyProudctFailed(Text answer) { Finish("PayHDBuyProudctFailed", &IAPStoreHelperData::failed); }
  void PayHDRestoreProductFailed(Text answer) { Finish("PayHDRestoreProductFailed", &IAPStoreHelperData::failed); }
  void PayHDCancelRestoreProducts(Text answer) { Finish("PayHDCancelRestoreProducts", &IAPStoreHelperData::failed); }
  void PayHDBuyProductSuccess(Text answer) { Finish("PayHDBuyProductSuccess", &IAPStoreHelperData::succeed); }
  void PayHDGotProductsSuccess(Text answer);
  void PayHDVerifyProductReceiptData(Text answer);
  void PayHDVerifyProductReceiptDataRestore(Text answer);

  static void Describe(engine::TypeInfo<IAPStoreHelper>& type);

 private:
  void Finish(const char* answer, FunctionString IAPStoreHelperData::* told);

  static inline Ref<IAPStoreHelper> instance_;
  std::unique_ptr<IAPStoreHelperData> data_;  // null while nothing is bought
  ServerSend serverSendHD_;
};

}  // namespace Tolvane
