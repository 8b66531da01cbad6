/*
 * Builds the surfaces of the shapes that a model is made of. ShapeKind::Find looks a word up in
 * kKinds, whose row holds the function that turns a clause into a Surface. These functions lay
 * rings of points into a Loft, which joins them with triangles and ends with Closed for a solid or
 * Open for a patch. They share the Workbench: a ball marked "face" leaves its skull there, and
 * spots and locks, which are placed on it by angles, must come later. Random numbers are drawn
 * from the bench too, so the order of shapes affects their roughness.
 */
#include "engine/models/Surface.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/trigonometric.hpp>
#include <numbers>

#include "engine/base/Random.h"
#include "engine/models/Clause.h"

namespace engine {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr int kMaxSides = 64;
constexpr Vec3 kUp{0, 1, 0};

// Unlike Normalize it keeps the direction of the tiniest vector, such as the normal of a glint in an eye.
Vec3 UnitOrUp(Vec3 vector) {
  float length = glm::length(vector);
  return length > 1e-12f ? vector / length : kUp;
}

// The sine and cosine of corner `index` of a regular polygon.
Vec2 Corner(float index, int sides) {
  float angle = 2 * kPi * index / float(sides);
  return {std::sin(angle), std::cos(angle)};
}

// Every shape is a stack of rings with equally many corners, each joined to the one before. Corners that fall together,
// as at a pole, become one point, so that the surface is smooth there.
class Loft {
 public:
  // `share` tells how far along the shape a point lies, from 0 to 1: from bottom to top, from
  // middle to rim or from root to tip.
  struct Point {
    Vec3 position;
    float share;
  };

  explicit Loft(int sides) : sides_(sides) {}

  template <class F>
  void AddRing(const F& pointAt) {
    std::vector<int> ring;
    ring.reserve(sides_);
    // Weld sees the ring as far as it is built, so the size of the ring is the number of the
    // corner in hand.
    for (int i = 0; i < sides_; ++i) ring.push_back(Weld(pointAt(i), ring));
    if (first_.empty()) first_ = ring;
    Join(std::move(ring));
  }
  void AddPole(Vec3 position, float share) {
    // A ring whose corners all coincide; Weld makes a single point of it.
    AddRing([&](int) { return Point{position, share}; });
  }
  // Closes a tube into itself without new points, so the last ring must differ from the first.
  void JoinFirstRing() { Join(first_); }

  // For a surface that encloses a volume.
  Surface Closed() {
    // Sums the triple products, six times the signed volume. A negative sum means that the
    // triangles wind inwards; this holds wherever the origin lies, as long as the surface is
    // closed.
    float volume = 0;
    ForTriangles([&](int a, int b, int c) { volume += glm::dot(At(a), glm::cross(At(b), At(c))); });
    if (volume < 0) Flip();
    surface_.normals.assign(surface_.points.size(), Vec3());
    // Comes after the flip, as Across depends on the winding. The cross product is as long as
    // twice the triangle's area, so large triangles weigh more in the mean.
    ForTriangles([&](int a, int b, int c) {
      for (int corner : {a, b, c}) surface_.normals[corner] += Across(a, b, c);
    });
    for (Vec3& normal : surface_.normals) normal = UnitOrUp(normal);
    // Box replaces its normals later; these stay the smooth ones.
    surface_.hullNormals = surface_.normals;
    // Moves the surface out, so a Loft is used up by this.
    return std::move(surface_);
  }

  // For a patch, which is seen from the side that its normals point to.
  template <class F>
  Surface Open(const F& normalAt) {
    for (Vec3 point : surface_.points) surface_.normals.push_back(normalAt(point));
    // The corners come in no promised direction, so the sum over the patch decides whether all
    // triangles are turned.
    float facing = 0;
    ForTriangles([&](int a, int b, int c) { facing += glm::dot(Across(a, b, c), surface_.normals[a]); });
    if (facing < 0) Flip();
    surface_.hullNormals = surface_.normals;
    return std::move(surface_);
  }

 private:
  Vec3 At(int index) const { return surface_.points[index]; }
  Vec3 Across(int a, int b, int c) const { return glm::cross(At(b) - At(a), At(c) - At(a)); }

  int Weld(const Point& point, const std::vector<int>& ring) {
    // Looks at the corner before, at the first one, which closes the ring, and at the same corner
    // of the ring below. A welded corner keeps the position and share of the point that was there
    // first.
    if (!ring.empty() && Near(At(ring.back()), point.position)) return ring.back();
    if (!ring.empty() && Near(At(ring.front()), point.position)) return ring.front();
    if (!last_.empty() && Near(At(last_[ring.size()]), point.position)) return last_[ring.size()];
    surface_.points.push_back(point.position);
    surface_.shares.push_back(point.share);
    return static_cast<int>(surface_.points.size()) - 1;
  }

  void Join(std::vector<int> ring) {
    // For the first ring last_ is still empty and nothing is joined.
    for (size_t i = 0; i < last_.size(); ++i) {
      size_t next = (i + 1) % last_.size();
      AddTriangle(last_[i], ring[i], ring[next]);
      AddTriangle(last_[i], ring[next], last_[next]);
    }
    last_ = std::move(ring);
  }

  void AddTriangle(int a, int b, int c) {
    // Where corners were welded, one or both halves of a four-sided cell have no area and are left
    // out. At a pole one triangle for each side remains.
    if (a != b && b != c && c != a) surface_.triangles.insert(surface_.triangles.end(), {a, b, c});
  }

  template <class F>
  void ForTriangles(const F& call) const {
    const std::vector<int>& list = surface_.triangles;
    for (size_t i = 0; i < list.size(); i += 3) call(list[i], list[i + 1], list[i + 2]);
  }

  void Flip() {
    // Swapping two corners reverses the winding.
    for (size_t i = 0; i < surface_.triangles.size(); i += 3)
      std::swap(surface_.triangles[i + 1], surface_.triangles[i + 2]);
  }

  int sides_;
  std::vector<int> first_, last_;
  Surface surface_;
};

int SidesOr(const Clause& clause, int otherwise) {
  return clause.Has("sides") ? clause.Count("sides", 3, kMaxSides) : otherwise;
}

int SidesFor(float width, const Clause& clause, const Workbench& bench) {
  // The sides grow with the root of the width: at detail 16 a width of 0.25 gives 16 * 0.5 = 8,
  // and four times the width gives twice as many, up to 40.
  return SidesOr(clause, std::clamp(RoundEven(float(bench.detail) * std::sqrt(width)), 5, 40));
}

// A factor for the radius at each corner of a rim.
std::vector<float> Roughness(int sides, const Clause& clause, Workbench& bench) {
  float rough = clause.Number("rough");
  std::vector<float> factors(sides);
  // Draws a number for each side even if `rough` is 0, so a change in the number of sides shifts
  // the random numbers of later shapes.
  for (float& factor : factors) factor = 1 + rough * bench.random.Float(-1, 1);
  return factors;
}

Vec3 HalfSizes(const Clause& clause) {
  const std::vector<float>& sizes = clause.Sizes();
  // Two sizes would not tell which axis is meant.
  if (sizes.size() == 2) Refuse("one size or three are expected");
  return 0.5f * (sizes.size() == 3 ? Vec3(sizes[0], sizes[1], sizes[2]) : Vec3(sizes[0]));
}

Workbench::Skull& SkullOf(Workbench& bench) {
  if (!bench.skull) Refuse("no ball before it is marked \"face\"");
  return *bench.skull;
}

// `twist` turns each ring against the one below, in corners.
Surface Ellipsoid(Vec3 radii, int sides, bool dome, float twist) {
  // With 3 or 4 sides there are just the two poles and one ring between them.
  int rings = sides > 4 ? std::max(3, RoundEven(0.6 * sides)) : 2;
  float lowest = dome ? 0.0f : -90.0f;
  Loft loft(sides);
  // The middle of the flat floor. The rings then start at the equator, not at the lower pole.
  if (dome) loft.AddPole({}, 0);
  for (int ring = 0; ring <= rings; ++ring) {
    float share = float(ring) / float(rings);
    loft.AddRing([&](int i) {
      // A twist of 0.5 sets the corners of a ring above the middles of the sides below.
      float yaw = 360 * (float(i) + twist * float(ring)) / float(sides);
      return Loft::Point{radii * Direction(yaw, std::lerp(lowest, 90.0f, share)), share};
    });
  }
  return loft.Closed();
}

Surface Ball(const Clause& clause, Workbench& bench) {
  Vec3 radii = HalfSizes(clause);
  // Replaces an earlier skull, so spots and locks go to the latest face before them.
  if (clause.Has("face")) bench.skull = {clause.Vector("at"), radii};
  return Ellipsoid(radii, SidesFor(2 * std::max({radii.x, radii.y, radii.z}), clause, bench), clause.Has("dome"), 0);
}

Surface Rock(const Clause& clause, Workbench& bench) {
  constexpr float kDeepestDent = 0.86f, kHighestBump = 1.1f;
  Surface rock = Ellipsoid(HalfSizes(clause), SidesOr(clause, 7), clause.Has("dome"), 0.5f);
  // Welded points move as one, so no cracks open. The normals remain those of the smooth
  // ellipsoid.
  for (Vec3& point : rock.points) point *= bench.random.Float(kDeepestDent, kHighestBump);
  return rock;
}

// The points of a bevelled box take the normal of the side that they lie on: flat sides, round edges.
Vec3 SideNormal(Vec3 point, Vec3 half) {
  Vec3 normal;
  for (int axis = 0; axis < 3; ++axis) {
    // With a half size of 1 and a bevel of 0.2 the point (1, 0.8, 0.8) gets (1, 0, 0). Without a
    // bevel the corner (1, 1, 1) lies on three sides and gets the diagonal.
    normal[axis] = std::abs(point[axis]) > half[axis] - 1e-5f ? std::copysign(1.0f, point[axis]) : 0;
  }
  return UnitOrUp(normal);
}

Surface Box(const Clause& clause, Workbench&) {
  constexpr float kBevel = 0.18f;  // of the shortest side
  constexpr Vec2 kQuarters[] = {{1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
  // From below: the rim of the floor, the lower and upper ends of the walls, and the rim of the
  // lid.
  constexpr struct {
    float pitch, side;
  } kRings[] = {{-90, -1}, {0, -1}, {0, 1}, {90, 1}};

  Vec3 half = HalfSizes(clause);
  float shortest = std::min({half.x, half.y, half.z});
  // The bevel is at most half the shortest side, or the inner box would turn inside out. By
  // default a cube of side 1 gets 2 * 0.5 * 0.18 = 0.18.
  float bevel = std::clamp(clause.Number("round", 2 * shortest * kBevel), 0.0f, shortest);
  Loft loft(8);
  loft.AddPole({0, -half.y, 0}, 0);
  for (const auto& ring : kRings) {
    loft.AddRing([&](int i) {
      // Two corners share each quarter: 0 and 1 both start from (1, 1), but corner 0 is pushed
      // along z and corner 1 along x. Corner 2 is pushed along x again, from the next quarter,
      // which makes the flat side between them.
      Vec3 inner = (half - bevel) * Vec3(kQuarters[i / 2].x, ring.side, kQuarters[i / 2].y);
      return Loft::Point{inner + bevel * Direction(90 * float((i + 1) / 2), ring.pitch), (ring.side + 1) / 2};
    });
  }
  loft.AddPole({0, half.y, 0}, 1);

  Surface box = loft.Closed();
  for (size_t i = 0; i < box.points.size(); ++i) {
    // Has to come before the taper, since SideNormal compares the point with the full half sizes.
    box.normals[i] = SideNormal(box.points[i], half);
    // With "top" at 0.5 the lid is half as wide and deep as the floor, which has share 0 and stays
    // as it is.
    float taper = std::lerp(1.0f, clause.Number("top", 1), box.shares[i]);
    box.points[i] *= Vec3(taper, 1, taper);
  }
  return box;
}

Surface Tube(const Clause& clause, Workbench& bench) {
  constexpr float kBevel = 0.14f;
  float foot = clause.Sizes()[0] / 2, height = clause.Sizes()[1];
  // "top" is a factor of the foot. At 0 the upper rings fall together and the tube becomes a cone.
  float top = foot * std::max(clause.Number("top", 1), 0.0f), widest = std::max(foot, top);
  float bevel = clause.Has("sides") || bench.detail < kCloseUpDetail ? 0 : kBevel * std::min(height, widest);
  // Pairs of radius and height, from the middle of the floor to the middle of the lid. With a
  // bevel of 0 neighbours coincide and are welded.
  const Vec2 profile[] = {{0, 0},
                          {std::max(foot - bevel, 0.0f), 0},
                          {foot, bevel},
                          {top, height - bevel},
                          {std::max(top - bevel, 0.0f), height},
                          {0, height}};

  int sides = SidesFor(2 * widest, clause, bench);
  std::vector<float> rough = Roughness(sides, clause, bench);
  Loft loft(sides);
  for (Vec2 step : profile) {
    loft.AddRing([&](int i) {
      // Half a corner of turn makes the sides of a four-sided tube face along the axes. The same
      // factors serve all rings, so a dent runs from foot to top.
      Vec2 rim = Corner(float(i) + 0.5f, sides) * step.x * rough[i];
      return Loft::Point{{rim.x, step.y, rim.y}, step.y / height};
    });
  }
  return loft.Closed();
}

Surface Ring(const Clause& clause, Workbench& bench) {
  float width = clause.Sizes()[0], thickness = clause.Sizes()[1];
  int sides = SidesFor(width, clause, bench);
  int rings = std::clamp(RoundEven(0.8f * float(bench.detail) * std::sqrt(thickness)), 4, kMaxSides);
  Loft loft(sides);
  // Stops one short of the full turn, as JoinFirstRing closes the gap.
  for (int ring = 0; ring < rings; ++ring) {
    Vec2 section = Corner(float(ring), rings);
    loft.AddRing([&](int i) {
      // `width` reaches to the middle of the band: a width of 1 and a thickness of 0.2 give radii
      // from 0.4 to 0.6.
      Vec2 rim = Corner(float(i), sides) * (width + thickness * section.y) / 2.0f;
      return Loft::Point{{rim.x, thickness * section.x / 2, rim.y}, (1 + section.x) / 2};
    });
  }
  loft.JoinFirstRing();
  return loft.Closed();
}

Surface Disc(const Clause& clause, Workbench& bench) {
  // A single size is both front and back, which makes the disc round.
  Vec2 radii = Vec2(clause.Sizes().front(), clause.Sizes().back()) / 2.0f;
  int sides = SidesOr(clause, 20);
  std::vector<float> rough = Roughness(sides, clause, bench);
  Loft loft(sides);
  auto addRing = [&](float reach, float share) {
    loft.AddRing([&](int i) {
      Vec2 rim = Corner(float(i), sides) * radii * reach * rough[i];
      return Loft::Point{{rim.x, 0, rim.y}, share};
    });
  };
  // A share of the radius; at 0 the ring shrinks to a point in the middle.
  addRing(clause.Number("hole"), 0);
  // The share stays 0 up to the core and rises from there to the rim.
  if (clause.Has("core")) addRing(clause.Number("core"), 0);
  addRing(1, 1);
  return loft.Open([](Vec3) { return kUp; });
}

Surface Spot(const Clause& clause, Workbench& bench) {
  // In radii of the skull. The facets of a coarse spot sag, so it needs more room to stay above the skin.
  constexpr float kLift = 1.012f, kLiftPerSpot = 0.003f, kCoarseLift = 0.03f;
  Workbench::Skull& skull = SkullOf(bench);
  bool close = bench.detail >= kCloseUpDetail;
  // Each spot lies a little above those before it, so that overlapping ones do not cut into each
  // other. Close up, the second one is at 1.012 + 0.003 * 2 = 1.018 radii.
  float lift = kLift + kLiftPerSpot * float(++skull.spots) + (close ? 0 : kCoarseLift);
  int sides = close ? 20 : 8, rings = close ? 2 : 1;
  // All of these are degrees, since they end up in Direction: the sizes span yaw and pitch, and
  // "on" is the middle.
  Vec2 radii = Vec2(clause.Sizes()[0], clause.Sizes()[1]) / 2.0f, middle = clause.Pair("on");
  Quat tilt = Euler({0, 0, clause.Number("tilt")});
  float bend = clause.Number("bend"), highest = clause.Has("half") ? 0 : 1;

  Loft loft(sides);
  for (int ring = 0; ring <= rings; ++ring) {
    loft.AddRing([&](int i) {
      Vec2 oval = Corner(float(i), sides) * (float(ring) / float(rings));
      // For a half spot the upper points are pulled down to the middle line.
      oval.y = std::min(oval.y, highest);
      // The bend lowers a point by the square of its distance from the middle, so the two sides
      // drop by `bend` degrees. The tilt then turns the bent shape.
      Vec2 angles = middle + Vec2(tilt * Vec3(oval.x * radii.x, oval.y * radii.y - bend * oval.x * oval.x, 0));
      return Loft::Point{skull.center + skull.radii * lift * Direction(angles.x, angles.y), (1 + oval.y) / 2};
    });
  }
  return loft.Open([&](Vec3 point) { return UnitOrUp(point - skull.center); });
}

// The share of its full width that a strand has at `t`: a leaf, unless it is a cone or a rod.
float StrandWidth(const Clause& clause, float t) {
  // Comes before the test for the tip, as a rod keeps its width there and is closed by the pole.
  if (clause.Has("rod")) return 1;
  if (t >= 1) return 0;
  if (clause.Has("cone")) return 1 - std::pow(t, 1.6f);
  // Widest where t to the power of 0.68 is a half, at about t = 0.36. The max keeps a rounding
  // error below 0 out of the outer power.
  return std::pow(std::max(0.0f, std::sin(kPi * std::pow(t, 0.68f))), 0.75f);
}

// An oval swept along `path`, which runs from 0 to 1, with its flat side towards `facing`.
template <class Path, class Facing>
Surface Strand(const Clause& clause, const Workbench& bench, const Path& path, const Facing& facing) {
  constexpr struct {
    int fromDetail, sides, steps;
  } kGrades[] = {{kCloseUpDetail, 10, 11}, {10, 5, 4}, {0, 3, 2}};
  constexpr float kTangentStep = 0.01f;
  // The grades go from fine to coarse and the last starts at 0, so some grade fits any detail from
  // 0 up.
  auto grade = *std::ranges::find_if(kGrades, [&](const auto& each) { return bench.detail >= each.fromDetail; });

  Vec2 radii = Vec2(clause.Sizes().front(), clause.Sizes().back()) / 2.0f;
  Loft loft(grade.sides);
  loft.AddPole(path(0), 0);
  for (int step = 0; step <= grade.steps; ++step) {
    float even = float(step) / float(grade.steps);
    // An even step of 0.5 becomes 0.4125. The last step is set to exactly 1, for which StrandWidth
    // gives the closed tip.
    float t = step == grade.steps ? 1 : std::lerp(even, even * even, 0.35f);  // closer where the leaf swells
    Vec3 middle = path(t);
    // The direction is taken between two near points of the path; at the ends one of them is the
    // end itself.
    Vec3 along = UnitOrUp(path(std::min(t + kTangentStep, 1.0f)) - path(std::max(t - kTangentStep, 0.0f)));
    // Crossing gives the broad direction and then the one towards `facing`. If the path runs along
    // `facing` the first product vanishes and the strand falls back to kUp.
    Vec3 side = UnitOrUp(glm::cross(along, facing(middle))), front = glm::cross(side, along);
    Vec2 reach = radii * StrandWidth(clause, t);
    loft.AddRing([&](int i) {
      Vec2 corner = Corner(float(i), grade.sides);
      return Loft::Point{middle + side * reach.x * corner.y + front * reach.y * corner.x, t};
    });
  }
  // Caps a rod. For a leaf or a cone the last ring has shrunk to this point and is welded with it.
  loft.AddPole(path(1), 1);
  return loft.Closed();
}

Surface Horn(const Clause& clause, Workbench& bench) {
  constexpr Vec3 kAlmostForward{0.01f, 0.02f, 1};  // never parallel to a horn along an axis
  if (!clause.Has("to")) Refuse("a horn needs \"to\"");
  // The default `via` lies halfway, which makes the horn straight.
  Vec3 from = clause.Vector("from"), to = clause.Vector("to"), via = clause.Vector("via", (from + to) / 2.0f);
  Vec3 facing = clause.Vector("facing", kAlmostForward);
  // A quadratic curve: `via` pulls it but is not reached. Its middle is a quarter `from`, half
  // `via` and a quarter `to`.
  auto path = [&](float t) { return Lerp(Lerp(from, via, t), Lerp(via, to, t), t); };
  return Strand(clause, bench, path, [&](Vec3) { return facing; });
}

Surface Lock(const Clause& clause, Workbench& bench) {
  constexpr float kLift = 1.06f, kArch = 0.07f;  // in radii of the skull
  if (!clause.Has("from") || !clause.Has("to")) Refuse("a lock needs \"from\" and \"to\"");
  const Workbench::Skull& skull = SkullOf(bench);
  Vec2 root = clause.Pair("from"), tip = clause.Pair("to");
  float flare = clause.Number("flare");
  auto path = [&](float t) {
    Vec2 angles = root + (tip - root) * t;
    // The arch is highest halfway, at 1.06 + 0.07 = 1.13 radii without flare, and gone at both
    // ends. The cube keeps the flare to the tip: an eighth of it halfway, all of it at the end.
    float lift = kLift + kArch * std::sin(kPi * t) + flare * t * t * t;
    return skull.center + skull.radii * lift * Direction(angles.x, angles.y);
  };
  // Facing away from the skull lays the flat side of the lock against it.
  return Strand(clause, bench, path, [&](Vec3 point) { return point - skull.center; });
}

// The numbers agree with how many sizes a function reads: Tube takes Sizes()[1] without a test of
// its own and has 2 and 2, while HalfSizes must refuse the 2 that lies between 1 and 3.
constexpr ShapeKind kKinds[] = {
    {"ball", 1, 3, "sides dome face", ShapeKind::kPlain, Ball},
    {"rock", 1, 3, "sides dome", ShapeKind::kFaceted, Rock},
    {"box", 1, 3, "round top", ShapeKind::kPlain, Box},
    {"tube", 2, 2, "sides top rough", ShapeKind::kPlain, Tube},
    {"ring", 2, 2, "sides", ShapeKind::kPlain, Ring},
    {"disc", 1, 2, "sides rough hole core", ShapeKind::kNoOutline, Disc},
    {"spot", 2, 2, "on tilt bend half", ShapeKind::kNoOutline | ShapeKind::kOnFace, Spot},
    {"horn", 1, 2, "from via to facing cone rod", ShapeKind::kPlain, Horn},
    {"lock", 1, 2, "from to flare cone", ShapeKind::kPlain, Lock},
};

}  // namespace

const ShapeKind* ShapeKind::Find(std::string_view name) {
  auto found = std::ranges::find(kKinds, name, &ShapeKind::name);
  // The pointer leads into the constant table and stays good.
  return found == std::end(kKinds) ? nullptr : found;
}

Vec3 Direction(float yaw, float pitch) {
  float turn = glm::radians(yaw), rise = glm::radians(pitch);
  // Angles of 0 give +z, a yaw of 90 gives +x, and a pitch of 90 points up whatever the yaw. The
  // length is 1, so multiplying by radii lands on an ellipsoid.
  return {std::cos(rise) * std::sin(turn), std::sin(rise), std::cos(rise) * std::cos(turn)};
}

}  // namespace engine
