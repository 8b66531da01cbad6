#include "features/growth/retired/RuneSlots.h"

#include <gtest/gtest.h>

#include "config/Constants.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/requests/ServantRequests.h"
#include "support/SampleSession.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;

TEST(RuneSlotsTest, TheSixthSlotOpensAtTheHighestStar) {
  SampleSession session;
  session.Fetch({std::make_shared<Mirel::Data::NetIO::GetServantListLogic>()});
  const auto button = SceneObject::Create("slot")->Add<RuneBtnInfo>();
  for (auto part : {&RuneBtnInfo::equipped, &RuneBtnInfo::unEquipped, &RuneBtnInfo::lockTran})
    button.Get()->*part = SceneObject::Create("state", button->Owner());
  const auto shown = [&button](const ServantRuneSlot& slot) {
    button->SetInfo(slot, {});
    return fmt::format("{}{}{}", button->equipped->ActiveSelf(), button->unEquipped->ActiveSelf(),
                       button->lockTran->ActiveSelf());
  };
  constexpr int64_t kEmber = 1001;
  EXPECT_EQ(shown({kEmber, 4}), "falsetruefalse");
  EXPECT_EQ(shown({kEmber, 5}), "falsefalsetrue");
  EXPECT_EQ(shown({kEmber, 5, true}), "truefalsefalse");
  CurrentUser().GetServantInfo().GetObservableServantsByID(kEmber)->SetStar(Constants::Number("CHARACTER_MAX_STAR"));
  EXPECT_EQ(shown({kEmber, 5}), "falsetruefalse");
}

}  // namespace
}  // namespace Tolvane
