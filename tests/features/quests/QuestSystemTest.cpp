#include <gtest/gtest.h>

#include "features/lobby/MainSceneManager.h"
#include "features/quests/QuestSystemManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "proto/achievemod.pb.h"
#include "proto/error.pb.h"
#include "proto/loot_info.pb.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

// Daily quests 1, 2 and 3, of which two have a reward, a guide quest and a favour quest.
constexpr const char* kQuests =
    "Jobs { ID: 1 Status: 0 } Jobs { ID: 2 Status: -1 } Jobs { ID: 3 Status: 0 } Jobs { ID: 5 Status: -1 }"
    "Jobs { ID: 8 Status: 0 } Metas { JobID: 2 Meta: 4 }";

class QuestSystemTest : public testing::Test {
 protected:
  QuestSystemTest() {
    UseTables({{"Achievement",
                "ID,achievement_type,quest_type,achievement_argu1\n1,11,2,3\n2,12,2,9\n3,13,2,1\n5,14,5,1\n8,15,8,1\n"
                "9,16,2,1"},
               {"Constant", "ID,value3\nGOLD_MAX,99999"}});
    Fetch(kQuests);
    MainSceneManager::Setup();
    quests = engine::ViewModelContainer::Current().Find<QuestSystemManagerViewModel>();
    for (engine::Command<>* command : {&quests->AfterFinishQuest, &quests->FinishReceiveAllQuest})
      quests->AddBinding(command->OnPublish([this] { ++ended; }));
  }
  ~QuestSystemTest() override { quests = nullptr; }

  void SetAnswers() {
    Answer("GetAllQuest", MessageOf<achievemod::Result>(kQuests));
    const auto reward = "lootObjects { Type: 13 Value: 50 } lootObjects { Type: 70 Value: 5 }";
    for (const char* request : {"UpdateQuest", "BatchUpdateQuest"})
      Answer(request, MessageOf<lootmod::LootResult>(reward));
  }
  static void Fetch(const char* reply) { CurrentUser().GetQuest().UpdateQuest(MessageOf<achievemod::Result>(reply)); }
  template <class M>
  void Answer(const std::string& request, const M& reply) {
    session.server.Answer("/" + request, {.body = reply.SerializeAsString()});
  }
  void Refuse(const std::string& request) {
    Answer(request, MessageOf<actionmod::ErrorProto>("CheckString: 'no reply' Error: 'us#E5'"));
  }

  // The id, state and counter of each quest, such as "1:0 2:-1(4)".
  static std::string TextOf(const QuestSystemManagerViewModel::Quests& list) {
    std::string text;
    for (const auto& quest : list)
      text += fmt::format("{}{}:{}{}", text.empty() ? "" : " ", quest->ID.Get(), quest->Status.Get(),
                          quest->Meta == 0 ? "" : fmt::format("({})", quest->Meta.Get()));
    return text;
  }
  std::string Daily() const { return TextOf(quests->DailyQuests); }
  std::vector<int64_t> Loots() const {
    std::vector<int64_t> values;
    for (const DrawResultData& loot : quests->QuestLoots) values.push_back(loot.Value);
    return values;
  }

  TestSession session;
  std::shared_ptr<QuestSystemManagerViewModel> quests;
  int ended = 0;
};

TEST_F(QuestSystemTest, EachKindHasAListThatFollowsTheRecord) {
  EXPECT_EQ(Daily(), "1:0 2:-1(4) 3:0");
  EXPECT_EQ(TextOf(quests->GuideQuest), "5:-1");
  EXPECT_TRUE(quests->NewNormalQuest && quests->InProgressGuideQuest);
  EXPECT_FALSE(quests->NewGuideQuest || quests->NewStoryQuest);
  const auto kept = quests->DailyQuests[1];

  Fetch("Jobs { ID: 2 Status: -1 } Jobs { ID: 9 Status: -1 } Metas { JobID: 9 Meta: 1 } Metas { JobID: 2 Meta: 5 }");
  EXPECT_EQ(Daily(), "2:-1(5) 9:-1(1)");
  EXPECT_EQ(quests->DailyQuests[0], kept);
  EXPECT_EQ(TextOf(quests->GuideQuest), "");
  EXPECT_FALSE(quests->NewNormalQuest);

  Fetch("Metas { JobID: 3 Meta: 7 }");
  CurrentUser().GetQuest().ChangeQuest(MessageOf<achievemod::Result>("Jobs { ID: 3 Status: -1 }"));
  EXPECT_EQ(Daily(), "3:-1(7)") << "its counter has come before it";
}

TEST_F(QuestSystemTest, AClaimIsBookedOnceOrTakenBack) {
  struct Case {
    const char *name, *refused;
    bool isForAll;
    const char *claimed, *left;  // while the answer is to come, and after it
    const char *jobs, *types;
    std::vector<int64_t> shown;
    int64_t gold;
  };
  const Case cases[] = {
      {"one", nullptr, false, "1:1 2:-1(4) 3:0", "1:0 2:-1(4) 3:0", "1", "11", {50}, 50},
      {"all", nullptr, true, "1:1 2:-1(4) 3:1", "1:0 2:-1(4) 3:0", "1|3", "11|13", {50}, 50},
      {"one refused", "UpdateQuest", false, "1:1 2:-1(4) 3:0", "1:0 2:-1(4) 3:0", "1", "11", {}, 0},
      {"all refused", "BatchUpdateQuest", true, "1:1 2:-1(4) 3:1", "1:0 2:-1(4) 3:0", "1|3", "11|13", {}, 0},
      {"the fetch refused", "GetAllQuest", false, "1:1 2:-1(4) 3:0", "1:1 2:-1(4) 3:0", "1", "11", {50}, 50},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    Fetch(kQuests);
    SetAnswers();
    if (each.refused) Refuse(each.refused);
    CurrentPlayer().SetGold(0);
    ended = 0;
    const size_t before = session.server.Requests().size();
    each.isForAll ? quests->ReceiveAllQuest(2) : quests->FinishiQuest(1);
    EXPECT_EQ(Daily(), each.claimed);
    EXPECT_EQ(quests->QuestResult, -1);
    EXPECT_EQ(ended, 0);
    session.Arrive();
    session.Arrive();
    const auto claim = session.server.Requests().at(before);
    EXPECT_EQ(claim.Field(each.isForAll ? "jobids" : "jobid"), each.jobs);
    EXPECT_EQ(claim.Field(each.isForAll ? "typeids" : "typeid"), each.types);
    EXPECT_EQ(Daily(), each.left);
    EXPECT_EQ(Loots(), each.shown) << "without the guild's vitality";
    EXPECT_EQ(CurrentPlayer().Gold(), each.gold);
    EXPECT_EQ(quests->QuestResult, each.shown.empty() ? -1 : 0);
    EXPECT_EQ(ended, 1);
  }
}

TEST_F(QuestSystemTest, AGuideQuestIsOpenedOnce) {
  SetAnswers();
  Answer("OpenGuild", lootmod::LootResult());
  quests->OpenGuide(5);
  session.Arrive();
  EXPECT_FALSE(quests->GuideQuest[0]->Guide) << "before the quests have come anew";
  session.Arrive();
  EXPECT_TRUE(quests->GuideQuest[0]->Guide);
  EXPECT_EQ(session.server.Requests().at(0).Field("jobid"), "5");
  quests->OpenGuide(5);
  session.Arrive();
  EXPECT_EQ(session.server.Requests().size(), 2u);

  Fetch(kQuests);
  Refuse("GetAllQuest");
  quests->OpenGuide(5);
  session.Arrive();
  session.Arrive();
  EXPECT_TRUE(quests->GuideQuest[0]->Guide) << "the server has opened it";
}

TEST_F(QuestSystemTest, WithoutAFittingQuestNothingIsSent) {
  quests->FinishiQuest(2);
  quests->FinishiQuest(77);
  quests->ReceiveAllQuest(6);
  quests->OpenGuide(77);
  session.Arrive();
  EXPECT_TRUE(session.server.Requests().empty());
}

}  // namespace
}  // namespace Tolvane
