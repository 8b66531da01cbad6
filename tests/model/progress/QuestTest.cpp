#include "model/progress/Quest.h"

#include <gmock/gmock.h>

#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/progress/ObservableJob.h"
#include "proto/achievemod.pb.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Job {
  int64_t id;
  int status = -1;
};

// The first digit of a quest's id is its kind; 73 is of activity 3. There is no quest 99.
class QuestTest : public testing::Test {
 protected:
  QuestTest() {
    UseTables(
        {{"Achievement",
          "ID,quest_type,action_quest_type\n1,0,0\n11,1,0\n21,2,0\n22,2,0\n23,2,0\n51,5,0\n52,5,0\n53,5,0\n61,6,0\n"
          "73,7,3\n81,8,0\n91,9,0"},
         {"LessonTrigger", "recID,quest1,quest2,quest3,uiEvtType\n101,1,11,81,EnterMainScene"}});
  }
  static Quest& quest() { return UserInfo::GetInstance().GetQuest(); }

  // Each entry has a counter as well, which stands at ten times its status.
  static achievemod::Result Reply(const std::vector<Job>& jobs) {
    achievemod::Result reply;
    for (const Job& job : jobs) {
      achievemod::Job& entry = *reply.add_jobs();
      entry.set_id(job.id);
      entry.set_status(job.status);
      achievemod::MetaInfo& meta = *reply.add_metas();
      meta.set_jobid(job.id);
      meta.set_typeid_(job.id == 21 ? "five" : "5");
      meta.set_meta(10 * job.status);
    }
    return reply;
  }
  static std::vector<std::string> Jobs() {
    std::vector<std::string> texts;
    for (const auto& job : quest().QuestJob) texts.push_back(fmt::format("{}: {}", job->ID(), job->Status()));
    return texts;
  }
  static std::vector<std::string> Metas() {
    std::vector<std::string> texts;
    for (const auto& meta : quest().QuestMeta) texts.push_back(fmt::format("{}: {}", meta->JobID(), meta->Meta()));
    return texts;
  }

  static std::vector<std::string> ToldToTheTutorial() {
    std::vector<std::string> lines;
    for (const UIScreenLogInfo& line : UtilLog::Logs()) {
      if (line.myValue.starts_with("== 强制引导 进度更新")) lines.push_back(line.myValue);
    }
    return lines;
  }

  engine::World world_;
};

TEST_F(QuestTest, AFullReplyReplacesWhatIsHeldAndKeepsItsRecords) {
  quest().UpdateQuest(Reply({{21}, {22}, {61}}));
  EXPECT_THAT(Jobs(), ElementsAre("21: -1", "22: -1", "61: -1"));
  const ObservableJob* held = quest().GetJobByID(22);

  // New ones come first; the last entry of two counts; achievements have another record.
  for (int i = 0; i < 2; ++i) {
    quest().UpdateQuest(Reply({{23, 1}, {11}, {22, -1}, {81}, {99}, {22, 0}}));
    EXPECT_THAT(Jobs(), ElementsAre("23: 1", "81: -1", "22: 0"));
    EXPECT_THAT(Metas(), ElementsAre("23: 10", "81: -10", "99: -10", "22: 0"));
    EXPECT_EQ(quest().GetJobByID(22), held);
  }
  EXPECT_EQ(quest().GetJobByID(21), nullptr);
  EXPECT_EQ(quest().GetMetaByID(23)->TypeID(), 5);
  EXPECT_EQ(std::ranges::count(UtilLog::Logs(), "csv == null99", &UIScreenLogInfo::myValue), 2);
}

TEST_F(QuestTest, QuestsOfAnActivityComeWhileItRunsOrItsRewardsCanBeTaken) {
  struct Case {
    int serial;
    bool open, delay, there;
  } cases[] = {{3, true, false, true}, {3, false, true, true}, {3, false, false, false}, {4, true, true, false}};
  for (const Case& each : cases) {
    ActivityPlay& activity = UserInfo::GetInstance().getActivityPlay();
    activity.SetSerial(each.serial), activity.SetActOpen(each.open), activity.SetIsDelayOpen(each.delay);
    quest().UpdateQuest({});
    quest().UpdateQuest(Reply({{73}}));
    EXPECT_EQ(quest().GetJobByID(73) != nullptr, each.there);
    EXPECT_EQ(quest().GetMetaByID(73) != nullptr, each.there);
  }
}

TEST_F(QuestTest, SideDataNeverRemoves) {
  Guide::GuideLessonProgressRecorder::GetInstance().BuildProgressFromQuest();
  quest().UpdateQuest(Reply({{21}, {81}}));
  quest().ChangeQuest(Reply({{81, 0}, {11}, {99}, {1}, {73}}));  // an activity's, although none is open
  EXPECT_THAT(Jobs(), ElementsAre("21: -1", "81: 0", "1: -1", "73: -1"));
  EXPECT_THAT(Metas(), ElementsAre("21: -10", "81: 0", "73: -10"));
  EXPECT_EQ(quest().GetMetaByID(21)->TypeID(), 0);  // no number
  EXPECT_THAT(ToldToTheTutorial(), ElementsAre("== 强制引导 进度更新，任务编号:1"));
}

TEST_F(QuestTest, TellsInWhichKindsARewardWaits) {
  struct Case {
    int64_t id;
    const engine::Property<bool>& flag;
  } cases[] = {{21, quest().HaveNewDailyQuestReceive},     {51, quest().HaveNewGuideQuestReceive},
               {61, quest().HaveNewMainStoryQuestReceive}, {73, quest().HaveNewAPQuestReceive},
               {81, quest().HaveNewFavQuestReceive},       {91, quest().HaveNewApDailyQuestReceive}};
  for (const Case& finished : cases) {
    for (int status : {-1, 0, 1}) {
      quest().ChangeQuest(Reply({{finished.id, status}}));
      for (const Case& each : cases) EXPECT_EQ(each.flag, status == 0 && each.id == finished.id) << finished.id;
    }
  }
}

TEST_F(QuestTest, UnfinishedGuideQuestsCountUpToTheFirstReward) {
  struct Case {
    std::vector<int> status;
    bool reward, inProgress;
  } cases[] = {{{-1, 0, -1}, true, true}, {{0, -1}, true, false}, {{-1, 1}, false, true}, {{1, 1}, false, false}};
  for (const Case& each : cases) {
    std::vector<Job> jobs;
    for (int status : each.status) jobs.push_back({51 + std::ssize(jobs), status});
    quest().UpdateQuest({});
    quest().UpdateQuest(Reply(jobs));
    EXPECT_EQ(quest().HaveNewGuideQuestReceive, each.reward);
    EXPECT_EQ(quest().HaveGuideQuestInProgressReceive, each.inProgress);
  }
}

TEST_F(QuestTest, RecordsTellOnlyWhatIsNew) {
  int calls = 0;
  ObservableJob job(21, 0, 1, 2, false);
  ObservableMetaInfo meta(21, 0, 5, 3);
  auto count = [&](PropertyChangeedObservable&) { ++calls; };
  const auto subscriptions = {job.Subscribe(count), meta.Subscribe(count)};
  achievemod::Job sameJob;
  sameJob.set_valid(1);
  achievemod::MetaInfo sameMeta;
  sameMeta.set_meta(3);
  job.Update(sameJob), meta.Update(sameMeta);
  EXPECT_EQ(calls, 0);
  sameJob.set_status(1), sameJob.set_guide(true), sameMeta.set_meta(4);
  job.Update(sameJob), meta.Update(sameMeta);
  EXPECT_EQ(calls, 2);
  EXPECT_TRUE(job.Guide());
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
