#include "support/TestReasons.h"

#include <gtest/gtest.h>

#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Check = std::function<std::string()>;

static void Expect(const Check& check, const std::string& answer) {
  int changes = 0;
  std::vector<engine::Subscription> subscriptions;
  auto watch = [&](auto& record) { subscriptions.push_back(record.Subscribe([&](const auto&) { ++changes; })); };
  const UserInfo& info = UserInfo::GetInstance();
  watch(info.GetPlayer());
  watch(info.GetPackage().ObservableItems());
  for (const auto& item : info.GetPackage().ObservableItems()) watch(*item);
  for (const auto& servant : info.GetServantInfo().ObservableServants()) watch(*servant);
  EXPECT_EQ(check(), answer);
  EXPECT_EQ(changes, 0);
}

void ExpectReasons(const Check& check, const Conditions& fromLastToFirst) {
  Expect(check, "0");
  for (const Condition& condition : fromLastToFirst) {
    condition.breakIt();
    Expect(check, condition.reason);
  }
}

void ExpectSteps(const Check& check, const std::vector<CheckStep>& steps) {
  for (size_t i = 0; i < steps.size(); ++i) {
    SCOPED_TRACE("step " + std::to_string(i));
    Expect(check, steps[i].answer);
    if (steps[i].mend) steps[i].mend();
  }
}

}  // namespace Tolvane
