#include "engine/render/Mesh.h"

#include "Pictures.h"
#include "engine/content/RawAsset.h"
#include "engine/render/Files.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/TrailRenderer.h"

namespace engine {
namespace {

Asset<Mesh> Read(std::string text) {
  AssetSource file;
  file.bytes = std::move(text);
  return ReadMesh(file);
}

TEST(Mesh, ComesFromAFileOrAsAShape) {
  World world;
  auto triangle = Read(
      R"({"vertices": [[0, 0, 0], [0, 1, 0], [1, 0, 0]], "triangles": [0, 1, 2], "uv": [[0, 0], [0, 1], [1, 0]]})");
  ASSERT_TRUE(triangle);
  EXPECT_EQ(triangle->Box(), (Bounds{{0, 0, 0}, {1, 1, 0}}));

  struct Case {
    const char* file;
    Vec3 size;
  };
  for (const auto& [file, size] : {Case{R"({"shape": "box", "size": [2, 4, 6]})", {2, 4, 6}},
                                   {R"({"shape": "capsule"})", {1, 2, 1}},
                                   {R"({"shape": "capsule", "size": [2, 6, 2]})", {2, 6, 2}},
                                   {R"({"shape": "disc"})", {1, 0, 1}},
                                   {R"({"shape": "quad", "size": [3, 1, 0]})", {3, 1, 0}}}) {
    auto mesh = Read(file);
    ASSERT_TRUE(mesh) << file;
    EXPECT_LT(glm::length(mesh->Box().Size() - size), 0.02f) << file;
    // Every side looks outwards: its corners run clockwise, so the normal of each triangle agrees with its corners'.
    for (size_t i = 0; i < mesh->triangles.size(); i += 3) {
      auto at = [&](size_t k) { return size_t(mesh->triangles[i + k]); };
      Vec3 face =
          glm::cross(mesh->vertices[at(1)] - mesh->vertices[at(0)], mesh->vertices[at(2)] - mesh->vertices[at(0)]);
      EXPECT_GE(glm::dot(face, mesh->normals[at(0)]), -1e-6f) << file << " " << i;
    }
  }

  for (const char* broken : {"", "[]", R"({"shape": "pear"})", R"({"vertices": [[0, 0, 0]], "triangles": [0, 1, 2]})",
                             R"({"vertices": [[0, 0, 0]], "triangles": [0, 0]})", R"({"vertices": "many"})"}) {
    EXPECT_FALSE(Read(broken)) << broken;
  }
}

TEST(Mesh, JoinsOthersIntoOnePiece) {
  Mesh all;
  auto quad = MakeQuad(2);
  quad->normals.assign(4, {0, 0, -1});
  Mat4 place(1);
  place[3] = {10, 0, 0, 1};
  all.Append(*quad, Mat4(1));
  all.Append(*quad, place);
  place[0] = {-1, 0, 0, 0};
  all.Append(*quad, place);
  EXPECT_EQ(all.vertices.size(), 12u);
  EXPECT_EQ(all.Box(), (Bounds{{-1, -1, 0}, {11, 1, 0}}));
  EXPECT_EQ(all.triangles[6], 4);
  EXPECT_EQ(all.triangles[13], 10) << "a mirrored piece still shows its face";
  all.Append(all, Mat4(1));
  EXPECT_EQ(all.vertices.size(), 24u);
}

TEST(Mesh, ASkinFollowsItsBones) {
  World world({.offscreen = true});
  AddFlatCamera();
  auto model = SceneObject::Create("model");
  auto arm = SceneObject::Create("arm", SceneObject::Create("hip", model));
  arm->SetLocalPosition({1, 0, 0});
  auto mesh = MakeQuad(2);
  mesh->bones = {"hip", "arm"};
  Mat4 fromArm(1);
  fromArm[3] = {-1, 0, 0, 1};
  mesh->bindPoses = {Mat4(1), fromArm};
  mesh->boneIndexes = {{0, 0, 0, 0}, {0, 0, 0, 0}, {0, 1, 0, 0}, {1, 0, 0, 0}};
  mesh->boneWeights = {{1, 0, 0, 0}, {0, 0, 0, 0}, {0.5f, 0.5f, 0, 0}, {1, 0, 0, 0}};
  auto skin = SceneObject::Create("skin", model)->Add<SkinnedMeshRenderer>();
  skin->SetShape(mesh);
  skin->SetMaterials({MakeMaterial(kRed)});

  arm->SetLocalPosition({3, 0, 0});
  Mesh pose;
  skin->Bake(pose);
  EXPECT_EQ(pose.vertices, (std::vector<Vec3>{{-1, -1, 0}, {-1, 1, 0}, {2, 1, 0}, {3, -1, 0}}));
  world.Step(0.1, true);
  Image image = Graphics::Instance().Capture();
  EXPECT_EQ(PixelAt(image, 74, 42), "255 0 0");
  EXPECT_EQ(PixelAt(image, 74, 58), "0 0 0");

  model->SetPosition({0, 3, 0});
  skin->Bake(pose);
  EXPECT_EQ(pose.vertices[3], Vec3(3, -1, 0)) << "in the object's space";
}

TEST(Mesh, LinesAndTrailsAreBands) {
  World world({.offscreen = true});
  AddFlatCamera();
  auto line = SceneObject::Create("line")->Add<LineRenderer>();
  line->SetPoints(std::vector<Vec3>{{-4, 2, 0}, {4, 2, 0}});
  Curve growing{{{0, 0}, {1, 1}}};
  growing.Straighten();
  line->SetWidthCurve(growing);
  line->SetWidth(2);

  auto trail = SceneObject::Create("trail")->Add<TrailRenderer>();
  trail->SetTime(1);
  trail->SetEndWidth(0);
  for (int i = 0; i <= 30; ++i) {
    trail->Owner()->SetPosition({-4 + 8 * float(i) / 30, -2, 0});
    world.Step(1 / 30.0, i == 30);
  }
  Image image = Graphics::Instance().Capture();
  struct Case {
    int x, y;
    const char* color;
  };
  for (auto [x, y, color] : {Case{80, 76, "255 255 255"},
                             {20, 76, "0 0 0"},
                             {20, 70, "255 255 255"},
                             {5, 70, "0 0 0"},
                             {85, 33, "255 255 255"},
                             {20, 33, "0 0 0"},
                             {50, 30, "255 255 255"}}) {
    EXPECT_EQ(PixelAt(image, x, y), color) << x << " " << y;
  }
  trail->Clear();
  world.Step(1 / 30.0, true);
  EXPECT_EQ(PixelAt(Graphics::Instance().Capture(), 50, 30), "0 0 0");
}

}  // namespace
}  // namespace engine
