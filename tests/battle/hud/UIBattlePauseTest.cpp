#include "battle/hud/pause/UIBattlePause.h"

#include "audio/AudioManager.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/hud/PlayedBattle.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/units/records/MonsterVO.h"
#include "config/ManagerOfflineIO.h"
#include "engine/audio/AudioMixer.h"
#include "engine/http/Http.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/MailRequests.h"
#include "proto/error.pb.h"
#include "support/TestMessage.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {
namespace {

using namespace Played;
using namespace Mirel::Data::NetIO;
using Mirel::Core::Manager::Audio::AudioManager;
using Mirel::View::Panel::NetworkWatingBoxBase;

template <class Window>
bool IsOpen() {
  return static_cast<bool>(GUtilUISuper::getUI<Window>());
}

bool IsSilent() { return engine::AudioMixer::Instance().ListenerPaused(); }

class UIBattlePauseTest : public testing::Test {
 protected:
  UIBattlePauseTest() {
    player.EnterLobby();
    StartBattle(player);
  }

  void Pause() {
    player.Tap("UIBattleTime/pause");
    player.Wait(0.5f);
    ASSERT_TRUE(PausePool::AllPaused() && IsSilent() && IsOpen<UIBattlePause>());
  }

  // With the warden and its guards on the field, and one of this kind as the target.
  void PauseBeforeBoss(int64_t target) {
    ReachBoss(player);
    player.WaitUntil([] { return EntityPool::GetInstance().GetAllEnemies().size() >= 3; }, "the warden's guards", 20);
    const auto enemies = EntityPool::GetInstance().GetAllEnemies();
    HeroEntity::instance->currentTarget =
        *std::ranges::find(enemies, target, [](const auto& each) { return each->monsterVO->ID; });
    BattleUI::Screen()->OpenPausePanel();
    player.Wait(1);
  }

  // The back key's stack is empty when the key asks whether to leave.
  void ExpectRunning() {
    player.Wait(0.5f);
    EXPECT_FALSE(PausePool::AllPaused() || IsSilent() || IsOpen<UIBattlePause>() || IsOpen<UIAlert>());
    player.Back();
    EXPECT_TRUE(player.Sees("Leave the battle") && PausePool::AllPaused());
    player.Back();
    EXPECT_FALSE(PausePool::AllPaused() || IsOpen<UIAlert>());
  }

  void OrderRestartOfASilentServer() {
    engine::Http::Answer([this](const engine::HttpRequest& request) {
      posts_.push_back(request.Url());
      return engine::HttpReply{.delay = 1000};
    });
    ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::none);
    Pause();
    player.Tap("btnReset");
    player.Tap("btnYes");
    player.Wait(3);
  }

  Player player;
  std::vector<std::string> posts_;  // where to
};

TEST_F(UIBattlePauseTest, TheBackButtonAndTheBackKeyResume) {
  Pause();
  player.Tap("btnBack");
  ExpectRunning();
  Pause();
  player.Back();
  ExpectRunning();
}

TEST_F(UIBattlePauseTest, ADeclinedQuestionLeavesThePause) {
  Pause();
  for (const char* button : {"btnReset", "btnQuit"}) {
    player.Tap(button);
    player.Tap("btnNo");
    player.Tap(button);
    player.Back();
    EXPECT_TRUE(PausePool::AllPaused() && IsOpen<UIBattlePause>() && !IsOpen<UIAlert>()) << button;
  }
  player.Back();
  ExpectRunning();
}

TEST_F(UIBattlePauseTest, TheBackKeyAnswersWhatHasBeenAskedMeanwhile) {
  ScreenTools::Alert("Weather", "The fog has lifted.");
  player.Settle();
  player.Back();
  ExpectRunning();
}

TEST_F(UIBattlePauseTest, TheBackKeyPausesAlsoWhileTheCameraComesBackFromABoss) {
  CameraControllBoss& shot = *CameraControllBoss::instance();
  shot.StartMoveToTarget("boss", {}, 0.2f);
  shot.EndMoveToTarget("boss", 0.2f);
  player.Back();
  EXPECT_TRUE(player.Sees("Leave the battle") && PausePool::AllPaused());
  player.Back();
  ExpectRunning();
}

TEST_F(UIBattlePauseTest, ARestartNeedsTheLevelsStamina) {
  Pause();
  CurrentPlayer().SetStamina(5);
  player.Tap("btnReset");
  EXPECT_FALSE(IsOpen<UIAlert>());
  CurrentPlayer().SetStamina(6);
  player.Tap("btnReset");
  player.Tap("btnYes");
  AwaitState(player, State::PreCombat);
  AwaitState(player, State::CoreCombat);
  ExpectRunning();
}

TEST_F(UIBattlePauseTest, ALateAnswerToARestartLetsNothingGoOnBehindAWindow) {
  const auto refusal = MessageOf<actionmod::ErrorProto>("CheckString: 'sample refusal' Error: 'us#E999999'");
  engine::HttpReply late{.delay = 2};
  engine::Http::Answer([&late](const engine::HttpRequest&) { return late; });
  ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::none);
  const auto restart = [&] {
    Pause();
    player.Tap("btnReset");
    player.Tap("btnYes");
  };
  restart();
  player.Tap("UIBattleTime/pause");
  AwaitState(player, State::PreCombat);
  EXPECT_TRUE(PausePool::AllPaused() && IsOpen<UIBattlePause>());
  player.Back();
  AwaitState(player, State::CoreCombat);
  ExpectRunning();

  late.body = refusal.SerializeAsString();
  for (const char* expected : {"Fail:", "reload", "Fail:", "reload"}) player.Expect(expected);
  restart();
  player.Back();
  player.Wait(2);
  EXPECT_TRUE(player.Sees("Leave the battle") && PausePool::AllPaused());
  player.Back();
  ExpectRunning();
  restart();
  player.Wait(2);
  ExpectRunning();
}

TEST_F(UIBattlePauseTest, OnlyARestartWaitsForAServerThatIsNotReached) {
  engine::Http::Answer([](const engine::HttpRequest&) { return engine::HttpReply{.error = "connection refused"}; });
  ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::none);
  for (int request = 0; request < 2; ++request) player.Expect("No reply: connection refused");
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<MailFatchAll>());
  Pause();
  player.Tap("btnBack");
  ExpectRunning();

  Pause();
  player.Tap("btnReset");
  player.Tap("btnYes");
  EXPECT_TRUE(player.WaitFor("Try again"));
  ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::read);
  player.Tap("Try again");
  AwaitState(player, State::PreCombat);
}

TEST_F(UIBattlePauseTest, ARestartWithoutAnAnswerEndsWithTheFight) {
  const int64_t stamina = CurrentPlayer().Stamina();
  OrderRestartOfASilentServer();
  player.Back();
  player.Back();
  EXPECT_FALSE(PausePool::AllPaused()) << "he fights on";

  ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::read);
  player.Expect("Fail:");
  Win(player);
  const auto postsInFight = posts_;
  EXPECT_EQ(CurrentPlayer().Stamina(), stamina);
  player.Wait(0.04f);
  EXPECT_EQ(NetworkAlertUI::GetBox()->GetBoxState(), NetworkWatingBoxBase::BoxState::none)
      << "it would cover the victory";
  player.Wait(HTTP::timeoutTime);
  EXPECT_EQ(posts_, postsInFight) << "nobody is there to play what it would pay for";
}

TEST_F(UIBattlePauseTest, ARestartWithoutAnAnswerEndsWithTheSession) {
  OrderRestartOfASilentServer();
  const std::string order = posts_.back();
  player.Expect("Fail:");
  NetworkAlertUI::RestartGame();
  player.Wait(3 * HTTP::timeoutTime);
  EXPECT_EQ(std::ranges::count(posts_, order), 1);
}

TEST_F(UIBattlePauseTest, TheOpeningCanBeRestartedToo) {
  for (int restart = 0; restart < 2; ++restart) {
    Pause();
    player.Tap("btnReset");
    player.Tap("btnYes");
    AwaitState(player, State::PreCombat);
  }
  AwaitState(player, State::CoreCombat);
}

TEST_F(UIBattlePauseTest, QuittingClosesAtOnceAndTheLobbyHasSoundAgain) {
  Pause();
  player.Tap("btnQuit");
  player.Wait(0.3f);
  const Vec2 yes = PointOf("btnYes");
  player.FingerDown(yes);
  player.FingerUp(yes);
  EXPECT_TRUE(IsSilent() && !engine::FindFirst<UIBattlePause>());
  AwaitLobby(player);
  player.Wait(1);
  EXPECT_FALSE(IsSilent() || PausePool::DemiPaused());
}

TEST_F(UIBattlePauseTest, WhoHasQuitCanOrderNothingWhileTheServerIsSilent) {
  engine::Http::Answer([](const engine::HttpRequest&) { return engine::HttpReply{.delay = 1000}; });
  ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::none);
  CameraControllBoss& shot = *CameraControllBoss::instance();
  shot.StartMoveToTarget("boss", {}, 0.2f);
  player.Back();
  player.Tap("btnYes");
  BattleUI::Screen()->OpenPausePanel();
  EXPECT_FALSE(PausePool::AllPaused() || IsOpen<UIBattlePause>()) << "from there he could order a restart";
  shot.EndMoveToTarget("boss", 0.2f);
  player.Wait(1.5f);
  EXPECT_FALSE(player.Touch("UIBattleTime/pause")) << "the shot's end has brought the HUD back";
}

TEST_F(UIBattlePauseTest, ABattleThatIsBeingLeftCannotBePaused) {
  player.Back();
  player.Touch("btnYes");
  AwaitState(player, State::PostCombatLose);
  BattleUI::Screen()->OpenPausePanel();
  BattleUI::Screen()->ShowUI();
  EXPECT_FALSE(PausePool::AllPaused() || player.Sees("UIBattleSkill")) << "the way to the lobby would stop, too";
  AwaitLobby(player);
}

TEST_F(UIBattlePauseTest, ButtonsInANewLayoutStayAwayFromADecidedBattle) {
  Pause();
  MngrData::instance().SetUIBattleSkillType(Layout::Round);
  player.Touch("btnBack");
  HeroEntity::instance->ExecKillMe();
  AwaitState(player, State::PostCombatLose);
  player.Wait(1);
  EXPECT_FALSE(player.Sees("UIBattleSkill2"));
}

TEST_F(UIBattlePauseTest, ANewRunInANewLayoutBeginsWithASharpWeapon) {
  Pause();
  MngrData::instance().SetUIBattleSkillType(Layout::Round);
  player.Tap("btnReset");
  player.Tap("btnYes");
  AwaitState(player, State::PreCombat);
  player.Wait(0.5f);
  EXPECT_TRUE(player.Sees("UIBattleSkill2"));
  EXPECT_GT(Gauges().GetWeaponSharp(kFoxWeapon), Gauges().GetWeaponSharpMax(kFoxWeapon) - 3) << "the price of a switch";
}

TEST_F(UIBattlePauseTest, ADecidedBattleIsLeftToItsSettlement) {
  player.Back();
  PausePool::ResumeButton();
  HeroEntity::instance->ExecKillMe();
  AwaitState(player, State::PostCombatLose);
  player.Tap("btnYes");
  player.Back();
  EXPECT_FALSE(IsOpen<UIAlert>() || PausePool::AllPaused() || IsSilent());
  EXPECT_TRUE(player.WaitFor("Tap to go on"));
}

TEST_F(UIBattlePauseTest, ChoicesAreKeptForTheRole) {
  MngrData& settings = MngrData::instance();
  AudioManager& audio = AudioManager::GetInstance();
  player.Tap("btnDurability_1");
  Pause();
  player.Tap("Controls");
  player.Tap("UIBattlePausePageControl/btnSkill_1");
  player.Tap("Settings");
  player.Tap("Off");
  player.Tap("Stays");
  for (const char* slider : {"sliderMusic", "sliderSound", "sliderCV"}) player.Tap(slider);  // in their middles
  EXPECT_EQ(UIBattleSkill::instance()->Owner()->Name(), "UIBattleSkill");
  player.Back();
  player.Wait(1);
  EXPECT_EQ(UIBattleSkill::instance()->Owner()->Name(), "UIBattleSkill2");
  EXPECT_EQ(Gauges().currWeaponID, kFoxWeapon);

  const auto choicesOf = [&](const std::string& role) {
    ProtocolConstant::Instance().RoleID = role;
    audio.LoadVolumeSettings();
    return fmt::format("{:.1f} {:.1f} {:.1f} {} {} {}", audio.MusicVolume(), audio.SoundVolume(),
                       audio.CharacterVoiceVolume(), settings.IsSkillAnimShow(), settings.IsLockJoyStick(),
                       static_cast<int>(settings.UIBattleSkillType()));
  };
  const std::string role = ProtocolConstant::Instance().RoleID;
  EXPECT_EQ(choicesOf(role + "1"), "0.7 0.8 1.0 true false 0");
  EXPECT_EQ(choicesOf(role), "0.5 0.5 0.5 false true 1");
}

TEST_F(UIBattlePauseTest, OnlyALevelThatCanBeSweptNamesACondition) {
  constexpr int64_t kTrial = 3120001001;  // its file names a condition, too
  Pause();
  EXPECT_EQ(Shown<engine::Label>("labelSweep")->Text(), "Win with at least 90 seconds left");
  player.Tap("btnQuit");
  player.Tap("btnYes");
  AwaitLobby(player);
  StartBattle(player, Layout::Line, {kFox, kHeron}, kTrial);
  Pause();
  EXPECT_EQ(Shown<engine::Label>("labelSweep")->Text(), "This level cannot be swept.");
}

TEST_F(UIBattlePauseTest, ListsEachKindOfEnemyOnceTheTargetFirst) {
  PauseBeforeBoss(5001);
  EXPECT_EQ(Shown<engine::Label>("infoMonster/labelName")->Text(), "Dusk Slime");
  player.Tap("icon_1");
  EXPECT_EQ(Shown<engine::Label>("infoMonster/labelName")->Text(), "Hollow Warden");
  EXPECT_EQ(Shown<engine::Label>("labelProperty1")->Text(), "Attack : High");
  player.Tap("Skill 2");
  EXPECT_EQ(Shown<engine::Label>("skillName")->Text(), "Call for Help");
  EXPECT_EQ(Shown<engine::Label>("skillIconLabel")->Text(), "Summons · 2–3");
  EXPECT_EQ(std::ranges::count(OnScreen::Find("icon"), "Mob00_001",
                               [](const Ref<SceneObject>& icon) {
                                 return icon->Get<engine::Sprite>() &&
                                                icon->Path().find("scrollIconView") != std::string::npos
                                            ? icon->Get<engine::Sprite>()->SpriteName()
                                            : "";
                               }),
            1);
}

TEST_F(UIBattlePauseTest, EachSkillOfABossCanBeChosenAgain) {
  PauseBeforeBoss(5003);
  for (const char* skill : {"Skill 2", "Skill 1", "Skill 2"}) {
    player.Tap(skill);
    player.Wait(0.5f);
    for (const char* button : {"btnSkill_0_2", "btnSkill_1_2"})
      EXPECT_EQ(Shown<engine::Widget>(button)->Tint().a, 1) << button << " after " << skill;
  }
}

}  // namespace
}  // namespace Tolvane
