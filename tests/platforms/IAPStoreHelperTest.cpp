#include "platforms/IAPStoreHelper.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "engine/native/Native.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

TEST(IAPStoreHelperTest, OnePurchaseAtATimeIsToldOfItsProduct) {
  engine::World world;
  const engine::TestLog log;
  engine::Options::Set("packageId", "org.example");
  std::string told;
  const auto note = [&told](const char* what) { return [&told, what](const std::string& id) { told += what + id; }; };
  IAPStoreHelper& store = *IAPStoreHelper::instance();
  store.StartBuyProduct("21", "ann", note("bought "), note("failed "), {});
  store.StartBuyProduct("22", "ann", note("bought "), note("failed "), {});
  engine::Native::Send("IAPStoreHelper", "PayHDVerifyProductReceiptData", "secret#receipt");
  engine::Native::Send("IAPStoreHelper", "PayHDBuyProductSuccess", "secret");
  engine::Native::Send("IAPStoreHelper", "PayHDBuyProudctFailed", "secret");
  world.Steps(3);
  EXPECT_EQ(told, "bought org.example.21");
  EXPECT_EQ(log.Count("secret"), 0);
}

}  // namespace
}  // namespace Tolvane
