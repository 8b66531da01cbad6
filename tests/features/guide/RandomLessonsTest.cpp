// Lessons of every shape, broken ones above all: none may leave the player before dead buttons.
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <random>

#include "battle/hud/PlayedBattle.h"
#include "battle/hud/pause/UIBattlePause.h"
#include "battle/skills/StateVO.h"
#include "core/PausePool.h"
#include "engine/input/Screen.h"
#include "engine/types/TypeRegistry.h"
#include "features/guide/Stage.h"
#include "features/guide/lesson/GuideRound.h"
#include "features/guide/stage/ScreenMask.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/TestLessons.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane::Mirel::Guide {
namespace {

using Content::Stage;
using Json = nlohmann::ordered_json;

// Writes lessons of real rounds and tasks, whose fields hold whatever their kind allows.
class Author {
 public:
  explicit Author(uint32_t seed) : random_(seed) {
    for (const engine::Type* type : engine::TypeRegistry::Instance().All()) {
      const std::unique_ptr<engine::Object> object = type->Make();
      const bool isTask = dynamic_cast<GuideTask*>(object.get()) && !dynamic_cast<GuideTaskList*>(object.get()) &&
                          !dynamic_cast<GuideRound*>(object.get());
      const bool isOfTest = type->Name().find(".GuideLessonTree.") != std::string::npos;  // whichever has run before
      if (isTask && !isOfTest) tasks_.push_back(type);
    }
  }

  int Below(int count) { return static_cast<int>(random_() % static_cast<uint32_t>(count)); }
  bool Chance(int oneIn) { return Below(oneIn) == 0; }

  std::string Lesson() {
    const int rounds = 1 + Below(4);
    std::string nodes;
    for (int id = 1; id <= rounds; ++id) {
      Json node = {{"id", id}, {"type", "GuideRoundNode"}, {"round", Round()}};
      if (id < rounds || Chance(8)) node["out"] = {Chance(8) ? 1 + Below(rounds) : id + 1};
      nodes += (id > 1 ? "," : "") + node.dump();
    }
    return nodes;
  }

 private:
  template <class T>
  T OneOf(std::initializer_list<T> values) {
    return *(values.begin() + Below(static_cast<int>(values.size())));
  }

  Json Round() {
    const char* trigger = OneOf({"screenmask", "screenmask", "respevent", "root_main_phone", "root_main_phone",
                                 "battleui_skillslots", "battleui_pausebutton"});
    return {{"type", "GuideRound"},       {"execMode", Below(4)}, {"evtType", Below(11)}, {"triggerType", trigger},
            {"triggerTypeKey", Number()}, {"b4cmdList", Tasks()}, {"a4cmdList", Tasks()}};
  }

  Json Tasks() {
    Json list = {{"executionMode", Below(2)}, {"actions", Json::array()}};
    for (int count = Below(4); count > 0; --count) list["actions"].push_back(Task());
    return list;
  }

  Json Task() {
    const engine::Type& type = *tasks_[Below(static_cast<int>(tasks_.size()))];
    Json task;
    type.Write(type.Make().get(), task);
    for (Json& field : task) {
      if (Chance(2)) Change(field);
    }
    task["type"] = type.Name();
    return task;
  }

  void Change(Json& field) {
    if (field.is_boolean()) field = Chance(2);
    if (field.is_number_integer()) field = Number();
    if (field.is_number_float()) field = OneOf({-1.0, 0.0, 0.5, 2.0});
    if (field.is_string()) field = OneOf({"", "Belfry", "root_main_phone", "1,0,x", "EnterMainScene", "99120100652"});
  }
  int Number() { return OneOf({-2, -1, 0, 1, 2, 101, 1101}); }

  std::mt19937 random_;
  std::vector<const engine::Type*> tasks_;
};

void TouchSomewhere(Player& player, Author& author) {
  const Ref<SceneObject> awaited = author.Chance(3) ? GuideRound::GetCurrTriggerObj() : nullptr;
  const Vec2 anywhere(author.Below(engine::Screen::Width()), author.Below(engine::Screen::Height()));
  const Vec2 pixel = awaited ? OnScreen::TapPointOf(awaited) : anywhere;
  player.FingerDown(pixel);
  player.FingerUp(pixel);
}

// That leaves the player free to fight.
bool AwaitsFight() {
  const GuideRound* round = TestLessons::Executor().CurrentLessonTree->CurrentRound();
  return round && round->GetExecState() == RoundExecState::wait4Action && !round->IsTriggerAsButtonEx();
}

// Plays one, and expects that nothing of it is left.
void PlayLesson(Player& player, Author& author) {
  constexpr int kLongest = 30 * 120, kLongestFight = 30 * 40;  // steps
  GuideLessonExecutor& lessons = TestLessons::Executor();
  const std::string nodes = author.Lesson();
  TestLessons::Write("random", nodes);
  lessons.StartGuideTaskLesson("random");
  for (int step = 0; step < kLongest && lessons.isRunning(); ++step) {
    player.world.Steps(1);
    if (step % 10 == 0) TouchSomewhere(player, author);
    if (step > kLongestFight && AwaitsFight()) lessons.StopLessonTree();  // as the end of the battle does
  }
  EXPECT_FALSE(lessons.isRunning());
  player.Wait(0.5f);
  EXPECT_FALSE(Stage::GetInstance()->screenMask->IsProtected() || PausePool::SkillPaused());
  EXPECT_TRUE(PreLoadingComp::AllowUnload());
  if (testing::Test::HasFailure()) ADD_FAILURE() << nodes;
}

void ExpectReach(Player& player, const char* control) {
  const auto isInReach = [&] {
    const Ref<SceneObject> object = OnScreen::FindControl(control);
    return object && OnScreen::IsReachable(object);
  };
  player.WaitUntil(isInReach, control, 10);
}

// As many as ten seconds allow. A thousand have passed.
TEST(RandomLessonsTest, NoneLocksTheLobby) {
  Player player;
  player.EnterLobby();
  player.Expect("");  // every fault is told
  Author author(39);
  for (int i = 0; i < 40 && !HasFailure(); ++i) {
    PlayLesson(player, author);
    View::UIFrame::UISceneManager::getInstance().GoBackMainScene();
    ExpectReach(player, "Menu");
  }
}

TEST(RandomLessonsTest, NoneLocksABattle) {
  Player player;
  player.EnterLobby();
  Played::StartBattle(player);
  HeroEntity::instance->state->isNoDeath = 1;  // a lesson may hold her for long
  player.Expect("");
  Author author(1);
  for (int i = 0; i < 10 && !HasFailure(); ++i) {
    PlayLesson(player, author);
    ASSERT_EQ(Played::Mode().GetState(), Played::State::CoreCombat);
    GUtilUISuper::close<UIBattlePause>();
    if (PausePool::AllPaused()) PausePool::ResumeButton();
    ExpectReach(player, "UIBattleTime/pause");
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide
