#include "rules/ProgressInfoHelper.h"

#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/servants/ServantCore.h"
#include "support/TestNative.h"
#include "support/TestReasons.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

// A Sunday is day 0 here, so that a day's number is its weekday.
void SetDay(int day) {
  const auto noon = engine::DateTime::Of(2026, 3, 1 + day, 12)->AddSeconds(-GUtilTime::HourOffset() * 3600);
  GUtilTime::SetServerTime(static_cast<double>(noon.ticks / 10'000'000));
}

// Chapter 501 of the story with levels 11 to 17, the trials 3020001 and 3020002, the task 3020006, and 503, a daily
// chapter on all days.
class ProgressInfoHelperTest : public testing::Test {
 protected:
  using Rules = ProgressInfoHelper;

  explicit ProgressInfoHelperTest(const char* channel = "") {
    engine::Options::Set("channelId", channel);
    UseTables({{"Constant",
                "ID,value2,value3\nFIRST_MAIN_INSTANCE_SET,501,0\nELITE_INSTANCE_REFRESH_EVERYDAY,0,2\n"
                "WEAPON_PIECE_LOOT_NUM,0,3\nWEAPON_PIECE_INSTANCE_SET,504,0\nWEAPON_PIECE_APPOINT_GOLD_R,100,0\n"
                "WEAPON_PIECE_APPOINT_GOLD_SR,200,0\nWEAPON_PIECE_APPOINT_GOLD_SSR,300,0"},
               {"InstanceSet",
                "ID,instance_set_type,instance_set_enter_limit,first_instance\n501,1,0,11\n503,2,2,31\n504,2,2,41\n"
                "505,7,2,0\n3020001,2,2,31\n3020002,2,2,31\n3020006,2,2,31"},
               {"Instance",
                "ID,instance_set_attached,instance_type,instance_enter_level,instance_stamina_victory,"
                "instance_stamina_enter\n"
                "11,501,2,0,0,0\n12,501,2,0,0,0\n13,501,2,0,0,0\n14,501,2,0,0,0\n15,501,2,0,0,0\n16,501,2,0,0,0\n"
                "17,501,2,0,0,0\n18,501,3,0,0,0\n31,503,5,0,4,6\n41,504,14,5,4,6\n51,505,21,0,0,0\n"
                "61,3020001,6,0,90,90\n62,3020002,6,0,90,90\n66,3020006,6,0,90,90"},
               {"InstanceStructure", "ID,next_instance1\n11,12\n12,13\n13,14\n14,15\n15,16\n16,17"},
               {"EverydayGames",
                "ID,instance_set1,instance_set2,instance_set_argu1,instance_set_argu2\n"
                "1,3020002,3020001,1,64\n2,3020006,0,0,2"},  // Monday, Sunday; Tuesday
               {"Diamond", "ID,elite_instance_refresh_cost\n1,20\n2,40"},
               {"ServantWeapon",
                "ID,servant_id,can_see,weapon_rare\n2001,1001,1,1\n2002,1001,1,2\n2003,1001,1,3\n2004,1001,1,4\n"
                "2005,1001,1,5\n2006,1001,1,6"}});
    UserInfo::GetInstance().SetProgress({}, 0);
  }
  static ObservablePlayer& player() { return UserInfo::GetInstance().GetPlayer(); }
  static Progress& progress() { return UserInfo::GetInstance().GetProgress(); }
  static ObservableSingleLevel& level(int64_t id) { return *progress().GetLevelByID(id); }
  static ObservableSingleChapter& chapter(int64_t id) { return *progress().GetProgressByChapterID(id); }

  engine::World world_;
};

TEST_F(ProgressInfoHelperTest, ADayIsAMarkInSeven) {
  struct Case {
    int day;
    const char* key;
    bool open;
  } cases[] = {{7, "1000000", true},  {1, "1000000", false}, {1, "0000001", true},
               {0, "1111111", false}, {8, "1111111", false}, {1, "", false}};
  for (const Case& each : cases) EXPECT_EQ(Rules::CanPlay(each.day, each.key), each.open) << each.day << each.key;
  SetDay(0);
  EXPECT_EQ(Rules::CurrentDay(), 7);
  SetDay(1);
  EXPECT_EQ(Rules::CurrentDay(), 1);
}

TEST_F(ProgressInfoHelperTest, DailyChaptersOpenOnTheirDays) {
  struct Case {
    int64_t level;
    int day;  // the one on which it is open
  } cases[] = {{61, 1}, {62, 7}, {66, 2}};
  for (const Case& each : cases) {
    for (int day = 1; day <= 7; ++day) {
      SetDay(day);
      EXPECT_EQ(Rules::GetDailyErrorCode(each.level), day == each.day ? "CE41128" : "CE41129") << each.level << day;
    }
  }
  EXPECT_TRUE(Rules::IsPlayTrialToday(3020002));
  EXPECT_FALSE(Rules::IsPlayTrialToday(99)) << "like the first trial";
  SetDay(1);
  EXPECT_TRUE(Rules::IsPlayTrialToday(99));

  chapter(503).SetCount(2);
  ExpectSteps([] { return Rules::GetDailyErrorCode(31); },
              {{"CE41127", [] { chapter(503).SetCount(1); }}, {"CE41128", [] { player().SetStamina(10); }}, {"0"}});
  EXPECT_EQ(Rules::GetDailyErrorCode(99), "CE41129");
}

TEST_F(ProgressInfoHelperTest, ALevelIsOpenWithItsChapter) {
  struct Case {
    int64_t chapter, level;
  } cases[] = {{501, 11}, {501, 18}, {503, 31}};
  for (const Case& each : cases) {
    chapter(each.chapter).SetIsLock(true);
    EXPECT_FALSE(Rules::isInstanceSetUnLock(each.chapter));
    level(each.level).SetUnLocok(true);
    EXPECT_FALSE(Rules::isInstanceUnLock(each.level));
    chapter(each.chapter).SetIsLock(false);
    EXPECT_TRUE(Rules::isInstanceSetUnLock(each.chapter));
    EXPECT_TRUE(Rules::isInstanceUnLock(each.level)) << each.level;  // without stamina, too
  }
  EXPECT_FALSE(Rules::isInstanceUnLock(12));
  chapter(503).SetCount(2);
  EXPECT_FALSE(Rules::isInstanceUnLock(31));

  chapter(504).SetIsLock(false);
  level(41).SetUnLocok(true);
  EXPECT_TRUE(Rules::isInstanceSetUnLock(504));
  for (int64_t id : {41, 51, 99}) EXPECT_FALSE(Rules::isInstanceUnLock(id)) << "other kinds are not asked for here";
  EXPECT_FALSE(Rules::isInstanceSetUnLock(505));
  EXPECT_FALSE(Rules::isInstanceSetUnLock(99));
}

TEST_F(ProgressInfoHelperTest, CanRestBattleCount) {
  EXPECT_EQ(Rules::CanRestBattleCount(99), "CE41101");
  EXPECT_EQ(Rules::CanRestBattleCount(11), "CE41102");
  level(18).SetResetCount(2);
  ExpectSteps([] { return Rules::CanRestBattleCount(18); }, {{"CE41103", [] { level(18).SetUnLocok(true); }},
                                                             {"CE41104", [] { level(18).SetResetCount(1); }},
                                                             {"CE41105", [] { player().SetDiamond(40); }},
                                                             {"0"}});
  player().SetDiamond(20);
  EXPECT_EQ(Rules::CanRestBattleCount(18), "CE41105");
  level(18).SetResetCount(0);
  EXPECT_EQ(Rules::CanRestBattleCount(18), "0");
}

TEST_F(ProgressInfoHelperTest, WeaponMaterial) {
  player().SetLevel(4);
  ExpectSteps([] { return Rules::CanFightWeaponMaterialLevel(41); },
              {{"CE41152", [] { player().SetLevel(5); }}, {"CE41150", [] { level(41).SetUnLocok(true); }}, {"0"}});

  progress().ObservableSetWeaoponTime() = 3;
  EXPECT_EQ(Rules::CanSetTargerWeapon(0), "0");
  EXPECT_EQ(Rules::CanOpenSetWeaponPanel(), "CE41154");
  auto own = [] {
    UserInfo::GetInstance().GetServantInfo().AddObservableServant(
        {.ServantCardID = 1001,
         .WeaponCardIDs = {2001, 2002, 2003, 2004, 2005, 2006},
         .WeaponSpellPromoteLvs = {1, 1, 1, 1, 1, 1},
         .WpSkins = {1, 1, 1, 1, 1, 1},
         .WpCurSkin = {1, 1, 1, 1, 1, 1},
         .IsExist = true});
  };
  ExpectSteps([] { return Rules::CanSetTargerWeapon(2003); },
              {{"CE41155", own},
               {"CE41154", [] { progress().ObservableSetWeaoponTime() = 2; }},
               {"CE41151", [] { player().SetGold(200); }},
               {"0"}});
  struct Case {
    int64_t weapon;
    const char* answer;
  } cases[] = {{2001, "CE41153"}, {2002, "0"},       {2004, "CE41151"},
               {2005, "CE41153"}, {2006, "CE41151"}, {2099, "CE41155"}};
  for (const Case& each : cases) EXPECT_EQ(Rules::CanSetTargerWeapon(each.weapon), each.answer) << each.weapon;
  EXPECT_EQ(Rules::CanOpenSetWeaponPanel(), "0");
}

// Begins, wins and loses each.
const std::vector<std::string>& EventsOf(std::initializer_list<int64_t> levels) {
  const auto events = TestNative::AnalyticsEvents();
  for (int64_t level : levels) {
    ProgressInfoHelper::TrackJPStoryLine(level, true, false);
    ProgressInfoHelper::TrackJPStoryLine(level, false, true);
    ProgressInfoHelper::TrackJPStoryLine(level, false, false);
  }
  return *events;
}

struct JapaneseEditionTest : ProgressInfoHelperTest {
  JapaneseEditionTest() : ProgressInfoHelperTest("70") {}
};

TEST_F(JapaneseEditionTest, ReportsTheFirstLevels) {
  engine::Options::Set("adjust.LVL1_6_WIN", "mine");
  EXPECT_THAT(EventsOf({11, 13, 16, 17, 31, 99}),
              ElementsAre("l9pmxw", "w7zxqa", "x6qwmz", "f2mzrk", "v8jxty", "w4ycxs", "mine"));
}

TEST_F(ProgressInfoHelperTest, OtherEditionsReportNothing) { EXPECT_THAT(EventsOf({11}), ElementsAre()); }

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
