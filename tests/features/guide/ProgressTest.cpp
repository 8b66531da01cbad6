// How the player's quests become his progress in the tutorial.
#include <gmock/gmock.h>

#include "core/GuideEvents.h"
#include "engine/app/World.h"
#include "engine/base/Text.h"
#include "features/guide/GuideLessonProgressMoniter.h"
#include "model/UserInfo.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "proto/achievemod.pb.h"
#include "support/TestLog.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Guide {
namespace {

using Data::Entity::UserInfo;
using Event::GuideUIEvent, Event::UIEvtType;

class ProgressTest : public testing::Test {
 protected:
  // Rows of record, next record and quests; the event is that of the main screen.
  static void UseChain(const std::string& rows) {
    std::string table = "recID,nextID,quest1,quest2,uiEvtType,uiEvtParam,roleLvConstrain,localPrefID";
    for (const std::string& row : engine::Text::Split(rows, " ")) {
      if (!row.empty()) table += "\n" + row + (std::ranges::count(row, ',') < 4 ? ",EnterMainScene" : "");
    }
    UseTables({{"LessonTrigger", table}, {"Achievement", "ID,quest_type\n101,0\n102,0\n103,0"}});
  }
  static void Report(const std::map<int64_t, int>& jobs) {
    achievemod::Result reply;
    for (const auto& [id, status] : jobs) {
      achievemod::Job& job = *reply.add_jobs();
      job.set_id(id);
      job.set_status(status);
    }
    UserInfo::GetInstance().GetQuest().ChangeQuest(reply);
  }
  int RecordFor(UIEvtType type, const std::string& param = "") const {
    const auto trigger = recorder.GetConditionPassedTriggerByUIEvt(GuideUIEvent(type, param));
    return trigger ? trigger->recID : 0;
  }

  engine::World world;
  engine::TestLog log;
  GuideLessonProgressRecorder& recorder = GuideLessonProgressRecorder::GetInstance();
};

TEST_F(ProgressTest, TheMainRecordIsTheFirstThatIsNotPassed) {
  const struct {
    const char* rows;
    std::map<int64_t, int> jobs;
    int mainRecord;
    int faults;
  } cases[] = {
      {"1,2,101,0 2,3,-1,0 3,99,103,0", {{101, 0}, {103, -1}}, 2, 0},
      {"1,2,-1,0 2,3,-1,0 3,4,103,0 4,99,101,0", {{103, 1}, {101, -1}}, 4, 0},
      {"1,2,101,102 2,99,103,0", {{101, 1}, {102, -1}, {103, -1}}, 1, 0},
      {"1,2,101,102 2,99,103,0", {{102, 0}, {103, 1}, {101, -1}}, 99, 0},
      {"1,99,-1,0", {}, 1, 0},
      {"1,7,101,0", {{101, 1}}, 7, 1},
      {"1,2,-1,0 2,1,-1,0", {}, 1, 1},
      {"1,2,0,0 2,99,101,0", {{101, -1}}, 1, 2},
      {"", {}, 1, 0},
  };
  for (const auto& each : cases) {
    UseChain(each.rows);
    UserInfo::GetInstance().GetQuest().UpdateQuest({});
    Report(each.jobs);
    log.Clear();
    recorder.BuildProgressFromQuest();
    EXPECT_EQ(recorder.GetMainRecID(), each.mainRecord) << each.rows;
    EXPECT_EQ(log.Count("get trigger failed") + log.Count("left out"), each.faults) << each.rows;
  }
}

TEST_F(ProgressTest, AReportedQuestMovesTheChainOn) {
  UseChain("1,2,101,0 2,3,-1,0 3,99,103,0 101,0,-1,0");
  Report({{101, -1}, {103, -1}});
  recorder.BuildProgressFromQuest();
  EXPECT_TRUE(recorder.IsAllowEnterIntoGuideScene());
  Report({{101, 0}});
  EXPECT_EQ(recorder.GetMainRecID(), 2);
  EXPECT_EQ(RecordFor(UIEvtType::EnterMainScene), 2);
  recorder.UpdateMainRecIDWhenAutoTriggerFinish();
  EXPECT_EQ(recorder.GetMainRecID(), 3);
  Report({{103, 1}});
  EXPECT_TRUE(recorder.IsForceGuideFinish());
  EXPECT_FALSE(recorder.IsAllowEnterIntoGuideScene());
  EXPECT_EQ(RecordFor(UIEvtType::EnterMainScene), 101) << "free lessons remain";
}

TEST_F(ProgressTest, APassedRecordTakesThoseBeforeItAlong) {
  UseChain("1,3,-1,0 2,3,102,0 3,4,103,0 4,99,101,0");
  Report({{101, -1}, {102, -1}, {103, 0}});
  recorder.BuildProgressFromQuest();
  EXPECT_EQ(recorder.GetMainRecID(), 4);
  EXPECT_EQ(RecordFor(UIEvtType::EnterMainScene), 4) << "record 2 was jumped over";
}

TEST_F(ProgressTest, TheGuideSceneNeedsALessonToPlay) {
  UseChain("2,99,101,0");
  recorder.BuildProgressFromQuest();
  EXPECT_FALSE(recorder.IsAllowEnterIntoGuideScene()) << "the first record is missing";
  UseChain("1,99,101,0");
  recorder.BuildProgressFromQuest();
  EXPECT_TRUE(recorder.IsAllowEnterIntoGuideScene());
  GuideLessonProgressMoniter::isSkipAllGuide() = true;
  EXPECT_FALSE(recorder.IsAllowEnterIntoGuideScene());
}

TEST_F(ProgressTest, AMomentFindsItsLesson) {
  UseChain(
      "101,0,-1,0,LevelUP,,10 102,0,-1,0,LevelUP,,15 103,0,-1,0,PreCombatBegin,501 104,0,-1,0,EnterMainScene,,,once");
  recorder.BuildProgressFromQuest();
  UserInfo::GetInstance().GetPlayer().SetLevel(15);
  EXPECT_EQ(RecordFor(UIEvtType::LevelUP), 102);
  EXPECT_EQ(RecordFor(UIEvtType::PreCombatBegin, "501"), 0) << "the player does not know that level";
  EXPECT_EQ(RecordFor(UIEvtType::PreCombatOver, "501"), 0);

  const auto once = recorder.GetLessonTriggerByRecID(104);
  once->TrySave2LocalPrefAsFinish();
  EXPECT_EQ(RecordFor(UIEvtType::EnterMainScene), 104) << "nobody has logged in";
  Data::NetIO::ProtocolConstant::Instance().RoleID = "7";
  once->TrySave2LocalPrefAsFinish();
  EXPECT_EQ(RecordFor(UIEvtType::EnterMainScene), 0);
  Data::NetIO::ProtocolConstant::Instance().RoleID = "8";
  EXPECT_EQ(RecordFor(UIEvtType::EnterMainScene), 104);
}

TEST_F(ProgressTest, EventsHaveTheIdsOfTheirTriggers) {
  EXPECT_EQ(GuideUIEvent(UIEvtType::EnterMainScene, "").GetUIEventID(), "EnterMainScene");
  EXPECT_EQ(GuideUIEvent(UIEvtType::StoryLineInstanceOpenDetail, "1010101").GetUIEventID(),
            "StoryLineInstanceOpenDetail1010101");
  EXPECT_EQ(Event::CombatFieldEvent(2, 1, 3).fieldCode, 2103);
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide
