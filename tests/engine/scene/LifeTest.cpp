#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

std::string told;  // the hooks that have run, as "Awake a, Awake b"

std::string Told() { return std::exchange(told, ""); }

// Tells each of its hooks, and does in one of them what a test gives it.
class Teller : public Component {
 public:
  std::string name;
  std::string when;  // "Update", or "Update 3" for its third
  Delegate<void(Teller&)> act;

  void Awake() override { Tell("Awake"); }
  void OnEnable() override { Tell("OnEnable"); }
  void Start() override { Tell("Start"); }
  void FixedUpdate() override {}
  void Update() override { Tell("Update"); }
  void LateUpdate() override { Tell("LateUpdate"); }
  void OnDisable() override { Tell("OnDisable"); }
  void OnDestroy() override { Tell("OnDestroy"); }

  void Tell(const std::string& hook) {
    told += (told.empty() ? "" : ", ") + hook + " " + (name.empty() ? Owner()->Name() : name);
    if (when == hook && act) act(*this);
  }
  static void Describe(TypeInfo<Teller>& type) {
    type.Field("name", &Teller::name).Field("when", &Teller::when).Field("act", &Teller::act);
  }
};

class LifeTest : public testing::Test {
 protected:
  LifeTest() {
    TypeRegistry::Instance().Add<Teller>("Test.Teller");
    told = "";
  }
  World world_;
};

TEST_F(LifeTest, ActiveObjectHasAllHooksInOrder) {
  auto teller = SceneObject::Create("a")->Add<Teller>();
  EXPECT_EQ(Told(), "Awake a, OnEnable a");
  world_.Step(0.01);
  EXPECT_EQ(Told(), "Start a, Update a, LateUpdate a");
  Destroy(teller->Owner());
  EXPECT_FALSE(teller);
  EXPECT_EQ(Told(), "");
  world_.Step(0.01);
  EXPECT_EQ(Told(), "OnDisable a, OnDestroy a");
  EXPECT_THROW(teller->Owner(), MissingReference);
}

}  // namespace
}  // namespace engine
