#include "engine/render/Material.h"

#include "Pictures.h"
#include "engine/base/Signal.h"
#include "engine/content/AssetScope.h"
#include "engine/content/RawAsset.h"
#include "engine/core/Log.h"
#include "engine/render/Files.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "support/TestLog.h"

namespace engine {
namespace {

const ShaderId kTint("_TintColor"), kBrightness("_Brightness"), kMainTexture("_MainTex");

TEST(Material, OwnCopiesLeaveTheOtherUsersAlone) {
  World world;
  auto shared = MakeMaterial(kRed);
  auto first = AddQuad({}, 1, shared), second = AddQuad({}, 1, shared);
  EXPECT_EQ(first->SharedMaterial(), shared);

  first->OwnMaterial()->SetMainColor(kBlue);
  EXPECT_EQ(first->SharedMaterial()->MainColor(), kBlue);
  EXPECT_EQ(first->OwnMaterial(), first->Materials()[0]) << "made once";
  EXPECT_EQ(second->SharedMaterial()->MainColor(), kRed);

  auto copy = Instantiate(first);
  copy->SharedMaterial()->SetMainColor(kGreen);
  EXPECT_EQ(first->SharedMaterial()->MainColor(), kBlue) << "a copy gets copies of its own";
  EXPECT_EQ(Instantiate(second)->SharedMaterial(), shared);

  first->SetMaterials({shared});
  EXPECT_EQ(first->SharedMaterial(), shared);
  EXPECT_NE(first->OwnMaterial(), shared);
  EXPECT_FALSE(SceneObject::Create("bare")->Add<MeshRenderer>()->OwnMaterial());
  EXPECT_TRUE(SceneObject::Create("bare")->Add<SpriteRenderer>()->OwnMaterial());
}

TEST(Material, KeepsToThePropertiesOfItsShader) {
  World world;
  Material material(Shader::Find("Engine/Model"));
  EXPECT_EQ(material.GetColor(kTint), (Color{0.5f, 0.5f, 0.5f, 0.5f}));
  material.SetFloat(kBrightness, 0.6f);
  material.SetOffset(kMainTexture, {0.25f, 0});
  EXPECT_EQ(material.GetScale(kMainTexture), Vec2(1, 1));

  material.SetProgram(Shader::Find("Engine/Sprite"));
  EXPECT_FALSE(material.Has(kBrightness));
  EXPECT_EQ(material.GetFloat(kBrightness), 0);
  EXPECT_EQ(material.GetColor(kTint), kWhite);
  material.SetFloat(kBrightness, 3);
  EXPECT_EQ(material.Queue(), 3000);

  material.SetProgram(Shader::Find("Engine/Model"));
  EXPECT_EQ(material.GetFloat(kBrightness), 0.6f);
  EXPECT_EQ(material.GetOffset(kMainTexture), Vec2(0.25f, 0));
  material.SetQueue(3500);
  EXPECT_EQ(material.Copy()->Queue(), 3500);
}

TEST(Material, AnUnknownShaderKeepsItsName) {
  World world;
  std::vector<std::string> lines;
  Log::Lines() += [&](const LogLine& line) { lines.push_back(line.text); };
  auto shader = Shader::Find("Far/Away");
  EXPECT_EQ(shader->Name(), "Far/Away");
  EXPECT_TRUE(shader->Has(kMainTexture));
  EXPECT_EQ(Shader::Find("Far/Away"), shader);
  EXPECT_EQ(lines.size(), 1u);
}

AssetSource File(std::string text) {
  AssetSource file;
  file.name = "glass";
  file.path = "parts/glass.file";
  file.bytes = std::move(text);
  return file;
}

TEST(Material, ComesFromAFile) {
  World world;
  auto shader = ReadShader(File(R"({"name": "Test/Glass", "queue": 2900, "blend": "alpha", "colour": 3,
    "properties": {"_MainTex": "white", "_TintColor": "#FF000080", "_Depth": 2, "_bad name": 1}}
---
vec4 shade() { return _TintColor * _Depth; }
)"));
  ASSERT_TRUE(shader);
  EXPECT_EQ(shader->Properties().size(), 3u);
  EXPECT_EQ(Shader::Find("Test/Glass"), shader);

  auto material = ReadMaterial(File(R"({"shader": "Test/Glass", "values": {"_Depth": 0.5, "_Missing": 1,
    "_MainTex": {"scale": [2, 3], "offset": [0.5, 0]}}})"));
  ASSERT_TRUE(material);
  EXPECT_EQ(material->Name(), "glass");
  EXPECT_EQ(material->Queue(), 2900);
  EXPECT_EQ(material->GetFloat("_Depth"), 0.5f);
  EXPECT_EQ(material->GetColor(kTint).r, 1);
  EXPECT_EQ(material->GetScale(kMainTexture), Vec2(2, 3));

  for (const char* broken : {"", "{}", "{\"name\": 3}\n---\n", "{\"name\": \"x\"}", "[1]\n---\nvec4 shade()"}) {
    EXPECT_THROW(ReadShader(File(broken)), std::runtime_error) << broken;
    EXPECT_THROW(ReadMaterial(File(broken)), std::runtime_error) << broken;
  }
}

TEST(Material, AShaderMayMoveVerticesAndMayBeBroken) {
  World world({.offscreen = true});
  AddFlatCamera();
  auto made = [](const char* functions) {
    return std::make_shared<Material>(
        Shader::Parse(std::string(R"({"name": "Test/It", "properties": {"_Way": 2}})") + "\n---\n" + functions));
  };
  AddQuad({-2, 0, 0}, 2, made(R"(
vec4 place() { return project(vertex + vec3(_Way, 2, 0)); }
vec4 shade() {
  if (uv.x < 0.5) { discard; }
  return vec4(0, 1, 0, 1);
})"));
  AddQuad({-2, -3, 0}, 2, made("vec4 shade() { return nonsense; }"));
  world.Step(0.1, true);
  Image image = Graphics::Instance().Capture();
  EXPECT_EQ(PixelAt(image, 55, 70), "0 255 0");
  EXPECT_EQ(PixelAt(image, 45, 70), "0 0 0");
  EXPECT_EQ(PixelAt(image, 30, 20), "255 255 255") << "what the driver refuses is drawn plainly";
}

TEST(Material, AMissingPictureIsWhite) {
  World world({.offscreen = true});
  AddFlatCamera();
  TestLog log;
  AssetScope scope("parts/glass.material.json");
  AddQuad({}, 2, ReadMaterial(File(R"({"shader": "Engine/Unlit", "values": {"_MainTex": "parts/gone"}})")));
  world.Step(0.1, true);
  EXPECT_EQ(PixelAt(Graphics::Instance().Capture(), 50, 50), "255 255 255");
  EXPECT_EQ(log.Count("parts/gone"), 1) << log.All();
}

}  // namespace
}  // namespace engine
