// How the ground comes from solid shapes: they are cut into columns, whose tops become areas, outlines and polygons.
#include <Recast.h>

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <memory>

#include "engine/core/Log.h"
#include "engine/paths/GroundMesh.h"
#include "engine/physics/Solid.h"

namespace engine {
namespace {

// The least sizes of a cell, across and up.
constexpr float kCell = 0.2f, kStep = 0.05f;  // metres; larger where the ground is very large
// The limit on steps stays below RC_SPAN_MAX_HEIGHT, the largest height that a Recast span can
// hold.
constexpr int kMostCells = 1000, kMostSteps = 8000;
constexpr float kWalkableSlope = 0.7071f;  // up to 45 degrees: the upward part of the normal

// Lets unique_ptr call Recast's own free functions, so every early return releases what was
// allocated.
template <class T, void (*Free)(T*)>
struct Freed {
  void operator()(T* part) const { Free(part); }
};
template <class T, void (*Free)(T*)>
using Part = std::unique_ptr<T, Freed<T, Free>>;

// Collects solids in one heightfield. Add must have run for all of them before Build, which
// filters the columns in place and reads them once.
class Builder {
 public:
  explicit Builder(const Bounds& bounds);
  bool Add(const Solid& solid);
  bool Build(GroundMesh& ground);

 private:
  bool AddSurface(const Solid& solid);
  bool FillColumns(const Solid& solid);
  uint8_t AreaOf(Vec3 normal) const { return normal.y >= kWalkableSlope ? RC_WALKABLE_AREA : RC_NULL_AREA; }
  int Steps(float metres) const { return static_cast<int>(std::ceil(metres / step_)); }

  rcContext context_{false};
  Bounds bounds_;
  float cell_, step_;
  int climb_, width_ = 0, depth_ = 0;
  Part<rcHeightfield, rcFreeHeightField> columns_{rcAllocHeightfield()};
};

Builder::Builder(const Bounds& bounds) : bounds_(bounds) {
  Vec3 size = bounds.Size();
  // Up to 200 m across, cells keep 0.2 m; at 500 m they grow to 500 / 1000 = 0.5 m. Steps grow
  // likewise above 400 m of height.
  cell_ = std::max(kCell, std::max(size.x, size.z) / kMostCells);
  step_ = std::max(kStep, size.y / kMostSteps);
  bounds_.min.y -= step_ / 2;  // heights are rounded up: so they err by half a step at most, both ways
  // Rounded down, so that the walker never climbs more than its limit: 0.4 / 0.05 gives 8 steps.
  climb_ = static_cast<int>(GroundMesh::kWalkerClimb / step_);
  rcCalcGridSize(&bounds_.min.x, &bounds_.max.x, cell_, &width_, &depth_);
}

// --- from shapes to columns

bool Builder::Add(const Solid& solid) {
  // The grid has no spans until the first solid creates it; later solids are added to the same
  // one.
  if (!columns_->spans &&
      !rcCreateHeightfield(&context_, *columns_, width_, depth_, &bounds_.min.x, &bounds_.max.x, cell_, step_))
    return false;
  return AddSurface(solid) && FillColumns(solid);
}

// The directions of a ball's surface, moved apart by the box inside, are the surface of any solid.
bool Builder::AddSurface(const Solid& solid) {
  // Without a radius only the signs of a direction matter, so 4 slices and 2 rings reach the 8
  // corners of a box. Both ring counts are even, which keeps every ring off the equator, where the
  // sign of y would be in doubt.
  int slices = solid.radius > 0 ? 16 : 4, rings = solid.radius > 0 ? 8 : 2;
  auto point = [&](int ring, int slice) {
    float down = 3.14159265f * static_cast<float>(ring) / static_cast<float>(rings + 1);
    // The half slice keeps sine and cosine away from zero, so each direction belongs clearly to
    // one corner of the box.
    float round = 6.2831853f * (static_cast<float>(slice) + 0.5f) / static_cast<float>(slices);
    // Poles are set exactly: the sine of a rounded pi is not quite zero, and its sign would move
    // the point from the middle of the face to a corner.
    bool isPole = ring == 0 || ring == rings + 1;
    Vec3 way = isPole ? Vec3(0, ring ? -1 : 1, 0)
                      : Vec3(std::sin(down) * std::cos(round), std::cos(down), std::sin(down) * std::sin(round));
    return solid.center + solid.axes * (glm::sign(way) * solid.half + way * solid.radius);
  };
  auto add = [&](Vec3 a, Vec3 b, Vec3 c) {
    // The corners are ordered so that the normal points outwards; undersides thus get a negative y
    // and are not walkable.
    Vec3 normal = Normalize(glm::cross(b - a, c - a) * 1e3f);
    return rcRasterizeTriangle(&context_, &a.x, &b.x, &c.x, AreaOf(normal), *columns_, climb_);
  };
  for (int ring = 0; ring <= rings; ++ring) {
    for (int slice = 0; slice < slices; ++slice) {
      Vec3 a = point(ring, slice), b = point(ring, slice + 1), c = point(ring + 1, slice + 1),
           d = point(ring + 1, slice);
      // At each pole two of the four points coincide, so one of the two triangles would have no
      // area and is left out.
      if (ring > 0 && !add(a, b, c)) return false;
      if (ring < rings && !add(a, c, d)) return false;
    }
  }
  return true;
}

// Else there would be room to walk inside a large rock.
bool Builder::FillColumns(const Solid& solid) {
  Bounds around = solid.Around();
  float height = around.Size().y;
  // A walker cannot stand inside anything lower than itself, so the surface is enough.
  if (height < GroundMesh::kWalkerHeight) return true;
  auto cellAt = [&](float place, float first, int count) {
    // A place on the far border would give `count`, one past the last cell.
    return std::clamp(static_cast<int>((place - first) / cell_), 0, count - 1);
  };
  int fromX = cellAt(around.min.x, bounds_.min.x, width_), toX = cellAt(around.max.x, bounds_.min.x, width_);
  int fromZ = cellAt(around.min.z, bounds_.min.z, depth_), toZ = cellAt(around.max.z, bounds_.min.z, depth_);
  for (int z = fromZ; z <= toZ; ++z) {
    for (int x = fromX; x <= toX; ++x) {
      Vec3 middle = bounds_.min + Vec3(x + 0.5f, 0, z + 0.5f) * cell_;
      // Rays from 1 m above and below meet the solid at its top and bottom. One span between them
      // is enough because a box widened by a radius has no hollows.
      auto top = solid.Enter({{middle.x, around.max.y + 1, middle.z}, {0, -1, 0}}, height + 2);
      auto bottom = solid.Enter({{middle.x, around.min.y - 1, middle.z}, {0, 1, 0}}, height + 2);
      if (!top || !bottom) continue;
      // The bottom is rounded down and the top up. For a solid from 0 to 3 m, with the ground's
      // minimum at -0.025 and steps of 0.05, that gives 0 and 61.
      int low = static_cast<int>((around.min.y - 1 + bottom->distance - bounds_.min.y) / step_);
      int high = Steps(around.max.y + 1 - top->distance - bounds_.min.y);
      low = std::clamp(low, 0, RC_SPAN_MAX_HEIGHT - 1);
      // At least one step high, as a span must not be empty.
      high = std::clamp(high, low + 1, RC_SPAN_MAX_HEIGHT);
      if (!rcAddSpan(&context_, *columns_, x, z, static_cast<uint16_t>(low), static_cast<uint16_t>(high),
                     AreaOf(top->normal), climb_))
        return false;
    }
  }
  return true;
}

// --- from columns to polygons

bool Builder::Build(GroundMesh& ground) {
  // With the least sizes this is 40 steps of height and 3 cells of radius, rounded up from 2.5.
  int height = Steps(GroundMesh::kWalkerHeight),
      radius = static_cast<int>(std::ceil(GroundMesh::kWalkerRadius / cell_));
  // This filter makes low obstacles walkable and the next two take away ledges and places under
  // low ceilings. Run later, it could give back what they took.
  rcFilterLowHangingWalkableObstacles(&context_, climb_, *columns_);
  rcFilterLedgeSpans(&context_, height, climb_, *columns_);
  rcFilterWalkableLowHeightSpans(&context_, height, *columns_);

  Part<rcCompactHeightfield, rcFreeCompactHeightfield> surface(rcAllocCompactHeightfield());
  Part<rcContourSet, rcFreeContourSet> outlines(rcAllocContourSet());
  Part<rcPolyMesh, rcFreePolyMesh> mesh(rcAllocPolyMesh());
  // Each stage reads the result of the one before, and the first failure ends the chain. Erosion
  // comes before the regions so that they keep the walker's radius from walls. Region sizes are in
  // cells: at 0.2 m, 20 cells are 0.8 square metres. Outline edges are split at 12 m, which is 60
  // cells.
  bool isBuilt = rcBuildCompactHeightfield(&context_, height, climb_, *columns_, *surface) &&
                 rcErodeWalkableArea(&context_, radius, *surface) && rcBuildDistanceField(&context_, *surface) &&
                 rcBuildRegions(&context_, *surface, 0, 20, 400) &&
                 rcBuildContours(&context_, *surface, 1, static_cast<int>(12 / cell_), *outlines) &&
                 rcBuildPolyMesh(&context_, *outlines, GroundMesh::kSides, *mesh);
  if (!isBuilt) return false;
  ground.origin = bounds_.min;
  ground.cell = cell_;
  ground.step = step_;
  ground.corners.assign(mesh->verts, mesh->verts + mesh->nverts * 3);
  ground.polygons.assign(mesh->polys, mesh->polys + mesh->npolys * 2 * GroundMesh::kSides);
  return true;
}

}  // namespace

GroundMesh BuildGround(std::span<const Solid> solids) {
  GroundMesh ground;
  if (solids.empty()) return ground;
  Bounds bounds = solids.front().Around();
  for (const Solid& each : solids) bounds.Add(each.Around());
  Builder builder(bounds);
  // Stops at the first solid that fails. Build fills the ground only after its last stage, so a
  // failure leaves it without polygons.
  bool isBuilt =
      std::ranges::all_of(solids, [&](const Solid& each) { return builder.Add(each); }) && builder.Build(ground);
  if (!isBuilt) Log::Warning("the ground for {} colliders cannot be built", solids.size());
  return ground;
}

}  // namespace engine
