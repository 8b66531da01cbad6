#include "engine/animation/Animator.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorController.h"
#include "engine/app/World.h"
#include "engine/content/AssetScope.h"
#include "engine/content/Resources.h"
#include "engine/data/Json.h"
#include "engine/scene/SceneObject.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace engine {
namespace {

using testing::ElementsAre;

enum class Mood { Calm, Wild = 4 };

// Hears the marks of the clips.
class Panel : public Component {
 public:
  std::vector<std::string> heard;
  std::function<void(const std::string&)> onMark;
  std::function<void()> onHide;
  std::string title;
  float alpha = 1;
  bool open = false;
  Mood mood = Mood::Wild;
  Asset<AnimationClip> next;
  void Mark(const std::string& text) {
    heard.push_back(text);
    if (onMark) onMark(text);
  }
  void OnDisable() override {
    if (onHide) onHide();
  }
  void Disappear() { Mark("Disappear"); }
  void Unlock() { Mark("Unlock"); }
  static void Describe(TypeInfo<Panel>& type) {
    TypeRegistry::Instance().AddEnum<Mood>("Test.Mood", VALUES(Mood, Calm, Wild));
    FIELDS(mood, next, title, alpha, open);
    METHODS(Mark, Disappear, Unlock);
  }
};

class AnimatorTest : public testing::Test {
 protected:
  AnimatorTest() {
    TypeRegistry::Instance().Add<Panel>("Test.AnimatedPanel");
    object = SceneObject::Create("Panel", SceneObject::Create("Root"));
    panel = object->Add<Panel>();
    animator = object->Add<Animator>();
  }
  static Asset<AnimationClip> Clip(const char* json) {
    return std::make_shared<AnimationClip>("clip", *ParseJson(json));
  }
  void SetStates(const char* json, std::initializer_list<std::pair<const char*, const char*>> clips) {
    auto controller = std::make_shared<AnimatorController>("panel", *ParseJson(json));
    for (auto [state, clip] : clips) controller = controller->WithClip(state, Clip(clip));
    animator->SetController(controller);
  }

  World world;
  Ref<SceneObject> object;
  Ref<Panel> panel;
  Ref<Animator> animator;
};

constexpr const char* kThreeMarks =
    R"({"length": 0.3, "events": [[0.3, "Mark", "c"], [0, "Mark", "a"], [0.1, "Mark", "b"]]})";

TEST_F(AnimatorTest, FiresEveryMarkInOrderHoweverLongTheFrame) {
  SetStates(R"({"states": {"once": {}, "loop": {}}})",
            {{"once", kThreeMarks},
             {"loop", R"({"length": 0.25, "loop": true, "events": [[0, "Mark", "x"], [0.25, "Mark", "y"]]})"}});
  world.Step(1);
  EXPECT_THAT(panel->heard, ElementsAre("a", "b", "c"));
  EXPECT_EQ(animator->Position(), 1);
  world.Step(1);
  EXPECT_EQ(panel->heard.size(), 3u);

  panel->heard.clear();
  animator->Play("loop");
  world.Step(0.6);
  EXPECT_THAT(panel->heard, ElementsAre("x", "y", "x", "y", "x"));
  EXPECT_FLOAT_EQ(animator->Position(), 2.4f);

  panel->heard.clear();
  animator->Play("once", 0, 0.2f);
  world.Steps(9);
  EXPECT_THAT(panel->heard, ElementsAre("b", "c"));
}

TEST_F(AnimatorTest, AHandlerDropsOrHoldsTheLaterMarks) {
  SetStates(R"({"states": {"once": {}, "idle": {}}})", {{"once", kThreeMarks}});
  panel->onMark = [&](const std::string& mark) {
    if (mark == "b") animator->SetSpeed(0);
  };
  world.Steps(2, 1);
  EXPECT_THAT(panel->heard, ElementsAre("a", "b"));
  animator->SetSpeed(1);
  world.Step(0.2);
  EXPECT_THAT(panel->heard, ElementsAre("a", "b", "c"));

  panel->heard.clear();
  panel->onMark = [&](const std::string&) { animator->Play("idle"); };
  animator->Play("once");
  world.Step(1);
  EXPECT_THAT(panel->heard, ElementsAre("a"));
  EXPECT_EQ(animator->State(), "idle");
}

TEST_F(AnimatorTest, EndMethodsComeOnceForEachPlay) {
  struct Case {
    const char* name;
    std::function<void()> during;  // a third of the way through "Close"
    int atOnce, afterwards;        // calls of each method
  };
  auto hide = [this] { object->SetActive(false); };
  const Case cases[] = {
      {"played to its end", [] {}, 0, 1},
      {"hidden", hide, 1, 1},
      {"hidden with its parent", [this] { object->Parent()->SetActive(false); }, 1, 1},
      {"hidden twice", [&] { hide(), object->SetActive(true), hide(); }, 1, 1},
      {"asked for another state while hiding", [&] { panel->onHide = [this] { animator->Play("Open"); }, hide(); }, 1,
       1},
      {"reopened", [this] { animator->Play("Open"); }, 0, 0},
      {"reopened, then hidden", [&] { animator->Play("Open"), hide(); }, 0, 0},
      {"destroyed", [this] { Destroy(object); }, 0, 0},
      {"destroyed with its parent, at once", [this] { DestroyNow(object->Parent()); }, 0, 0},
      {"silenced", [&] { animator->SetFireEvents(false), hide(); }, 0, 0},
      {"switched off, then hidden", [&] { animator->SetEnabled(false), hide(); }, 0, 1},
      {"switched off", [this] { animator->SetEnabled(false); }, 0, 0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    object = SceneObject::Create("Panel", SceneObject::Create("Root"));
    panel = object->Add<Panel>();
    animator = object->Add<Animator>();
    SetStates(R"({"start": "Open", "states": {"Open": {}, "Close": {}}})",
              {{"Open", R"({"length": 0.1})"}, {"Close", R"({"length": 0.3, "end": ["Disappear", "Unlock"]})"}});
    int disappeared = 0, unlocked = 0;
    panel->onMark = [&](const std::string& mark) {
      ++(mark == "Disappear" ? disappeared : unlocked);
      object->SetActive(false);
    };
    world.Step(0.1);
    animator->Play("Close");
    world.Step(0.1);
    each.during();
    EXPECT_EQ(disappeared, each.atOnce);
    world.Steps(5, 0.1);
    EXPECT_EQ(disappeared, each.afterwards);
    EXPECT_EQ(unlocked, each.afterwards);
  }
}

TEST_F(AnimatorTest, ParametersLeadToStates) {
  SetStates(R"({"parameters": {"state": 0, "isWin": false}, "start": "idle",
                "states": {"idle": {"next": [{"to": "win", "when": [["isWin", "==", true], ["state", "<", 40]]}]}, "win": {},
                           "Close": {"next": [{"to": "idle", "after": 1, "fade": 0.1, "when": [["state", "!=", 40]]}]}},
                "any": [{"to": "Close", "when": [["state", "==", 40]]}]})",
            {{"Close", R"({"length": 0.3})"}});
  std::vector<std::string> told;
  animator->OnState += [&](const std::string& state) { told.push_back(state); };
  world.Step(0.1);
  animator->SetInt("state", 40);
  animator->SetBool("isWin", true);
  world.Steps(9, 0.1);
  EXPECT_THAT(told, ElementsAre("idle", "Close"));
  animator->SetInt("state", 0);
  world.Steps(2, 0.1);
  EXPECT_THAT(told, ElementsAre("idle", "Close", "idle", "win"));

  object->SetActive(false);
  animator->Play("Close");
  EXPECT_EQ(animator->State(), "win");
  object->SetActive(true);
  EXPECT_EQ(animator->State(), "idle");
  EXPECT_TRUE(animator->GetBool("isWin"));
  animator->Rebind();
  EXPECT_FALSE(animator->GetBool("isWin"));
}

TEST_F(AnimatorTest, AReplacedClipKeepsTheRest) {
  SetStates(R"({"states": {"a": {}, "b": {}}})", {{"a", R"({"length": 1})"}, {"b", R"({"length": 2})"}});
  Asset<AnimatorController> before = animator->Controller();
  auto after = before->WithClip("a", Clip(R"({"length": 3})"));
  EXPECT_EQ(after->Name(), "panel");
  EXPECT_EQ(after->Clips()[0]->Length(), 3);
  EXPECT_EQ(after->Clips()[1], before->Clips()[1]);
  EXPECT_EQ(before->Clips()[0]->Length(), 1);
}

TEST_F(AnimatorTest, DrivesFieldsOfPartsAndBlendsFromWhatWasThere) {
  Ref<SceneObject> icon = SceneObject::Create("icon", object);
  const char* clip = R"({"length": 1, "tracks": [
      {"at": "icon", "field": "position", "keys": [[0, [0, 0, 0]], [1, [10, 0, 0]]]},
      {"at": "icon", "field": "rotation", "keys": [[0, [0, 0, 0]], [1, [0, 90, 0]]]},
      {"at": "icon", "field": "active", "keys": [[0, true], [0.7, false]]},
      {"at": ".", "type": "AnimatedPanel", "field": "alpha", "keys": [[0, 0], [1, 1]]},
      {"at": "", "type": "AnimatedPanel", "field": "title", "keys": [[0, "one"], [0.5, "#2"]]},
      {"type": "AnimatedPanel", "field": "open", "keys": [[0, 0], [0.5, 1]]},
      {"at": "missing", "field": "position", "keys": [[0, [0, 0, 0]]]}]})";
  SetStates(R"({"states": {"idle": {}, "move": {}}})", {{"move", clip}});
  world.Step(0.1);
  animator->SetSpeed(0);
  animator->Play("move", 0, 0.25f);  // shows the pose it starts from
  world.Step(0.1);
  EXPECT_FLOAT_EQ(icon->LocalPosition().x, 2.5f);
  EXPECT_EQ(panel->title, "one");
  EXPECT_FALSE(panel->open);

  animator->SetSpeed(1);
  world.Step(0.25);
  EXPECT_NEAR(icon->LocalEulerAngles().y, 45, 0.01);
  EXPECT_FLOAT_EQ(panel->alpha, 0.5f);
  EXPECT_EQ(panel->title, "#2");
  EXPECT_TRUE(panel->open);
  EXPECT_TRUE(icon->ActiveSelf());
  world.Step(0.5);
  EXPECT_FALSE(icon->ActiveSelf());
  EXPECT_FLOAT_EQ(icon->LocalPosition().x, 10);

  icon->SetLocalPosition({100, 0, 0});
  world.Step(0.1);
  EXPECT_EQ(icon->LocalPosition().x, 100);  // at rest it leaves its parts alone
  animator->CrossFade("move", 0.2f);
  world.Step(0.1);
  EXPECT_FLOAT_EQ(icon->LocalPosition().x, 50.5f);
  world.Step(0.1);
  EXPECT_FLOAT_EQ(icon->LocalPosition().x, 2);
}

TEST_F(AnimatorTest, ALoopOfAnySpeedEndsItsFrame) {
  SetStates(R"({"states": {"spin": {"speed": 2147483647}}})",
            {{"spin", R"({"length": 0.001, "loop": true, "events": [[0, "Mark", "round"]]})"}});
  world.Step(0.1);
  EXPECT_GT(panel->heard.size(), 1u);
  EXPECT_LT(panel->heard.size(), 200u);
}

TEST_F(AnimatorTest, ShowsItsFirstPoseBeforeItIsDrawn) {
  SetStates(R"({"states": {"open": {}}})",
            {{"open", R"({"length": 1, "tracks": [{"field": "scale", "keys": [[0, [0, 0, 0]], [1, [1, 1, 1]]]}]})"}});
  float drawn = -1;
  Ref<SceneObject> copy;
  world.AddSystem(Phase::Update, 1, [&] {
    if (!copy) copy = Instantiate(object);
  });
  world.AddSystem(Phase::Layout, -1, [&] { drawn = copy->LocalScale().x; });
  world.Step(0.1);
  EXPECT_EQ(drawn, 0);
  copy->Get<Animator>()->Advance(0.5f);
  EXPECT_FLOAT_EQ(copy->LocalScale().x, 0.5f);
}

TEST(AnimatorFilesTest, ComeWithTheirNamesResolved) {
  TypeRegistry::Instance().Add<Panel>("Test.AnimatedPanel");
  TestContent content;
  content.Write("resources/anim/open.clip.json",
                R"({"length": 1, "events": [[2, "Nothing"], [0, "Mark", "open"]], "tracks": [
      {"type": "AnimatedPanel", "field": "mood", "keys": [[0, "Calm"], [0.5, "Wild"]]},
      {"type": "AnimatedPanel", "field": "next", "keys": [[0, "anim/close"]]}]})");
  content.Write("resources/anim/close.clip.json", R"({"length": 2})");
  content.Write("resources/anim/panel.controller.json", R"({"start": "Open", "states": {"Close": {"clip": "anim/close"},
      "Open": {"clip": "anim/open", "next": [{"to": "Close", "after": 1}]}}})");
  content.Write("resources/panel.template.json", R"({"name": "Panel", "components": [
      {"type": "AnimatedPanel"}, {"type": "Animator", "controller": "anim/panel", "speed": 2}]})");
  EXPECT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  TestLog log;
  Ref<SceneObject> object = Instantiate(Resources::Load<SceneObject>("panel"));
  Ref<Panel> panel = object->Get<Panel>();
  world.Step(0.1);
  EXPECT_EQ(panel->mood, Mood::Calm);
  EXPECT_EQ(panel->next->Name(), "close");
  world.Step(0.2);
  EXPECT_EQ(panel->mood, Mood::Wild);
  world.Steps(2, 0.2);
  EXPECT_EQ(object->Get<Animator>()->State(), "Close");
  EXPECT_THAT(panel->heard, ElementsAre("open"));
  EXPECT_EQ(log.Count("Nothing"), 1) << log.All();
}

TEST(AnimatorFilesTest, TellEachFaultOnceAndPlayTheRest) {
  World world;
  TestLog log;
  AssetScope scope("x");
  AnimationClip clip("clip", Json::parse(R"({"length": 1, "colour": 3, "events": [[0.1], [0.2, "Mark"]], "tracks": [
      {"type": "Nobody", "field": "x", "keys": [[0, 1]]}, {"field": "position", "keys": [[0]]},
      {"type": "Renderer", "field": "materials", "keys": [[0, ["gold"]]]}]})"));  // one that is never made itself
  EXPECT_EQ(log.Count("x: "), 5) << log.All();
  EXPECT_EQ(clip.Events().size(), 1u);
  log.Clear();
  AnimatorController controller("controller",
                                Json::parse(R"({"parameters": {"a": 1, "b": 0.5}, "start": "Gone", "states": {
      "One": {"next": [{"to": "Gone"}, {"to": "One", "when": [["c", "==", 1]]}, {"to": "One", "when": [["a", "=", 1]]}]}}})"));
  EXPECT_EQ(log.Count("x: "), 6) << log.All();
  EXPECT_TRUE(controller.States()[0].next.empty());
}

}  // namespace
}  // namespace engine
