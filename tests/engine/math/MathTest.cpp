/*
 * Pins down the conventions and edge cases of the engine's mathematics: turns, interpolation,
 * rounding, ray tests and curves. Most tests walk a table of inputs with results worked out by
 * hand. Turns are compared by where they carry a vector, as different angles can mean the same
 * turn. Degenerate input, such as zero vectors, NaN, flat boxes and keys at equal times, must give
 * a defined result.
 */
#include "engine/math/Math.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <limits>
#include <nlohmann/json.hpp>

#include "engine/math/Curve.h"
#include "engine/math/Shapes.h"
#include "engine/types/FieldKind.h"

namespace engine {

void PrintTo(const Vec3& v, std::ostream* out) { *out << v.x << ' ' << v.y << ' ' << v.z; }

namespace {

const Vec3 kRight(1, 0, 0), kUp(0, 1, 0), kForward(0, 0, 1);

// Compares by distance, since turns built from sines and cosines are seldom exact.
MATCHER_P(IsNear, expected, "") { return glm::distance(Vec3(arg), Vec3(expected)) < 1e-5f; }

TEST(MathTest, TurnsAboutEachAxisAndCombined) {
  // The order is z, then x, then y, about fixed axes. For (90, 90, 0), up first goes to forward
  // about x and then to right about y; the other order would leave it at forward.
  const struct {
    Vec3 degrees, from, to;
  } cases[] = {
      {{0, 90, 0}, kForward, kRight},  {{90, 0, 0}, kForward, -kUp},
      {{0, 0, 90}, kRight, kUp},       {{0, 90, 90}, kRight, kUp},  // about z first, then about the fixed y axis
      {{90, 90, 0}, kUp, kRight},                                   // x before y
      {{90, 0, 90}, kRight, kForward},                              // z before x
  };
  for (const auto& [degrees, from, to] : cases) EXPECT_THAT(Euler(degrees) * from, IsNear(to));
  EXPECT_THAT(AngleAxis(90, {0, 5, 0}) * AngleAxis(90, kRight) * kUp, IsNear(kRight)) << "a * b applies b first";
}

TEST(MathTest, ReadsAnglesThatTurnAlike) {
  // At 90 and 270 about x the other two axes fall together, so many triples describe one turn. The
  // angles read back need not be those put in, only turn alike and lie from 0 up to but not
  // including 360.
  for (float x : {0.f, 45.f, 89.9f, 90.f, 120.f, 270.f, -30.f}) {
    for (float y : {0.f, 10.f, 180.f, 359.f}) {
      for (float z : {0.f, 75.f, -200.f}) {
        Quat turn = Euler({x, y, z});
        Vec3 angles = EulerOf(turn);
        EXPECT_THAT(Euler(angles) * Vec3(1, 2, 3), IsNear(turn * Vec3(1, 2, 3))) << x << ' ' << y << ' ' << z;
        for (int axis = 0; axis < 3; ++axis) EXPECT_TRUE(angles[axis] >= 0 && angles[axis] < 360);
      }
    }
  }
  EXPECT_THAT(EulerOf(Euler({350, 20, 5})), IsNear(Vec3(350, 20, 5)));
}

TEST(MathTest, LooksAlongADirection) {
  // Up, down and the second call, which passes the direction itself as up, leave no sideways axis
  // to derive, so another has to be chosen.
  for (Vec3 forward : {Vec3(1, 2, 3), Vec3(0, 1, 0), Vec3(0, -4, 0), Vec3(0, 0, -1), Vec3(1e-3f, 0, 0)}) {
    EXPECT_THAT(LookRotation(forward) * kForward, IsNear(Normalize(forward)));
    EXPECT_THAT(LookRotation(forward, forward) * kForward, IsNear(Normalize(forward)));
  }
  EXPECT_THAT(LookRotation({1, 0, 1}) * kRight, IsNear(Normalize(Vec3(1, 0, -1)))) << "upright";
  // No direction means no turn; the quaternion's first number is w.
  EXPECT_EQ(LookRotation({0, 0, 0}), Quat(1, 0, 0, 0));
}

TEST(MathTest, TurnsPartOfTheWay) {
  // The amount is held between 0 and 1, so 7 ends at the target. From 350 to 30 is 40 degrees
  // across zero, and half of that lands on 10. A negative step in TurnTowards stays put and does
  // not turn away.
  Quat from = Euler({0, 10, 0}), to = Euler({0, 100, 0});
  EXPECT_THAT(EulerOf(Slerp(from, to, 0.5f)), IsNear(Vec3(0, 55, 0)));
  EXPECT_THAT(EulerOf(Slerp(from, to, 7)), IsNear(Vec3(0, 100, 0)));
  EXPECT_THAT(EulerOf(Slerp(Euler({0, 350, 0}), Euler({0, 30, 0}), 0.5f)), IsNear(Vec3(0, 10, 0))) << "the short way";
  EXPECT_THAT(EulerOf(TurnTowards(from, to, 30)), IsNear(Vec3(0, 40, 0)));
  EXPECT_THAT(EulerOf(TurnTowards(from, to, 200)), IsNear(Vec3(0, 100, 0)));
  EXPECT_THAT(EulerOf(TurnTowards(from, to, -5)), IsNear(Vec3(0, 10, 0)));
  EXPECT_EQ(Lerp(kRight, kUp, -1), kRight);
}

TEST(MathTest, ZerosGiveNoNaN) {
  const Quat none(0, 0, 0, 0), still(1, 0, 0, 0);
  // Lengths up to 1e-5 count as zero. At the other end, the square of 1e30 would overflow a float,
  // so the length cannot be taken naively.
  EXPECT_EQ(Normalize({0, 1e-5f, 0}), Vec3(0));
  EXPECT_EQ(Normalize({0, 2e-5f, 0}), kUp);
  EXPECT_EQ(Normalize({0, 0, 1e30f}), kForward);
  EXPECT_EQ(Angle(kUp, {0, 0, 0}), 90);
  EXPECT_NEAR(Angle(kUp, {3, 3, 0}), 45, 1e-4);
  EXPECT_EQ(Angle({1, 2, 3}, {1, 2, 3}), 0);
  EXPECT_EQ(EulerOf(none), Vec3(0));
  EXPECT_EQ(Slerp(none, none, 0.5f), still);
  EXPECT_EQ(TurnTowards(none, none, 10), still);
  EXPECT_EQ(AngleAxis(0, {0, 0, 0}), still);
  EXPECT_EQ(AngleAxis(90, {0, 0, 0}), still);
}

TEST(MathTest, RoundsAndSaturates) {
  constexpr double kNaN = std::numeric_limits<double>::quiet_NaN(), kHuge = 1e300;
  constexpr int32_t kMost = std::numeric_limits<int32_t>::max(), kLeast = std::numeric_limits<int32_t>::min();
  // Halves go to the even neighbour, so 0.5 gives 0 but 1.5 gives 2. NaN becomes 0 and values out
  // of range stop at the limits, where a plain cast would be undefined.
  const struct {
    double value;
    int32_t rounded, cut;
  } cases[] = {{0.5, 0, 0},
               {1.5, 2, 1},
               {2.5, 2, 2},
               {-1.5, -2, -1},
               {-0.4, 0, 0},
               {kNaN, 0, 0},
               {kHuge, kMost, kMost},
               {-kHuge, kLeast, kLeast},
               {2147483647.0, kMost, kMost},
               {-2147483648.0, kLeast, kLeast}};
  for (const auto& [value, rounded, cut] : cases) {
    EXPECT_EQ(RoundEven(value), rounded) << value;
    EXPECT_EQ(Truncate(value), cut) << value;
  }
  EXPECT_EQ(RoundEven64(2147483648.5), 2147483648);
  EXPECT_EQ(RoundEven64(1e19), std::numeric_limits<int64_t>::max());
  EXPECT_EQ(RoundEven64(-1e19), std::numeric_limits<int64_t>::min());
}

TEST(ShapesTest, RaysMeetPlanesAndBoxes) {
  // The result counts lengths of the direction: the ray falls 4 units at 2 per step, so it is 2.
  // Neither the direction nor the normal needs unit length.
  EXPECT_EQ(Hit(Ray{{0, 4, 0}, {0, -2, 0}}, Plane{{0, 3, 0}, {9, 0, 9}}), 2) << "in lengths of the direction";
  EXPECT_FALSE(Hit(Ray{{0, 4, 0}, {0, 1, 0}}, Plane{kUp, {}}));
  EXPECT_FALSE(Hit(Ray{{0, 4, 0}, {1, 0, 0}}, Plane{kUp, {}}));

  Bounds box{{-1, -1, -1}, {1, 1, 1}}, sheet{{-1, -1, 0}, {1, 1, 0}};
  EXPECT_EQ(Hit(Ray{{0, 0, -3}, kForward}, box), 2);
  EXPECT_EQ(Hit(Ray{{0, 0, -3}, kForward}, sheet), 3);
  EXPECT_EQ(Hit(Ray{{0.5f, 0, 0}, kRight}, box), 0) << "from inside";
  EXPECT_FALSE(Hit(Ray{{0, 0, 3}, kForward}, box));
  EXPECT_FALSE(Hit(Ray{{0, 2, -3}, kForward}, box));
  // A near miss: the ray passes y = 1 at 1.9 but reaches x = -1 only at 2.
  EXPECT_FALSE(Hit(Ray{{-3, -0.9f, 0}, {1, 1, 0}}, box));

  Bounds grown{{1, 1, 1}, {1, 1, 1}};
  grown.Add({-1, 2, 3});
  grown.Add(Bounds{{0, 0, 0}, {0, 9, 0}});
  EXPECT_EQ(grown, (Bounds{{-1, 0, 0}, {1, 9, 3}}));
  EXPECT_EQ(grown.Center(), Vec3(0, 4.5f, 1.5f));
  EXPECT_TRUE(grown.Contains({1, 9, 3}));
  EXPECT_FALSE(grown.Contains({1, 9, 3.1f}));
}

TEST(CurveTest, KeepsTheSlopesThatSomeKeysHaveInContent) {
  Curve curve;
  // A key is time, value and two slopes. Once one key has slopes, a key without them gets zeros.
  ASSERT_TRUE(KindOf<Curve>().Read(&curve, nlohmann::ordered_json::parse("[[0, 0, 0, 6], [1, 1]]"), ""));
  EXPECT_EQ(curve, (Curve{{{0, 0, 0, 6}, {1, 1, 0, 0}}}));
  ASSERT_TRUE(KindOf<Curve>().Read(&curve, nlohmann::ordered_json::parse("[[0, 0], [1, 3]]"), ""));
  EXPECT_EQ(curve.At(0.5f), 1.5f) << "without slopes it is straight";
}

TEST(CurveTest, RunsThroughItsKeys) {
  EXPECT_EQ(Curve().At(3), 0);

  Curve line{{{1, 10}, {2, 20}, {4, 0}}};
  line.Straighten();
  // Between keys the line is straight, so 1.25 gives 12.5. Before the first key and after the
  // last, the end value holds.
  const std::pair<float, float> cases[] = {{0, 10}, {1, 10}, {1.25f, 12.5f}, {2, 20}, {3, 10}, {4, 0}, {9, 0}};
  for (auto [time, value] : cases) EXPECT_FLOAT_EQ(line.At(time), value) << time;

  Curve flat{{{0, 0}, {1, 1}}};  // level at both ends
  EXPECT_FLOAT_EQ(flat.At(0.5f), 0.5f);
  // With level ends the curve is 3t² - 2t³, which at 0.25 is 0.1875 - 0.03125.
  EXPECT_FLOAT_EQ(flat.At(0.25f), 0.15625f);
  Curve overshoot{{{0, 0, 0, 6}, {1, 1, 0, 0}}};
  EXPECT_GT(overshoot.At(0.5f), 1) << "values may leave the keys' range";

  // Two keys share time 1, a span of no length that must not be divided by. At that very time the
  // later key counts.
  Curve step{{{0, 0}, {1, 5}, {1, 7}, {2, 7}}};
  step.Straighten();
  EXPECT_FLOAT_EQ(step.At(0.5f), 2.5f);
  EXPECT_FLOAT_EQ(step.At(1), 7);
}

}  // namespace
}  // namespace engine
