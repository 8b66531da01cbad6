#include <glm/geometric.hpp>
#include <numbers>

#include "engine/content/RawAsset.h"
#include "engine/data/Json.h"
#include "engine/render/Files.h"
#include "engine/render/Mesh.h"
#include "engine/types/TypeInfo.h"

namespace engine {
namespace {

struct MeshFile : Mesh {
  std::vector<std::array<float, 16>> poses;  // the bind poses, column by column
  std::string shape;
  Vec3 size;

  static void Describe(TypeInfo<MeshFile>& type);
};

// A strip of corners that bends around: `place(uv)` returns a corner's position and normal.
template <class F>
void AddSheet(Mesh& mesh, int columns, int rows, const F& place) {
  int first = static_cast<int>(mesh.vertices.size());
  for (int row = 0; row <= rows; ++row) {
    for (int column = 0; column <= columns; ++column) {
      Vec2 uv(float(column) / float(columns), float(row) / float(rows));
      auto [position, normal] = place(uv);
      mesh.vertices.push_back(position);
      mesh.normals.push_back(normal);
      mesh.uv.push_back(uv);
    }
  }
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      int corner = first + row * (columns + 1) + column, above = corner + columns + 1;
      mesh.triangles.insert(mesh.triangles.end(), {corner, above, above + 1, corner, above + 1, corner + 1});
    }
  }
}

void AddFace(Mesh& mesh, Vec3 size, Vec3 normal, Vec3 up) {
  Vec3 right = glm::cross(normal, up);
  AddSheet(mesh, 1, 1, [&](Vec2 uv) {
    return std::pair(size * 0.5f * (normal + right * (uv.x * 2 - 1) + up * (uv.y * 2 - 1)), normal);
  });
}

Mesh Quad(Vec3 size) {  // upright, seen along z
  Mesh mesh;
  AddFace(mesh, {size.x, size.y, 0}, {0, 0, -1}, {0, 1, 0});
  return mesh;
}

Mesh Box(Vec3 size) {
  Mesh mesh;
  for (Vec3 side : {Vec3(0, 0, -1), Vec3(0, 0, 1), Vec3(-1, 0, 0), Vec3(1, 0, 0)}) AddFace(mesh, size, side, {0, 1, 0});
  AddFace(mesh, size, {0, 1, 0}, {0, 0, 1});
  AddFace(mesh, size, {0, -1, 0}, {0, 0, -1});
  return mesh;
}

Mesh Disc(Vec3 size) {  // flat on the ground
  constexpr int kCorners = 48;
  Mesh mesh;
  mesh.vertices.push_back({});
  mesh.uv.push_back({0.5f, 0.5f});
  for (int i = 0; i < kCorners; ++i) {
    float angle = float(i) * 2 * std::numbers::pi_v<float> / kCorners;
    Vec2 edge(std::sin(angle) * 0.5f, std::cos(angle) * 0.5f);
    mesh.vertices.push_back(size * Vec3(edge.x, 0, edge.y));
    mesh.uv.push_back(edge + 0.5f);
    mesh.triangles.insert(mesh.triangles.end(), {0, i + 1, (i + 1) % kCorners + 1});
  }
  mesh.normals.assign(mesh.vertices.size(), {0, 1, 0});
  return mesh;
}

Mesh Capsule(Vec3 size) {  // upright; as high as said, round ends included
  Mesh mesh;
  float radius = 0.5f, straight = std::max(size.y / std::max(std::min(size.x, size.z), 1e-4f) - 1, 0.0f) * 0.5f;
  float scaleY = size.y / (2 * (straight + radius));
  AddSheet(mesh, 24, 17, [&](Vec2 uv) {
    // Nine rings a half ball; the two in the middle stand apart by the straight part.
    int ring = static_cast<int>(uv.y * 17 + 0.5f);
    float lift = ring < 9 ? -straight : straight;
    float rise = (float(ring < 9 ? ring : ring - 1) / 16 - 0.5f) * std::numbers::pi_v<float>;
    float turn = uv.x * 2 * std::numbers::pi_v<float>;
    Vec3 normal(std::cos(rise) * std::sin(turn), std::sin(rise), -std::cos(rise) * std::cos(turn));
    Vec3 place = normal * radius + Vec3(0, lift, 0);
    return std::pair(place * Vec3(size.x, scaleY, size.z), normal);
  });
  return mesh;
}

struct Shape {
  std::string_view name;
  Mesh (*make)(Vec3 size);
  Vec3 size;
};
const Shape kShapes[] = {
    {"box", Box, {1, 1, 1}}, {"capsule", Capsule, {1, 2, 1}}, {"disc", Disc, {1, 1, 1}}, {"quad", Quad, {1, 1, 1}}};

}  // namespace

// The arrays themselves, or a ready shape: {"shape": "box", "size": [x, y, z]}.
Asset<Mesh> ReadMesh(const AssetSource& file) {
  auto read = FromText<MeshFile>(file.bytes);
  if (!read) return nullptr;
  if (!read->shape.empty()) {
    auto shape = std::ranges::find(kShapes, read->shape, &Shape::name);
    if (shape == std::end(kShapes)) return nullptr;
    return std::make_shared<Mesh>(shape->make(read->size == Vec3() ? shape->size : read->size));
  }

  Mesh& mesh = *read;
  auto outside = [&](int corner) { return corner < 0 || size_t(corner) >= mesh.vertices.size(); };
  if (mesh.vertices.empty() || mesh.triangles.size() % 3 != 0 || std::ranges::any_of(mesh.triangles, outside))
    return nullptr;
  for (const auto& numbers : read->poses)
    std::copy(numbers.begin(), numbers.end(), &mesh.bindPoses.emplace_back()[0][0]);
  return std::make_shared<Mesh>(mesh);
}

void MeshFile::Describe(TypeInfo<MeshFile>& type) {
  FIELDS(shape, size);
  type.Field("vertices", &Mesh::vertices)
      .Field("normals", &Mesh::normals)
      .Field("uv", &Mesh::uv)
      .Field("colors", &Mesh::colors);
  type.Field("triangles", &Mesh::triangles).Field("parts", &Mesh::parts);
  type.Field("bones", &Mesh::bones).Field("bindPoses", &MeshFile::poses);
  type.Field("boneIndexes", &Mesh::boneIndexes).Field("boneWeights", &Mesh::boneWeights);
}

}  // namespace engine
