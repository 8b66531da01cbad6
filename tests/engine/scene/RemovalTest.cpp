/*
 * Checks when destroyed objects and components disappear, when their last hooks run, and what
 * those hooks may still do. Destroy hides its target from lookups at once and leaves the hooks to
 * the end of the frame, whereas DestroyNow runs them before it returns. The tests therefore read
 * the told text both before and after a step of the world.
 */
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/base/Errors.h"
#include "engine/scene/Teller.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

class RemovalTest : public testing::Test {
 protected:
  RemovalTest() { Teller::Register(); }
  ~RemovalTest() { Teller::Told(); }

  World world_;
};

TEST_F(RemovalTest, DestroyedObjectIsGoneForAllButItself) {
  auto parent = SceneObject::Create("parent");
  auto object = SceneObject::Create("object", parent), part = SceneObject::Create("part", object);
  part->SetTag("Tagged");
  auto teller = part->Add<Teller>();
  world_.Step(0.1);
  Teller::Told();

  Destroy(object);
  // A Ref tests false as soon as its object is condemned, and so do those to the parts and
  // components below it. The data stays readable through them until the frame ends.
  EXPECT_FALSE(object);
  EXPECT_FALSE(part);
  EXPECT_FALSE(teller);
  EXPECT_EQ(parent->ChildCount(), 0);
  EXPECT_FALSE(Find("part"));
  EXPECT_FALSE(FindByTag("Tagged"));
  EXPECT_FALSE(FindFirst<Teller>());
  // None of these calls may wake a hook on something already condemned.
  part->SendMessage("Anything");
  teller->SetEnabled(false);
  part->SetActive(false);
  part->SetActive(true);
  EXPECT_EQ(Teller::Told(), "") << "no hook before the end of the frame";
  EXPECT_EQ(object->Parent(), parent) << "it can still be read";
  EXPECT_EQ(teller->Owner()->Path(), "parent/object/part");

  world_.Step(0.1);
  EXPECT_EQ(Teller::Told(), "OnDisable part, OnDestroy part");
  // The object is really gone now, so using the Ref throws, while destroying it once more does
  // nothing.
  EXPECT_THROW(object->Parent(), MissingReference);
  Destroy(object);
  DestroyNow(nullptr);
}

// The loop below ends only because ChildCount falls with each Destroy and does not wait for the
// frame.
TEST_F(RemovalTest, ManyChildrenGoInOneFrame) {
  auto parent = SceneObject::Create("parent");
  for (int i = 0; i < 1000; ++i) SceneObject::Create("child", parent)->Add<Teller>()->name = "c";
  world_.Step(0.1);
  Teller::Told();
  while (parent->ChildCount() > 0) Destroy(parent->Child(0));
  world_.Step(0.1);
  std::string told = Teller::Told(), once = ", OnDisable c, OnDestroy c", all;
  for (int i = 0; i < 1000; ++i) all += once;
  // Each piece begins with a comma, so the text gets one in front to match. Every child was
  // destroyed by its own call, which is why its two hooks stand together.
  EXPECT_EQ(", " + told, all);
}

TEST_F(RemovalTest, LastHooksMayDestroyAndMake) {
  auto first = SceneObject::Create("first")->Add<Teller>();
  SceneObject::Create("second")->Add<Teller>();
  first->when = "OnDestroy";
  // Runs inside DestroyNow. "second" is only marked and gets its hooks in the next step,
  // destroying itself again adds no second round, and a part made below the dying object is dead
  // from the start.
  first->act = [](Teller& self) {
    Destroy(Find("second"));
    Destroy(self.Owner());
    EXPECT_FALSE(SceneObject::Create("late part", self.Owner())) << "what is made for it goes as well";
  };
  Teller::Told();
  DestroyNow(first->Owner());
  EXPECT_EQ(Teller::Told(), "OnDisable first, OnDestroy first");
  world_.Step(0.1);
  EXPECT_EQ(Teller::Told(), "OnDisable second, OnDestroy second");
  EXPECT_FALSE(Find("late part"));
}

TEST_F(RemovalTest, OneComponent) {
  auto object = SceneObject::Create("object");
  object->Add<Teller>()->name = "1";
  object->Add<Teller>()->name = "2";
  Teller::Told();
  Destroy(object->Get<Teller>());
  EXPECT_EQ(object->Get<Teller>()->name, "2");
  world_.Step(0.1);
  // Component 1 is no longer found and gets no Start or Update, but its last hooks wait until the
  // other has finished its frame.
  EXPECT_EQ(Teller::Told(), "Start 2, Update 2, LateUpdate 2, OnDisable 1, OnDestroy 1");
}

TEST_F(RemovalTest, LaterOnGameTime) {
  auto slow = SceneObject::Create("slow"), fast = SceneObject::Create("fast");
  Destroy(slow, 1);
  Destroy(fast, 0.5f);
  // The delays count game time, which stands still at scale 0, so sixty steps bring neither object
  // nearer to its end.
  Time::SetScale(0);
  world_.Steps(60);
  EXPECT_TRUE(fast);
  Time::SetScale(1);
  world_.Steps(15);
  EXPECT_FALSE(fast);
  EXPECT_TRUE(slow);
  world_.Steps(15);
  EXPECT_FALSE(slow);
}

// A successor made by a last hook finds no world to live in.
TEST(Removal, TheEndOfTheWorldTakesAll) {
  Teller::Register();
  // Declared outside the block so that it can be asked after the world has gone.
  Ref<SceneObject> late;
  auto makeAnother = [&late](Teller&) {
    late = SceneObject::Create("late");
    late->Add<Teller>();
    late->KeepAcrossScenes();
  };
  {
    World world;
    for (const char* name : {"kept", "scene"}) {
      auto teller = SceneObject::Create(name)->Add<Teller>();
      teller->when = "OnDestroy";
      teller->act = makeAnother;
    }
    Find("kept")->KeepAcrossScenes();
    Teller::Told();
  }
  // Objects of the scene go before the kept ones. No hook of "late" is told, though it was given a
  // component and marked as kept.
  EXPECT_EQ(Teller::Told(), "OnDisable scene, OnDestroy scene, OnDisable kept, OnDestroy kept");
  EXPECT_THROW(late->Name(), MissingReference);
}

}  // namespace
}  // namespace engine
