#include "engine/render/DrawList.h"

#include <algorithm>
#include <bit>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/render/Stage.h"
#include "engine/scene/Guard.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiDrawList.h"

namespace engine {
namespace {

constexpr int kLastNearFirst = 2500;  // up to this queue things hide each other; above it they shine through

// Numbers that sort like the ones given.
uint32_t Sortable(int value) { return static_cast<uint32_t>(value) ^ 0x80000000u; }
uint32_t Sortable(float value) {
  uint32_t bits = std::bit_cast<uint32_t>(value);
  return bits & 0x80000000u ? ~bits : bits | 0x80000000u;
}

uint64_t OrderKey(int sortingOrder, int queue) { return uint64_t(Sortable(sortingOrder)) << 32 | Sortable(queue); }

// Those of the view's six sides, from the rows of the matrix.
std::array<Vec4, 6> SidesOf(const Mat4& toScreen) {
  Mat4 rows = glm::transpose(toScreen);
  return {rows[3] + rows[0], rows[3] - rows[0], rows[3] + rows[1],
          rows[3] - rows[1], rows[3] + rows[2], rows[3] - rows[2]};
}

}  // namespace

void DrawList::Gather(const Eye& eye, const Mat4& toScreen, uint32_t layers) {
  eye_ = eye;
  sides_ = SidesOf(toScreen);
  items_.clear();
  keys_.clear();
  vertices_.clear();

  GatherUi(layers);
  for (Renderer* renderer : Stage::Instance().renderers) {
    if (!Ref<Renderer>(renderer) || !(layers >> renderer->Owner()->Layer() & 1)) continue;
    Guarded("Draw", *renderer, [&](Component&) {
      Bounds box = renderer->WorldBounds();
      if (!Sees(box)) return;
      subject_ = renderer;
      distance_ = glm::dot(box.Center() - eye.position, eye.forward);
      renderer->Draw(*this);
    });
  }
  std::sort(keys_.begin(), keys_.end());
}

// Neighbours that come out of the stream with the same looks become one piece.
void DrawList::Draw(GpuDevice& device, const Shader* forAll) {
  pieces_.clear();
  indexes_.clear();
  for (const Key& key : keys_) {
    const Item& item = items_[key.item];
    int first = static_cast<int>(indexes_.size());
    if (!item.mesh && !item.call) {
      auto base = static_cast<uint32_t>(item.firstVertex);
      if (item.triangles) {
        for (int i = 0; i < item.count; ++i) {
          auto corner = static_cast<uint32_t>(item.triangles[item.first + i]);
          indexes_.push_back(corner < uint32_t(item.corners) ? base + corner : base);
        }
      } else {
        for (int i = 0; i < item.count; ++i, base += 4) {
          for (uint32_t corner : {0, 1, 2, 0, 2, 3}) indexes_.push_back(base + corner);
        }
      }
      Piece* last = pieces_.empty() ? nullptr : &pieces_.back();
      if (last && last->count > 0 && last->item->material == item.material && last->item->picture == item.picture) {
        last->count = static_cast<int>(indexes_.size()) - last->first;
        continue;
      }
    }
    pieces_.push_back({&item, first, static_cast<int>(indexes_.size()) - first});
  }

  if (!indexes_.empty()) device.Stream(vertices_, indexes_);
  for (const Piece& piece : pieces_) {
    const Item& item = *piece.item;
    bool clipped = item.panel && item.panel->clipCount > 0;
    if (item.call && item.picture) device.Measure(*item.picture, *item.call, *item.toWorld);
    device.SetShader(forAll ? *forAll : *item.material->Program(), item.material, item.picture,
                     clipped ? Variant::Clipped : Variant::Plain);
    if (clipped) device.SetClips({item.panel->clips, size_t(item.panel->clipCount)});
    device.SetWorldMatrix(item.toWorld ? *item.toWorld : Mat4(1));
    if (item.mesh) {
      device.DrawMesh(*item.mesh, item.first, item.count);
    } else if (item.call) {
      device.DrawCall(*item.call);
    } else {
      device.DrawStream(piece.first, piece.count);
    }
  }
}

void DrawList::Add(const Mesh& mesh, const Mat4& toWorld) { AddParts(mesh, {.mesh = &mesh, .toWorld = &toWorld}); }

Vertex* DrawList::AddSquares(int count, const Texture* picture) {
  int first = static_cast<int>(vertices_.size());
  for (const auto& material : subject_->SharedMaterials()) {
    if (material) AddItem({.material = material.get(), .picture = picture, .firstVertex = first, .count = count});
  }
  vertices_.resize(vertices_.size() + size_t(count) * 4);
  return &vertices_[size_t(first)];
}

Vertex* DrawList::AddMoved(const Mesh& mesh) {
  int first = static_cast<int>(vertices_.size());
  AddParts(
      mesh,
      {.firstVertex = first, .corners = static_cast<int>(mesh.vertices.size()), .triangles = mesh.triangles.data()});
  vertices_.resize(vertices_.size() + mesh.vertices.size());
  return &vertices_[size_t(first)];
}

std::vector<BandPoint>& DrawList::Band() {
  band_.clear();
  return band_;
}

void DrawList::AddBand(std::span<const BandPoint> points) {
  int count = static_cast<int>(points.size());
  if (count < 2) return;
  Vertex* corner = AddSquares(count - 1);
  Vec3 side;
  auto edges = [&](const BandPoint& point, bool first) {
    uint32_t normal = PackNormal(-eye_.forward);
    Vertex edge[2] = {{point.position - side * point.width, {point.along, 0}, 0xFFFFFFFF, normal},
                      {point.position + side * point.width, {point.along, 1}, 0xFFFFFFFF, normal}};
    *corner++ = edge[first ? 0 : 1];
    *corner++ = edge[first ? 1 : 0];
  };
  for (int i = 0; i < count; ++i) {
    // The side at a point stands across the way from the one before to the one behind it.
    const BandPoint& point = points[size_t(i)];
    Vec3 along = points[size_t(std::min(i + 1, count - 1))].position - points[size_t(std::max(i - 1, 0))].position;
    Vec3 toEye = eye_.orthographic ? -eye_.forward : eye_.position - point.position;
    Vec3 across = Normalize(glm::cross(along, toEye)) * 0.5f;
    if (across != Vec3()) side = across;
    if (i > 0) edges(point, false);
    if (i + 1 < count) edges(point, true);
  }
}

bool DrawList::Sees(const Bounds& box) const {
  return std::ranges::all_of(sides_, [&](const Vec4& side) {
    Vec3 nearest(side.x > 0 ? box.max.x : box.min.x, side.y > 0 ? box.max.y : box.min.y,
                 side.z > 0 ? box.max.z : box.min.z);
    return glm::dot(Vec3(side), nearest) + side.w >= 0;
  });
}

// At an equal queue the interface comes first, in its own order.
void DrawList::GatherUi(uint32_t layers) {
  for (const UiDrawPanel* panel : UiDrawList()) {
    if (!(layers >> panel->layer & 1)) continue;
    for (const UiDrawCall& call : panel->calls) {
      if (call.vertices.empty() || !call.material) continue;
      keys_.push_back({OrderKey(panel->sortingOrder, call.queue), 0, static_cast<uint32_t>(items_.size())});
      items_.push_back({.material = call.material.get(),
                        .picture = call.texture.get(),
                        .toWorld = &panel->toWorld,
                        .panel = panel,
                        .call = &call});
    }
  }
}

// Material i draws part i; one beyond the parts draws all of it again.
void DrawList::AddParts(const Mesh& mesh, Item item) {
  const auto& materials = subject_->SharedMaterials();
  int all = static_cast<int>(mesh.triangles.size());
  size_t parts = mesh.parts.size() + 1;
  for (size_t i = 0; i < materials.size(); ++i) {
    if (!materials[i]) continue;
    item.material = materials[i].get();
    item.first = i == 0 || i >= parts ? 0 : std::clamp(mesh.parts[i - 1], 0, all);
    int end = i + 1 < parts ? std::clamp(mesh.parts[i], 0, all) : all;
    item.count = end - item.first;
    if (item.count > 0) AddItem(item);
  }
}

void DrawList::AddItem(const Item& item) {
  int queue = item.material->Queue();
  uint32_t distance = Sortable(distance_);
  if (queue > kLastNearFirst) distance = ~distance;
  uint64_t creation = static_cast<uint32_t>(subject_->Id()) & 0x7FFFFFFFu;
  keys_.push_back({OrderKey(subject_->SortingOrder(), queue), uint64_t(1) << 63 | uint64_t(distance) << 31 | creation,
                   static_cast<uint32_t>(items_.size())});
  items_.push_back(item);
}

}  // namespace engine
