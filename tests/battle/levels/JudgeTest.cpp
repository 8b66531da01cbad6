#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/TestLevel.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "engine/app/World.h"
#include "engine/data/Json.h"
#include "support/TestBattle.h"
#include "support/TestLog.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Level {
namespace {

using Framework::Event::EventEngine;
using Judge = BattleQuestManager;
using testing::ElementsAre;

// Triggers are written "EnemyKill true A,B; HeroPerish", the rows of a table "0 1; 2".
std::string Quest(std::string_view triggers, std::string_view win, std::string_view lose) {
  engine::Json quest = {{"Triggers", engine::Json::array()}};
  for (const std::string& trigger : engine::Text::Split(triggers, ";")) {
    const std::vector<std::string> words = engine::Text::Split(engine::Text::Trim(trigger), " ");
    quest["Triggers"].push_back({{"type", words[0]}, {"param", std::vector(words.begin() + 1, words.end())}});
  }
  for (const auto& [key, rows] : {std::pair("WinJudgement", win), {"LoseJudgement", lose}}) {
    std::vector<int> cells;
    for (const std::string& row : engine::Text::Split(rows, ";")) {
      const size_t end = cells.size() + Judge::kTableSize;
      for (const std::string& cell : engine::Text::Split(row, " ")) {
        if (!cell.empty()) cells.push_back(std::stoi(cell));
      }
      cells.resize(end, Judge::kEmptyCell);
    }
    cells.resize(9, Judge::kEmptyCell);
    quest[key] = cells;
  }
  const std::string text = quest.dump();
  return text.substr(1, text.size() - 2);
}

class JudgeTest : public testing::Test {
 protected:
  JudgeTest() {
    UseTables({{"Mob", "ID,model,mob_stage\n5001,slime,2"},
               {"MobHandbook", "model,name,name_2\nslime,1,2"},
               {"Dictionary", "ID,content_chinese,content_en\n2,King,King\n10090,{0}%,{0}%"}});
    Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>();
    judge.PatchDamage(100, 50);
    EventEngine::NewListener<Event::QuestAccomplishedEvent>([this](const auto&) { verdict += "won"; });
    EventEngine::NewListener<Event::QuestFailedEvent>(
        [this](const Event::QuestFailedEvent& e) { verdict += fmt::format("lost {}", e.GetReason()); });
  }

  void Load(const std::string& quest) {
    level = Model::InstanceSettingData::Parse(TestLevel::Of(TestLevel::Wave("A B"), "", quest));
    judge.OnLoadIn(*level);
    ZoneState::isAnyZoneInFight() = true;
    verdict.clear();
  }

  // "kill A", "hero", "deal 5", "take 5", "zone 0", "pass 2" (seconds), "rest 2"; each is followed by a check.
  void Play(std::string_view script) {
    for (const std::string& line : engine::Text::Split(script, ";")) {
      const std::vector<std::string> words = engine::Text::Split(engine::Text::Trim(line), " ");
      const std::string& what = words[0];
      const int number = engine::Text::ToInt(words.back()).value_or(0);
      if (what == "kill") judge.TriggerStats_OnMonsterPerished({.givenName = words[1]});
      if (what == "hero") judge.TriggerStats_OnHeroKilled();
      if (what == "deal" || what == "take") judge.TriggerStats_OnDamagae(what == "deal", number);
      if (what == "zone") judge.TriggerStats_OnZoneFinish(ZoneState(0, number, std::make_shared<Model::Zone>(), {}));
      ZoneState::isAnyZoneInFight() = what != "rest";
      world.Step(what == "pass" || what == "rest" ? number : 0);
      if (verdict.empty()) judge.CheckAllTriggers();
    }
  }

  engine::World world;
  Judge& judge = Judge::GetInstance();
  std::shared_ptr<Model::InstanceSettingData> level;
  std::string verdict;
};

TEST_F(JudgeTest, TheTablesDecide) {
  const struct {
    const char *triggers, *win, *lose, *script, *verdict;
  } cases[] = {
      {"AllZoneClear", "0", "", "zone 0", ""},
      {"AllZoneClear", "0", "", "zone 0; zone 1", "won"},
      {"TimeLimit 3", "", "0", "pass 3", ""},
      {"TimeLimit 3", "", "0", "pass 3; pass 1", "lost 0"},
      {"TimeLimit 3", "", "0", "rest 9", ""},
      {"EnemyKill true A,B", "0", "", "kill A; kill C", ""},
      {"EnemyKill TRUE A,B", "0", "", "kill A; kill B", "won"},
      {"EnemyKill false A,B", "0", "", "kill B", "won"},
      {"Protection true A,B", "", "0", "kill B", "lost 0"},
      {"Protection false A,B", "", "0", "kill B", ""},
      {"Protection false A,B", "", "0", "kill B; kill A", "lost 0"},
      {"HeroDamageStats true 1 0", "0", "", "deal 99; take 500", ""},
      {"HeroDamageStats true 1 0", "0", "", "deal 99; deal 1", "won"},
      {"HeroDamageStats false 1", "", "0", "take 50", "lost 0"},
      {"TimeLimit 1; HeroDamageStats true 1 1", "0", "0 1", "deal 99; pass 2", "lost 0"},
      {"TimeLimit 1; HeroDamageStats true 1 1", "0", "0 1", "deal 100; pass 2", "won"},
      {"5; AllZoneClear", "1", "; ; 0", "hero", "lost 2"},
      // Both tables hold in one step.
      {"EnemyKill true A; Protection true A", "0", "; 1", "kill A", "lost 1"},
      // What cannot be read counts as Undefined: a row does without it, and never holds by it alone.
      {"Nonsense; TimeLimit soon; EnemyKill maybe A; 9", "0 1; 2 3; 7", "", "kill A; pass 9", ""},
      {"Nonsense; EnemyKill true A", "0 1 -5", "", "kill A", "won"},
      {"0;0;0;0;0;0;0;0;0;0;0; HeroPerish", "", "11", "hero", "lost 0"},
  };
  for (const auto& each : cases) {
    Load(Quest(each.triggers, each.win, each.lose));
    Play(each.script);
    EXPECT_EQ(verdict, each.verdict) << each.triggers << " after " << each.script;
  }
}

TEST_F(JudgeTest, FaultsOfTheFileAreLoggedOnceAtLoadIn) {
  engine::TestLog log;
  Load(Quest("Nonsense; HeroPerish", "7", "1"));
  Play("pass 1; pass 1");
  EXPECT_EQ(log.Count("cannot be read"), 1);
  EXPECT_EQ(log.Count("does not exist"), 1);
}

TEST_F(JudgeTest, ALevelWithoutTriggersKeepsNothingOfTheLastOneAndLeavesNothingToTheNext) {
  Load(Quest("HeroPerish; TimeLimit 60", "", "0") + R"(, "BonusType": 1, "LevelObjectiveType": 2)");
  Load(R"("code": 6, "optStr": "A", "sec": 120)");
  Play("hero");
  EXPECT_EQ(verdict, "");
  EXPECT_EQ(judge.GetQuestRemainningTime(), -1);
  EXPECT_EQ(judge.levelBonusType(), Judge::LevelBonusType::None);
  EXPECT_EQ(judge.questOptName, "A");
  EXPECT_EQ(judge.AnalyzeQuestAchievedStar(), 2);
  Load(Quest("HeroPerish", "", "0"));
  EXPECT_EQ(judge.AnalyzeQuestAchievedStar(), 3);
}

TEST_F(JudgeTest, ATutorialMapHasNoTimeLimit) {
  Load(Quest("TimeLimit 1", "", "0"));
  level->MapInfo->isForceGuideMap = true;
  judge.OnRestart(*level);
  Play("pass 5");
  EXPECT_EQ(verdict, "");
  EXPECT_EQ(judge.GetQuestElapsedTime(), 0);
}

TEST_F(JudgeTest, TheBonusUnlocksSweeping) {
  const struct {
    const char *bonus, *script;
    bool unlocks;
  } cases[] = {{R"(1, "BonusParam": 30)", "pass 30", true}, {R"(1, "BonusParam": 30)", "pass 31", false},
               {R"(4, "BonusParam": 7)", "deal 7", true},   {R"(4, "BonusParam": 7)", "deal 6", false},
               {R"(2, "BonusParam": 0)", "", false},  // there is no hero
               {R"(3, "BonusParam": 0)", "", false},        {"0", "", false}};
  for (const auto& [bonus, script, unlocks] : cases) {
    Load(Quest("TimeLimit 60; HeroDamageStats true 1", "", "") + R"(, "BonusType": )" + bonus);
    Play(script);
    EXPECT_EQ(judge.JudgeIfSwipeUnlocked(true), unlocks) << bonus << " after " << script;
    EXPECT_FALSE(judge.JudgeIfSwipeUnlocked(false));
  }
  EXPECT_EQ(Judge::GetSweepUnlockMessage(Judge::LevelBonusType::HPLeft, 0.5f), "50%");
}

TEST_F(JudgeTest, TheHudSeesTheFirstTriggerOfEachType) {
  Load(Quest("EnemyKill true A,Ghost; EnemyKill true B; HeroDamageStats true 1; HeroPerish", "", "; 2 3"));
  Play("kill A; deal 60; hero");
  const Judge::MonsterList& list = *judge.GetMonsterKillListForUI();
  ASSERT_EQ(list.size(), 2);
  EXPECT_TRUE(list[0].killed && list[0].ui_name == "King");
  EXPECT_TRUE(!list[1].killed && list[1].ui_name.empty());
  EXPECT_FALSE(judge.GetProtectionListForUI());
  EXPECT_EQ(judge.GetDamageStatusForUI()->DamageCurrent, 60);
  EXPECT_THAT(judge.GetJudgementDetails(false, 1), ElementsAre("2-HeroDamageStats-True", "3-HeroPerish-True", ""));
  EXPECT_TRUE(judge.IsCombaseLoseByHeroKilled(Event::QuestFailedEvent(1)));
  EXPECT_FALSE(judge.IsCombaseLoseByHeroKilled(Event::QuestFailedEvent(0)));
}

TEST_F(JudgeTest, ASavedStateGoesOnAndADamagedOneChangesNothing) {
  const std::string quest = Quest("TimeLimit 60; EnemyKill true A,B; HeroDamageStats true 1", "1", "0");
  Load(quest);
  Play("pass 10; kill A; deal 7");
  engine::Json saved;
  judge.SaveTriggerStatusToJSON(saved);
  EXPECT_EQ(saved["triggerstatus"][1].dump(), R"({"type":"EnemyKill","status":["A-True","B-False"]})");

  for (const auto& [objective, elapsed] : {std::pair(2, 10), {0, 0}}) {  // only the time to survive goes on
    Load(quest + fmt::format(R"(, "LevelObjectiveType": {})", objective));
    judge.RestoreTriggerStatusFromJSON(saved["triggerstatus"], *level);
    EXPECT_EQ(judge.GetQuestElapsedTime(), elapsed);
    EXPECT_EQ(judge.GetDamageStatusForUI()->DamageCurrent, 7);
    Play("kill B");
    EXPECT_EQ(verdict, "won");
  }
  for (const char* damaged : {"7", "[[], null]", R"([1, {"type": "TimeLimit", "status": []}])",
                              R"([{"type": "TimeLimit", "status": ["x"]}, {"type": "EnemyKill", "status": 3}])"}) {
    Load(quest);
    judge.RestoreTriggerStatusFromJSON(engine::MustParseJson(damaged), *level);
    Play("kill B");
    EXPECT_EQ(verdict, "") << damaged;
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Level
