#include "model/progress/Progress.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/progress/ObservableSingleChapter.h"
#include "support/TestBattle.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Main chapters 501 and 502, daily ones 503 and 504 (weapon material), 505 of an activity. In 501 the way is 11, 12,
// 14 and on to 21 in 502; 13 is an elite level and 15 leads nowhere.
class ProgressTest : public testing::Test {
 protected:
  ProgressTest() {
    UseTables({{"Constant",
                "ID,value2\nFIRST_MAIN_INSTANCE_SET,501\nLAST_CAMPAIGN_INSTANCE_SET,502\n"
                "WEAPON_PIECE_INSTANCE_SET,504"},
               {"InstanceSet", "ID,instance_set_type,instance_set_next\n501,1,502\n502,1,0\n504,2,0\n503,2,0\n505,7,0"},
               {"Instance",
                "ID,instance_set_attached,instance_type\n11,501,2\n12,501,2\n13,501,3\n15,501,2\n14,501,2\n21,502,2\n"
                "31,503,5\n41,504,14"},
               {"InstanceStructure", "ID,next_instance1,next_instance2\n11,12,13\n12,15,14\n14,21,0"}});
  }
  static Progress& progress() { return UserInfo::GetInstance().GetProgress(); }

  // A chapter's levels as marks: "." locked, "o" open, "c" won; each open one was fought once.
  static SingleProgress Chapter(int64_t id, const std::vector<int64_t>& levels, const std::string& marks) {
    SingleProgress chapter{.chapterData = {.ID = id}};
    for (size_t i = 0; i < levels.size(); ++i) {
      const bool open = marks[i] != '.';
      chapter.levelData.push_back(
          {.ID = levels[i], .Pass = marks[i] == 'c', .BattleCount = open, .ResetCount = 2 * open, .Status = open});
    }
    return chapter;
  }
  static std::vector<std::string> Texts(const Progress::Chapters& chapters) {
    std::vector<std::string> texts;
    for (const auto& each : chapters)
      texts.push_back(fmt::format("{} {} {}", each->ID(), each->IsLock() ? "locked" : "open", each->Count()));
    return texts;
  }

  engine::World world_;
};

TEST_F(ProgressTest, AnEmptyReplyGivesLockedChapters) {
  progress().UpdateProgress({}, 2);
  EXPECT_THAT(Texts(progress().GetObservableMainChapters()), ElementsAre("501 locked 0", "502 locked 0"));
  EXPECT_THAT(Texts(progress().GetObservableDailyChapters()), ElementsAre("503 locked 0"));
  EXPECT_THAT(Texts(progress().GetObservableWeaponDailyChapters()), ElementsAre("504 locked 0"));
  EXPECT_THAT(progress().GetObservableActivityProgressChapters(), IsEmpty());
  EXPECT_EQ(progress().GetProgressByChapterID(501)->Levels().size(), 5u);
  EXPECT_FALSE(progress().GetLevelByID(41)->UnLocok());
  EXPECT_EQ(progress().GetLevelByID(99), nullptr);
  EXPECT_EQ(progress().ObservableNewUnlockMainLevel(), 0);
  EXPECT_EQ(progress().ObservableSetWeaoponTime(), 2);
}

struct Watcher : engine::Object {
  void Changed(PropertyChangeedObservable& record) { count = dynamic_cast<ObservableSingleChapter&>(record).Count(); }
  int count = 0;
};

TEST_F(ProgressTest, AFurtherReplyKeepsTheRecordsAndCountsOnce) {
  std::vector<SingleProgress> reply{Chapter(501, {11, 12, 99}, "cco"), Chapter(505, {51, 52}, "o."),
                                    Chapter(504, {41}, "o")};
  progress().UpdateProgress(reply, 0);
  const ObservableSingleChapter* chapter = progress().GetProgressByChapterID(501);
  const ObservableSingleLevel* level = progress().GetLevelByID(12);
  Watcher watcher;
  auto subscription = progress().GetProgressByChapterID(501)->Subscribe({&watcher, &Watcher::Changed});

  for (int fought : {1, 1, 4}) {
    reply[0].levelData[1].BattleCount = fought;
    progress().UpdateProgress(reply, 0);
    EXPECT_THAT(Texts(progress().GetObservableMainChapters()),
                ElementsAre(fmt::format("501 open {}", 1 + fought), "502 locked 0"));
    EXPECT_EQ(watcher.count, 1 + fought);
    EXPECT_EQ(level->BattleCount(), fought);
  }
  EXPECT_EQ(progress().GetProgressByChapterID(501), chapter);
  EXPECT_EQ(progress().GetLevelByID(12), level);
  EXPECT_EQ(progress().GetLevelByID(99), nullptr);  // the tables do not have it there
  EXPECT_TRUE(level->IsClear());
  EXPECT_THAT(Texts(progress().GetObservableWeaponDailyChapters()), ElementsAre("504 open 1"));
  ASSERT_EQ(progress().GetObservableActivityProgressChapters().size(), 1u);
  ASSERT_EQ(progress().GetObservableDailyChapters().size(), 2u);
  EXPECT_EQ(progress().GetProgressByChapterID(505), progress().GetObservableDailyChapters()[1].get());

  progress().ResetBattleCountAndResetCountAll();
  EXPECT_EQ(level->BattleCount(), 0);
  EXPECT_EQ(level->ResetCount(), 0);
  EXPECT_EQ(progress().GetLevelByID(41)->BattleCount(), 0);
  EXPECT_EQ(progress().GetObservableActivityProgressChapters()[0]->Levels()[0]->BattleCount(), 1);
}

TEST_F(ProgressTest, FindsTheNewestMainLevel) {
  struct Case {
    const char* marks;  // of 11, 12, 13, 15, 14
    const char* next;   // of 21, when the next chapter is open
    int64_t newest;
  } cases[] = {
      {".....", "", 0},  {"o....", "", 11},  {"co...", "", 12},
      {"oo...", "", 12}, {"cco..", "", 0},    // elite levels do not count
      {"ccc.o", "", 14},                      // what follows is in the next chapter
      {"ccooo", "", 15},                      // leads nowhere
      {"ccooo", ".", 0}, {"ccccc", "o", 21},  // the last open chapter decides
  };
  for (const Case& each : cases) {
    UserInfo::Dispose();
    std::vector<SingleProgress> reply{Chapter(501, {11, 12, 13, 15, 14}, each.marks)};
    if (*each.next) reply.push_back(Chapter(502, {21}, each.next));
    progress().UpdateProgress(reply, 0);
    EXPECT_EQ(progress().ObservableNewUnlockMainLevel(), each.newest) << each.marks << each.next;
  }
  // With the next chapter open, a level that leads nowhere gives way to later ones.
  progress().UpdateProgress({Chapter(501, {11, 12, 13, 15, 14}, "ccooo")}, 0);
  EXPECT_EQ(progress().FindNewUnlockMainLevel(*progress().GetProgressByChapterID(501)), 14);
}

TEST_F(ProgressTest, OneLevelOpensTheChallenges) {
  progress().UpdateProgress({Chapter(505, {3110002010}, ".")}, 0);
  EXPECT_FALSE(UserInfo::GetInstance().UnLockChallenge);
  progress().UpdateProgress({Chapter(505, {3110002010}, "o")}, 0);
  EXPECT_TRUE(UserInfo::GetInstance().UnLockChallenge);
}

TEST_F(ProgressTest, RemembersTheLastBattle) {
  progress().NewClearStoryLineInstance = 12;
  EXPECT_EQ(progress().GetNewClearStoryLineInstance(), 12);
  EXPECT_EQ(progress().GetNewClearStoryLineInstance(), 0);

  ProgressSimple battle;
  EXPECT_EQ(battle.Update(), 0);
  EXPECT_EQ(battle.CurrentLevel, 0);
  Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>(12, 501);
  battle.Update();
  EXPECT_EQ(battle.CurrentLevel, 12);
  EXPECT_EQ(battle.CurrentChapter, 501);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
