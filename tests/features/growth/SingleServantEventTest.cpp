#include "features/growth/development/SingleServantEvent.h"

#include <gmock/gmock.h>

#include "features/growth/elements/CurrentServantWeaponInfoViewModel.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ServantRequests.h"
#include "support/SampleRole.h"
#include "support/SampleSession.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

class SingleServantEventTest : public testing::Test {
 protected:
  SingleServantEventTest() {
    using namespace Data::NetIO;
    session.Fetch({std::make_shared<GetServantListLogic>(), std::make_shared<BackpackGetAllItemsLogic>()});
    MainSceneManager::Setup();
    shown = engine::ViewModelContainer::Current().Find<SingleServantViewModel>();
    weapons = engine::ViewModelContainer::Current().Find<CurrentServantWeaponInfoViewModel>();
  }
  ~SingleServantEventTest() override { shown = nullptr, weapons = nullptr; }

  SampleSession session;
  std::shared_ptr<SingleServantViewModel> shown;
  std::shared_ptr<CurrentServantWeaponInfoViewModel> weapons;
};

std::string Summary(const SingleServantInfo& servant) {
  std::string text = fmt::format(
      "{} level {} {}/{} rank {}{} star {}{} favour {} {}; weapons {} {} {}", servant.id, servant.level, servant.exp,
      servant.expLimt, servant.rank, servant.canRankUp ? "+" : "", servant.star, servant.canStarUp ? "+" : "",
      servant.favLv, servant.favExp, servant.defaultWeapon, servant.selectWeaponID, servant.currentWeaponID);
  for (const auto& weapon : servant.weaponInfos) {
    text += fmt::format("; {}. {} level {} {}/{}{}{}{}{}", weapon->weaponIndex, weapon->id, weapon->level, weapon->exp,
                        weapon->expLimit, weapon->isUnlock ? "" : " locked", weapon->isAwake ? " awake" : "",
                        weapon->canAwake ? " can awake" : "", weapon->canCompound ? " can be made" : "");
  }
  return text;
}

TEST_F(SingleServantEventTest, SumsUpTheShownServantAndItsWeapons) {
  auto& hub = SingleServantEvent::GetInstance();
  shown->ServantCardID = kEmber;
  hub.Bind(*shown, *weapons);
  EXPECT_EQ(Summary(*hub.servantInfo),
            "1001 level 12 300/1200 rank 2 star 1+ favour 2 40; weapons 2001 2001 2001; "
            "1. 2001 level 2 120/400 can awake; 2. 2102 level 2 120/400 can awake");
  weapons->PromoteWeaponSpell();
  shown->ServantCardID = kLumi;
  Bag().ChangeItemCount(3011, -13);
  hub.Rebind();
  EXPECT_EQ(Summary(*hub.servantInfo),
            "1002 level 3 50/300 rank 1 star 0 favour 1 0; weapons 2201 2201 2201; "
            "1. 2201 level 1 0/200; 2. 2202 level 1 0/0 locked can be made");
  EXPECT_EQ(hub.servantInfo->GetWeapon(2202)->composeItem1.num, 15);
  EXPECT_FALSE(hub.servantInfo->GetWeapon(2001));
}

TEST_F(SingleServantEventTest, WithoutTheLobbyARebindChangesNothing) {
  auto& hub = SingleServantEvent::GetInstance();
  int calls = 0;
  hub.OnDataChange += [&calls] { ++calls; };
  hub.Rebind();
  EXPECT_EQ(calls, 0);
  shown->ServantCardID = kEmber;
  hub.Bind(*shown, *weapons);
  shown = nullptr, weapons = nullptr;
  engine::ViewModelContainer::Begin();
  hub.Rebind();
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(hub.servantInfo->id, kEmber);
}

TEST_F(SingleServantEventTest, APreviewKeepsTheChosenWeaponOfTheSameServant) {
  auto& hub = ServantPreviewEvent::GetInstance();
  hub.Bind(kFern);
  EXPECT_EQ(hub.servantInfo->currentWeaponID, 2401);
  hub.servantInfo->currentWeaponID = 2402;
  hub.Bind(kFern);
  EXPECT_EQ(hub.servantInfo->currentWeaponID, 2402);
  hub.Bind(kEmber);
  EXPECT_EQ(hub.servantInfo->currentWeaponID, 2001);
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
