#include "features/servants/ServantListManager.h"

#include <gmock/gmock.h>

#include "engine/base/Text.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/InstanceManager.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ServantRequests.h"
#include "rules/ServantInfoHelper.h"
#include "support/SampleRole.h"
#include "support/SampleSession.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

constexpr int64_t kBook = 3002, kAwakening = 3022;

class ServantListTest : public testing::Test {
 protected:
  ServantListTest() {
    session.Fetch({std::make_shared<GetServantListLogic>(), std::make_shared<BackpackGetAllItemsLogic>(),
                   std::make_shared<BackpackGetAllEquipsLogic>(), std::make_shared<GetAllQuest>()});
    EnterLobby();
  }
  ~ServantListTest() override { list = nullptr; }

  void EnterLobby() {
    MainSceneManager::Setup();
    list = engine::ViewModelContainer::Current().Find<ServantListManagerViewModel>();
  }

  ServantListItemViewModel& Entry(int64_t id) {
    return **std::ranges::find_if(list->UserServants, [id](const auto& each) { return each->ServantID == id; });
  }

  // What the list and its entries publish while `change` runs, such as "1001.Lv".
  std::string Published(const std::function<void()>& change) {
    std::multiset<std::string> names;
    std::vector<engine::Subscription> watches;
    const auto watch = [&](engine::ViewModel& vm, const std::string& owner) {
      for (engine::Member* member : vm.Members())
        watches.push_back(member->OnPublish([&names, member, owner] { names.insert(owner + member->Name()); }));
    };
    watch(*list, "");
    for (const auto& entry : list->UserServants) watch(*entry, fmt::format("{}.", entry->ServantID.Get()));
    change();
    return engine::Text::Join({names.begin(), names.end()}, " ");
  }

  SampleSession session;
  std::shared_ptr<ServantListManagerViewModel> list;
};

std::string Summary(ServantListItemViewModel& entry) {
  std::string weapons;
  for (const auto& weapon : entry.Weapons())
    weapons += fmt::format(" {}{}{}{}:{}", weapon.id.Get(), weapon.unlock ? "!" : "", weapon.canCompose ? "*" : "",
                           weapon.canPromote ? "^" : "", weapon.promoteLv.Get());
  return fmt::format("{} {} level {}, rank {}, star {}, outfit {}, quest {} {};{}", entry.Info->Name(),
                     entry.isExist ? "owned" : "away", entry.Lv.Get(), entry.Rank.Get(), entry.Star.Get(),
                     entry.Fashion.Get(), entry.FavQuestID.Get(), entry.FavQuestStatus.Get(), weapons);
}

TEST_F(ServantListTest, AnEntryTellsAllThatItsCardShows) {
  EXPECT_EQ(Summary(Entry(kEmber)),
            "Ember owned level 12, rank 2, star 1, outfit 1, quest 8031 0; 2001!^:1 2102!^:1 0:1 0:1");
  EXPECT_EQ(Summary(Entry(kLumi)),
            "Lumi owned level 3, rank 1, star 0, outfit 1, quest 8033 -1; 2201!:1 2202*:1 0:1 0:1");
  EXPECT_EQ(Summary(Entry(kToven)),
            "Red Kite away level 1, rank 1, star 0, outfit 1, quest 8034 -1; 2301:1 2302:1 0:1 0:1");
  EXPECT_EQ(Summary(Entry(kFern)),
            "White Hart away level 1, rank 1, star 0, outfit 1, quest 8035 -1; 2401*:1 2402*:1 0:1 0:1");
  EXPECT_EQ(Entry(kFern).ParentServantListManager(), list.get());
}

TEST_F(ServantListTest, PublishesOnlyWhatAChangeHasMadeDifferent) {
  const std::pair<std::function<void()>, std::string> cases[] = {
      {[] { Servant(kEmber).SelfChange(); }, ""},
      {[] { Servant(kLumi).SetLevel(4); }, "1002.Lv"},
      {[] { Bag().ChangeItemCount(kBook, 1); }, ""},
      {[] { Bag().ChangeItemCount(kFernsShard, 1); }, ""},
      {[] { Bag().ChangeItemCount(kFernsShard, -2); }, "1004.Wp1CanCompose 1004.Wp2CanCompose"},
      {[] { Bag().ChangeItemCount(kFernsShard, 1); }, "1004.Wp1CanCompose 1004.Wp2CanCompose"},
      {[] { Bag().ChangeItemCount(kFernsShard, -10); }, "1004.Wp1CanCompose 1004.Wp2CanCompose"},
      {[] { Bag().ChangeItemCount(kFernsShard, 10); }, "1004.Wp1CanCompose 1004.Wp2CanCompose"},
      {[] { CurrentPlayer().SetGold(1999); }, "1001.CanPromoteWp1 1001.CanPromoteWp2"},
      {[] { CurrentPlayer().SetGold(1998); }, ""},
      {[] { CurrentPlayer().SetGold(2000); }, "1001.CanPromoteWp1 1001.CanPromoteWp2"},
      {[] { Servant(kEmber).ServantWeapons()[0]->SetWaponSpellPromoteLv(2); }, "1001.CanPromoteWp1 1001.Wp1PromoteLv"},
      {[] { CurrentUser().GetQuest().GetJobByID(kFavQuest)->SetStatus(1); }, "1001.FavQuestStatus"},
      {[] { Servant(kFern).SetIsExist(true); }, "1004.isExist"},
  };
  for (size_t i = 0; i < std::size(cases); ++i) EXPECT_EQ(Published(cases[i].first), cases[i].second) << i;
}

// The lobby is made anew after every battle.
TEST_F(ServantListTest, OneSetOfEntriesHearsTheRecordsHoweverOftenThePlayerReturns) {
  const auto first = list;
  for (int battle = 0; battle < 3; ++battle) EnterLobby();
  EXPECT_EQ(list->UserServants.Count(), 4);
  int heard = 0;
  const auto left = first->UserServants[3]->Wp1CanCompose.OnPublish([&] { ++heard; });
  const auto shown = list->UserServants[3]->Wp1CanCompose.OnPublish([&] { heard += 10; });
  Bag().ChangeItemCount(kFernsShard, -1);
  EXPECT_EQ(heard, 10);
}

TEST_F(ServantListTest, TheRedStarFollowsTheLastMissingMaterial) {
  ServantInfoHelper::SetSvHaveNoNewImage(kEmber);
  Servant(kEmber).UnlockServantImageFavState(2);
  CurrentUser().GetQuest().GetJobByID(kFavQuest)->SetStatus(1);
  Bag().ChangeItemCount(kFernsShard, -1);
  CurrentPlayer().SetGold(0);
  EXPECT_FALSE(list->NeedShowRedStar);
  Bag().ChangeItemCount(kFernsShard, 1);
  EXPECT_TRUE(list->NeedShowRedStar);
  Bag().ChangeItemCount(kFernsShard, -1);
  EXPECT_FALSE(list->NeedShowRedStar);
}

TEST_F(ServantListTest, CommandsChooseServants) {
  list->SelectSvFoDevelop(kLumi);
  EXPECT_EQ(engine::ViewModelContainer::Current().Find<SingleServantViewModel>()->ServantCardID, kLumi);

  const auto& chosen = InstanceManager::GetInstance().GetSelectedServantsForNormal();
  for (const char* ids : {"1002,1001", "", "1002,Lumi"}) {
    list->SelectServantForBattle(ids);
    EXPECT_THAT(chosen, testing::ElementsAre(kLumi, kEmber)) << ids;
  }
  for (const char* values : {"1002,7,2,1", "1002,8", "404,8,2,1"}) {
    list->TestChangeServant(values);
    EXPECT_THAT(Summary(Entry(kLumi)), testing::HasSubstr("level 7, rank 2, star 1")) << values;
  }
  engine::TestLog log;
  list->ComposeSv(kLumi);
  EXPECT_EQ(log.Count("废弃命令"), 1);
}

TEST_F(ServantListTest, ARecordWithoutItsRowGetsNoEntry) {
  engine::TestLog log;
  CurrentUser().GetServantInfo().AddObservableServant(ServantCore::NotOwned(404));
  EXPECT_EQ(list->UserServants.Count(), 4);
  EXPECT_GE(log.Count("404"), 1) << log.All();
}

}  // namespace
}  // namespace Tolvane
