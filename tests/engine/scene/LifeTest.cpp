/*
 * Checks which hooks run, in what order and in which frame, as objects are copied, hidden, shown,
 * changed from within hooks and destroyed. Tellers append each hook to one static text, and Told
 * hands that text over and empties it, so an expectation covers just what ran since the last call.
 * Frame steps the world once and returns the text, including hooks that ran before the step and
 * were not yet read.
 */
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/base/Signal.h"
#include "engine/core/Log.h"
#include "engine/input/InputSystem.h"
#include "engine/scene/Teller.h"

namespace engine {
namespace {

// Wants its hooks before all others.
class EarlyTeller : public Teller {
 public:
  // Lower orders run first, and a type that sets none comes after -1.
  static void Describe(TypeInfo<EarlyTeller>& type) { type.Order(-1); }
};

class LifeTest : public testing::Test {
 protected:
  LifeTest() {
    Teller::Register();
    TypeRegistry::Instance().Add<EarlyTeller>("Test.EarlyTeller");
    // The text is static and outlives a test. The destructor's body runs before world_ goes, so
    // hooks told at the end of the world are still there for this call to drop.
    Teller::Told();
  }
  ~LifeTest() { Teller::Told(); }

  static Ref<Teller> Add(std::string name, Ref<SceneObject> parent = {}) {
    return SceneObject::Create(name, parent)->Add<Teller>();
  }
  std::string Frame() {
    world_.Step(1 / 30.0);
    return Teller::Told();
  }

  World world_;
};

// A window with two components, a part below it, and a closed drawer.
Ref<SceneObject> MakeTemplate() {
  auto root = SceneObject::CreateTemplate("root");
  root->Add<Teller>()->name = "root 1";
  root->Add<Teller>()->name = "root 2";
  SceneObject::Create("part", root)->Add<Teller>();
  auto closed = SceneObject::Create("closed", root);
  closed->SetActive(false);
  closed->Add<Teller>();
  SceneObject::Create("off", root)->Add<Teller>()->SetEnabled(false);
  return root;
}

TEST_F(LifeTest, CopiedTree) {
  auto made = MakeTemplate();
  EXPECT_EQ(Teller::Told(), "") << "no hook runs on a template";

  auto copy = Instantiate(made);
  // "off" wakes although its component is disabled, as Awake asks only for an active object;
  // "closed" does not, as its object is hidden. The whole tree wakes before the first OnEnable, so
  // a component can count on its neighbours being awake there.
  const char* appears =
      "Awake root 1, Awake root 2, Awake part, Awake off, OnEnable root 1, OnEnable root 2, OnEnable part";
  EXPECT_EQ(Teller::Told(), appears);
  EXPECT_EQ(Frame(),
            "Start root 1, Start root 2, Start part, Update root 1, Update root 2, Update part, "
            "LateUpdate root 1, LateUpdate root 2, LateUpdate part");
  copy->SetActive(false);
  EXPECT_EQ(Teller::Told(), "OnDisable root 1, OnDisable root 2, OnDisable part");
  EXPECT_EQ(Frame(), "");
  copy->FindChild("closed")->SetActive(true);
  EXPECT_EQ(Teller::Told(), "") << "its parent is hidden";
  copy->SetActive(true);
  // Only "closed" wakes now, since Awake runs once in a life while OnEnable runs at each showing.
  EXPECT_EQ(Teller::Told(), "Awake closed, OnEnable root 1, OnEnable root 2, OnEnable part, OnEnable closed");
  Destroy(copy);
  // Destroy leaves the hooks to the end of the frame, yet no Update runs before them. "off" woke
  // but was never enabled, so it gets OnDestroy without OnDisable.
  EXPECT_EQ(Frame(),
            "OnDisable root 1, OnDisable root 2, OnDisable part, OnDisable closed, "
            "OnDestroy root 1, OnDestroy root 2, OnDestroy part, OnDestroy closed, OnDestroy off");

  made->SetActive(false);
  copy = Instantiate(made);
  EXPECT_EQ(Frame(), "");
  copy->SetActive(true);
  EXPECT_EQ(Teller::Told(), appears);
  // The template is still hidden, and so is this copy.
  DestroyNow(Instantiate(made));
  EXPECT_EQ(Teller::Told(), "") << "what never woke gets no last hooks";
}

TEST_F(LifeTest, HooksRunByOrderThenEnabling) {
  auto a = Add("a");
  Add("b");
  SceneObject::Create("early")->Add<EarlyTeller>();
  // Switching off and on again puts "a" behind "b", though it was made first.
  a->SetEnabled(false);
  a->SetEnabled(true);
  Teller::Told();
  EXPECT_EQ(
      Frame(),
      "Start early, Start b, Start a, Update early, Update b, Update a, LateUpdate early, LateUpdate b, LateUpdate a");
}

// One of two objects does something in a hook: what this frame and the next look like.
TEST_F(LifeTest, HooksChangeObjects) {
  using Act = void (*)(Teller&);
  // The frame in which the act happens and the one after it, both as told text.
  struct Case {
    const char* when;
    Act act;
    const char *frame, *next;
  };
  Act create = [](Teller&) { Add("new"); };
  Act hide = [](Teller& self) { self.Owner()->SetActive(false); };
  Act destroy = [](Teller& self) { Destroy(self.Owner()); };
  Act destroyNext = [](Teller&) { DestroyNow(Find("z")); };
  const char *all = "Update a, Update z, Update new, LateUpdate a, LateUpdate z, LateUpdate new",
             *others = "Update z, LateUpdate z";
  // A new object wakes at once, but Start waits until the running round of updates is over. Made
  // in Update, it still gets this frame's LateUpdate; made in LateUpdate, it gets its first Update
  // in the next frame. Hiding runs OnDisable on the spot, while Destroy puts the last hooks off to
  // the end of the frame.
  const Case cases[] = {
      {"Update", create,
       "Update a, Awake new, OnEnable new, Update z, Start new, LateUpdate a, LateUpdate z, LateUpdate new", all},
      {"LateUpdate", create, "Update a, Update z, LateUpdate a, Awake new, OnEnable new, LateUpdate z, Start new", all},
      {"Update", hide, "Update a, OnDisable a, Update z, LateUpdate z", others},
      {"Update", destroy, "Update a, Update z, LateUpdate z, OnDisable a, OnDestroy a", others},
      {"Update", destroyNext, "Update a, OnDisable z, OnDestroy z, LateUpdate a", "Update a, LateUpdate a"},
  };
  for (const Case& each : cases) {
    auto a = Add("a");
    Add("z");
    Frame();
    a->when = each.when;
    a->act = [act = each.act](Teller& self) {
      // Cleared before the act, so that it happens once and the next frame shows only its results.
      self.when = "";
      act(self);
    };
    EXPECT_EQ(Frame(), each.frame);
    EXPECT_EQ(Frame(), each.next);
    for (const auto& teller : FindAll<Teller>()) DestroyNow(teller->Owner());
    // FindAll passes over hidden objects, so the "a" that hid itself is still here; where it is
    // already gone, null is passed.
    DestroyNow(a ? a->Owner() : nullptr);
    Frame();
  }
}

TEST_F(LifeTest, EnabledOnesHearOfTheWindow) {
  class Hearer : public Component {
   public:
    std::string heard;
    void OnFocus(bool focused) override { heard += focused ? "focus " : "no focus "; }
    void OnPause(bool paused) override { heard += paused ? "pause " : "no pause "; }
  };
  TypeRegistry::Instance().Add<Hearer>("Test.Hearer");
  auto hearer = SceneObject::Create("object")->Add<Hearer>();
  InputSystem::Focused()(false);
  InputSystem::Paused()(true);
  // Signals reach their hearers at once, so the last one comes while this component is off and
  // leaves no word.
  hearer->SetEnabled(false);
  InputSystem::Paused()(false);
  EXPECT_EQ(hearer->heard, "no focus pause ");
}

TEST_F(LifeTest, WhoHidesItselfInAwakeIsNotEnabled) {
  auto made = SceneObject::CreateTemplate("a");
  auto teller = made->Add<Teller>();
  teller->when = "Awake";
  teller->act = [](Teller& self) { self.Owner()->SetActive(false); };
  auto copy = Instantiate(made);
  EXPECT_EQ(Teller::Told(), "Awake a(Clone)");
  // Awake has had its one run, so showing the copy enables it without acting again.
  copy->SetActive(true);
  EXPECT_EQ(Teller::Told(), "OnEnable a(Clone)");
}

TEST_F(LifeTest, FaultStopsNoOther) {
  std::string stack;
  Log::Lines() += [&](const LogLine& line) { stack = line.stack; };
  auto fail = [](Teller&) { throw std::runtime_error("broken"); };

  auto made = SceneObject::CreateTemplate("a");
  // Name, when and act are described fields, so the copy carries them. Get returns the first
  // component, "bad".
  for (const char* name : {"bad", "good"}) made->Add<Teller>()->name = name;
  made->Get<Teller>()->when = "Awake";
  made->Get<Teller>()->act = fail;
  auto copy = Instantiate(made);
  // Tell writes the hook down before it acts, so the failing Awake is still in the text. The throw
  // switches that component off before OnEnable, and its neighbour goes on.
  EXPECT_EQ(Teller::Told(), "Awake bad, Awake good, OnEnable good") << "it is switched off";
  EXPECT_EQ(stack, "Awake a(Clone) Test.Teller");
  EXPECT_FALSE(copy->Get<Teller>()->Enabled());

  copy->Get<Teller>()->when = "Update";
  copy->Get<Teller>()->SetEnabled(true);
  Frame();
  // "bad" was enabled last and so runs last. A throw in Update, unlike one in Awake, leaves it on:
  // its LateUpdate follows, and this second frame calls it again.
  EXPECT_EQ(Frame(), "Update good, Update bad, LateUpdate good, LateUpdate bad") << "in every frame";
  EXPECT_EQ(stack, "Update a(Clone) Test.Teller\nUpdate");
}

}  // namespace
}  // namespace engine
