/*
 * Checks when colliders are told that they meet a trigger. Every object made here carries a Gate,
 * which writes the hooks it receives into a string, so that a test can compare the whole course of
 * events at once. The fixture puts a trigger box of 1 m at the origin as the zone; the tests bring
 * other boxes into it, step the world and read both sides. At least one side has to be a trigger
 * and one must have a body.
 */
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

// Writes down whom its object meets: "+unit" comes, "=" stays, "-unit" goes.
class Gate : public Component {
 public:
  void OnTriggerEnter(Ref<Collider> other) override { told += "+" + other->Owner()->Name(); }
  void OnTriggerStay(Ref<Collider>) override { told += "="; }
  void OnTriggerExit(Ref<Collider> other) override { told += "-" + other->Owner()->Name(); }
  std::string told;
};

class TriggerTest : public testing::Test {
 protected:
  TriggerTest() {
    TypeRegistry::Instance().Add<Gate>("Test.Gate");
    zone_ = Add("zone", {0, 0, 0});
    zone_->Get<Collider>()->SetTrigger(true);
  }
  static Ref<SceneObject> Add(const char* name, Vec3 position) {
    auto object = SceneObject::Create(name);
    object->SetPosition(position);
    object->Add<BoxCollider>();
    object->Add<Gate>();
    return object;
  }
  static Ref<SceneObject> AddUnit(const char* name, Vec3 position) {
    auto object = Add(name, position);
    object->Add<Body>()->useGravity = false;
    return object;
  }
  // Empties the record as it reads it, so each check sees only what has come since the one before.
  static std::string Told(const Ref<SceneObject>& object) { return std::exchange(object->Get<Gate>()->told, ""); }

  World world_;
  Ref<SceneObject> zone_;
};

TEST_F(TriggerTest, TellsBothSidesWhoComesAndGoes) {
  // The boxes overlap while their middles are less than 1 m apart: the third step, at -0.85,
  // enters, the four from -0.45 to 0.75 stay, and the eighth, at 1.15, leaves. The odd 0.05 avoids
  // a step at which they just touch.
  auto unit = AddUnit("unit", {0, 0, -2.05f});
  unit->Get<Body>()->velocity = {0, 0, 12};  // 0.4 m a frame
  world_.Steps(20);
  EXPECT_EQ(Told(zone_), "+unit====-unit");
  EXPECT_EQ(Told(unit), "+zone====-zone");
}

TEST_F(TriggerTest, NeedsATriggerAndABody) {
  struct Case {
    const char* what;
    bool isTrigger, hasBody, inZone;
    const char* told;
  };
  const Case cases[] = {
      {"a body in a trigger", false, true, true, "+other="},
      {"a trigger with a body in a trigger", true, true, true, "+other="},
      {"a trigger in a trigger", true, false, true, ""},
      {"a wall in a trigger", false, false, true, ""},
      {"a body beside it", false, true, false, ""},
  };
  for (const Case& each : cases) {
    // Two boxes of 1 m overlap by 0.1 at x 0.9 and stand 0.1 apart at 1.1.
    auto other = Add("other", {each.inZone ? 0.9f : 1.1f, 0, 0});
    other->Get<Collider>()->SetTrigger(each.isTrigger);
    if (each.hasBody) other->Add<Body>()->isKinematic = true;
    world_.Steps(2);
    EXPECT_EQ(Told(zone_), each.told) << each.what;
    Destroy(other);
    world_.Steps(2);
    EXPECT_EQ(Told(zone_), "") << "gone in silence";
  }
  // Far from the zone, which is a trigger and would be told of them too.
  auto one = AddUnit("one", {50, 0, 0}), two = AddUnit("two", {50, 0, 0});
  world_.Steps(2);
  EXPECT_EQ(Told(one) + Told(two), "") << "two solid bodies";
  one->Get<Collider>()->SetTrigger(true);
  world_.Steps(2);
  EXPECT_EQ(Told(one), "+two=");
}

TEST_F(TriggerTest, BeginsAnewWhenASideComesBack) {
  auto unit = AddUnit("unit", {0, 0, 0});
  world_.Step(1 / 30.0);
  unit->SetActive(false);
  world_.Step(1 / 30.0);
  unit->SetActive(true);
  world_.Step(1 / 30.0);
  // Off and on again between two steps still counts as a new coming. None of the three returns
  // gives a stay or an exit.
  unit->Get<Collider>()->SetEnabled(false);
  unit->Get<Collider>()->SetEnabled(true);
  world_.Step(1 / 30.0);
  EXPECT_EQ(Told(zone_), "+unit+unit+unit");
  unit->SetPosition({5, 0, 0});
  world_.Step(1 / 30.0);
  EXPECT_EQ(Told(zone_), "-unit");
}

// A hook may end whom the others still wait to hear of.
TEST_F(TriggerTest, AHookMayDestroyTheOtherSide) {
  struct Eater : Component {
    void OnTriggerEnter(Ref<Collider> other) override { Destroy(other->Owner()); }
  };
  TypeRegistry::Instance().Add<Eater>("Test.Eater");
  auto unit = AddUnit("unit", {0, 0, 0});
  // A second trigger in the same place, due to hear of the unit in the same step. The zone's Eater
  // destroys the unit first, so the record here stays empty.
  Add("far", {0, 0, 0})->Get<Collider>()->SetTrigger(true);
  zone_->Add<Eater>();
  world_.Steps(3);
  EXPECT_FALSE(unit);
  EXPECT_EQ(Told(zone_), "+unit");
  EXPECT_EQ(Told(Find("far")), "");
}

}  // namespace
}  // namespace engine
