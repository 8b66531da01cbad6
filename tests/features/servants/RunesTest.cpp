#include <gmock/gmock.h>

#include "features/lobby/MainSceneManager.h"
#include "features/servants/SentRequests.h"
#include "features/servants/runes/RuneManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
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

}  // namespace
}  // namespace Tolvane
