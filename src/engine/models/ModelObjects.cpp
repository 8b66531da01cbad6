// The scene objects of a model.
#include <glm/geometric.hpp>

#include "engine/content/Library.h"
#include "engine/models/Model.h"
#include "engine/physics/Collider.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

Asset<Material> MaterialNamed(const std::string& name) {
  Library& library = Library::Instance();
  std::string path = Model::MaterialPath(name);
  StoredAsset* asset = library.FindContent(path, TypeName<Material>());
  // Content that is absent and content that does not load as a material both end in the same
  // refusal below.
  Asset<Material> material = asset ? library.Load(*asset, TypeName<Material>()).As<Material>() : nullptr;
  if (!material) Refuse("there is no material \"{}\"", path);
  return material;
}

template <class T>
void Extend(std::vector<T>& list, const std::vector<T>& more) {
  list.insert(list.end(), more.begin(), more.end());
}

void AppendPart(Mesh& mesh, const Mesh& part) {
  // Must be read before the vertices are added, as the part's corners are shifted by the number
  // already there.
  int first = static_cast<int>(mesh.vertices.size());
  // A part is marked by where it begins in the list of corners, not by a count of triangles: after
  // 10 triangles that is 30. The first coat begins at 0 and gets no entry.
  mesh.parts.push_back(static_cast<int>(mesh.triangles.size()));
  for (int corner : part.triangles) mesh.triangles.push_back(first + corner);
  Extend(mesh.vertices, part.vertices);
  Extend(mesh.normals, part.normals);
  Extend(mesh.colors, part.colors);
  Extend(mesh.uv, part.uv);
}

// One mesh, with a part for each coat that the joint has. Those of places are large, so the first is not copied.
void AddRenderer(SceneObject& object, Model::Joint& joint, const std::string& solidMaterial) {
  // In the order of Coat, since the loop uses one index for both.
  const std::string names[Model::kCoatCount] = {solidMaterial, "soft", "light"};
  auto mesh = std::make_shared<Mesh>();
  std::vector<Asset<Material>> materials;
  for (int coat = 0; coat < Model::kCoatCount; ++coat) {
    // An empty coat adds neither a part nor a material, which keeps the two lists in step.
    if (joint.coats[coat].triangles.empty()) continue;
    if (materials.empty())
      *mesh = std::move(joint.coats[coat]);
    else
      AppendPart(*mesh, joint.coats[coat]);
    materials.push_back(MaterialNamed(names[coat]));
  }
  // A joint without triangles, as when shapes are switched off, gets no renderer.
  if (materials.empty()) return;
  Ref<MeshRenderer> renderer = object.Add<MeshRenderer>();
  renderer->SetShape(std::move(mesh));
  renderer->SetMaterials(std::move(materials));
}

Ref<SceneObject> MakeChild(const std::string& name, const Ref<SceneObject>& parent) {
  Ref<SceneObject> child = SceneObject::Create(name, parent);
  child->SetOrigin(parent->Origin());
  child->SetLayer(parent->Layer());
  return child;
}

// All three forms are their own mirror images, so a mirrored place needs no negative scale.
void AddCollider(const Model::Solid& solid, const Ref<SceneObject>& joint) {
  // The first three columns of the matrix are its axes, and their lengths are the scale: a box of
  // 1 1 1 in a place scaled by 2 1 1 becomes 2 1 1.
  Vec3 right(solid.place[0]), up(solid.place[1]), forward(solid.place[2]);
  Vec3 size = solid.size * Vec3(glm::length(right), glm::length(up), glm::length(forward));
  Ref<SceneObject> object = MakeChild(solid.name, joint);
  // Replaces the layer that MakeChild took from the joint, even when the solid's is 0.
  object->SetLayer(solid.layer);
  object->SetLocalPosition(Vec3(solid.place[3]));
  // The right axis is not passed on, so a mirrored place still yields a plain rotation.
  object->SetLocalRotation(LookRotation(forward, up));
  switch (solid.form) {
    case Model::Solid::kBox:
      object->Add<BoxCollider>()->SetSize(size);
      break;
    case Model::Solid::kBall:
      // Sizes are full widths, so a ball of 1 has a radius of 0.5; the capsule's width is halved
      // likewise, but its height is not.
      object->Add<SphereCollider>()->SetRadius(size.x / 2);
      break;
    case Model::Solid::kCapsule: {
      Ref<CapsuleCollider> capsule = object->Add<CapsuleCollider>();
      capsule->SetRadius(size.x / 2);
      capsule->SetHeight(size.y);
      break;
    }
  }
}

}  // namespace

void Model::MakeObjects(const Ref<SceneObject>& root) {
  // Runs parallel to `joints`. Parents come earlier in that list, so their objects exist when a
  // child asks for them.
  std::vector<Ref<SceneObject>> objects;
  for (Joint& joint : joints) {
    // The root's own position and active state are left as they were.
    Ref<SceneObject> object = root;
    if (joint.parent >= 0) {
      object = MakeChild(joint.objectName, objects[joint.parent]);
      object->SetLocalPosition(joint.position);
      object->SetLocalEulerAngles(joint.angles);
      object->SetActive(!joint.hidden);
    }
    // Moves meshes out of the joint, so a model can make its objects only once.
    AddRenderer(*object, joint, material);
    objects.push_back(object);
  }
  for (const Solid& solid : solids) AddCollider(solid, objects[solid.joint]);
}

}  // namespace engine
