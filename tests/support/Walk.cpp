#include "support/Walk.h"

#include <gtest/gtest.h>

#include <random>
#include <span>

#include "battle/levels/PlayModeMngr.h"
#include "core/EnumName.h"
#include "engine/scene/Scenes.h"
#include "features/guide/GuideLessonExecutor.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane {
namespace {

using Mirel::Playmode::PlayModeMngr;
using Mirel::View::UIFrame::UISceneID;
using Mirel::View::UIFrame::UISceneManager;

constexpr int kStepsPerBackKey = 8, kStepsPerLead = 2;
constexpr int kLongestWayHome = 40;  // steps
constexpr float kLongestWait = 60;   // seconds without any control, as while a battle loads

// Most go by their names, since the walk may change the language.
constexpr const char* kMap = "corner/adventure";  // from the main screen

// Chance alone hardly ever finds the way into a battle. The last step comes first.
constexpr const char* kWayIntoBattle[] = {
    "right/fight", "right/continue", "Ember", "team/servant1", "SelectLevelDetail/right/next", "2-2", kMap};

// Where the back key leads no further: out of a battle, by its question or its settlement.
constexpr const char* kWayOutOfBattle[] = {"btnYes", "Settlement/goOn", "Settlement/quit", "Settlement/continue"};
// During a lesson or a story the key only asks whether to leave the game.
constexpr const char* kLeave = "QuitPanel/window/question/yes";
constexpr const char* kWayOutOfStory[] = {kLeave, "QuitPanel/window/page/quit"};

// A new servant's greeting leads on to her own screen, by the back key as well.
bool IsGreeted() { return !OnScreen::Find("GetWeaponAndSvPanel/servant").empty(); }

Ref<SceneObject> FirstInReach(std::span<const char* const> names) {
  for (const char* name : names) {
    if (Ref<SceneObject> control = OnScreen::FindControl(name); control && OnScreen::IsReachable(control))
      return control;
  }
  return {};
}

Ref<SceneObject> WayOut() {
  if (PlayModeMngr::IsPlayModeInCoreCombat()) return FirstInReach(kWayOutOfBattle);
  return Mirel::Guide::GuideLessonExecutor::GetInstance().isRunning() ? FirstInReach(kWayOutOfStory) : nullptr;
}

std::vector<Ref<SceneObject>> ReachableControls() {
  std::vector<Ref<SceneObject>> controls = OnScreen::Controls();
  std::erase_if(controls, [](const Ref<SceneObject>& control) { return !OnScreen::IsReachable(control); });
  return controls;
}

class Walker {
 public:
  Walker(Player& player, uint32_t seed) : player_(player), random_(seed) {}

  void Step() {
    Arrive(false);
    const bool goesBack = random_() % kStepsPerBackKey == 0;
    const bool leadsBack = goesBack && !IsGreeted();
    if (goesBack)
      GoBack();
    else
      Tap(Choose(ReachableControls()));
    AwaitControls();
    Arrive(leadsBack);
    const bool wasInBattle = std::exchange(isInBattle_, PlayModeMngr::IsPlayModeInCoreCombat());
    if (isInBattle_ && !wasInBattle) ++battles;
  }

  // By the back key alone, but for battles and stories.
  void GoHome() {
    for (int step = 0; step < kLongestWayHome && !IsHome(); ++step) {
      const Ref<SceneObject> exit = WayOut();
      if (exit && exit == FirstInReach(std::array{kLeave})) return Tap(exit);
      if (exit)
        Tap(exit);
      else
        GoBack();
      AwaitControls();
    }
    EXPECT_TRUE(IsHome()) << "the back key does not lead home";
  }

  std::string trail;
  int battles = 0;

 private:
  // On the main screen, or signed out.
  static bool IsHome() { return FirstInReach(std::array{kMap}) || engine::Scenes::Active() == "LoginFromal"; }

  // The back key leads to the main screen, or to one that the player has seen since he left that.
  void Arrive(bool byBackKey) {
    if (UIWindowsManager::GetInstance().currentState != UIWindowsManager::GameState::GameStateUI) return;
    const UISceneID screen = UISceneManager::getInstance().GetCurrentUISceneState()->SceneID;
    if (screen == UISceneID::MAIN_SCENE_NEW) way_.clear();
    const bool isNew = way_.insert(screen).second && way_.size() > 1;
    EXPECT_FALSE(byBackKey && isNew) << "the back key leads on to " << EnumName(screen);
  }

  void GoBack() {
    trail += "Back(), ";
    player_.Back();
  }

  // Without one the player would stand before an empty screen.
  void AwaitControls() {
    player_.WaitUntil([] { return !ReachableControls().empty(); }, "a control that leads on", kLongestWait);
  }

  Ref<SceneObject> Choose(const std::vector<Ref<SceneObject>>& controls) {
    if (random_() % kStepsPerLead == 0) {
      if (const Ref<SceneObject> next = FirstInReach(kWayIntoBattle)) return next;
    }
    std::vector<Ref<SceneObject>> untried = controls;
    std::erase_if(untried, [&](const auto& control) { return tried_.contains(OnScreen::PathOf(*control)); });
    const auto& choice = untried.empty() ? controls : untried;
    return choice[random_() % choice.size()];
  }

  void Tap(const Ref<SceneObject>& control) {
    tried_.insert(OnScreen::PathOf(*control));
    trail += fmt::format("Tap(\"{}\"), ", OnScreen::NameOf(control));
    player_.Tap(control);
  }

  Player& player_;
  std::mt19937 random_;  // its own, so that the game's draws stay those of a replay
  std::set<std::string> tried_;
  std::set<UISceneID> way_;
  bool isInBattle_ = false;
};

}  // namespace

int Walk(Player& player, uint32_t seed, int steps) {
  Walker walker(player, seed);
  for (int i = 0; i < steps && !testing::Test::HasFailure(); ++i) walker.Step();
  if (!testing::Test::HasFailure()) walker.GoHome();
  if (testing::Test::HasFailure()) ADD_FAILURE() << "seed " << seed << ": {" << walker.trail << "}";
  return walker.battles;
}

}  // namespace Tolvane
