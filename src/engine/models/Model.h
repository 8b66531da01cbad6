// A figure or a place, built from its text: joints with meshes, colliders and the views for photos.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/math/Math.h"
#include "engine/models/ModelScript.h"
#include "engine/render/Mesh.h"

namespace engine {

class SceneObject;

// The format is told in docs/models.md.
struct Model {
  static constexpr const char* kFolder = "models/";  // of the content; `use` looks there

  // How triangles are drawn: opaque, blended (`soft`) or added (`light`). Each has its own material.
  enum Coat { kSolid, kSoft, kLight, kCoatCount };

  struct Joint {
    std::string name;        // in models and moves
    std::string objectName;  // in the scene
    int parent = -1;         // an earlier joint; -1 for the root
    Vec3 position{}, angles{};
    bool hidden = false;  // until a clip shows it
    std::array<Mesh, kCoatCount> coats;
  };

  struct Solid {
    enum Form { kBox, kBall, kCapsule } form;
    Vec3 size;
    Mat4 place;  // within its joint
    int joint;
    std::string name;
    int layer;
  };

  struct View {
    std::string name;
    Vec2 size;  // in metres
    Vec3 center;
  };

  struct Options {
    int detail = 0;      // 0: what the model asks for
    bool shapes = true;  // false: the joints alone, without the cost of meshes
  };

  // Throws std::runtime_error, which names the line, for any mistake in the text. Chance is seeded by `name`, so that
  // a model always comes out the same.
  static Model Build(std::string_view name, const ModelScript& script, const ScriptFinder& find, Options options);
  // The same for the model that `find` returns under this name; errors name its file as well.
  static Model BuildNamed(const std::string& name, const ScriptFinder& find, Options options);
  static std::string MaterialPath(const std::string& material) { return kFolder + ("materials/" + material); }

  int FindJoint(std::string_view name) const;  // -1 when unknown
  std::string PathOf(int joint) const;         // of its object below the root

  // Makes `root` the root joint and puts the others, and the colliders, below it.
  void MakeObjects(const Ref<SceneObject>& root);  // which take its meshes

  std::string material;       // of the solid coat, below models/materials
  std::vector<Joint> joints;  // the root first
  std::vector<Solid> solids;
  std::vector<View> views;
};

}  // namespace engine
