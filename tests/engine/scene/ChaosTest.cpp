/*
 * Lets components create, copy, move, hide and destroy one another at random from within their own
 * hooks, and checks that their hooks still come in a legal order. The hooks and the routine lead
 * to Act, which picks one of fourteen actions and may set off further hooks before it returns. A
 * budget shared by all of them bounds such chains. After each world has ended, the static counts
 * of first and last hooks must agree.
 */
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

// Does something at random in every hook, and watches the order of its own.
class Imp : public Component {
 public:
  static inline int awake = 0, ended = 0, budget = 0;

  void Awake() override {
    // The exchange tests and sets the flag in one step, before Act can lead back into this
    // object's hooks.
    EXPECT_FALSE(std::exchange(isAwake_, true));
    ++awake;
    Act();
  }
  void OnEnable() override {
    EXPECT_TRUE(isAwake_ && !std::exchange(isEnabled_, true));
    Act();
  }
  void Start() override {
    EXPECT_TRUE(isEnabled_ && !std::exchange(isStarted_, true));
    StartRoutine(Wander());
    Act();
  }
  void Update() override { Step(); }
  void LateUpdate() override { Step(); }
  void OnDisable() override {
    EXPECT_TRUE(std::exchange(isEnabled_, false));
    Act();
  }
  void OnDestroy() override {
    EXPECT_TRUE(isAwake_ && !isEnabled_ && !std::exchange(isEnded_, true));
    ++ended;
    Act();
  }
  void Step() {
    EXPECT_TRUE(isStarted_ && isEnabled_ && Ref<Imp>(this)) << "only live ones get frame hooks";
    Act();
  }
  static void Describe(TypeInfo<Imp>& type) { METHODS(Act); }

 private:
  Routine Wander() {
    for (;;) {
      co_await Seconds(Random::Shared().Float(0, 0.2f));
      Act();
    }
  }

  // True if place is the object or stands below it; an empty place gives false.
  static bool IsBelow(Ref<SceneObject> place, const Ref<SceneObject>& object) {
    while (place && !(place == object)) place = place->Parent();
    return bool(place);
  }

  void Act() {
    // Shared by all imps and refilled for each frame: with 100, the hundredth call still acts and
    // the next one returns here.
    if (--budget < 0) return;
    auto all = FindAll<Imp>();
    Ref<Imp> other = all.empty() ? Ref<Imp>(this) : all[Random::Shared().Int(0, static_cast<int>(all.size()))];
    // The upper bound of Int is left out, as the index above needs, so place is empty in one draw
    // of three.
    Ref<SceneObject> object = other->Owner(), place = Random::Shared().Int(0, 3) ? Owner() : nullptr;
    // clang-format off
    switch (Random::Shared().Int(0, 14)) {
      case 0: SceneObject::Create("imp", place)->Add<Imp>(); break;
      case 1: object->Add<Imp>(); break;
      // A copy takes the whole tree below the object along, so without a limit the numbers could
      // double again and again.
      case 2: if (all.size() < 200) Instantiate(object, place); break;
      case 3: Destroy(object); break;
      case 4: Destroy(other); break;
      case 5: DestroyNow(object); break;
      case 6: DestroyNow(other); break;
      case 7: object->SetActive(false); break;
      case 8: for (const auto& each : object->Children()) each->SetActive(true); break;
      case 9: other->SetEnabled(!other->Enabled()); break;
      case 10: if (!IsBelow(place, object)) object->SetParent(place); break;
      case 11: object->KeepAcrossScenes(); break;
      case 12: other->CallLater("Act", 0.1f); break;
      case 13: Destroy(object, 0.1f); break;
    }
    // clang-format on
  }

  // Describe names only Act, so a copy begins with these flags unset, whatever its source has been
  // through.
  bool isAwake_ = false, isEnabled_ = false, isStarted_ = false, isEnded_ = false;
};

TEST(Chaos, HooksKeepTheirOrderWhateverTheyDo) {
  TypeRegistry::Instance().Add<Imp>("Test.Imp");
  for (uint32_t seed = 1; seed <= 10; ++seed) {
    Imp::awake = Imp::ended = 0;
    {
      World world({.seed = seed});
      for (int frame = 0; frame < 100; ++frame) {
        Imp::budget = 100;
        while (FindAll<Imp>().size() < 10) SceneObject::Create("imp")->Add<Imp>();
        world.Step(1 / 30.0);
      }
      // Refilled so that the last hooks, run as the world ends with this block, can act too.
      Imp::budget = 100;
    }
    EXPECT_GT(Imp::awake, 500);
    EXPECT_EQ(Imp::awake, Imp::ended) << "whoever woke gets its last hook, with seed " << seed;
  }
}

}  // namespace
}  // namespace engine
