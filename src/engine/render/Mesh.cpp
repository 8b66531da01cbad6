#include "engine/render/Mesh.h"

#include <glm/matrix.hpp>

namespace engine {
namespace {

// Fills up what `list` lacks, when either side has it.
template <class T>
void Join(std::vector<T>& list, size_t before, const std::vector<T>& more, size_t added, T missing) {
  if (list.empty() && more.empty()) return;
  list.resize(before, missing);
  list.insert(list.end(), more.begin(), more.begin() + std::ptrdiff_t(std::min(added, more.size())));
  list.resize(before + added, missing);
}

}  // namespace

void Mesh::Clear() { *this = Mesh(); }

void Mesh::Changed() {
  boxKnown_ = false;
  gpu_.Outdate();
}

// Bones and parts are left out: the result is one still piece.
void Mesh::Append(const Mesh& other, const Mat4& transform) {
  if (&other == this) return Append(Mesh(other), transform);
  size_t before = vertices.size(), added = other.vertices.size();
  Join(normals, before, other.normals, added, Vec3(0, 1, 0));
  Join(uv, before, other.uv, added, Vec2());
  Join(colors, before, other.colors, added, Color{1, 1, 1, 1});
  glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(transform)));
  for (size_t i = before; i < normals.size(); ++i) normals[i] = Normalize(turn * normals[i]);
  for (Vec3 each : other.vertices) vertices.push_back(Vec3(transform * Vec4(each, 1)));

  bool mirrored = glm::determinant(glm::mat3(transform)) < 0;
  for (size_t i = 0; i + 2 < other.triangles.size(); i += 3) {
    const int* corner = &other.triangles[i];
    for (int k : {0, mirrored ? 2 : 1, mirrored ? 1 : 2}) triangles.push_back(corner[k] + static_cast<int>(before));
  }
  Changed();
}

Bounds Mesh::Box() const {
  if (!boxKnown_) {
    box_ = vertices.empty() ? Bounds() : Bounds{vertices[0], vertices[0]};
    for (Vec3 each : vertices) box_.Add(each);
    boxKnown_ = true;
  }
  return box_;
}

}  // namespace engine
