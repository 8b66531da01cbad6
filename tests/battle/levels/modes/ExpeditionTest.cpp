// Expedition battles: what carries over, how they end, and how one that was given up goes on.
#include <nlohmann/json.hpp>

#include "battle/hud/BattleUI.h"
#include "battle/levels/TestLevel.h"
#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/levels/modes/ModeTest.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/requests/ExpeditionRequests.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/skills/StateVO.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/records/MonsterVO.h"
#include "config/ManagerOfflineIO.h"
#include "core/PausePool.h"
#include "engine/data/Json.h"
#include "model/activities/Expedition.h"
#include "proto/csc.pb.h"
#include "support/TestLog.h"
#include "support/TestTables.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using enum ActionResult;
using engine::Json;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

constexpr int64_t kNode = 50503;  // where the sample's walk stands

// In the sample level's second wave: the first bat is alive, the slime is dead and the second bat is still to come.
constexpr const char* kSaved = R"({
  "hero": {"hp": 0, "currentArea": 0, "currentZone": 0, "currentWave": 1}, "questInfo": {},
  "monsters_current_wave": [{"AZWS": "0_0_1_M_0", "hp": 120.7, "exId": ""}], "monsters_old_wave": [],
  "monsters_current_wave_notspawned": [{"AZWS": "0_0_1_M_2", "hp": -1}],
  "npc_current": [], "GroupState": {}, "zoneDefeatedNumInArea": [0]})";

class ExpeditionModeTest : public ModeTest {
 protected:
  static constexpr int kRoleInfo = 30701, kLevelOfNode = 30703, kCommit = 30708;

  ExpeditionModeTest() { Fetch({std::make_shared<Data::NetIO::GetCSCInfo>(false)}); }

  ExpeditionMode& Open(std::vector<int64_t> servants = {1001, 1003}) {
    ExpeditionMode& expedition = Modes().GetNewExpedition();
    expedition.SetInstanceID(kNode);
    Choose(expedition, servants);
    return expedition;
  }

  void Resume(const std::string& saved) {
    cscmod::CscCombatInfo reply;
    ASSERT_TRUE(
        reply.ParseFromString(ManagerOfflineIO::readData("Tolvane.Mirel.Data.NetIO.GetCSCRoleInfo", "").value()));
    reply.set_clientdata(saved);
    Answer(kRoleInfo, reply.SerializeAsString());
    Open();
    Start();
  }

  Ref<UIAlert> AwaitDialog() {
    EXPECT_TRUE(StepUntil([] { return static_cast<bool>(engine::FindFirst<UIAlert>()); }));
    Wait(1);
    return engine::FindFirst<UIAlert>();
  }

  // Returns the state that was committed.
  std::string LoseAndGiveUp() {
    Lose();
    AwaitDialog()->btnNo();
    Settle();
    EXPECT_EQ(Sent(kCommit).back().at("state"), "0");
    return Sent(kCommit).back().at("data");
  }

  const std::string kVip =
      R"("NPCLayer": [{"npc_monster_info": )" + TestLevel::Monster("Vip", R"("groupID": 0)") + "}]";

  static std::string SaveNow() { return dynamic_cast<ExpeditionMode&>(*PlayModeMngr::CurrentMode()).GenSaveData(); }
  float HpOf(const std::string& name) const { return Find(name)->GetProperty()->HP; }
};

TEST_F(ExpeditionModeTest, AnEmptyPoolNeedsAServantOrOutfitThatIsNewToTheRun) {
  Data::Entity::Expedition& run = CurrentUser().GetExpedition();
  EXPECT_EQ(Open({}).IsAble2BeginGame(), svSelectCondFail);
  EXPECT_EQ(Open().IsAble2BeginGame(), succ);
  run.SetHp(0);
  EXPECT_EQ(Open({1001, 1002}).IsAble2BeginGame(), succ);

  const ExpeditionMode& expedition = Open();
  const auto withOutfit = [&](const std::string& spell) {
    UseTables(
        {{"Fashion", "ID,spell\n70000001,5"},
         {"Spell", "ID,is_attribute_type,attribute_type2,attribute_init_value2,attribute_grow_value2\n5," + spell}});
    return expedition.IsAble2BeginGame();
  };
  EXPECT_EQ(withOutfit("1,1,0,1"), heroHpEquals0) << "it has been used";
  run.FashionCardIDs.clear();
  EXPECT_EQ(withOutfit("1,1,0,1"), succ);
  EXPECT_EQ(withOutfit("1,1,0,0"), heroHpEquals0);
  EXPECT_EQ(withOutfit("1,2,9,9"), heroHpEquals0);
  EXPECT_EQ(withOutfit("0,1,9,9"), heroHpEquals0);
}

TEST_F(ExpeditionModeTest, AWinCarriesHitPointsAndEnergiesOn) {
  const int coins = CurrentPlayer().CscCurrency();
  Open();
  Start();
  ExpectSent({kRoleInfo, {{"servantcardids", "1001"}, {"mercenarysvcardids", "1003"}, {"instanceid", "50503"}}});
  BuildPowerAndSharp& power = HeroEntity::instance->GetBuildPowerAndSharp();
  EXPECT_EQ(HeroEntity::instance->GetProperty()->HP, 860);
  EXPECT_NEAR(power.GetServantPower(1001), 40, 5);
  EXPECT_NEAR(power.GetServantPower(1003), 75, 5);
  HeroEntity::instance->SetCurrHP(720);
  Ignore(kCommit);
  Win();
  EXPECT_EQ(Find("Tame bat")->monsterVO->level, 12);
  Settle();
  ExpectSent(
      {kCommit, {{"state", "1"}, {"hp", "720"}, {"data", ""}, {"servantids", "1001|1003"}, {"levelid", "50503"}}});
  EXPECT_EQ(CurrentUser().GetExpedition().Index(), 4);
  EXPECT_EQ(CurrentPlayer().CscCurrency(), coins + 20);
}

TEST_F(ExpeditionModeTest, AQuickWinReportsFixedValuesAndARejectedCommitStillLeadsBack) {
  Open().SetQuickWin(true);
  Answer(kCommit, "");
  Start();
  Win();
  ASSERT_TRUE(ReachLobby());
  ExpectSent({kCommit, {{"hp", "500"}, {"energys", "100|100"}}});
  EXPECT_FALSE(mode().GetBattleResult().Pass);
}

TEST_F(ExpeditionModeTest, QuittingCommitsNothing) {
  Open();
  Start();
  EnterZone(0);
  PausePool::PauseButton();
  mode().OnCombatExit();
  ASSERT_TRUE(ReachLobby());
  EXPECT_TRUE(Sent(kCommit).empty());
}

TEST_F(ExpeditionModeTest, ALossBeforeTheFirstZoneSavesNothing) {
  Open();
  Start();
  const int coins = CurrentPlayer().CscCurrency();
  EXPECT_EQ(LoseAndGiveUp(), "");
  EXPECT_EQ(CurrentUser().GetExpedition().Index(), 3);
  EXPECT_EQ(CurrentPlayer().CscCurrency(), coins);
}

TEST_F(ExpeditionModeTest, ItsFoesGrowWithThePlayerAndFromLevelToLevel) {
  constexpr int64_t kLaterNode = 50510;
  CurrentPlayer().SetLevel(25);
  for (const auto& [node, level] : {std::pair(kNode, 25), {kLaterNode, 32}}) {
    Open().SetInstanceID(node);
    Choose(mode());
    Start();
    Win();
    EXPECT_EQ(Find("Tame bat")->monsterVO->level, level);
    Settle();
  }
}

TEST_F(ExpeditionModeTest, ABattleGivenUpInAFlowGoesOnAsItStood) {
  using namespace TestLevel;
  const std::string level = Of(
      Wave("Old Gone", Next("KillCount", "1")) + "," +
          Wave("A B C D", R"("showMode": 1, )" + Next("KillCount", "3") + "," +
                              SubWaves("{" + TestLevel::Monsters("S1 S2 S3") + "," + Entry("KillCount", "1") + "}")) +
          "," + Wave("Late"),
      R"("NPCLayer": [{"npc_monster_info": )" + Monster("Friend", R"("groupID": 0)") + "}]");
  Answer(kLevelOfNode, level);
  Open();
  Start();
  EnterZone(0);
  Kill("Gone");
  ASSERT_TRUE(StepUntil([&] { return static_cast<bool>(Find("B")); }));
  Kill("A");
  ASSERT_TRUE(StepUntil([&] { return static_cast<bool>(Find("S3")); }));
  for (const auto& [name, hp] : {std::pair("Old", 11), {"B", 22}, {"S3", 33}, {"Friend", 44}}) Find(name)->SetHP(hp);
  const std::string saved = LoseAndGiveUp();

  Answer(kLevelOfNode, level);
  Resume(saved);
  EnterZone(0);
  Steps(1);
  EXPECT_THAT(EnemyNames(), UnorderedElementsAre("Old", "B", "S1", "S2", "S3", "C"));
  EXPECT_THAT((std::array{HpOf("Old"), HpOf("B"), HpOf("S3"), HpOf("Friend")}), ElementsAre(11, 22, 33, 44));
  EXPECT_EQ(Find("C")->GetHPRate(), 1);
  EXPECT_EQ(Find("Old")->bornInfo.waveIdx, 0);

  const Json first = Json::parse(saved), second = Json::parse(SaveNow());
  for (const char* key : {"questInfo", "GroupState", "npc_current", "monsters_old_wave", "monsters_current_wave_died"})
    EXPECT_EQ(second[key], first[key]) << key;
  EXPECT_EQ(second["monsters_current_wave_notspawned"].dump(), R"([{"AZWS":"0_0_1_M_3","hp":-1.0,"exId":""}])");

  PausePool::PauseButton();
  Wait(1);
  EXPECT_FALSE(Find("D"));
  PausePool::ResumeButton();
  ASSERT_TRUE(StepUntil([&] { return static_cast<bool>(Find("D")); }, 1));
  Kill("B");
  Kill("C");
  EXPECT_TRUE(StepUntil([&] { return static_cast<bool>(Find("Late")); }, 1)) << "the first kill still counts";
}

TEST_F(ExpeditionModeTest, WhoWasAboutToReviveAtTheLossComesBack) {
  using namespace TestLevel;
  const std::string level = Of(Wave("A B"), kVip);
  Answer(kLevelOfNode, level);
  Open();
  Start();
  EnterZone(0);
  Wait(1);
  for (const char* name : {"A", "Vip"}) {
    const Ref<unit::MonsterEntity> monster = Find(name);
    monster->SetCanNotDieFlag(false);
    monster->GetState().isDeathImmue = 1;
    monster->factorArr[Entity::FACTOR_DEATH_IMMUE] = 25;
    monster->SetHP(0);
    ASSERT_TRUE(monster->isDead()) << name;
  }
  const std::string saved = LoseAndGiveUp();

  Answer(kLevelOfNode, level);
  Resume(saved);
  EnterZone(0);
  Steps(2);
  ASSERT_TRUE(Find("Vip"));
  EXPECT_EQ(HpOf("Vip"), 25);
  ASSERT_THAT(EnemyNames(), UnorderedElementsAre("A", "B"));
  EXPECT_EQ(HpOf("A"), 25);
}

TEST_F(ExpeditionModeTest, AfterTheDeathOfTheOneToProtectTheLevelBeginsAnew) {
  using namespace TestLevel;
  const std::string level =
      Of(Wave("A B"), kVip, R"("Triggers": [{"type": "AllZoneClear"}, {"type": "Protection", "param": ["true", "Vip"]}],
                               "WinJudgement": [0], "LoseJudgement": [1])");
  Answer(kLevelOfNode, level);
  Open();
  Start();
  EnterZone(0);
  Kill("Vip");
  AwaitDialog()->btnNo();
  Settle();

  Answer(kLevelOfNode, level);
  Resume(Sent(kCommit).back().at("data"));
  Wait(1);
  EXPECT_EQ(mode().GetState(), State::CoreCombat);
  EXPECT_TRUE(Find("Vip"));
}

TEST_F(ExpeditionModeTest, TheFlowOfAnEarlierWaveGoesOnAndTheZoneWaitsForIt) {
  using namespace TestLevel;
  const std::string level = Of(Wave("A B C", R"("showMode": 1, )" + Next("TimeLimit", "0.3")) + "," + Wave("D"));
  Answer(kLevelOfNode, level);
  Open();
  Start();
  EnterZone(0);
  ASSERT_TRUE(StepUntil([&] { return static_cast<bool>(Find("D")); }));
  Kill("A");
  const std::string saved = LoseAndGiveUp();

  Answer(kLevelOfNode, level);
  Resume(saved);
  EnterZone(0);
  Steps(1);
  EXPECT_THAT(EnemyNames(), UnorderedElementsAre("B", "D"));
  KillEnemies();
  Wait(0.6f);
  EXPECT_TRUE(Level::BattleFieldManager::GetInstance().FindZone(0, 0)->IsInBattler());
  Wait(0.2f);
  EXPECT_THAT(EnemyNames(), ElementsAre("C"));
}

TEST_F(ExpeditionModeTest, AWaveThatWasStillToComeAtTheLossComesAfterwards) {
  const std::string level = TestLevel::Of(TestLevel::Wave("Late", R"("spawnDelay": 1)"));
  Answer(kLevelOfNode, level);
  Open();
  Start();
  EnterZone(0);
  const std::string saved = LoseAndGiveUp();

  Answer(kLevelOfNode, level);
  Resume(saved);
  EnterZone(0);
  Wait(1.2f);
  EXPECT_THAT(EnemyNames(), ElementsAre("Late"));
}

TEST_F(ExpeditionModeTest, WithoutAServerABattleGivenUpGoesOnUntilTheNextRun) {
  const auto fightWith = [&](std::vector<int64_t> servants) {
    EXPECT_EQ(Open(std::move(servants)).IsAble2BeginGame(), succ);
    Start();
    EnterZone(0);
    Steps(1);
  };
  fightWith({1001, 1003});
  Find("Slime 2")->SetHP(7);
  LoseAndGiveUp();
  fightWith({1002});
  EXPECT_EQ(HpOf("Slime 2"), 7);
  LoseAndGiveUp();
  Fetch({std::make_shared<Data::NetIO::ResetCSC>()});
  fightWith({1001});
  EXPECT_EQ(Find("Slime 2")->GetHPRate(), 1);
}

TEST_F(ExpeditionModeTest, ABossAndTheMonstersThatItCalledComeBackInTheirZoneAlsoAfterARetry) {
  Open();
  Start();
  EnterZone(0);
  const auto& field = Level::BattleFieldManager::GetInstance();
  ASSERT_TRUE(StepUntil([&] {
    KillEnemies();
    return !field.FindZone(0, 0)->IsInBattler();
  }));
  EnterZone(1);
  Wait(3);
  field.FindZone(0, 1)->SpawnBossSkillWave(Find("Warden"), 0);
  Steps(1);
  Find("Warden")->SetHP(2500);
  Resume(LoseAndGiveUp());

  const auto expectAsSaved = [&] {
    EXPECT_LT(glm::distance(HeroEntity::instance->feetPosition(), Vec3(8.5, 0, 0)), 0.1f);
    EnterZone(1);
    Steps(1);
    ASSERT_THAT(EnemyNames(), UnorderedElementsAre("Warden", "Called bat 1"));
    EXPECT_EQ(HpOf("Warden"), 2500);
    EXPECT_LT(glm::distance(Find("Warden")->feetPosition(), Vec3(17, 0, 0)), 0.1f);
    EXPECT_FALSE(Find("Warden")->bornInfo.tag_triggerBossWarningUI);
  };
  expectAsSaved();
  Kill("Called bat 1");
  Lose();
  Refuse(kRestart);
  const Ref<UIAlert> dialog = AwaitDialog();
  dialog->btnYes();
  Wait(2);
  AwaitDialog()->btnYes();
  ASSERT_TRUE(StepUntil(State::CoreCombat));
  expectAsSaved();
  EXPECT_TRUE(StepUntil([&] {
    KillEnemies();
    return mode().GetState() == State::PostCombatWin;
  })) << "the first zone is still clear";
}

TEST_F(ExpeditionModeTest, TheCameraOfAResumedZoneAwaitsNoMonsterThatIsDead) {
  const std::string level =
      engine::Text::Replace(TestLevel::Of(TestLevel::Wave("Gone Left")), R"("opName": "ColliderTrigger")",
                            R"("opName": "ColliderTrigger", "triggerCameraFocusOnFirstMob": true)");
  const auto isVisitOver = [] { return !BattleUI::Screen()->isHide(); };
  Answer(kLevelOfNode, level);
  Open();
  Start();
  EnterZone(0);
  EXPECT_FALSE(isVisitOver());
  ASSERT_TRUE(StepUntil(isVisitOver));
  Kill("Gone");
  const std::string saved = LoseAndGiveUp();

  Answer(kLevelOfNode, level);
  Resume(saved);
  EnterZone(0);
  EXPECT_TRUE(StepUntil(isVisitOver));
  EXPECT_THAT(EnemyNames(), ElementsAre("Left"));
}

TEST_F(ExpeditionModeTest, BadEntriesAreLeftOutAndASummonKeepsItsRecord) {
  engine::TestLog log;
  Json saved = Json::parse(kSaved);
  saved["monsters_old_wave"] = Json::parse(R"([
    7, {"AZWS": "0_0"}, {"AZWS": "0_0_0_M_-1", "hp": 5}, {"AZWS": "0_0_0_M_9", "hp": 5}, {"AZWS": "0_0_0_4_0", "hp": 5},
    {"AZWS": "0_0_1_M_0", "hp": 5}, {"AZWS": "0_0_0_M_0", "hp": 5, "exId": "../mob_bat|5002-1-10|1"},
    {"AZWS": "0_0_0_M_0", "hp": 5, "exId": "mob_bat|9-9-9|1"}, {"AZWS": "0_0_0_M_1", "hp": 0.9},
    {"AZWS": "0_0_1_M_0", "hp": 77, "exId": "mob_slime|5001-1-10|1"}])");
  saved["GroupState"] = {{"111", "1_true_3"}, {"x", "1_True_3"}, {"110", "1_maybe"}};
  Resume(saved.dump());
  EnterZone(0);
  Steps(1);
  EXPECT_EQ(log.Count("does not fit and is left out"), 7);
  ASSERT_THAT(EnemyNames(), UnorderedElementsAre("Bat 1", "Slime 2", "", "Bat 2"));
  EXPECT_EQ(HpOf("Slime 2"), 1);
  EXPECT_EQ(HpOf("Bat 1"), 120);
  EXPECT_EQ(HpOf(""), 77);
  EXPECT_LT(glm::distance(Find("")->feetPosition(), Vec3(-14, 0, 4)), 1.5f);
  EXPECT_TRUE(Level::MonsterManager::GetInstance().isGroupInBattle(111));
  EXPECT_EQ(Json::parse(SaveNow())["monsters_current_wave"].size(), 3);
  EXPECT_THAT(SaveNow(), testing::HasSubstr("mob_slime|5001-1-10|1"));
  EXPECT_TRUE(StepUntil([&] {
    KillEnemies();
    return !Level::BattleFieldManager::GetInstance().FindZone(0, 0)->IsInBattler();
  }));
}

TEST_F(ExpeditionModeTest, ADamagedStateStartsTheLevelFromItsFile) {
  const auto with = [](const char* what, const char* instead) { return engine::Text::Replace(kSaved, what, instead); };
  for (const std::string& saved :
       {std::string(kSaved).substr(0, 90), std::string("[]"), with("GroupState", "Other"),
        with(R"("currentWave": 1)", R"("currentWave": 2)"), with(R"("currentZone": 0)", R"("currentZone": "0")")}) {
    SCOPED_TRACE(saved);
    engine::TestLog log;
    Resume(saved);
    EnterZone(0);
    Steps(1);
    EXPECT_THAT(EnemyNames(), ElementsAre("Slime 1", "Slime 2"));
    EXPECT_EQ(log.Count("LEVEL STATE LOAD FAILED") + log.Count("does not fit the level"), 1);
    mode().OnCombatExit();
    ASSERT_TRUE(ReachLobby());
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Playmode
