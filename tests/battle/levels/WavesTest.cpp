// The field in a running battle: waves, births, groups, NPCs, walls and jump points.
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "battle/hud/BattleUI.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/TestLevel.h"
#include "battle/levels/modes/StoryModes.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/ISavedLevel.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/levels/runtime/NPCTool.h"
#include "battle/levels/runtime/WaveTriggerManager.h"
#include "battle/levels/runtime/ZoneObjects.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/skills/StateVO.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/input/ManagerAutoCombat.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/MonsterVO.h"
#include "core/GuideEvents.h"
#include "core/PausePool.h"
#include "engine/data/Json.h"
#include "engine/physics/Collider.h"
#include "support/SampleBattle.h"
#include "support/TestLog.h"

namespace Tolvane::Mirel::Level {
namespace {

using namespace TestLevel;
using Framework::Event::EventEngine;
using testing::ElementsAre;
using testing::Pair;
using testing::UnorderedElementsAre;

ZoneState& Zone(int index) { return *BattleFieldManager::GetInstance().FindZone(0, index); }

void Begin(SampleBattle& battle, std::string level) {
  battle.UseLevel(std::move(level));
  battle.Start();
}

// "wait 0.5", "kill A", "hurt A" (down to a tenth), "pause", "resume", "skill A" (a boss-skill wave), "restart", and
// "= A B", which expects these enemies.
void Play(SampleBattle& battle, std::string_view script) {
  for (const std::string& line : engine::Text::Split(script, ";")) {
    const std::vector<std::string> words = engine::Text::Split(engine::Text::Trim(line), " ");
    const std::string& what = words[0];
    if (what == "=") {
      EXPECT_EQ(battle.EnemyNames(), std::vector(words.begin() + 1, words.end())) << "at" << line;
    }
    if (what == "wait") battle.Wait(std::stof(words[1]));
    if (what == "kill") battle.Kill(words[1]);
    if (what == "hurt") battle.Find(words[1])->GetProperty()->HP /= 10;
    if (what == "pause") PausePool::PauseButton();
    if (what == "resume") PausePool::ResumeButton();
    if (what == "skill") Zone(0).SpawnBossSkillWave(battle.Find(words[1]), 0);
    if (what == "restart") battle.Restart();
    if (what == "enter") battle.EnterZone(0);
    if (what == "kill" || what == "hurt" || what == "resume" || what == "skill") battle.Steps(2);
  }
}

std::string BossSkill(const char* groups) { return R"("SpawnWaveForBossSkill": true, )" + Entry("0", groups); }

struct WaveCase {
  const char* name;
  std::string waves;
  const char* script;
};
void PrintTo(const WaveCase& each, std::ostream* out) { *out << each.script; }

const std::string kFlow = R"("showMode": 1)";

const WaveCase kWaveCases[] = {
    {"AtOnceThenWhenClear", Wave("A B") + "," + Wave("C"), "= A B; kill A; = B; kill B; = C"},
    {"OneByOne", Wave("A B C", kFlow), "= A; wait 0.6; = A; wait 0.3; = A B; wait 0.75; = A B C"},
    {"APauseHoldsAFlowBack", Wave("A B", kFlow), "pause; wait 3; = A; resume; = A B"},
    {"AWaveIsNotClearWhileItsFlowRuns", Wave("A B", kFlow) + "," + Wave("C"), "kill A; =; wait 0.8; = B"},
    {"OverlappingFlowsLoseNobody", Wave("A B C", kFlow + "," + Next("TimeLimit", "0.3")) + "," + Wave("D E", kFlow),
     "wait 2; = A D B E C"},
    {"ARestartEndsAFlow", Wave("A B C D E F", kFlow), "restart; wait 3; =; enter; = A"},
    {"AFlowSkipsAMissingTemplate", R"({"showMode": 1, "monsters": [{"opName": "../mob_slime"}, )" + Monster("A") + "]}",
     "= A"},
    {"AnUnknownModeSpawnsNothing", Wave("A", R"("showMode": 2)") + "," + Wave("B"), "wait 0.1; = B"},
    {"ADelayIsUsedUpByTheFirstRun", Wave("A", R"("spawnDelay": 1)") + "," + Wave("B"),
     "wait 0.9; =; wait 0.2; = A; restart; enter; = A"},
    {"ADelayedWaveDoesNotComeInAPause", Wave("A", R"("spawnDelay": 1)"), "pause; wait 2; =; resume; wait 0.1; = A"},
    {"AfterKills", Wave("A B C", Next("KillCount", "2")) + "," + Wave("D"), "kill A; = B C; kill C; = B D"},
    {"AfterNamedKills", Wave("A B C", Next("EnemyKill", "A,C")) + "," + Wave("D"), "kill A; kill B; = C; kill C; = D"},
    {"NotAfterKillsThatCannotComeAnyMore",
     Wave("A B", Next("KillCount", "1")) + "," + Wave("C", Next("EnemyKill", "A,C")) + "," + Wave("D"),
     "kill A; = B C; kill C; = B; kill B; = D"},
    {"AfterATimeThatRestsInAPause", Wave("A", Next("TimeLimit", "1,1")) + "," + Wave("B"),
     "pause; wait 2; resume; wait 0.7; = A; wait 0.4; = A B"},
    {"AtLowHitPoints", Wave("AA BB", Next("WaveHP", "0.3")) + "," + Wave("C"), "hurt AA; = AA BB; hurt BB; = AA BB C"},
    {"ASubWaveAtLowHitPoints", Wave("AA BB", SubWaves(Wave("C D", Entry("WaveHP", "0.3")))),
     "= AA BB; hurt AA; = AA BB; hurt BB; = AA BB C D"},
    {"AtLowHitPointsWithoutOneWhoCannotCome",
     R"({"monsters": [{"name": "BB", "opName": "../mob_slime", "statID": "5001-1-1"}, )" + Monster("AA") + "], " +
         Next("WaveHP", "0.3") + "}, " + Wave("C"),
     "= AA; hurt AA; = AA; kill AA; = C"},
    {"AnUnknownTriggerMeansWhenClear", Wave("A", Next("Sunrise")) + "," + Wave("B"), "wait 0.5; = A; kill A; = B"},
    {"ASubWave", Wave("A B", SubWaves(Wave("C D", Entry("KillCount", "1")))), "= A B; kill A; = B C D; kill B; = C D"},
    {"ADelayedSubWaveComesOnce", Wave("A", SubWaves(Wave("B", Entry("TimeLimit", "0") + R"(, "spawnDelay": 1)"))),
     "wait 0.9; = A; wait 2; = A B"},
    {"TheLastWaveWaitsForADelayedSubWave",
     Wave("A", SubWaves(Wave("B", Entry("KillCount", "1") + R"(, "spawnDelay": 1)"))),
     "kill A; wait 0.9; =; wait 0.2; = B"},
    {"AWaveWaitsForASubWaveThatTimeBrings",
     Wave("A", Next("KillCount", "2") + "," + SubWaves(Wave("B", Entry("TimeLimit", "1")))) + "," + Wave("C"),
     "kill A; wait 0.8; =; wait 0.3; = B; kill B; = C"},
    {"ASubWaveOfAPastWaveStaysAway",
     Wave("A", SubWaves(Wave("B", Entry("TimeLimit", "0") + R"(, "spawnDelay": 1)"))) + "," + Wave("C"),
     "kill A; wait 2; = C"},
    {"ByBossSkillInTurn", Wave("A", SubWaves(Wave("B C D", BossSkill("false,1")))),
     "wait 0.2; = A; skill A; = A B C; skill A; = A B C D; skill A; = A B C D B C"},
    {"ABrokenBossSkillSpawnsNothing", Wave("A", SubWaves(Wave("B C", BossSkill("false,5")))), "skill A; = A"},
};

using WavesTest = testing::TestWithParam<WaveCase>;

TEST_P(WavesTest, Come) {
  SampleBattle battle;
  Begin(battle, Of(GetParam().waves));
  Play(battle, std::string("=; enter; ") + GetParam().script);
}

INSTANTIATE_TEST_SUITE_P(, WavesTest, testing::ValuesIn(kWaveCases), [](const auto& each) { return each.param.name; });

TEST(FieldTest, AZoneIsClearAtTheSixthCheckThatQualifies) {
  SampleBattle battle;
  Begin(battle, Of(Wave("A")));
  battle.EnterZone(0);
  battle.Steps(3);  // these checks do not qualify
  battle.Kill("A");
  for (int check = 1; check <= 6; ++check) {
    EXPECT_TRUE(Zone(0).IsInBattler() && BattleFieldManager::isInBattle()) << check;
    Zone(0).OnCheckFightState();
  }
  EXPECT_FALSE(Zone(0).IsInBattler() || BattleFieldManager::isInBattle());
}

TEST(FieldTest, AWaveWithoutMonstersAnnouncesItselfToo) {
  SampleBattle battle;
  Begin(battle, Of(R"({"monsters": []}, {"monsters": [], "showMode": 1}, )" + Wave("A")));
  std::vector<int> announced;
  EventEngine::NewListener_UIGuide<Guide::Event::CombatFieldEvent>(
      [&](const Guide::Event::CombatFieldEvent& e) { announced.push_back(e.fieldCode); });
  Play(battle, "enter; wait 0.5; = A");
  EXPECT_THAT(announced, ElementsAre(1101, 1102, 1103));
}

TEST(FieldTest, KillTargetsRunOnUntilAWaveAsksForAll) {
  engine::World world;
  auto info = std::make_shared<Model::Zone>();
  for (int kill : {3, 2, ZoneState::KillAllCode, 4}) info->waves.push_back({.kill = kill});
  std::vector<int> targets;
  for (int wave = 0; wave < 4; ++wave) {
    ZoneState zone(0, 0, info, {});
    zone.Open(wave);
    targets.push_back(zone.GetToKill());
  }
  EXPECT_THAT(targets, ElementsAre(3, 5, 999, 4));
}

TEST(FieldTest, AZoneWithoutWavesIsClearedByItself) {
  SampleBattle battle;
  Begin(battle, Of(""));
  battle.Win();
}

TEST(FieldTest, AZoneThatTheHeroHasRunThroughGoesOnAfterwards) {
  SampleBattle battle;
  Begin(battle, Of(Wave("A") + "," + Wave("B")));
  battle.EnterZone(0);
  battle.EnterZone(1);
  Play(battle, "= A Last; kill A; kill Last; wait 0.3; = B; kill B; wait 0.3");
  EXPECT_EQ(battle.mode().GetState(), SampleBattle::State::PostCombatWin);
}

TEST(FieldTest, AZoneThatTheHeroHasRunThroughStillBringsItsDelayedWave) {
  SampleBattle battle;
  Begin(battle, Of(Wave("A", R"("spawnDelay": 2)")));
  battle.EnterZone(0);
  battle.EnterZone(1);
  Play(battle, "= Last; kill Last; wait 2; = A; kill A; wait 0.3");
  EXPECT_EQ(battle.mode().GetState(), SampleBattle::State::PostCombatWin);
}

TEST(FieldTest, TheWayLeadsOnIntoTheNextArea) {
  SampleBattle battle;
  Begin(battle, engine::Text::Replace(Of(Wave("A")), R"(,
      {"entryPR": [8.5,)",
                                      R"(]}, {"zones": [{"navP": [11, 0, 0], "entryPR": [8.5,)"));
  Play(battle, "enter; kill A; wait 0.3");
  const int passed = ManagerAutoCombat::instance()->zoneIndexNext();
  const Ref<ZoneState> next = BattleFieldManager::GetInstance().FindNextZone(0, passed);
  HeroEntity::instance->Owner()->SetPosition(battle.mode().GetNavPoint(next->GetAreaIdx(), next->GetZoneIdx()));
  Play(battle, "wait 0.2; = Last; kill Last; wait 0.3");
  EXPECT_EQ(battle.mode().GetState(), SampleBattle::State::PostCombatWin);
}

TEST(FieldTest, AutomaticPlayReturnsToAZoneThatTheHeroHasPassedBy) {
  SampleBattle battle;
  Begin(battle,
        engine::Text::Replace(Of(Wave("A")), R"("entryPR": [-18.5,)", R"("navP": [-15, 0, 0], "entryPR": [-18.5,)"));
  battle.EnterZone(1);
  Play(battle, "kill Last; wait 0.3");
  MngrData::instance().SetAutoCombatMode(MngrData::AutoCombat::SemiAutomatic);
  EXPECT_TRUE(battle.StepUntil([] { return Zone(0).IsInBattler(); }));
}

TEST(FieldTest, AfterTheLastFightTheBattleIsStillDecided) {
  const std::pair<const char*, SampleBattle::State> cases[] = {
      {R"("Triggers": [{"type": "TimeLimit", "param": ["3"]}], "WinJudgement": [0])",
       SampleBattle::State::PostCombatWin},
      {R"("Triggers": [{"type": "TimeLimit", "param": ["3"]}], "LoseJudgement": [0])",
       SampleBattle::State::PostCombatLose},
      {R"("Triggers": [{"type": "EnemyKill", "param": ["True", "A,Nobody"]}], "WinJudgement": [0])",
       SampleBattle::State::PostCombatWin},
      {R"("Triggers": [{"type": "HeroDamageStats", "param": ["True", "1", "0"]}], "WinJudgement": [0])",
       SampleBattle::State::PostCombatLose}};  // she has dealt too little, and nobody is left
  for (const auto& [quest, end] : cases) {
    SampleBattle battle;
    Begin(battle, Of(Wave("A"), "", quest));
    for (const int zone : {0, 1}) {
      battle.EnterZone(zone);
      battle.KillEnemies();
      battle.Wait(0.3f);
    }
    EXPECT_TRUE(battle.StepUntil(end, 5)) << quest;
  }
}

TEST(FieldTest, EveryMonsterHasItsPlaceGroupAndSettings) {
  const std::string special = R"({"name": "B", "opName": "mob_slime", "statID": "5001-1-1", "groupID": 111,
      "PRS": [-12, -2, 90, 1.2], "tag": "hp_bar_style2", "ai_config": {"taunt_list_index": 0, "follow_target": "player"}})";
  SampleBattle battle;
  Begin(battle, Of(Wave("First") + R"(, {"monsters": [)" + Monster("A") + "," + special + "], " +
                       SubWaves(Wave("C", Entry("TimeLimit", "0"))) + "}",
                   R"("AIInfo": {"ai_taunt_list_presets": ["X;Y"]})"));
  std::vector<int> announced;
  EventEngine::NewListener_UIGuide<Guide::Event::CombatFieldEvent>(
      [&](const Guide::Event::CombatFieldEvent& e) { announced.push_back(e.fieldCode); });
  Play(battle, "enter; kill First; wait 0.1; = A B C");
  EXPECT_THAT(announced, ElementsAre(1101, 1102));

  const auto placeOf = [&](const char* name) {
    const MonsterBornInfo& born = battle.Find(name)->bornInfo;
    return std::array{born.areaIdx, born.zoneIdx, born.waveIdx, born.subWaveIdx, born.seqIndex};
  };
  EXPECT_THAT(placeOf("B"), ElementsAre(0, 0, 1, -1, 1));
  EXPECT_THAT(placeOf("C"), ElementsAre(0, 0, 1, 0, 0));

  unit::MonsterEntity& b = *battle.Find("B");
  EXPECT_EQ(b.groupId, 111);
  EXPECT_EQ(b.monsterVO->ID, 5001);
  EXPECT_EQ(b.Owner()->Parent(), Zone(0).GetWavesNodeTransform());
  EXPECT_LT(glm::distance(b.Owner()->Position(), Vec3(-12, 0, -2)), 0.1f);
  EXPECT_EQ(b.Owner()->LocalScale(), Vec3(1.2f));
  EXPECT_EQ(b.bornInfo.tag_hpBarStyle, 2);
  EXPECT_FALSE(b.bornInfo.ai_can_be_taunt);
  EXPECT_THAT(*MonsterBornInfo::GetAITauntList(b), ElementsAre("X", "Y"));
  EXPECT_FALSE(MonsterBornInfo::GetAITauntList(*battle.Find("A")));
  EXPECT_FALSE(MonsterManager::MonsterInjectInfo::Instance().currMonsterToBeInjected);
}

TEST(FieldTest, ANativeSummonIsRecordedAtItsMastersPlace) {
  SampleBattle battle;
  Begin(battle, Of(Wave("A")));
  MonsterManager::MonsterInjectInfo::Instance() = {
      .currMonsterToBeInjected = Model::MonsterInfo{.opName = "mob_slime", .statID = "5001-1-1", .groupID = 110},
      .currAZWInfoToBeInjected = "0|1|0",
      .currMonsterMasterInfoToBeJinjected = {.waveIdx = 4, .seqIdx = 5, .typeID = 3},
      .isCurrMonsterNeedExtraRecord = true};
  const Ref<SceneObject> object = engine::Instantiate(MonsterManager::GetInstance().prefabCache.at("mob_slime"));
  const MonsterBornInfo& born = object->Get<unit::MonsterEntity>()->bornInfo;
  EXPECT_EQ(born.summonData, "mob_slime|5001-3-1|3");
  EXPECT_EQ(std::tie(born.zoneIdx, born.waveIdx, born.seqIndex), std::tuple(1, 4, 5));
}

TEST(FieldTest, AGroupFightsUntilItsLastMemberDiesOrTheLevelRestarts) {
  SampleBattle battle;
  Begin(battle, Of(Wave("A B")));  // "Last" of zone 1 belongs to the group as well
  MonsterManager& spawner = MonsterManager::GetInstance();
  EXPECT_EQ(spawner.groupStateDict.Find(0)->totalNum, 1);
  spawner.NotifyGroupToBattle(110);
  spawner.NotifyGroupToBattle(999);
  Play(battle, "enter; kill A; kill B");
  EXPECT_TRUE(spawner.isGroupInBattle(110));
  EXPECT_FALSE(spawner.isGroupInBattle(999));
  spawner.OnMonsterKilled({.groupID = 110});
  EXPECT_FALSE(spawner.isGroupInBattle(110));

  spawner.NotifyGroupToBattle(110);
  battle.Restart();
  EXPECT_FALSE(spawner.isGroupInBattle(110));
  EXPECT_EQ(spawner.groupStateDict.Find(110)->killedNum, 0);
}

TEST(FieldTest, PoolsHoldWhatCanBeAliveAtOnce) {
  engine::World world;
  const auto store = [](const char* key, int64_t summons, int each) {
    auto record = std::make_shared<MonsterVO>();
    record->monsterType = 2;
    record->SummonMob1 = summons;
    record->SummonNum1 = each;
    BattleDataStore::GetInstance().monsters.Set(key, record);
  };
  store("301-2-9", 400, 2);
  store("400-2-9", 400, 3);  // summons its own kind
  const auto wave = [](const char* key, int count) {
    return Model::Wave{.monsters = std::vector<Model::MonsterInfo>(count, {.statID = key})};
  };
  const Model::Zone first{.waves = {wave("7-1-1", 2), wave("7-1-5", 3)}};
  const Model::Zone second{.waves = {wave("7-1-1", 4), wave("301-2-9", 3)}};
  const auto counts = MonsterManager::CalculateMobMaxAppearance({.areas = {{.zones = {first, second}}}},
                                                                {{.npc_monster_info = {.statID = "7-1-1"}}});
  EXPECT_THAT(std::map(counts.begin(), counts.end()),
              UnorderedElementsAre(Pair("7-1", 6), Pair("301-2", 3), Pair("400-2", 6 + 18)));
}

TEST(FieldTest, WaveTriggersAreSavedAndRestored) {
  SampleBattle battle;
  Begin(battle,
        Of(Wave("A B C", Next("EnemyKill", "A,B") + "," +
                             SubWaves(Wave("D", Entry("KillCount", "1")) + "," + Wave("E", Entry("KillCount", "2")))) +
           "," + Wave("F")));
  Play(battle, "enter; kill A; = B C D");
  engine::Json saved;
  WaveTriggerManager& triggers = WaveTriggerManager::GetInstance();
  triggers.SaveWaveTriggers(saved);
  EXPECT_EQ(saved.dump(), R"({"CurrentWaveTriggerStatus":[{"type":"EnemyKill","status":["A-True","B-False"]}],)"
                          R"("SubWaveStatus":[{"status":"InBattle","triggertatus":[]},)"
                          R"({"status":"NotSpawn","triggertatus":[{"type":"KillCount","status":[1]}]}]})");

  Play(battle, "restart; enter");
  triggers.RestoreWaveTriggers(engine::MustParseJson(R"({"a": 1})"), engine::MustParseJson("[7, {}]"));
  triggers.RestoreWaveTriggers(saved["CurrentWaveTriggerStatus"], saved["SubWaveStatus"]);
  Play(battle, "kill B; = A C E F");
}

// A mode that resumes a battle in the second wave of zone 1.
struct Resumed : Playmode::StoryLineMode, ISavedLevel {
  const ISavedLevel* GetSavedLevel() const override { return this; }
  const Monsters& MonsterInCurrentWave() const override { return living; }
  const Monsters& MonsterInOldWave() const override { return none; }
  const Monsters& MonsterNotSpawned() const override { return none; }
  int InterruptedAreaId() const override { return 0; }
  int InterruptedZoneId() const override { return 1; }
  int InterruptedWaveId() const override { return 1; }
  const engine::Json& SavedQuestInfo() const override { return state; }
  const engine::Json& SavedNPCs() const override { return state["npcs"]; }
  void PatchMonsterGroupState(OrderedMap<int, GroupState>& groups) const override { groups[110].killedNum = 1; }
  void PatchQuestManagerZoneDefeatedNumInArea(std::vector<int>&) const override {}

  void HandleLoadInCustomPart() override {
    auto& waves = mc.eData->EnemyLayer.areas[0].zones[1].waves;
    waves.resize(3, mc.eData->EnemyLayer.areas[0].zones[0].waves[0]);
    for (int seq : {0, 1}) living.push_back({{0, 1, 1, MonsterPlace::kMainList, seq}, waves[1].monsters[seq], 50});
    mc.questMngr.OnLoadIn(*mc.eData);
    mc.questMngr.RestoreTriggerStatusFromJSON(state["triggerstatus"], *mc.eData);
    mc.fieldMngr.OnLoadIn(mc.eData, mc.rootNode, true);
    HeroEntity::instance->OnLoadIn();
  }

  const engine::Json state = engine::MustParseJson(R"({"npcs": [{"status": 2, "hp": 9}],
      "triggerstatus": [{"type": "AllZoneClear", "status": []}],
      "CurrentWaveTriggerStatus": [{"type": "KillCount", "status": [1]}]})");
  Monsters living, none;
};

void Resume(SampleBattle& battle, const std::shared_ptr<Resumed>& mode, std::string level) {
  Playmode::PlayModeMngr::GetInstance().currPlayMode = mode;
  mode->Renew(SampleBattle::kLevel);
  battle.Choose(*mode);
  Begin(battle, std::move(level));
}

TEST(FieldTest, ASavedLevelGoesOnAtItsInterruptedZoneAndWave) {
  SampleBattle battle;
  const auto mode = std::make_shared<Resumed>();
  Resume(battle, mode, Of(Wave("A B", Next("KillCount", "2")), R"("NPCLayer": [{"npc_monster_info":
      {"name": "Friend", "opName": "mob_slime", "statID": "5001-1-1", "PRS": [-18, 3]}}])"));
  EXPECT_FALSE(engine::Find("Trigger_0_0"));
  EXPECT_EQ(MonsterManager::GetInstance().groupStateDict.Find(110)->killedNum, 1);
  EXPECT_EQ(battle.Find("Friend")->GetProperty()->HP, 9);
  EXPECT_GT(battle.Find("Friend")->Owner()->Position().x, 8);

  battle.EnterZone(1);
  Play(battle, "= A B; kill A; = B A B; kill B; kill A; kill B; wait 0.3");
  EXPECT_EQ(mode->GetState(), SampleBattle::State::PostCombatWin);
}

struct ResumedHalfDead : Resumed {
  void HandleLoadInCustomPart() override {
    Resumed::HandleLoadInCustomPart();
    living.erase(living.begin());
  }
};

TEST(FieldTest, TheDeadOfAResumedWaveHaveNoHitPoints) {
  SampleBattle battle;
  Resume(battle, std::make_shared<ResumedHalfDead>(),
         Of(Wave("AA BB", Next("WaveHP", "0.02") + "," + SubWaves(Wave("C", Entry("WaveHP", "0.02"))))));
  battle.EnterZone(1);
  Play(battle, "= BB; hurt BB; = BB C AA BB");
}

// NPCs

std::string Npc(const char* name, int mode, int zone, const char* boundTo = "") {
  return fmt::format(R"({{"npc_spawn_mode": {}, "npc_related_zoneIdx": {}, "npc_monster_info":
      {{"name": "{}", "givenName": "{}", "opName": "mob_slime", "statID": "5001-1-1", "PRS": [-18, 3]}}}})",
                     mode, zone, name, boundTo);
}

std::string NpcLayer(const std::vector<std::string>& npcs) {
  return R"("NPCLayer": [)" + engine::Text::Join(npcs, ",") + "]";
}

std::string NpcStatuses() {
  std::string digits;
  for (const auto& npc : NPCTool::GetInstance().npc_status) digits += std::to_string(npc.npc_status);
  return digits;
}

TEST(NpcTest, EachAppearsAtItsMoment) {
  SampleBattle battle;
  Begin(battle, Of(Wave("A"), NpcLayer({Npc("AtOnce", 0, 1), Npc("OnEntry", 1, 1), Npc("BeforeFirst", 2, 0),
                                        Npc("BeforeSecond", 2, 1), Npc("Never", 7, 0)})));
  EXPECT_EQ(NpcStatuses(), "20100");
  EXPECT_EQ(battle.Find("AtOnce")->bornInfo.zoneIdx, -1);
  Play(battle, "enter; = A; kill A; wait 0.3");
  EXPECT_EQ(NpcStatuses(), "20210");
  battle.EnterZone(1);
  EXPECT_EQ(NpcStatuses(), "22220");
}

TEST(NpcTest, OneDiesWithItsUnitOrWithTheUnitItIsBoundTo) {
  SampleBattle battle;
  Begin(battle, Of(R"({"monsters": [)" + Monster("") + "," + Monster("A") + "," + Monster("B") + "]}",
                   NpcLayer({Npc("Free", 0, 0), Npc("Bound", 0, 0, "A")})));
  battle.EnterZone(0);
  for (const auto& [victim, statuses] : {std::pair("", "22"), {"A", "23"}, {"Free", "33"}}) {
    battle.Kill(victim);
    battle.Steps(2);
    EXPECT_EQ(NpcStatuses(), statuses) << victim;
  }
  EXPECT_EQ(Zone(0).GetKilled(), 2);
}

TEST(NpcTest, AProtectedOneIsReportedAliveAndLosesTheBattleByDying) {
  SampleBattle battle;
  Begin(battle, Of(Wave("A"), NpcLayer({Npc("Vip", 0, 0), Npc("Other", 0, 0)}),
                   R"("Triggers": [{"type": "Protection", "param": ["true", "Vip"]}], "LoseJudgement": [0],
                      "BonusType": 3, "BonusParam": 0.5)"));
  using Type = BattleQuestManager::QuestEntityType;
  BattleQuestManager& judge = BattleQuestManager::GetInstance();
  battle.EnterZone(0);
  EXPECT_EQ(judge.GetEnityLogicType(battle.Find("Vip")), Type::NPC_FOR_PROTECTION);
  EXPECT_EQ(judge.GetEnityLogicType(battle.Find("Other")), Type::NPC_NORMAL);
  EXPECT_EQ(judge.GetEnityLogicType(battle.Find("A")), Type::NON_NPC);
  EXPECT_EQ(judge.GetAliveNPC()["5001"], 1);
  EXPECT_TRUE(judge.JudgeIfSwipeUnlocked(true));
  Play(battle, "hurt Vip");
  EXPECT_FALSE(judge.JudgeIfSwipeUnlocked(true));
  Play(battle, "kill Vip");
  EXPECT_EQ(battle.mode().GetState(), SampleBattle::State::PostCombatLose);
}

TEST(NpcTest, AfterARunThatEndedOnHighGroundTheyStandOnTheirOwn) {
  SampleBattle battle;
  std::string level = Of(Wave("A"), NpcLayer({Npc("Vip", 0, 0)}));
  level.replace(level.find("[8.5, 0"), 7, "[8.5, 4");
  Begin(battle, level);
  battle.EnterZone(1);
  battle.Restart();
  EXPECT_NEAR(battle.Find("Vip")->feetPosition().y, 0, 0.1f);
}

TEST(NpcTest, ARestartTakesAwayOneThatIsAboutToRevive) {
  SampleBattle battle;
  Begin(battle, Of(Wave("A"), NpcLayer({Npc("Vip", 0, 0)})));
  battle.Wait(1);
  const Ref<unit::MonsterEntity> vip = battle.Find("Vip");
  vip->GetState().isDeathImmue = 1;
  vip->SetHP(0);
  battle.Restart();
  EXPECT_FALSE(vip);
}

TEST(NpcTest, TheyAreSavedAndRestored) {
  SampleBattle battle;
  Begin(battle,
        Of(Wave("A"), NpcLayer({Npc("Hurt", 1, 1), Npc("Dead", 1, 1), Npc("Broken", 1, 1), Npc("Later", 1, 1)})));
  NPCTool& npcs = NPCTool::GetInstance();
  npcs.RestoreNPCInfo(engine::MustParseJson(R"([{"status": 1, "hp": 35}, {"status": 3, "hp": 0}, {"status": 9}])"));
  battle.Steps(2);
  EXPECT_FALSE(battle.Find("Dead"));
  engine::Json saved;
  npcs.SaveNPCInfo(saved);
  EXPECT_EQ(saved, engine::MustParseJson(R"([{"status": 1, "hp": 35}, {"status": 3, "hp": 0}, {"status": 0, "hp": 0},
                                             {"status": 0, "hp": 0}])"));
}

// Walls and jump points of the sample level

// "visible", "blocking" or "open"
std::string WallState(const char* name) {
  const Ref<SceneObject> wall = engine::Find(name);
  if (wall->FindChild("veil")->ActiveSelf()) return "visible";
  return wall->FindChild("block")->ActiveSelf() ? "blocking" : "open";
}

void ClearZone(SampleBattle& battle, int index) {
  ASSERT_TRUE(battle.StepUntil([&] {
    battle.KillEnemies();
    return !Zone(index).IsInBattler();
  }));
}

TEST(ZoneObjectsTest, WallsFollowTheFight) {
  SampleBattle battle;
  battle.Start();
  const auto walls = [] { return WallState("Wall_0_0") + " " + WallState("Wall_0_1"); };
  EXPECT_EQ(walls(), "blocking open");
  battle.EnterZone(0);
  EXPECT_EQ(walls(), "visible open");
  ClearZone(battle, 0);
  EXPECT_EQ(walls(), "open open");
  battle.EnterZone(1);
  EXPECT_EQ(walls(), "open visible");
  battle.Restart();
  EXPECT_EQ(walls(), "blocking open");
}

TEST(ZoneObjectsTest, OnlyTheHeroEntersAZone) {
  SampleBattle battle;
  Begin(battle, Of(Wave("A"), NpcLayer({Npc("Friend", 0, 0)})));
  battle.Find("Friend")->Owner()->SetPosition(engine::Find("Trigger_0_0")->Position());
  battle.Steps(3);
  EXPECT_FALSE(Zone(0).IsInBattler());
}

TEST(ZoneObjectsTest, TheCameraAwaitsNobodyWhoCannotCome) {
  const std::string cases[] = {
      R"({"monsters": [{"name": "A", "opName": "../mob_slime", "statID": "5001-1-1"}, )" + Monster("B") + "]}",
      R"({"monsters": [{"name": "A", "opName": "mob_slime", "statID": "9-1-1", "PRS": [-10, 2]}, )" + Monster("B") +
          "]}",
      Wave("A", R"("showMode": 2)") + "," + Wave("B")};
  for (const std::string& waves : cases) {
    SampleBattle battle;
    Begin(battle, engine::Text::Replace(Of(waves), R"("opName": "ColliderTrigger")",
                                        R"("opName": "ColliderTrigger", "triggerCameraFocusOnFirstMob": true)"));
    Play(battle, "enter; wait 0.1; = B");
    EXPECT_TRUE(battle.StepUntil([] { return !BattleUI::Screen()->isHide(); }, 5)) << waves;
  }
}

TEST(ZoneObjectsTest, AFieldBeginsWhereAJumpEndsNotWhereItLeads) {
  SampleBattle battle;
  battle.Start();
  const Vec3 field = engine::Find("Trigger_0_0")->Position();
  const Vec3 start = HeroEntity::instance->feetPosition();
  const Vec3 middle(field.x, start.y, field.z);
  HeroEntity::instance->ExecJump2Point(2.f * middle - start, {}, 0.8f);
  battle.Wait(2);
  EXPECT_THAT(battle.EnemyNames(), testing::IsEmpty());
  HeroEntity::instance->ExecJump2Point(middle, {}, 0.8f);
  EXPECT_TRUE(battle.StepUntil([&] { return !battle.EnemyNames().empty(); }, 5));
}

TEST(ZoneObjectsTest, APortalNotesWhenTheHeroIsInside) {
  SampleBattle battle;
  battle.Start();
  SceneObject& hero = *HeroEntity::instance->Owner();
  const Vec3 start = hero.Position();
  const Ref<SceneObject> object = SceneObject::Create("portal");
  object->SetPosition(start + Vec3(0, 0, 4));
  object->Add<engine::BoxCollider>()->SetTrigger(true);
  const auto portal = object->Add<Trigger::Protal>();
  for (const bool isInside : {false, true, false}) {
    hero.SetPosition(isInside ? object->Position() : start);
    battle.Steps(2);
    EXPECT_EQ(portal->EnterTime != Trigger::Protal::kOutside, isInside);
  }
}

TEST(ZoneObjectsTest, AJumpPairWorksOnceAndNotInAFight) {
  SampleBattle battle;
  battle.Start();
  SceneObject& hero = *HeroEntity::instance->Owner();
  const auto hasJumped = [&] {
    battle.Wait(1.5f);
    return glm::distance(hero.Position(), engine::Find("Landing")->Position()) < 0.5f;
  };
  const auto jumps = [&] {
    hero.SetPosition({-14, 0, 0});
    battle.Steps(2);
    hero.SetPosition(engine::Find("Spring")->Position() * Vec3(1, 0, 1));
    return hasJumped();
  };
  battle.EnterZone(0);
  EXPECT_FALSE(jumps());
  ClearZone(battle, 0);
  EXPECT_TRUE(hasJumped()) << "she still stands on it";
  EXPECT_FALSE(jumps());
}

}  // namespace
}  // namespace Tolvane::Mirel::Level
