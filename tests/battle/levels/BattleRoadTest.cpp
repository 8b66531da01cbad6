// Story battles from the fight button back to the lobby, by every way.
#include <gmock/gmock.h>

#include "assets/servers/NetMsgRouter.h"
#include "audio/AudioManager.h"
#include "battle/fx/EffectBase.h"
#include "battle/fx/ParticlesCoin.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/hud/BattleUI.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/TestLevel.h"
#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/results/SettlementUI.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/Walls.h"
#include "battle/units/hero/HeroEntity.h"
#include "config/ManagerCsv.h"
#include "config/ManagerOfflineIO.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "core/GuideEvents.h"
#include "core/PausePool.h"
#include "engine/audio/AudioMixer.h"
#include "engine/http/Http.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tasks/RoutineRunner.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "net/NetMsgBase.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/MailRequests.h"
#include "support/Census.h"
#include "support/SampleBattle.h"
#include "support/SampleRole.h"
#include "support/TestLog.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/framework/UISceneManager.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using Core::Manager::Audio::AudioManager, Core::Manager::Audio::AudioPlay;
using Framework::Event::EventEngine;
using Guide::Event::GuideUIEvent;
using Guide::Event::UIEvtType;
using Level::BattleFieldManager;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::Pair;
using View::Panel::SettlementUI;
using enum PlayModeState;

class BattleRoadTest : public testing::Test, protected SampleBattle {
 protected:
  void ExpectBackInLobby() {
    ASSERT_TRUE(ReachLobby());
    EXPECT_EQ(mode().GetState(), Empty);
    EXPECT_TRUE(
        View::UIFrame::UISceneManager::getInstance().CheckSceneIsShow(View::UIFrame::UISceneID::MAIN_SCENE_NEW));
    EXPECT_EQ(log.Count("从战斗返回"), 1) << "the screen stack is told once";
    EXPECT_EQ(engine::AudioMixer::Instance().ListenerVolume(), 1);
    EXPECT_FALSE(HeroEntity::instance);
    EXPECT_FALSE(engine::FindFirst<EffectBase>());
    Wait(2);
    EXPECT_EQ(engine::RoutineRunner::Instance().Count(), 0);
  }

  void ExpectUnfinishedBattle() {
    ExpectBackInLobby();
    EXPECT_TRUE(GUtilUISuper::getUI<UIAlert>());
    EXPECT_TRUE(Data::NetIO::ProtocolConstant::Instance().NotFinishBattleReturnMainUI);
    EXPECT_FALSE(mode().GetBattleResult().Pass);
    EXPECT_FALSE(IsLevelClear());
  }

  void ExpectOneReport(const char* pass, const char* stars) {
    ASSERT_EQ(Sent(kSettle).size(), 1);
    EXPECT_THAT(Sent(kSettle)[0], IsSupersetOf({Pair("pass", pass), Pair("stars", stars), Pair("servantids", "1001"),
                                                Pair("instanceid", "3110002002"), Pair("chapid", "3010002")}));
  }

  static bool IsLevelClear() { return CurrentUser().GetProgress().GetLevelByID(kLevel)->IsClear(); }

  static auto& Ember() { return Servant(kEmber); }
  static auto Purse() {
    return std::tuple(CurrentPlayer().Stamina(), CurrentPlayer().Level(), CurrentPlayer().Exp(), Ember().Level(),
                      Ember().Exp(), Ember().WeaponLevel(), Ember().WeaponExp());
  }

  // So that the entry's experience raises the player by a level, and with him Ember and her weapon.
  static void StandAtTheBrink() {
    constexpr int kBrink = 5;
    CurrentPlayer().Reach(kBrink, GameTables().GetCharacterLevelInfo(kBrink)->levelup_exp - 1);
    Ember().SetLevel(kBrink);
    Ember().SetExp(GameTables().GetServantLevelInfo(kBrink)->levelup_exp);
    Ember().SetWeaponLevel(1);
    Ember().SetWeaponExp(200);
  }

  Ref<SettlementUI> AwaitSettlementScreen() {
    EXPECT_TRUE(StepUntil([] { return static_cast<bool>(engine::FindFirst<SettlementUI>()); }));
    return engine::FindFirst<SettlementUI>();
  }

  engine::TestLog log;
};

TEST_F(BattleRoadTest, AWinLeadsBackToTheLobby) {
  std::vector<UIEvtType> moments;
  EventEngine::NewListener_UIGuide<GuideUIEvent>([&](const GuideUIEvent& e) { moments.push_back(e.evtType); });
  std::vector<std::string> errors;
  engine::Log::Lines() += [&](const engine::LogLine& line) {
    if (line.level == engine::LogLevel::Error) errors.push_back(line.text);
  };
  const int64_t gold = CurrentPlayer().Gold();

  ChooseStory().OnTryStartBegin();
  EXPECT_EQ(CurrentPlayer().Stamina(), 59);
  std::vector states{mode().GetState()};
  StepUntil([&] {
    if (states.back() != mode().GetState()) states.push_back(mode().GetState());
    return states.back() == CoreCombat;
  });
  EXPECT_THAT(states, ElementsAre(TryStart, LoadIn, PreCombat, CoreCombat));
  EXPECT_THAT(Sent(30101).at(0), IsSupersetOf({Pair("servantcardids", "1001"), Pair("weaponids", "2001")}));
  EXPECT_LT(glm::distance(HeroEntity::instance->feetPosition(), Vec3(-18.5, 0, 0)), 0.1f);

  Win();
  ExpectBackInLobby();
  ExpectOneReport("1", "3");
  EXPECT_TRUE(IsLevelClear());
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 300);
  EXPECT_FALSE(GUtilUISuper::getUI<UIAlert>());
  EXPECT_THAT(moments, ElementsAre(UIEvtType::PreCombatBegin, UIEvtType::PreCombatOver, UIEvtType::CoreCombatWinFinish,
                                   UIEvtType::EnterMainScene, UIEvtType::CoreCombatWinReturn));
  EXPECT_THAT(errors, ElementsAre("不应该出现英灵经验掉落"));  // the reward list complains of any servant experience
  engine::Log::Lines().Clear();
}

TEST_F(BattleRoadTest, ALessonCanKeepTheLoadingScreenBeforeTheFight) {
  EventEngine::NewListener_UIGuide<GuideUIEvent>([](const GuideUIEvent& e) {
    if (e.evtType == UIEvtType::PreCombatBegin) PreLoadingComp::SetAllowUnload(false);
  });
  ChooseStory().OnTryStartBegin();
  ASSERT_TRUE(StepUntil([] { return PreLoadingComp::GetInstance() && PreLoadingComp::GetInstance()->IsFull(); }));
  Wait(3);
  EXPECT_EQ(mode().GetState(), LoadIn);
  PreLoadingComp::SetAllowUnload(true);
  EXPECT_TRUE(StepUntil([&] { return mode().GetState() == CoreCombat; }));
  EXPECT_FALSE(PreLoadingComp::GetInstance());
}

TEST_F(BattleRoadTest, TheHerosDeathLosesTheBattle) {
  Start();
  EnterZone(0);
  HeroEntity::instance->ExecKillMe();
  ASSERT_TRUE(StepUntil(PostCombatLose, 1));
  ExpectBackInLobby();
  ExpectOneReport("0", "0");
  EXPECT_FALSE(IsLevelClear());
}

TEST_F(BattleRoadTest, ThePlayerQuitsFromThePauseScreen) {
  Start();
  EnterZone(0);
  PausePool::PauseButton();
  mode().OnCombatExit();
  ExpectBackInLobby();
  ExpectOneReport("0", "0");
  EXPECT_FALSE(engine::AudioMixer::Instance().ListenerPaused());
}

TEST_F(BattleRoadTest, ALevelThatTheEntryHasBroughtIsShownInTheLobby) {
  StandAtTheBrink();
  Start();
  EXPECT_EQ(log.Count("升级动画"), 0);
  mode().OnCombatExit();
  ExpectBackInLobby();
  EXPECT_EQ(log.Count("升级动画"), 1);
}

TEST_F(BattleRoadTest, ARestartThatThePlayerHasNotAwaitedNeverComes) {
  Start();
  mode().OnCombatRestart();
  const auto first = LoseReplies();
  mode().OnCombatExit();
  ASSERT_TRUE(ReachLobby());
  const auto expectNone = [&](PlayModeState state) {
    first.begin()->second->OnSuccess();
    EXPECT_EQ(mode().GetState(), state);
  };
  expectNone(Empty);

  Start();
  mode().OnCombatRestart();
  LoseReplies();
  expectNone(CoreCombat);
}

TEST_F(BattleRoadTest, ThePlayerQuitsDuringTheStartAnimation) {
  ChooseStory().OnTryStartBegin();
  ASSERT_TRUE(StepUntil(PreCombat));
  TimeOut(kSettle);
  mode().OnCombatExit();
  EXPECT_FALSE(StepUntil(CoreCombat, 3));
}

TEST_F(BattleRoadTest, ARunHasOneOutcomeAndOneSettlement) {
  Start();
  Win();
  EventEngine::FireEvent(Level::Event::QuestFailedEvent(0));
  EventEngine::FireEvent(Level::Event::QuestAccomplishedEvent());
  mode().OnCombatExit();
  EXPECT_EQ(mode().GetState(), PostCombatWin);
  AwaitSettlementScreen()->EndGame();
  mode().OnLoadOutBegin();
  mode().OnCombatRestart();
  EXPECT_EQ(mode().GetState(), PostCombatWin) << "until the battle is taken down";
  ExpectBackInLobby();
  EXPECT_TRUE(Sent(kRestart).empty());
  ExpectOneReport("1", "3");
}

TEST_F(BattleRoadTest, ARefusedStartKeepsNothingThatItCharged) {
  StandAtTheBrink();
  const auto before = Purse();
  for (int times = 0; times < 2; ++times) {
    Refuse(kStart);
    ChooseStory().OnTryStartBegin();
    EXPECT_EQ(CurrentPlayer().Level(), std::get<1>(before) + 1);
    EXPECT_EQ(Ember().WeaponLevel(), 2);
    Wait(1);
    EXPECT_EQ(mode().GetState(), SelectCard);
    EXPECT_EQ(Purse(), before);
  }
  Start();
}

TEST_F(BattleRoadTest, WhatAServantHasGainedSinceARefusedStartStays) {
  StandAtTheBrink();
  const int level = Ember().Level();
  Refuse(kStart);
  ChooseStory().OnTryStartBegin();
  Ember().SetExp(40);
  Wait(1);
  EXPECT_EQ(CurrentPlayer().Level(), level);
  EXPECT_EQ(std::pair(Ember().Level(), Ember().Exp()), std::pair(level + 1, int64_t{40}));
}

TEST_F(BattleRoadTest, AfterARefusedRestartTheBattleGoesOn) {
  Start();
  EnterZone(0);
  StandAtTheBrink();
  const auto before = Purse();
  Refuse(kRestart);
  mode().OnCombatRestart();
  mode().OnCombatRestart();  // a second tap while the first is under way
  Wait(1);
  EXPECT_EQ(Sent(kRestart).size(), 1);
  EXPECT_EQ(Purse(), before);
  EXPECT_EQ(mode().GetState(), CoreCombat);
  EXPECT_THAT(EnemyNames(), ElementsAre("Slime 1", "Slime 2"));
  Restart();
}

TEST_F(BattleRoadTest, ARefusedSettlementLeavesAnUnfinishedBattle) {
  Refuse(kSettle);
  Start();
  Win();
  ExpectUnfinishedBattle();
}

TEST_F(BattleRoadTest, AnUnreadableSettlementAfterQuittingDoesToo) {
  Answer(kSettle, "\xff\xff\xff");
  Start();
  mode().OnCombatExit();
  ExpectUnfinishedBattle();
}

TEST_F(BattleRoadTest, AnEmptySettlementLeavesTheStaminaAsItIs) {
  Answer(kSettle, "");
  Start();
  HeroEntity::instance->ExecKillMe();
  ExpectUnfinishedBattle();
  EXPECT_EQ(CurrentPlayer().Stamina(), 59);
}

TEST_F(BattleRoadTest, ALossThatTheServerNeverFinishesToSettleDoesToo) {
  Start();
  mode().OnCombatExit();
  LoseReplies();
  ASSERT_TRUE(StepUntil(&NetworkAlertUI::CheckIsBlockIngUser, 40));
  NetworkAlertUI::GetBox()->OnClickResendMsg();
  LoseReplies();
  Wait(20);
  EXPECT_EQ(mode().GetState(), PostCombatLose);
  ExpectUnfinishedBattle();
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());
}

// What becomes of a win's report: for so many seconds the server is silent, then not reached, and then this slow.
struct Outage {
  const char* name;
  float silent, gone, delay;
};

class OutageTest : public BattleRoadTest, public testing::WithParamInterface<Outage> {
 protected:
  OutageTest() {
    const auto address = std::make_shared<Domain>();
    address->Game = "http://server";
    NetMsgRouter::Instance().FillDomain(address);
  }

  engine::HttpReply Reply() {
    const auto& [name, silent, gone, delay] = GetParam();
    const double now = engine::Time::Real();
    if (!begin_) begin_ = now;
    if (now < *begin_ + silent) return {.delay = 1000};
    if (now < *begin_ + silent + gone) return {.error = "connection refused"};
    const auto& [id, report] = *Data::NetIO::ProtocolManager::GetInstance().MsgPool.begin();
    return {.body = ManagerOfflineIO::readData(report->TypeName(), report->offlineValue()).value(), .delay = delay};
  }

  std::optional<double> begin_;
};

TEST_P(OutageTest, AWinIsBookedHoweverOftenThePlayerTriesAgain) {
  Start();
  engine::Http::Answer([this](const engine::HttpRequest&) { return Reply(); });
  ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::none);
  Win();
  for (int look = 0; look < 60 && !mode().GetBattleResult().isAssignedValue; ++look) {
    if (NetworkAlertUI::CheckIsBlockIngUser()) NetworkAlertUI::GetBox()->OnClickResendMsg();
    Wait(3);
  }
  ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::read);
  ExpectBackInLobby();
  EXPECT_TRUE(IsLevelClear());
}

INSTANTIATE_TEST_SUITE_P(, OutageTest,
                         testing::Values(Outage("Gone", 0, 120, 0), Outage("Silent", 120, 0, 0),
                                         Outage("AnswersDuringTheQuestion", 29, 0, 2.8f),
                                         Outage("GoneAfterASilence", 30, 30, 3)),
                         [](const auto& each) { return each.param.name; });

TEST_F(BattleRoadTest, WhatIsNotAnsweredInAFightIsToldWhenItIsHeldOrOver) {
  const auto letters = std::make_shared<Data::NetIO::MailFatchAll>();
  TimeOut(letters->code);
  Start();
  Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(letters);
  Wait(1);
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser()) << "its foes strike on";
  PausePool::PauseButton();
  Wait(0.1f);
  EXPECT_TRUE(NetworkAlertUI::CheckIsBlockIngUser());
  PausePool::ResumeButton();
  Wait(0.1f);
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());
  Win();
  Wait(0.1f);
  ASSERT_TRUE(NetworkAlertUI::CheckIsBlockIngUser());
  NetworkAlertUI::GetBox()->OnClickResendMsg();
  ExpectBackInLobby();
}

TEST_F(BattleRoadTest, ASilenceInAFightIsToldAfterIt) {
  const auto letters = std::make_shared<Data::NetIO::MailFatchAll>();
  Hold(letters->code);
  Start();
  Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(letters);
  Wait(5);
  mode().OnCombatExit();
  ASSERT_TRUE(ReachLobby());
  EXPECT_TRUE(StepUntil(&NetworkAlertUI::CheckIsBlockIngUser, 40));
}

TEST_F(BattleRoadTest, TheGameCanRestartWhileABattleWaitsForItsSettlement) {
  TimeOut(kSettle);
  Start();
  Win();
  Wait(5);
  ASSERT_TRUE(NetworkAlertUI::CheckIsBlockIngUser());
  NetworkAlertUI::RestartGame();
  Wait(2);
  EXPECT_FALSE(PlayModeMngr::CurrentMode());
  EXPECT_EQ(EventEngine::GetInstance().CountListeners(), 0);
  EXPECT_EQ(engine::RoutineRunner::Instance().Count(), 0);
}

TEST_F(BattleRoadTest, ARefusedDataRequestLeadsBackToTheLobby) {
  Refuse(kMonsters);
  ChooseStory().OnTryStartBegin();
  ExpectUnfinishedBattle();
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());
  Start();
}

TEST_F(BattleRoadTest, AfterARefusedDataRequestTheOthersChangeNoData) {
  Refuse(kMonsters);
  ChooseStory(3110002001).OnTryStartBegin();
  ASSERT_TRUE(ReachLobby());
  ASSERT_FALSE(Sent(kLevelFile).empty());
  EXPECT_FALSE(MngrCollection::GetInstance().eData) << "the level file came later";
}

TEST_F(BattleRoadTest, TheGameCanRestartDuringALoadIn) {
  TimeOut(kMonsters);
  ChooseStory().OnTryStartBegin();
  ASSERT_TRUE(StepUntil(&NetworkAlertUI::CheckIsBlockIngUser));
  NetworkAlertUI::RestartGame();
  Wait(2);
  EXPECT_EQ(log.Count("战斗异常 结束等待LoadInProcess"), 1);
  EXPECT_EQ(engine::AudioMixer::Instance().ListenerVolume(), 1);
  EXPECT_EQ(engine::RoutineRunner::Instance().Count(), 0);
}

TEST_F(BattleRoadTest, ANoticeThatARestartOfTheGameHasOvertakenNeverComes) {
  for (const PlayModeState moment : {LoadOut, Empty}) {  // the last steps are taken in the lobby
    Refuse(kSettle);
    Start();
    mode().OnCombatExit();
    ASSERT_TRUE(StepUntil(moment));
    PlayModeMngr::GetInstance().Dispose();
    Wait(1);
    EXPECT_FALSE(GUtilUISuper::getUI<UIAlert>());
  }
  Start();
  mode().OnCombatExit();
  ASSERT_TRUE(ReachLobby());
  EXPECT_FALSE(GUtilUISuper::getUI<UIAlert>());
}

class UnusableLevelTest : public BattleRoadTest, public testing::WithParamInterface<const char*> {};

TEST_P(UnusableLevelTest, EndsWithAnAlertInTheLobby) {
  MngrCollection::GetInstance().eData = Level::Model::InstanceSettingData::Parse(TestLevel::Of(""));  // the last one
  UseLevel(GetParam());
  ChooseStory().OnTryStartBegin();
  ExpectUnfinishedBattle();
  EXPECT_TRUE(Sent(kSettle).empty());
  Start();
}

INSTANTIATE_TEST_SUITE_P(, UnusableLevelTest,
                         testing::Values(R"({"MapInfo": {"sceneName": 5}})", R"({"EnemyLayer": {}})",
                                         R"({"MapInfo": {"sceneName": "nowhere"}})",
                                         R"({"MapInfo": {"sceneName": "../scene/level_garden"}})"));

// Not every screen has music of its own, and a battle that cannot load has not changed it.
TEST_F(BattleRoadTest, TheLobbysMusicPlaysAgainAfterwards) {
  using View::UIFrame::UISceneID, View::UIFrame::UISceneManager;
  const AudioManager& audio = AudioManager::GetInstance();
  const int64_t music = audio.GetCurrPlayingBgmID();
  const auto expectMusic = [&] {
    ASSERT_TRUE(ReachLobby());
    EXPECT_EQ(audio.GetCurrPlayingBgmID(), music);
    EXPECT_EQ(audio.GetCurrentBGM()->Status(), AudioPlay::AudioStatus::PLAYING);
  };
  Refuse(kMonsters);
  ChooseStory().OnTryStartBegin();
  expectMusic();

  UISceneManager::getInstance().PushUiSceneStacks(View::UIFrame::StateOf(UISceneID::WEAPON_MATERIAL_LEVEL_SCENE));
  Start();
  mode().OnCombatExit();
  expectMusic();
}

TEST_F(BattleRoadTest, ALevelOfNothingButItsSceneCanBeQuit) {
  UseLevel(R"({"MapInfo": {"sceneName": "level_garden"}})");
  Start();
  Wait(1);
  mode().OnCombatExit();
  ExpectBackInLobby();
}

TEST_F(BattleRoadTest, ARestartPlaysTheLevelAfresh) {
  Start();
  EnterZone(0);
  KillEnemies();
  Wait(1.2f);
  EnterZone(1);
  ASSERT_TRUE(CameraControllBoss::IsShotRunning());
  const Vec3 friendsPlace = Find("Tame bat")->feetPosition();  // in the fight, not shut out of it
  EXPECT_EQ(Walls::BeforeWall(HeroEntity::instance->feetPosition(), friendsPlace, 0), friendsPlace);
  HeroEntity::instance->SetCurrHP(1);
  PausePool::PauseButton();

  Restart();
  EXPECT_EQ(CurrentPlayer().Stamina(), 58);
  EXPECT_TRUE(Enemies().empty());
  EXPECT_FALSE(Find("Tame bat"));
  EXPECT_FALSE(PausePool::DemiPaused() || CameraControllBoss::IsShotRunning() || BattleUI::Screen()->isHide());
  EXPECT_EQ(HeroEntity::instance->GetHPRate(), 1);
  EXPECT_LT(glm::distance(HeroEntity::instance->feetPosition(), Vec3(-18.5, 0, 0)), 0.1f);
  EXPECT_EQ(Level::BattleQuestManager::GetInstance().GetQuestRemainningTime(), 180);
  Win();
  ExpectBackInLobby();
  ExpectOneReport("1", "3");
}

TEST_F(BattleRoadTest, FightingAgainAfterAWinIsRewardedOnceMore) {
  const int64_t gold = CurrentPlayer().Gold();
  Start();
  Win();
  AwaitSettlementScreen();
  Restart();
  Win();
  ExpectBackInLobby();
  EXPECT_EQ(Sent(kSettle).size(), 2);
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 2 * 300);
}

TEST_F(BattleRoadTest, AHeroWhoDiedFightsAgainAfterARestart) {
  Start();
  HeroEntity::instance->ExecKillMe();
  AwaitSettlementScreen();
  Restart();
  EXPECT_FALSE(HeroEntity::instance->isDead());
  HeroEntity::instance->ExecKillMe();
  EXPECT_TRUE(StepUntil(PostCombatLose, 1));
}

TEST_F(BattleRoadTest, TwentyRestartsLeaveNothingBehind) {
  Start();
  const auto playAndRestart = [&] {
    EnterZone(0);
    KillEnemies();
    Steps(5);  // into the flow of the second wave
    Restart();
    return Census();
  };
  const Census first = playAndRestart();
  for (int restart = 2; restart < 20; ++restart) playAndRestart();
  EXPECT_THAT(playAndRestart().GrowthSince(first), IsEmpty());
}

TEST_F(BattleRoadTest, TwentyBattlesLeaveNothingBehind) {
  const auto fight = [&] {
    Start();
    EnterZone(0);
    Kill("Slime 1");
    mode().OnCombatExit();
    EXPECT_TRUE(ReachLobby());
    Wait(2);
    return Census();
  };
  const Census first = fight();
  for (int battle = 2; battle < 20; ++battle) fight();
  EXPECT_THAT(fight().GrowthSince(first), IsEmpty());
}

TEST_F(BattleRoadTest, CoinsHearThatTheHeroLeavesAlsoAfterARestart) {
  const auto coins = [] {
    const auto& particles = ParticlesCoin::getInstance()->Owner()->Get<engine::ParticleSystem>()->Particles();
    return std::ranges::count_if(particles, [](const auto& particle) { return particle.color.a > 0; });
  };
  Start();
  Restart();
  ParticlesCoin::Emit(5, HeroEntity::instance->Owner()->Position() + Vec3(0, 1, 8), {1, 0, 0});
  Steps(2);
  EXPECT_EQ(coins(), 5);
  EventEngine::FireEvent(Mirel::Level::Event::PlayerExitBattleFieldFromAreaEvent(0));
  Steps(2);
  EXPECT_EQ(coins(), 0);
}

// It finds its way only by the zone events, and stops only by the quest events.
TEST_F(BattleRoadTest, AutomaticPlayWinsTheSampleLevelAlsoAfterARestart) {
  isPeaceful = false;
  MngrData::instance().SetAutoCombatMode(MngrData::AutoCombat::Automatic);
  Start();
  for (int run = 0; run < 2; ++run) {
    ASSERT_TRUE(StepUntil([&] { return mode().GetState() != CoreCombat; }, 180)) << "run " << run;
    ASSERT_EQ(mode().GetState(), PostCombatWin) << "run " << run;
    AwaitSettlementScreen();
    if (run == 0) Restart();
  }
  ExpectBackInLobby();
}

}  // namespace
}  // namespace Tolvane::Mirel::Playmode
