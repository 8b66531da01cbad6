/*
 * Searches for ways on a ground mesh with Detour. Make checks the mesh and lets Begin pack it into
 * a navigation mesh of a single tile. FindWay snaps both ends to the ground, finds the chain of
 * polygons between them and pulls a line tight through it; a goal out of reach is first replaced
 * by the nearest reachable point. The steps hand `polygons` and `count` to each other, so their
 * order matters, and one Ground must not search on two threads at once although its methods are
 * const.
 */
#include "engine/paths/Ground.h"

#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <DetourNavMeshQuery.h>

#include <glm/geometric.hpp>
#include <limits>

namespace engine {

// One for each ground: it remembers what it needs while it searches.
struct Ground::Search {
  struct Place {
    dtPolyRef polygon = 0;  // 0: none
    Vec3 point;
  };
  bool Begin(const GroundMesh& mesh);
  Place Snap(Vec3 point, float radius);
  bool FindPolygons(const Place& from, const Place& to);  // false: they only lead into the goal's direction
  Place NearestReachable(const Place& from, Vec3 goal);
  std::vector<Vec3> PullTight(const Place& from, const Place& to);

  dtNavMesh mesh;
  // Keeps a pointer to `mesh`, so a Search must stay where it was made.
  dtNavMeshQuery query;
  dtQueryFilter everywhere;
  float step = 0;                   // by which heights may be off
  std::vector<dtPolyRef> polygons;  // on the way
  int count = 0;                    // so many of them
};

std::unique_ptr<Ground> Ground::Make(GroundMesh mesh) {
  // Comes first because Begin uses the numbers in the mesh without checking them.
  if (!mesh.IsSound()) return nullptr;
  std::unique_ptr<Ground> ground(new Ground(std::move(mesh)));
  return ground->search_->Begin(ground->mesh_) ? std::move(ground) : nullptr;
}

Ground::Ground(GroundMesh mesh) : mesh_(std::move(mesh)), search_(std::make_unique<Search>()) {}
Ground::~Ground() = default;

std::vector<Vec3> Ground::FindWay(Vec3 from, Vec3 to, float radius) const {
  auto start = search_->Snap(from, radius), goal = search_->Snap(to, radius);
  if (!start.polygon || !goal.polygon) return {};
  if (!search_->FindPolygons(start, goal)) {
    goal = search_->NearestReachable(start, goal.point);
    // Needed again, because NearestReachable has overwritten the chain with every polygon it
    // visited.
    search_->FindPolygons(start, goal);
  }
  return search_->PullTight(start, goal);
}

bool Ground::IsFree(Vec3 from, Vec3 to, float radius) const {
  constexpr float kGrace = 0.01f;  // metres; the corners of ways lie on the ground's very edge
  auto start = search_->Snap(from, radius);
  if (!start.polygon) return false;
  dtRaycastHit hit{};
  if (dtStatusFailed(search_->query.raycast(start.polygon, &start.point.x, &to.x, &search_->everywhere, 0, &hit)))
    return false;
  // Detour sets `t` to a huge value when no wall is hit, else to the part of the line before the
  // wall. On a line of 10 m, 0.9995 leaves 5 mm and still counts as free, while 0.99 leaves 10 cm
  // and does not.
  return hit.t >= 1 || (1 - hit.t) * glm::distance(start.point, to) < kGrace;
}

// --- the steps of a search

bool Ground::Search::Begin(const GroundMesh& ground) {
  int polygonCount = static_cast<int>(ground.polygons.size()) / (2 * GroundMesh::kSides);
  // The filter passes only polygons with at least one flag in common with it, so zero would shut
  // them all out.
  std::vector<uint16_t> flags(polygonCount, 1);
  std::vector<uint8_t> areas(polygonCount, 0);
  dtNavMeshCreateParams params{};
  params.verts = ground.corners.data();
  params.vertCount = static_cast<int>(ground.corners.size()) / 3;
  params.polys = ground.polygons.data();
  params.polyFlags = flags.data();
  params.polyAreas = areas.data();
  params.polyCount = polygonCount;
  params.nvp = GroundMesh::kSides;
  params.walkableHeight = GroundMesh::kWalkerHeight;
  params.walkableRadius = GroundMesh::kWalkerRadius;
  params.walkableClimb = GroundMesh::kWalkerClimb;
  params.cs = ground.cell;
  params.ch = ground.step;
  params.buildBvTree = true;
  Vec3 end = ground.origin;
  for (size_t i = 0; i < ground.corners.size(); i += 3) {
    Vec3 corner(ground.corners[i], ground.corners[i + 1], ground.corners[i + 2]);
    // Corners are whole cells and steps from the origin: (10, 4, 20) with 0.2 and 0.05 lies at (2,
    // 0.2, 4) metres from it.
    end = glm::max(end, ground.origin + corner * Vec3(ground.cell, ground.step, ground.cell));
  }
  for (int axis = 0; axis < 3; ++axis) {
    params.bmin[axis] = ground.origin[axis];
    params.bmax[axis] = end[axis];
  }

  unsigned char* data = nullptr;
  int size = 0;
  if (!dtCreateNavMeshData(&params, &data, &size)) return false;
  // With this flag the mesh owns the data once init succeeds; only after a failure is it freed
  // here.
  if (dtStatusFailed(mesh.init(data, size, DT_TILE_FREE_DATA))) {
    dtFree(data);
    return false;
  }
  step = ground.step;
  // Room for every polygon once, which is enough for any chain and for all that can be reached.
  polygons.resize(polygonCount);
  // The node pool grows with the mesh, 216 for 100 polygons, up to the most that Detour's 16-bit
  // node numbers allow.
  return dtStatusSucceed(query.init(&mesh, std::min(2 * polygonCount + 16, 0xFFFF)));
}

Ground::Search::Place Ground::Search::Snap(Vec3 point, float radius) {
  Place place;
  Vec3 reach(radius + step);
  if (dtStatusFailed(query.findNearestPoly(&point.x, &reach.x, &everywhere, &place.polygon, &place.point.x))) return {};
  // Detour searches a box, whose corners are about 1.7 times as far away as its sides, so the
  // distance is tested as well.
  return place.polygon && glm::distance(place.point, point) <= radius + step ? place : Place();
}

bool Ground::Search::FindPolygons(const Place& from, const Place& to) {
  int most = static_cast<int>(polygons.size());
  dtStatus status =
      query.findPath(from.polygon, to.polygon, &from.point.x, &to.point.x, &everywhere, polygons.data(), &count, most);
  // findPath also succeeds with a partial path, so the last polygon tells whether the goal was
  // reached.
  return dtStatusSucceed(status) && count > 0 && polygons[count - 1] == to.polygon;
}

Ground::Search::Place Ground::Search::NearestReachable(const Place& from, Vec3 goal) {
  constexpr float kEverywhere = 1e6f;
  int most = static_cast<int>(polygons.size());
  // The search spreads only across shared edges, so a huge radius yields just the polygons
  // connected to the start.
  query.findPolysAroundCircle(from.polygon, &from.point.x, kEverywhere, &everywhere, polygons.data(), nullptr, nullptr,
                              &count, most);
  // The start itself is the answer if no polygon gives a point.
  Place nearest = from;
  float distance = std::numeric_limits<float>::infinity();
  for (int i = 0; i < count; ++i) {
    Vec3 point;
    if (dtStatusFailed(query.closestPointOnPoly(polygons[i], &goal.x, &point.x, nullptr))) continue;
    float other = glm::distance(point, goal);
    if (other < distance) {
      distance = other;
      nearest = {polygons[i], point};
    }
  }
  return nearest;
}

std::vector<Vec3> Ground::Search::PullTight(const Place& from, const Place& to) {
  // Both ends and at most one corner for each crossing between polygons fit in here.
  std::vector<Vec3> corners(count + 2);
  int found = 0;
  query.findStraightPath(&from.point.x, &to.point.x, polygons.data(), count, &corners[0].x, nullptr, nullptr, &found,
                         count + 2);
  corners.resize(found);
  return corners;
}

}  // namespace engine
