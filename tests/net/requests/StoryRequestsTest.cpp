#include "net/requests/StoryRequests.h"

#include "core/GUtilTime.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Story.h"
#include "proto/common_info.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/story.pb.h"
#include "support/RequestTable.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

// A free story, one for story currency, one of an activity, and one of an activity that costs items from a date on.
class StoryRequests : public RequestTable {
 protected:
  StoryRequests() {
    UseTables({{"Story",
                "ID,type,story_group,unlock_value,extra_time\n1,1,10,30,\n2,2,10,30,\n3,3,10,30,\n"
                "4,3,10,30,20190301120000"},
               {"Constant",
                "ID,channel_group,value2,value3\nSPECIAL_STORY_CURRENCY,0,3034,\n"
                "SPECIAL_STORY_CURRENCY_NUM,0,,2"},
               {"Item", "ID,max_stack\n3034,99"}});
    info.GetPlayer().SetStoryCurrency(100);
    info.GetPlayer().SetActivityStoryCurrency(100);
    info.GetPackage().ChangeItemCount(3034, 3);
  }
  std::string Purse() const {
    return fmt::format("{} {} {}", info.GetPlayer().StoryCurrency(), info.GetPlayer().ActivityStoryCurrency(),
                       info.GetPackage().GetItemNum(3034));
  }
  static void GoTo(int hour, int minute, int second) {  // of 1 March 2019, in the edition's zone
    const auto ticks = engine::DateTime::Of(2019, 3, 1, hour, minute, second)->ticks;
    GUtilTime::SetServerTime(static_cast<double>(ticks / 10'000'000 - GUtilTime::HourOffset() * 3600));
  }

  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
};

TEST_F(StoryRequests, Story) {
  GoTo(11, 59, 59);
  const auto price = [&](const char* left) { return [&, left] { EXPECT_EQ(Purse(), left); }; };
  const auto bought = Reply<lootmod::LootResult>("lootObjects { Type: 13 } extraInfo { ApOpen: 1 }");
  const char* told = "result 0 [1], side data, success";
  Check({
      {Make<GetStoryInfo>(), "roleid=7",
       Reply<storymod::Story>("StoryGroup { key: 10 value { SequenceStory { StoryID: 2 CanUnlock: true } } }"),
       "success", [&] { EXPECT_TRUE(info.getStory().GetStoryGroupById(10)->GetStoryById(2)->CanUnLock); }},
      {Make<BuyStory>("1", true, 0), "roleid=7&storyid=1", bought, told, price("100 100 3")},
      {Make<BuyStory>("2", true, 0), "roleid=7&storyid=2", bought, told,
       [&] {
         EXPECT_EQ(Purse(), "70 100 3");
         EXPECT_TRUE(info.getStory().GetStoryGroupById(10)->GetStoryById(2)->Unlock);
       }},
      {Make<BuyStory>("3", false, 8), "roleid=7&storyid=3", bought, told, price("70 70 3")},
      {Make<BuyStory>("4", true, 0), "roleid=7&storyid=4", bought, told, price("70 40 3")},
      {Make<BuyStory>("99", true, 0), "roleid=7&storyid=99", bought, told, price("70 40 3")},
      {Make<BuyStory>("2", true, 0), "roleid=7&storyid=2", "broken", "failure E999999", price("40 40 3")},
      {Make<EnterStory>("50103"), "roleid=7&instanceid=50103", Reply<actionmod::CommonInfo>("extraInfo { ApOpen: 1 }"),
       "side data, success"},
  });
}

TEST_F(StoryRequests, FromItsDateOnAStoryCostsItems) {
  GoTo(12, 0, 0);
  info.GetPackage().ChangeItemCount(3034, 1);
  for (const char* left : {"100 100 2", "100 100 0", "100 100 0"}) {
    Check({{Make<BuyStory>("4", true, 0), "roleid=7&storyid=4", "", "result 0 [0], success"}});
    EXPECT_EQ(Purse(), left);
  }
}

TEST_F(StoryRequests, TheSenderFindsThePricePaid) {
  const auto request = Make<BuyStory>("2", true, 0);
  int results = 0;
  request->DealBuyStoryResult += [&](int, const auto& loots) {
    EXPECT_EQ(Purse(), "70 100 3");
    EXPECT_EQ(loots.size(), 1);
    ++results;
  };
  request->OnData(Reply<lootmod::LootResult>("lootObjects { Type: 13 }"), "", "", "gameSvr");
  EXPECT_EQ(results, 1);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
