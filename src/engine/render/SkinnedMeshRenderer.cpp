/*
 * Moves the corners of a mesh with the scene objects that serve as its bones. FillPose makes one
 * matrix for each bone, PullOf blends up to four of them for one corner, and the corners then go
 * through the blend: into world space for Draw, into the object's own space for Bake. The bones
 * are those given to SetBones or, without them, those that Bones finds by name on first need and
 * keeps.
 */
#include "engine/render/SkinnedMeshRenderer.h"

#include <glm/matrix.hpp>

#include "engine/render/DrawList.h"
#include "engine/render/Mesh.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {
namespace {

// Depth first, the object itself before its children, so of several objects with one name the
// first in tree order wins.
Ref<SceneObject> FindBelow(const Ref<SceneObject>& object, const std::string& name) {
  if (object->Name() == name) return object;
  for (int i = 0; i < object->ChildCount(); ++i) {
    if (auto found = FindBelow(object->Child(i), name)) return found;
  }
  return {};
}

// The bones' pull on one corner. What no bone holds stays with the object.
Mat4 PullOf(const Mesh& mesh, const std::vector<Mat4>& pose, const Mat4& still, size_t corner) {
  if (corner >= mesh.boneWeights.size() || corner >= mesh.boneIndexes.size()) return still;
  Vec4 weights = mesh.boneWeights[corner], indexes = mesh.boneIndexes[corner];
  Mat4 sum(0);
  float total = 0;
  for (int i = 0; i < 4; ++i) {
    // An index without a matrix in the pose is passed over, as reading it would run past the end.
    if (weights[i] <= 0 || indexes[i] < 0 || indexes[i] >= float(pose.size())) continue;
    sum += pose[size_t(indexes[i])] * weights[i];
    total += weights[i];
  }
  // Dividing by the weights that counted keeps the corner's size right. With weights 0.5 and 0.25
  // used and 0.25 passed over, the sum is scaled by 1 / 0.75; unscaled it would draw the corner
  // towards the origin.
  return total > 0 ? sum * (1 / total) : still;
}

}  // namespace

void SkinnedMeshRenderer::SetShape(Asset<Mesh> value) {
  shape_ = std::move(value);
  // Bones found by name belong to the old mesh, so they are sought anew; bones that were given
  // stay.
  if (!bonesGiven_) bones_.clear();
}

const std::vector<Ref<SceneObject>>& SkinnedMeshRenderer::Bones() const {
  if (bones_.empty() && shape_ && !shape_->bones.empty()) {
    Ref<SceneObject> root = Owner()->Parent() ? Owner()->Parent() : Owner();
    // A name that is not found still adds an empty entry, because the mesh's bone indexes count
    // places in this list.
    for (const std::string& name : shape_->bones) bones_.push_back(FindBelow(root, name));
  }
  return bones_;
}

void SkinnedMeshRenderer::SetBones(std::span<const Ref<SceneObject>> value) {
  bones_.assign(value.begin(), value.end());
  // An empty list brings back the search by name.
  bonesGiven_ = !bones_.empty();
}

void SkinnedMeshRenderer::Bake(Mesh& out) const {
  if (!shape_) return out.Clear();
  out = *shape_;
  out.bones.clear();
  out.bindPoses.clear();
  out.boneIndexes.clear();
  out.boneWeights.clear();

  std::vector<Mat4> pose;
  // The inverse takes the bones' world matrices back into the object's space. A corner without
  // bones therefore gets the identity below, not the world matrix as in Draw.
  FillPose(pose, glm::inverse(Owner()->WorldMatrix()));
  for (size_t i = 0; i < out.vertices.size(); ++i) {
    Mat4 pull = PullOf(*shape_, pose, Mat4(1), i);
    out.vertices[i] = Vec3(pull * Vec4(out.vertices[i], 1));
    if (i < out.normals.size()) out.normals[i] = Normalize(glm::mat3(pull) * out.normals[i]);
  }
  out.Changed();
}

// A skin goes where its bones go: its box follows them.
Bounds SkinnedMeshRenderer::WorldBounds() const {
  Bounds box = Moved(shape_ ? shape_->Box() : Bounds(), Owner()->WorldMatrix());
  const auto& bones = Bones();
  // Bones are points, but the skin around them has thickness. Each bone adds a quarter of the
  // box's size to every side: for a box 2 m high, 0.5 m above and below the bone.
  Vec3 reach = box.Size() * 0.25f;
  for (const auto& bone : bones) {
    if (!bone) continue;
    Vec3 place = bone->Position();
    box.Add(Bounds{place - reach, place + reach});
  }
  return box;
}

void SkinnedMeshRenderer::Draw(DrawList& list) {
  if (!shape_ || shape_->vertices.empty()) return;
  const Mesh& mesh = *shape_;
  const Mat4& still = Owner()->WorldMatrix();
  FillPose(pose_, Mat4(1));
  Vertex* corner = list.AddMoved(mesh);
  for (size_t i = 0; i < mesh.vertices.size(); ++i, ++corner) {
    Mat4 pull = PullOf(mesh, pose_, still, i);
    corner->position = Vec3(pull * Vec4(mesh.vertices[i], 1));
    corner->uv = i < mesh.uv.size() ? mesh.uv[i] : Vec2();
    corner->color = i < mesh.colors.size() ? PackColor(mesh.colors[i]) : 0xFFFFFFFF;
    corner->normal = PackNormal(i < mesh.normals.size() ? glm::mat3(pull) * mesh.normals[i] : Vec3(0, 1, 0));
  }
}

// From the mesh by way of each bone to the world, and from there by `into`. A missing bone stays with the object.
void SkinnedMeshRenderer::FillPose(std::vector<Mat4>& pose, const Mat4& into) const {
  const auto& bones = Bones();
  pose.resize(bones.size());
  for (size_t i = 0; i < bones.size(); ++i) {
    pose[i] = into * (bones[i] ? bones[i]->WorldMatrix() : Owner()->WorldMatrix());
    // Applied to the corner first: the bind pose takes it from the mesh into the bone's space. A
    // missing bone gets none, since the object's matrix starts from mesh space already.
    if (bones[i] && i < shape_->bindPoses.size()) pose[i] *= shape_->bindPoses[i];
  }
}

void SkinnedMeshRenderer::Describe(TypeInfo<SkinnedMeshRenderer>& type) {
  type.Property("shape", &SkinnedMeshRenderer::Shape, &SkinnedMeshRenderer::SetShape);
  type.Property("bones", &SkinnedMeshRenderer::Bones, &SkinnedMeshRenderer::SetBones);
}

}  // namespace engine
