// A first small program, as a newcomer would write it.
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/content/Template.h"
#include "engine/scene/Component.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {
namespace {

class Rolls : public engine::Component {
 public:
  float speed = 0;
  void Update() override {
    Owner()->SetLocalPosition(Owner()->LocalPosition() + Vec3(speed * engine::Time::Delta(), 0, 0));
  }
  static void Describe(engine::TypeInfo<Rolls>& type) { FIELDS(speed); }
};

class Waits : public engine::Component {
 public:
  void Start() override { StartRoutine(Wait()); }

 private:
  engine::Routine Wait() {
    co_await engine::Seconds(1);
    Owner()->SendMessage("Brake");
  }
};

class Brakes : public engine::Component {
 public:
  void Brake() { Owner()->Get<Rolls>()->speed = 0; }
  static void Describe(engine::TypeInfo<Brakes>& type) { METHODS(Brake); }
};

TEST(FirstSteps, OneMovesOneWaitsOneIsCalledByName) {
  auto& types = engine::TypeRegistry::Instance();
  types.Add<Rolls>("Test.Rolls");
  types.Add<Waits>("Test.Waits");
  types.Add<Brakes>("Test.Brakes");
  engine::World world;
  Ref<SceneObject> cart = engine::Instantiate(engine::ParseTemplate(
      R"({"name": "Cart", "components": [{"type": "Rolls", "speed": 3}, {"type": "Waits"}, {"type": "Brakes"}]})"));
  world.Steps(90);
  EXPECT_NEAR(cart->Position().x, 3.1f, 1e-3f) << "the frame of its Start, and a second more";
}

}  // namespace
}  // namespace Tolvane
