#include "net/requests/RuleRequests.h"

#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "proto/activity_play.pb.h"
#include "proto/extra_info.pb.h"
#include "proto/loot_info.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Rule = Entity::ActivityPlayModeType;

TEST_F(RequestTable, RuleData) {
  Entity::ActivityPlay& play = Entity::UserInfo::GetInstance().getActivityPlay();
  const auto isAt = [&](Rule rule, int floor) {
    return [&play, rule, floor] {
      EXPECT_EQ(play.ActivityData()->GetModeType(), rule);
      EXPECT_EQ(play.ActivityData()->Floor(), floor);
    };
  };
  const auto state = Reply<apmod::ActivityGameInstance>("ActOpen: true AttrResetCount: 2 extraInfo { ApOpen: 1 }");
  const auto hasAttributes = [&] { EXPECT_EQ(play.ActivityAttribute()->AttrResetCount, 2); };
  Check({
      {Make<GetRule1Data>(), "roleid=7", Reply<actionmod::R1DataExtra>("Floor: 1 resetCost: 20"), "success",
       [&] { EXPECT_EQ(play.ActivityData()->Rule1Data->RestCost, 20); }},
      {Make<GotoNextFloorRule1>(), "roleid=7", Reply<actionmod::R1DataExtra>("Floor: 2"), "success",
       isAt(Rule::ActivityPlayMode1, 2)},
      {Make<GetRule3Data>(), "roleid=7", Reply<apmod::R3Data>("Floor: 3"), "success", isAt(Rule::ActivityPlayMode3, 3)},
      {Make<GetRule4Data>(), "roleid=7", Reply<apmod::R4Data>("Floor: 4"), "success", isAt(Rule::ActivityPlayMode4, 4)},
      {Make<GetRule4Data>(), "roleid=7", "\x08", "failure E999999", isAt(Rule::ActivityPlayMode4, 4)},
      {Make<GetRule5Data>(), "roleid=7", Reply<apmod::R5Data>("UpperUnlock: true"), "success",
       isAt(Rule::ActivityPlayMode5, -1)},

      {Make<GetRule2Data>(), "roleid=7", state, "success", hasAttributes},
      {Make<APAttributeReset>(), "roleid=7", "", "success", [&] { EXPECT_FALSE(play.ActivityAttribute()); }},
      {Make<APAttributeAdd>("1|0|0|2|0"), "roleid=7&delta=1|0|0|2|0", state, "success", hasAttributes},
      {Make<Rule1LockLevel>("901", "61"), "roleid=7&levelid=901&buffid=61", "", "success",
       isAt(Rule::ActivityPlayMode5, -1)},
  });
}

TEST_F(RequestTable, RewardsOfRules) {
  Entity::ActivityPlay& play = Entity::UserInfo::GetInstance().getActivityPlay();
  play.SetActivityData(Entity::ActivityPlayModeData::FromRule2Data({}));
  const auto reward =
      Reply<lootmod::LootResult>("lootObjects { Type: 13 Value: 50 } extraInfo { ApOpen: 1 R4Data { Floor: 6 } }");
  const char* told = "result 0 [1], side data, success";

  auto finish = Make<FinishRoundGetReward>(3, 4, 901, "", false);
  finish->DearResult += [&](int, const auto&, const actionmod::ExtraInfo& extra, auto&&...) {
    EXPECT_EQ(extra.r4data().floor() - play.ActivityData()->Floor(), 7) << "what is held still is the old state";
  };
  Check({
      {finish, "roleid=7&floor=3&mode=4&levelid=901&difficult=&isspecial=False", reward,
       "result 0 [1] {} 4  False, side data, success", [&] { EXPECT_EQ(play.ActivityData()->Floor(), 6); }},
      {Make<FinishRoundGetReward>(3, 5, 0, "2", true), "roleid=7&floor=3&mode=5&levelid=0&difficult=2&isspecial=True",
       reward, "result 0 [1] {} 5 2 True, side data, success"},
      {Make<GetRule4ExtraBonus>(), "roleid=7", reward, told},
      {Make<GetRule5ExtraBonus>("2", "True"), "roleid=7&difficult=2&isspecial=True", reward, told},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
