#include "net/ProtocolManager.h"

#include <gtest/gtest.h>

#include "engine/files/Options.h"
#include "engine/lua/Lua.h"
#include "engine/types/TypeRegistry.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/json/Lesson.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetMsgSeq.h"
#include "net/NetworkAlertUI.h"
#include "net/Probe.h"
#include "net/requests/BagRequests.h"
#include "net/requests/TimeRequests.h"
#include "proto/error.pb.h"
#include "support/TestSession.h"
#include "ui/framework/NetworkWatingBoxBase.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using View::Panel::NetworkWatingBoxBase;
using BoxState = NetworkWatingBoxBase::BoxState;

class ProtocolManagerTest : public testing::Test {
 protected:
  std::shared_ptr<Probe> Make(int code = Probe::kGame) {
    auto probe = std::make_shared<Probe>(told, code);
    probe->url = session.server.Url("/x");
    return probe;
  }

  TestSession session;
  ProtocolManager& manager = ProtocolManager::GetInstance();
  std::string told;
};

TEST_F(ProtocolManagerTest, TellsWhatIsPending) {
  EXPECT_FALSE(manager.CheckNormalMsg());
  manager.addSvExpItemDic.Set(5, 2);
  EXPECT_TRUE(manager.CheckNormalMsg());
  EXPECT_EQ(NetworkAlertUI::GetBox()->GetBoxState(), BoxState::wait);
  manager.BatchSendSvExpItemMsg();
  EXPECT_FALSE(manager.IsAngNormalMsgNotHandled());

  session.server.Answer("/x", {.silent = true});
  auto probe = Make();
  manager.SendNormalMassage(probe);
  EXPECT_TRUE(manager.IsAngNormalMsgNotHandled());
  EXPECT_THROW(manager.SendNormalMassage(probe), std::logic_error);
}

TEST_F(ProtocolManagerTest, LessonRecordsTravelOnceWithTheNextRequest) {
  session.server.Answer("/x", {.body = "x"});
  auto& lessons = Guide::GuideLessonExecutor::GetInstance();
  lessons.isLessonRunning = true;
  lessons.CurrentLesson = std::make_shared<Guide::Content::Lesson>();
  auto& records = lessons.CurrentLesson->recPointPrepareInfo.emplace();
  records.AddPair(5, 0);
  records.AddPair(3, 1);

  manager.SendNormalMassage(Make(30402));  // tells of them itself
  for (int i = 0; i < 2; ++i) manager.SendNormalMassage(Make());
  lessons.CurrentLesson->recPointPrepareInfo.emplace().AddPair(7, 2);
  bool finished = false;
  manager.SendNormalMessageSeq({Make(30402), Make()}, [&] { finished = true; });  // here it carries them as well
  for (int i = 0; i < 3; ++i) session.Arrive();
  EXPECT_TRUE(finished);

  const std::pair<const char*, const char*> expected[] = {{"", ""}, {"3|5", "1|0"}, {"", ""}, {"7", "2"}, {"", ""}};
  std::multiset<std::pair<std::string, std::string>> sent, wanted(std::begin(expected), std::end(expected));
  for (const auto& request : session.server.Requests())
    sent.emplace(request.Field("pointtype"), request.Field("pointvalue"));
  EXPECT_EQ(sent, wanted);
}

TEST_F(ProtocolManagerTest, TellsTheServerOnWhatItRuns) {
  manager.UploadUserDevice();  // without an address nothing is sent
  session.server.Answer("/temp/active/upload", {.body = "thanks"});
  ProtocolConstant::Instance().URL_BASE_NEW_PROTOCOL = session.server.Url("/");
  manager.UploadUserDevice();
  session.Arrive();
  const auto requests = session.server.Requests();
  ASSERT_EQ(requests.size(), 1u);
  EXPECT_EQ(requests[0].Field("rid"), "7");
  EXPECT_EQ(std::ranges::count(requests[0].Field("eid"), '|'), 9);
}

// Steps

TEST_F(ProtocolManagerTest, AStepWaitsForAllOfTheOneBefore) {
  session.server.Answer("/x", {.body = "x"});
  auto sequence = std::make_shared<NetMsgSeq>(true);
  const auto note = [&](const char* what) { return [this, what] { told += what; }; };
  sequence->AddOneStep({Make(), Make(), Make()}, note("first step\n"));
  sequence->AddOneStep(std::vector<NetMsgSeq::Request>{}, note("nothing to wait for\n"));
  sequence->AddOneStep(Make(), note("last step\n"));
  sequence->OnFinishSeq += [&, seq = sequence.get()] { told += seq->IsComplete() ? "too late\n" : "finish\n"; };
  sequence->StartSendMsg();
  EXPECT_FLOAT_EQ(sequence->GetFinishedStepPercent(), 1 / 3.0f);
  session.server.WaitForRequests(3);
  session.Arrive();
  EXPECT_EQ(session.server.WaitForRequests(4).size(), 4u);
  EXPECT_EQ(told, "reply x\nsuccess\nreply x\nsuccess\nreply x\nsuccess\nfirst step\nnothing to wait for\n");
  EXPECT_FLOAT_EQ(sequence->GetFinishedStepPercent(), 1);
  told.clear();
  session.Arrive();
  EXPECT_EQ(told, "reply x\nsuccess\nlast step\nfinish\n");
  EXPECT_TRUE(sequence->IsComplete());
}

// A new role has no bag yet: that reply ends the request as a failure and then as a success.
TEST_F(ProtocolManagerTest, ASequenceGoesOnAfterARoleWithoutABag) {
  actionmod::ErrorProto none;
  none.set_error("us#BAGISNIL");
  none.set_checkstring("no reply");
  session.server.Answer("/BackpackGetAllItemsLogic", {.body = none.SerializeAsString()});
  session.server.Answer("/x", {.body = "x"});
  manager.SendNormalMessageSeq({std::make_shared<BackpackGetAllItemsLogic>(), Make()}, [this] { told += "finish\n"; });
  session.Arrive();
  session.Arrive();
  EXPECT_EQ(told, "reply x\nsuccess\nfinish\n");
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());
}

TEST_F(ProtocolManagerTest, TwoRepliesToOneRequestDoNotStandForAnother) {
  session.server.Answer("/x", {.body = "x"});
  session.server.Answer("/slow", {.body = "wait"});
  auto slow = Make();
  slow->url = session.server.Url("/slow");
  auto sequence = std::make_shared<NetMsgSeq>(true);
  sequence->AddOneStep({Make(), slow});
  sequence->StartSendMsg();
  manager.ResendMsgInPool();
  session.Arrive();
  EXPECT_FALSE(sequence->IsComplete());
  slow->OnSuccess();
  EXPECT_TRUE(sequence->IsComplete());
}

TEST_F(ProtocolManagerTest, AnAbortedSequenceCallsNobody) {
  session.server.Answer("/x", {.body = "x"});
  auto sequence = std::make_shared<NetMsgSeq>(true);
  const auto note = [this] { told += "never\n"; };
  sequence->OnAnyMsgError = [=](const std::string&) { note(); };
  auto first = Make();
  sequence->AddOneStep(first, note);
  sequence->AddOneStep(Make(), note);
  sequence->OnFinishSeq += note;
  sequence->StartSendMsg();
  EXPECT_EQ(manager.getNormalMsgCount(), 1);
  sequence->Abort();
  EXPECT_EQ(manager.getNormalMsgCount(), 0);
  first->OnError("A0");
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());
  session.Arrive();
  session.Arrive();
  EXPECT_EQ(told, "error A0\nreply x\nsuccess\n") << "only its request's own handlers";
  EXPECT_EQ(session.server.Requests().size(), 1u);
  EXPECT_TRUE(sequence->IsAborted() && !sequence->IsComplete());
}

TEST_F(ProtocolManagerTest, AStepThatCannotBePutTogetherFailsAndBlocksNoOther) {
  session.server.Answer("/x", {.body = "x"});
  const auto broken = Make();
  broken->arguments = {{"roleid", "7"}, {"roleid", "8"}};
  manager.SendNormalMessageSeq({Make(), broken}, [this] { told += "finish\n"; });
  session.Arrive();
  EXPECT_EQ(told, "reply x\nsuccess\nfailed E999999\n");
  EXPECT_FALSE(manager.IsAngNormalMsgNotHandled());
}

TEST_F(ProtocolManagerTest, ARefusalEndsASequenceAndATimeOutDoesNot) {
  session.server.Answer("/x", {.body = "wait"});  // which is no end
  std::weak_ptr<NetMsgSeq> watch;
  const auto start = [&] {
    auto sequence = std::make_shared<NetMsgSeq>(true);
    watch = sequence;
    sequence->SetDefaultMode(NetworkAlertUI::ExceptionMode::backGroundNoWarning);
    sequence->OnAnyMsgFailed = [this](const std::string& why) { told += "any failed " + why + "\n"; };
    sequence->OnAnyMsgTimeOut = [this](engine::HttpState) { told += "any time-out\n"; };
    auto first = Make();
    sequence->AddOneStep(first);
    sequence->AddOneStep(Make());
    sequence->OnFinishSeq += [this] { told += "finish\n"; };
    sequence->StartSendMsg();
    session.Arrive();
    told.clear();
    return first;
  };
  start()->OnInternalError("E1");
  EXPECT_EQ(told, "refused E1\nfailed E1\nany failed E1\n");
  EXPECT_TRUE(watch.expired()) << "nobody needs it any more";

  start()->OnTimeOut({});
  EXPECT_EQ(told, "time-out\nany time-out\n");
  ASSERT_FALSE(watch.expired()) << "it can still go on";
  session.server.Answer("/x", {.body = "x"});
  manager.ResendMsgInPool();
  session.Arrive();
  session.Arrive();
  EXPECT_EQ(told, "time-out\nany time-out\nreply x\nsuccess\nreply x\nsuccess\nfinish\n");
}

// Scripts

TEST_F(ProtocolManagerTest, ScriptsSendAndListen) {
  session.server.Answer("/GetStamina", {.body = ""});
  engine::Lua lua;
  lua.DoText(R"(
      local NetIO = Tolvane.Mirel.Data.NetIO
      local heard = ""
      local function note(what) return function(why) heard = heard .. what .. (why or "") .. ", " end end
      function Heard() return heard end

      function Send(first, second, third, refused)
        first.OnSuccessfulDelegate = note("first")
        local sequence = NetIO.NetMsgSeq(true)
        sequence:AddOneStep(first, note("step"))
        sequence:AddOneStep({second, third}, note("both"))
        sequence.OnFinishSeq = note("finish")
        sequence:StartSendMsg()

        refused.OnFailedDelegate = note("failed ")
        Tolvane.NetworkAlertUI.BindDelegate(refused, Tolvane.NetworkAlertUI.ExceptionMode.loadIntoBattle)
        refused:DealErrorCode("us#E1")

        local manager = NetIO.ProtocolManager.GetInstance()
        pcall(function() manager:SendNormalMassage(nil) end)
        pcall(function() sequence:AddOneStep(nil, nil) end)
        return manager:getNormalMsgCount()
      end)",
             "test");
  const auto request = [] { return engine::ScriptArgument<ProtocolManager::Request>(std::make_shared<GetStamina>()); };
  EXPECT_EQ(lua.Call("Send", {request(), request(), request(), request()}), std::vector{Value(1.0)});
  for (int step = 0; step < 2; ++step) session.Arrive();
  EXPECT_EQ(lua.Call("Heard"), std::vector{Value("failed E1, first, step, both, finish, ")});
  EXPECT_EQ(NetworkAlertUI::GetBox()->GetBoxState(), BoxState::restart);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
