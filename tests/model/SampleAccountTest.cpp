// The player's record on the replies that are shipped.
#include <gmock/gmock.h>

#include "assets/servers/NetMsgRouter.h"
#include "config/ManagerOfflineIO.h"
#include "core/GUtilUpdate.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "features/lobby/PlayerTimeWithVit.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetMsgSeq.h"
#include "net/NetworkAlertUI.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/BagRequests.h"
#include "net/requests/MailRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/ServantRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/StoryRequests.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

class SampleAccountTest : public testing::Test {
 protected:
  SampleAccountTest() {
    engine::Options::Set("offline.mode", "read");
    NetMsgRouter::Create(std::make_shared<Domain>());
  }
  static std::shared_ptr<NetIO::NetMsgSeq> StartFetch() {
    using namespace NetIO;
    auto fetch = std::make_shared<NetMsgSeq>(true);
    fetch->AddOneStep({std::make_shared<RoleGetRoleInfoLogic>(), std::make_shared<GetServantListLogic>(),
                       std::make_shared<BackpackGetAllItemsLogic>(), std::make_shared<BackpackGetAllEquipsLogic>(),
                       std::make_shared<UserAllProgressLogic>(), std::make_shared<AllShopSet>(),
                       std::make_shared<GetAllQuest>(), std::make_shared<GetAllAchieve>(),
                       std::make_shared<MailFatchAll>(), std::make_shared<GetStoryInfo>()});
    fetch->StartSendMsg();
    return fetch;
  }
  void Fetch() {
    const auto fetch = StartFetch();
    world_.Steps(20);
    ASSERT_TRUE(fetch->IsComplete());
  }

  // Everything that can be watched, by kind
  static std::map<std::string, std::vector<PropertyChangeedObservable*>> Watched() {
    const UserInfo& info = UserInfo::GetInstance();
    std::map<std::string, std::vector<PropertyChangeedObservable*>> all;
    const auto add = [&](const char* kind, const auto& records) {
      for (const auto& record : records) all[kind].push_back(&*record);
    };
    all["player"] = {&info.GetPlayer()};
    add("servants", info.GetServantInfo().ObservableServants());
    for (const auto& servant : info.GetServantInfo().ObservableServants()) add("weapons", servant->ServantWeapons());
    add("items", info.GetPackage().ObservableItems());
    add("equipment", info.GetPackage().ObservableEquips());
    for (const auto* chapters :
         {&info.GetProgress().GetObservableMainChapters(), &info.GetProgress().GetObservableDailyChapters()}) {
      add("chapters", *chapters);
      for (const auto& chapter : *chapters) add("levels", chapter->Levels());
    }
    add("shop sets", info.GetShopAllSets().AllShopSetInfos());
    add("quests", info.GetQuest().QuestJob);
    add("quests under way", info.GetQuest().QuestMeta);
    add("mails", info.GetMails().getCommonMails());
    return all;
  }
  static std::map<std::string, std::vector<int>> Ids() {
    std::map<std::string, std::vector<int>> ids;
    for (const auto& [kind, records] : Watched()) {
      for (const auto* record : records) ids[kind].push_back(record->Id());
    }
    return ids;
  }
  static std::vector<size_t> Stories() {
    std::vector<size_t> counts;
    for (const auto& [id, group] : UserInfo::GetInstance().getStory().StoryGroups) {
      counts.push_back(group.SequenceStory.size());
      counts.push_back(group.SeparatedStory.size());
    }
    return counts;
  }
  static std::vector<int> Counts() {
    const UserInfo& info = UserInfo::GetInstance();
    std::vector<int> counts;
    for (const auto& item : info.GetPackage().ObservableItems()) counts.push_back(item->Num());
    for (const auto& piece : info.GetPackage().ObservableEquips()) counts.push_back(piece->Num());
    for (const auto& chapter : info.GetProgress().GetObservableMainChapters()) counts.push_back(chapter->Count());
    for (const auto& set : info.GetShopAllSets().AllShopSetInfos()) {
      for (const Shop& shop : set->Shops) counts.push_back(static_cast<int>(shop.Goods.size()));
    }
    return counts;
  }

  engine::World world_;
};

TEST_F(SampleAccountTest, TheSameRepliesAgainChangeNoCountAndReplaceNothing) {
  Fetch();
  const auto ids = Ids();
  const auto stories = Stories();
  const auto counts = Counts();
  EXPECT_EQ(ids.size(), 11u) << "some kind has no sample";
  EXPECT_THAT(stories, testing::ElementsAre(0, 2, 3, 0, 1, 0, 3, 0, 1, 0, 2, 0));
  Fetch();
  EXPECT_EQ(Ids(), ids);
  EXPECT_EQ(Stories(), stories);
  EXPECT_EQ(Counts(), counts);
}

struct Screen : engine::Object {
  void Changed(PropertyChangeedObservable&) { ++calls; }
  void Tick() { ++calls; }
  int calls = 0;
};

TEST_F(SampleAccountTest, ARestartLeavesNothingBehind) {
  Fetch();
  PlayerTimeWithVit::GetInstance().SyncActionInit();
  PlayerTimeWithVit::GetInstance().SyncAction();
  Screen screen;
  for (const auto& [kind, records] : Watched()) {
    for (auto* record : records) UserInfo::GetInstance().AddBinding(record->Subscribe({&screen, &Screen::Changed}));
  }
  GUtilUpdate::addUpdateDelat({&screen, &Screen::Tick}, 0.1, true);
  const auto underWay = StartFetch();
  const int before = UserInfo::GetInstance().Id(), calls = screen.calls;

  NetworkAlertUI::RestartGame();
  EXPECT_NE(UserInfo::GetInstance().Id(), before);
  EXPECT_EQ(UserInfo::GetInstance().GetPlayer().Level(), 0);
  world_.Steps(600, 1);
  EXPECT_FALSE(underWay->IsComplete());
  EXPECT_EQ(UserInfo::GetInstance().GetServantInfo().GetAllServantsCount(), 0);
  ManagerOfflineIO::Forget();  // as signing in does
  Fetch();
  EXPECT_GT(UserInfo::GetInstance().GetPlayer().Level(), 0);
  EXPECT_EQ(screen.calls, calls);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
