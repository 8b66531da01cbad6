#include "audio/AudioManager.h"
#include "battle/hud/PlayedBattle.h"
#include "battle/hud/retired/BattleSkillPanelNew.h"
#include "battle/hud/retired/GrailPanel.h"
#include "battle/hud/retired/PauseScreen.h"
#include "battle/hud/retired/SmallComponents.h"
#include "battle/hud/retired/UIPause.h"
#include "battle/skills/PropertiesVO.h"
#include "engine/content/Template.h"

namespace Tolvane {
namespace {

using namespace Played;
using Mirel::Core::Manager::Audio::AudioManager;

class RetiredControlsTest : public testing::Test {
 protected:
  RetiredControlsTest() {
    player.EnterLobby();
    StartBattle(player);
  }

  static Ref<SceneObject> Add(const std::string& json) {
    return engine::AddChild(BattleUI::getInstance()->temps, engine::ParseTemplate(json));
  }

  Player player;
};

TEST_F(RetiredControlsTest, TheSkillPanelCastsByAClickAndSwitchesByADrag) {
  std::vector<std::string> slots;
  for (int i = 0; i < 4; ++i) {
    slots.push_back(fmt::format(R"({{"name": "slot{0}", "position": [{1}, 0, 0],
        "components": [{{"type": "SkillInBattleNew", "servantDragger": "slot{0}/face"}}],
        "children": [{{"name": "face", "template": "ui/kit/area"}}]}})",
                                i, i * 100));
  }
  const auto panel =
      Add(fmt::format(R"({{"name": "panel", "components": [{{"type": "BattleSkillPanelNew"}}], "children": [{}]}})",
                      fmt::join(slots, ",")))
          ->Get<BattleSkillPanelNew>();
  panel->CallLater("OnLoadInBegin", 0);  // as a template's event calls it
  player.Wait(0.1f);
  EXPECT_FALSE(player.Sees("slot1"));
  MeetEnemies(player);
  player.Drag("slot3/face", {0, 80});
  EXPECT_EQ(BattleSkillPanelNew::Pitching, panel->skillList[3]);
  panel->TryModeChange(*panel->skillList[2]);  // too soon
  player.Wait(0.2f);
  EXPECT_EQ(Gauges().currWeaponID, kHeronWeapon);

  FillPower(kFox);
  player.Tap("slot2/face");
  EXPECT_LT(Gauges().GetServantPower(kFox), BuildPowerAndSharp::POWER_MAX);

  Gauges().ChangeWeaponSharp(kHeronWeapon, 0);
  player.Wait(0.1f);
  const Ref<SceneObject> cue =
      Add(R"({"name": "cue", "components": [{"type": "UICueSwitchWeapon"}], "children": [{"name": "DragAnim"}]})");
  player.Wait(0.1f);
  EXPECT_TRUE(cue->FindChild("arrow_2"));
  Gauges().ChangeWeaponSharp(kHeronWeapon, 50);
  player.Wait(0.1f);
  EXPECT_FALSE(cue);
}

TEST_F(RetiredControlsTest, TheGrailsBallsFlyToWhereTheTargetIsWhenTheyStart) {
  const auto grail =
      Add(R"({"name": "grail", "components": [{"type": "GrailPanel", "blood": "blood", "lightingBalls": "balls"}],
      "children": [{"name": "blood", "template": "ui/kit/sprite"}, {"name": "balls", "children": [{"name": "a"}, {"name": "b"}]}]})")
          ->Get<Mirel::View::Panel::GrailPanel>();
  const Ref<SceneObject> target = SceneObject::Create("target");
  grail->Owner()->SendMessage("UpdateBloodValue", {std::string("0.5")});  // as events do
  EXPECT_EQ(grail->blood->FillAmount(), 0.5f);
  grail->Owner()->SendMessage("LightingBallMoveTo", {target});
  target->SetPosition({1, 2, 3});
  player.Wait(1.2f);
  for (const Ref<SceneObject>& ball : grail->lightingBalls->Children())
    EXPECT_NEAR(glm::distance(ball->Position(), target->Position()), 0, 0.01f);
}

TEST_F(RetiredControlsTest, TheSimplePauseComesBackAfterADeclinedQuestion) {
  PausePool::PauseButton();
  GUtilUISuper::show<UIPause>("UIPause");
  player.Wait(1);
  player.Tap("btnMusic");
  EXPECT_EQ(AudioManager::GetInstance().MusicVolume(), 0);
  player.Tap("btnReset");
  player.Tap("btnNo");
  EXPECT_TRUE(PausePool::AllPaused());
  player.Wait(1);
  player.Tap("btnContinue");
  EXPECT_FALSE(PausePool::AllPaused());
}

TEST_F(RetiredControlsTest, ThePauseButtonSlidesItsScreenInAndOut) {
  player.Expect("is already playing");  // the early press resumes the music
  const Ref<PauseButton> button = SceneObject::Create("pause")->Add<PauseButton>();
  button->States = {"off", "on"};
  button->switchToNext();
  player.Wait(0.1f);
  button->switchToNext();  // too soon
  player.Wait(0.6f);
  EXPECT_TRUE(PausePool::AllPaused());
  player.Tap("mute");
  EXPECT_EQ(AudioManager::GetInstance().SoundVolume(), 0);
  player.Tap("resume");
  player.Wait(0.5f);
  EXPECT_FALSE(PausePool::AllPaused() || PauseScreen::pauseScreen);
  EXPECT_EQ(button->current, 0);
}

TEST_F(RetiredControlsTest, SlowMotionLastsItsGameTime) {
  SceneObject::Create("effects")->Add<GlobalEffects>();
  GlobalEffects::Slow(0.5f, 0.5f);
  player.world.Steps(27);
  EXPECT_EQ(engine::Time::Scale(), 0.5f);
  player.world.Steps(6);
  EXPECT_EQ(engine::Time::Scale(), 1);
}

}  // namespace
}  // namespace Tolvane
