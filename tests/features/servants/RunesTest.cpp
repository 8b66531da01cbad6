#include <gmock/gmock.h>

#include "config/Constants.h"
#include "features/lobby/MainSceneManager.h"
#include "features/servants/SentRequests.h"
#include "features/servants/runes/RuneManager.h"
#include "features/servants/runes/RuneSlots.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/requests/ServantRequests.h"
#include "proto/mosaic.pb.h"
#include "support/TestMessage.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;

TEST(RuneManagerTest, EachRuneHasAnEntryAndCanBeLocked) {
  SampleSession session;
  MainSceneManager::Setup();
  const auto runes = engine::ViewModelContainer::Current().Find<RuneManagerViewModel>();
  Package& bag = CurrentUser().GetPackage();
  bag.UpdateRuneByProto(MessageOf<mosaicmod::MosaicRoleInfo>("runePage { runes { runeId: 71 dataId: 501 } }"));
  ASSERT_EQ(runes->AllRune.Count(), bag.ObservableRunes().Count());
  const auto last = runes->AllRune[runes->AllRune.Count() - 1];
  EXPECT_EQ(last->ID, 71);
  EXPECT_EQ(last->RuneID, 501);
  EXPECT_EQ(last->ParentRuneManager(), runes.get());

  runes->Lock(71);
  EXPECT_TRUE(last->RuneData->IsLock());
  EXPECT_THAT(SentRequests(session), testing::EndsWith("runeids=71"));
  runes->Unlock(71);
  EXPECT_FALSE(last->RuneData->IsLock());
  EXPECT_THAT(SentRequests(session), testing::EndsWith("runeids=71"));
  runes->Lock(72);
  EXPECT_EQ(SentRequests(session), "");
}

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
  constexpr int64_t kEilin = 1001;
  EXPECT_EQ(shown({kEilin, 4}), "falsetruefalse");
  EXPECT_EQ(shown({kEilin, 5}), "falsefalsetrue");
  EXPECT_EQ(shown({kEilin, 5, true}), "truefalsefalse");
  CurrentUser().GetServantInfo().GetObservableServantsByID(kEilin)->SetStar(Constants::Number("CHARACTER_MAX_STAR"));
  EXPECT_EQ(shown({kEilin, 5}), "falsetruefalse");
}

}  // namespace
}  // namespace Tolvane
