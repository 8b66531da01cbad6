#include "platforms/IAPStoreHelper.h"

#include "core/UtilLog.h"
#include "engine/native/Device.h"

namespace Tolvane {

std::string IAPStoreHelper::IAPStoreHelperData::productID() const { return engine::Device::PackageId() + "." + ID; }

void IAPStoreHelper::IAPStoreHelperData::SetProductID(Text product) {
  if (!product.empty()) ID = product.substr(product.rfind('.') + 1);
}

Ref<IAPStoreHelper> IAPStoreHelper::instance() {
  if (!instance_) {
    const Ref<SceneObject> object = SceneObject::Create("IAPStoreHelper");
    object->KeepAcrossScenes();
    instance_ = object->Add<IAPStoreHelper>();
  }
  return instance_;
}

void IAPStoreHelper::StartBuyProduct(Text good, Text userName, FunctionString succeed, FunctionString failed,
                                     ServerSend serverSend) {
  if (data_) return UtilLog::LogError("上一次订单没结束");
  data_ = std::make_unique<IAPStoreHelperData>();
  data_->ID = good;
  data_->userName = userName;
  data_->succeed = std::move(succeed);
  data_->failed = std::move(failed);
  serverSendHD_ = std::move(serverSend);
}

void IAPStoreHelper::Finish(const char* answer, FunctionString IAPStoreHelperData::* told) {
  UtilLog::Log(answer);
  const std::unique_ptr<IAPStoreHelperData> data = std::move(data_);  // the callback may start the next purchase
  if (data) (*data.*told)(data->productID());
}

void IAPStoreHelper::PayHDGotProductsSuccess(Text) { UtilLog::Log("PayHDGotProductsSuccess"); }
void IAPStoreHelper::PayHDVerifyProductReceiptData(Text) { UtilLog::Log("PayHDVerifyProductReceiptData"); }
void IAPStoreHelper::PayHDVerifyProductReceiptDataRestore(Text) {
  UtilLog::Log("PayHDVerifyProductReceiptDataRestore");
}

void IAPStoreHelper::Describe(engine::TypeInfo<IAPStoreHelper>& type) {
#define ANSWER(name) type.NativeMethod(#name, &IAPStoreHelper::name);
  ANSWER(PayHDPreBuyProductFailed)
  ANSWER(PayHDBuyProudctFailed)
  ANSWER(PayHDRestoreProductFailed)
  ANSWER(PayHDCancelRestoreProducts)
  ANSWER(PayHDBuyProductSuccess)
  ANSWER(PayHDGotProductsSuccess)
  ANSWER(PayHDVerifyProductReceiptData)
  ANSWER(PayHDVerifyProductReceiptDataRestore)
#undef ANSWER
}

}  // namespace Tolvane
