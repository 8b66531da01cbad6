// The shipped figures, their moves, the effects and the arena: what the battle relies on.
#include <gmock/gmock.h>

#include <glm/geometric.hpp>

#include "config/ManagerCsv.h"
#include "config/TypeCsvSound.h"
#include "config/TypeCsvViewFI.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/app/World.h"
#include "engine/base/Text.h"
#include "engine/content/Resources.h"
#include "engine/paths/Paths.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/ImageEffect.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Scenes.h"
#include "model/GameState.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using engine::Resources;

constexpr float kFrame = 1 / 30.0f;
constexpr const char* kSpine = "Bip001/Bip001 Pelvis/Bip001 Spine";
constexpr const char* kNeck = "Bip001/Bip001 Pelvis/Bip001 Spine/Bip001 Spine1/Bip001 Neck";

Ref<SceneObject> Make(const std::string& path, Ref<SceneObject> parent = {}) {
  return engine::Instantiate(Resources::Load<SceneObject>(path), parent);
}

Ref<SceneObject> FindBelow(const Ref<SceneObject>& object, std::string_view name) {
  if (object->Name() == name) return object;
  for (const Ref<SceneObject>& child : object->Children()) {
    if (Ref<SceneObject> found = FindBelow(child, name)) return found;
  }
  return {};
}

struct Figure {
  const char *controller, *model;
  std::vector<const char*> blows;
  std::vector<const char*> strikers;  // joints; the blow comes from the point `reach` along their y
  float reach;
  const char* foot;  // null for what flies or glides
  float legLength, runSpeed;
};

void PrintTo(const Figure& figure, std::ostream* out) { *out << figure.controller; }

const std::vector<const char*> kKeeperBlows = {"AttackStandStart0", "AttackStandStart1", "AttackDash", "attack",
                                               "skill_02"};
const std::vector<const char*> kHands = {"Bip001 R Hand", "Bip001 L Hand"};
const Figure kFigures[] = {
    {"PlayerExSS", "hero", kKeeperBlows, {"Bip001 R Hand"}, 1, "Bip001 R Thigh", 0.37f, 6},
    {"PlayerExDW", "hero", kKeeperBlows, kHands, 0.6f, "Bip001 R Thigh", 0.37f, 6},
    {"PlayerEx", "hero", kKeeperBlows, {"Bip001 R Hand"}, 0.7f, "Bip001 L Thigh", 0.37f, 6},
    {"mob_slime", "slime", {"attack", "skill_02"}, {"effect_point"}, 0, "body", 0, 5},
    {"mob_bat", "bat", {"attack", "skill_02"}, {"effect_point"}, 0, nullptr, 0, 5},
    {"mob_bat", "tame_bat", {"attack", "skill_02"}, {"effect_point"}, 0, nullptr, 0, 5},
    {"mob_warden", "warden", {"attack", "skill_02"}, {"armR"}, -1.1f, "legR", 0.75f, 5},
    {"mob_crab", "crab", {"attack", "skill_02"}, {"effect_point"}, 0, nullptr, 0, 5},
    {"mob_kraken", "kraken", {"attack", "skill_02"}, {"armR"}, 1.5f, nullptr, 0, 5},
    {"mob_bell", "bell", {"attack", "skill_02"}, {"armR"}, -1.1f, "legR", 0.65f, 5},
    {"mob_cloud", "cloud", {"attack", "skill_02"}, {"effect_point"}, 0, nullptr, 0, 5},
};

class FigureTest : public testing::TestWithParam<Figure> {
 protected:
  FigureTest() {
    Make(std::string("models/") + GetParam().model, unit_)->SetName("__root__");
    animator_->SetController(
        Resources::Load<engine::AnimatorController>(std::string("animations/") + GetParam().controller));
  }

  // Where a point of a joint is, so many frames into a state.
  Vec3 PointAt(const char* state, float frames, const char* joint, Vec3 point) {
    animator_->Play(state);
    animator_->Advance(frames * kFrame);
    return FindBelow(unit_, joint)->ToWorld(point);
  }
  float FramesOf(std::string_view state) const {
    const engine::AnimatorController& controller = *animator_->Controller();
    return controller.States().at(controller.FindState(state)).clip->Length() / kFrame;
  }
  // The frames into the state at which one of these events comes; -1 when none does.
  float EventAt(const char* state, std::initializer_list<std::string_view> names) const {
    for (const TypeCsvViewFI* row : GameTables().GetViewFI(GetParam().controller, state)) {
      if (std::ranges::count(names, row->arg)) return float(row->frame - 1);
    }
    return -1;
  }
  // How far the weapon goes in the frame before.
  float SwingAt(const char* state, float frames) {
    float farthest = 0;
    for (const char* joint : GetParam().strikers) {
      Vec3 tip(0, GetParam().reach, 0), before = PointAt(state, frames - 1, joint, tip);
      farthest = std::max(farthest, glm::distance(before, PointAt(state, frames, joint, tip)));
    }
    return farthest;
  }

  engine::World world_;
  Ref<SceneObject> unit_ = SceneObject::Create("unit");
  Ref<engine::Animator> animator_ = unit_->Add<engine::Animator>();
};

TEST_P(FigureTest, PlaysEveryStateThatAUnitCanEnter) {
  std::vector<std::string> states = engine::Text::Split(
      "idle standby run attack dash attacked stun fly_start fly_loop fly_end spawn appear skill dead_normal dead_cut "
      "dead_crash leave provocation backward left right forward AttackDash AttackStandStart0 AttackStandStart1 "
      "SpecialDash draw jump_down jump_down_loop jump_down_end",
      " ");
  for (const char* kind : {"skill", "spskill", "charge_start", "charge_loop", "charge_end", "channel", "channel_end"}) {
    for (int number : {1, 2, 3}) states.push_back(fmt::format("{}_0{}", kind, number));
  }
  engine::TestLog log;
  animator_->SetInt("state", -1);
  for (const std::string& state : states) {
    animator_->Play(state);
    world_.Steps(2);
  }
  EXPECT_EQ(log.All(), "");
}

TEST_P(FigureTest, EventsLieWithinTheirClipsAndEveryActionEnds) {
  for (const TypeCsvViewFI* row : GameTables().GetViewFI4Animator(GetParam().controller)) {
    SCOPED_TRACE(row->state + " " + row->arg);
    EXPECT_LT(float(row->frame - 1), FramesOf(row->state));
    if (!row->arg.starts_with("snd:")) continue;
    EXPECT_TRUE(GameTables().GetSound(engine::Text::ToInt64(row->arg.substr(4)).value()));
  }
  EXPECT_GE(EventAt("fly_start", {"free_play"}), 0) << "without it a unit never gets up again";
  for (const char* state : {"attack", "skill_01", "skill_02", "skill_03", "charge_end_01", "dash", "attacked",
                            "fly_end", "spawn", "dead_normal"}) {
    EXPECT_GT(EventAt(state, {"action_end", "attack_end", "dash_end", "step_end", "action_end_standup", "spawn_end",
                              "relife"}),
              0)
        << state;
  }
}

TEST_P(FigureTest, TheHitEventLiesAtTheEndOfTheFastestSwing) {
  for (const char* blow : GetParam().blows) {
    float fastest = 1;
    for (float frames = 2; frames < FramesOf(blow); ++frames) {
      if (SwingAt(blow, frames) > SwingAt(blow, fastest)) fastest = frames;
    }
    float hit = EventAt(blow, {"atk", "skill", "uns", "un"});
    EXPECT_NEAR(hit - fastest, 0.5f, 1) << blow;
    EXPECT_GE(hit, 5) << blow << " has a wind-up";
    EXPECT_GE(FramesOf(blow) - hit, 8) << blow << " has a recovery";
  }
}

TEST_P(FigureTest, EveryBlowShowsAndSounds) {
  for (const char* blow : GetParam().blows) {
    const auto events = GameTables().GetViewFI(GetParam().controller, blow);
    for (const char* kind : {"eff_", "snd:"})
      EXPECT_TRUE(std::ranges::any_of(events, [&](const auto* row) { return row->arg.starts_with(kind); })) << blow;
  }
}

TEST_P(FigureTest, AFootOnTheGroundKeepsPaceWithIt) {
  const Figure& figure = GetParam();
  if (!figure.foot) return;
  constexpr float kStep = 0.25f, kOnTheGround = 0.01f;
  Vec3 sole(0, -figure.legLength, 0);
  float swept = 0, seconds = 0;
  for (float frames = 0; frames < FramesOf("run"); frames += kStep) {
    Vec3 from = PointAt("run", frames, figure.foot, sole), to = PointAt("run", frames + kStep, figure.foot, sole);
    if (std::max(from.y, to.y) > kOnTheGround) continue;
    swept += from.z - to.z;
    seconds += kStep * kFrame;
  }
  ASSERT_GT(seconds, kFrame);
  EXPECT_NEAR(swept / seconds, figure.runSpeed, 0.25f * figure.runSpeed);
}

INSTANTIATE_TEST_SUITE_P(Shipped, FigureTest, testing::ValuesIn(kFigures), [](const auto& info) {
  return fmt::format("{}_{}", info.param.controller, info.param.model);
});

TEST(Keeper, HasTheBindPointsOfTheHero) {
  engine::World world;
  Ref<SceneObject> hero = Make("models/hero"), neck = hero->FindChild(kNeck);
  ASSERT_TRUE(neck && hero->FindChild(kSpine) && neck->FindChild("Bip001 Head"));
  for (char side : {'L', 'R'}) {
    auto hand = neck->FindChild(
        fmt::format("Bip001 {0} Clavicle/Bip001 {0} UpperArm/Bip001 {0} Forearm/Bip001 {0} Hand", side));
    ASSERT_TRUE(hand);
    EXPECT_EQ(hand->Position().x > 0, side == 'R');
  }
}

struct Arena {
  const char* place;
  float reach;                 // from the middle of a plaza to its walls
  std::vector<float> middles;  // of its plazas, and of the way between them
};

class ArenaTest : public testing::TestWithParam<Arena> {};

TEST_P(ArenaTest, OneWayLeadsToTheOtherPlazaAndWallsStandAllAround) {
  const Arena& arena = GetParam();
  engine::World world;
  Make(arena.place);
  const float last = arena.middles.back();
  engine::PathPtr path = engine::Paths::Request({-14, 0, 5}, {last, 0, -5}, {});
  world.Steps(2);
  ASSERT_FALSE(path->error);
  EXPECT_LT(glm::distance(path->corners.back(), Vec3(last, 0, -5)), 0.3f);
  EXPECT_EQ(path->corners.size() > 2, last > 0) << "the straight line leaves the path";

  for (float x : arena.middles) {
    for (float yaw = 0; yaw < 360; yaw += 3) {
      auto hit = engine::Physics::Raycast({{x, 0, 0}, engine::Euler({0, yaw, 0}) * Vec3(0, 0, 1)});
      ASSERT_TRUE(hit && hit->object->Name() == "block") << x << " " << yaw;
      bool besideThePath = std::abs(hit->point.z) < 1.85f && std::abs(hit->point.x) < 8;
      bool aroundAPlaza = glm::length(Vec2(std::abs(hit->point.x) - 14, hit->point.z)) < arena.reach;
      EXPECT_TRUE(besideThePath || aroundAPlaza) << x << " " << yaw;
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Shipped, ArenaTest,
                         testing::Values(Arena{"places/garden", 6.6f, {-14, -5, 0, 14}},
                                         Arena{"places/belfry", 6.6f, {-14, -5, 0, 14}},
                                         Arena{"places/quay", 8.9f, {-14, -5, 0, 14}},
                                         Arena{"places/storm", 6.6f, {-14}}),
                         [](const auto& info) { return std::string(info.param.place).substr(7); });

TEST(Effects, AClipDrawsOutEachSlashOnItsOwn) {
  engine::World world;
  auto fillOf = [](const Ref<SceneObject>& slash) {
    return slash->GetInChildren<engine::MeshRenderer>()->SharedMaterial()->GetFloat("_Fill");
  };
  Ref<SceneObject> first = Make("effects/slash");
  world.Steps(12);
  Ref<SceneObject> second = Make("effects/slash");
  world.Steps(2);
  EXPECT_EQ(fillOf(first), 2);
  EXPECT_LT(fillOf(second), 1);
  EXPECT_EQ(Resources::Load<engine::Material>("effects/slash")->GetFloat("_Fill"), 1);
}

TEST(Places, AreDrawnWithSmoothEdgesAndWithoutComplaint) {
  engine::World world({.offscreen = true});
  engine::TestLog log;
  for (const char* scene : {"Terrace", "Garden"}) {
    engine::Scenes::Load(scene);
    world.Steps(3);
    Make("effects/slash");
    world.Step(kFrame, true);
    Ref<engine::Camera> camera = engine::Camera::Main();
    EXPECT_EQ(camera->Effects.Count(), 1);
    camera->Owner()->Get<engine::ImageEffect>()->SetEnabled(false);
    EXPECT_EQ(camera->Effects.Count(), 0);
  }
  EXPECT_EQ(log.All(), "") << "a shader that does not compile is logged";
}

}  // namespace
}  // namespace Tolvane
