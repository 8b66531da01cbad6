#include "support/TestReasons.h"

#include <gtest/gtest.h>

#include "model/ObservablePlayer.h"
#include "model/ObservableSingleServant.h"
#include "model/Package.h"
#include "model/ServantCore.h"
#include "model/UserInfo.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;

static int ChangesDuring(const std::function<void()>& work) {
  int changes = 0;
  std::vector<engine::Subscription> subscriptions;
  auto watch = [&](auto& record) { subscriptions.push_back(record.Subscribe([&](const auto&) { ++changes; })); };
  const UserInfo& info = UserInfo::GetInstance();
  watch(info.GetPlayer());
  watch(info.GetPackage().ObservableItems());
  for (const auto& item : info.GetPackage().ObservableItems()) watch(*item);
  for (const auto& servant : info.GetServantInfo().ObservableServants()) watch(*servant);
  work();
  return changes;
}

void ExpectReasons(const std::function<std::string()>& check, const Conditions& fromLastToFirst) {
  auto expect = [&](const std::string& reason) { EXPECT_EQ(ChangesDuring([&] { EXPECT_EQ(check(), reason); }), 0); };
  expect("0");
  for (const Condition& condition : fromLastToFirst) {
    condition.breakIt();
    expect(condition.reason);
  }
}

}  // namespace Tolvane
