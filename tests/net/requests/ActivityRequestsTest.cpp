#include "net/requests/ActivityRequests.h"

#include <gmock/gmock.h>

#include "core/GuideEvents.h"
#include "model/UserInfo.h"
#include "model/activities/Activity.h"
#include "net/ProtocolManager.h"
#include "proto/activity.pb.h"
#include "proto/common_info.pb.h"
#include "proto/error.pb.h"
#include "proto/guide.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/mirror.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using testing::ElementsAre;
using Records = std::vector<int>;

TEST_F(RequestTable, Activity) {
  const Entity::Activity& activity = Entity::UserInfo::GetInstance().getActivity();
  std::vector<int64_t> mirrors;
  OnMirrorExists() += [&](int64_t id) { mirrors.push_back(id); };
  OnMirrorsListed() += [&](const rolemod::RoleMirror& reply) {
    mirrors.insert(mirrors.end(), reply.rolemirrorids().begin(), reply.rolemirrorids().end());
  };
  int draws = 0;
  Framework::Event::EventEngine::NewListener_UIGuide<Guide::Event::GuideDrawFinishEvent>([&](const auto&) { ++draws; });
  const auto done = Reply<actionmod::CommonInfo>("Result: 'ok' extraInfo { ApOpen: 1 }");
  const auto refused = Reply<actionmod::CommonInfo>("Result: 'no' extraInfo { ApOpen: 1 }");
  const auto reward = Reply<lootmod::LootResult>("lootObjects { Type: 13 } extraInfo { ApOpen: 1 }");
  Check({
      {Make<GetAllActivity>(), "roleid=7",
       Reply<activitymod::ActivityListLua>("ActivityInstanceProtos { ActivityType: 6 BaseID: 20 }"
                                           "ActivityInstanceProtos { ActivityType: 5 BaseID: 50 }"),
       "success",
       [&] {
         EXPECT_THAT(activity.ActIds, ElementsAre(20, 50));
         EXPECT_EQ(activity.DrawActivityDatas.size(), 1);
       }},
      {Make<GetAllActivity>(), "roleid=7", "", "success", [&] { EXPECT_THAT(activity.ActIds, ElementsAre(20, 50)); }},
      {Make<ActivitySign>(), "roleid=7", Reply<actionmod::CommonInfo>("extraInfo { ApOpen: 1 }"), "side data, success"},
      {Make<ReceiveRechargeReward>("3"), "roleid=7&serial=3", reward, "result 0 [1], side data, success"},

      {Make<LessonTriggerStateGetAll>(), "roleid=7", Reply<guidemod::GuidesProto>("GuidePointInfo { PointType: 3 }"),
       "success"},
      {Make<LessonTriggerStateUpdate>(Records{3, 5}, Records{1, 2}), "roleid=7&pointtype=3|5&pointvalue=1|2", done,
       "success"},
      {Make<LessonTriggerStateUpdate>(Records{3}, Records{1}), "roleid=7&pointtype=3&pointvalue=1", refused,
       "failure E999999"},
      {Make<GuideDrawLogic>(2), "roleid=7&guidedrawserial=2", reward, "result 0 [1], side data, success",
       [&] { EXPECT_EQ(draws, 1); }},

      {Make<MirrorSave>(true, 2045), "sourceroleid=7&targetroleid=2045&roleid=7", refused, "failure E999999",
       [&] { EXPECT_THAT(mirrors, ElementsAre()); }},
      {Make<MirrorSave>(true, 2045), "sourceroleid=7&targetroleid=2045&roleid=7", done, "success",
       [&] { EXPECT_THAT(mirrors, ElementsAre(2045)); }},
      {Make<MirrorLoad>(2045), "sourceroleid=2045&targetroleid=7&roleid=7", refused, "success"},
      {Make<MirrorGet>(), "roleid=7", Reply<rolemod::RoleMirror>("RoleMirrorIDs: [1001, 1002]"), "success",
       [&] { EXPECT_THAT(mirrors, ElementsAre(2045, 1001, 1002)); }},
  });
}

TEST_F(RequestTable, TheTutorialFailsBeforeItTellsOfARefusal) {
  const auto refusal = Reply<actionmod::ErrorProto>("CheckString: 'no reply' Error: 'us#E5'");
  Check({
      {Make<LessonTriggerStateGetAll>(), "roleid=7", refusal, "failure E5, refusal E5"},
      {Make<LessonTriggerStateUpdate>(Records{3}, Records{1}), "roleid=7&pointtype=3&pointvalue=1", refusal,
       "failure E5, refusal E5"},
      {Make<GuideDrawLogic>(2), "roleid=7&guidedrawserial=2", refusal, "failure E5, refusal E5"},
  });
}

TEST_F(RequestTable, RecordsWithoutTheirStatesAreNotSent) {
  for (const auto& [ids, states] : {std::pair(Records(), Records()), std::pair(Records{3, 5}, Records{1})}) {
    int failures = 0;
    const auto request = std::make_shared<LessonTriggerStateUpdate>(ids, states);
    request->OnFailedDelegate += [&](const std::string&) { ++failures; };
    ProtocolManager::GetInstance().SendNormalMassage(request);
    EXPECT_EQ(failures, 1);
  }
  session.Arrive();
  EXPECT_TRUE(session.server.Requests().empty());
  EXPECT_EQ(ProtocolManager::GetInstance().getNormalMsgCount(), 0);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
