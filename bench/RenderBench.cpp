// What a picture costs off-screen, in software, at the size of a phone.
#include "Allocations.h"
#include "engine/app/World.h"
#include "engine/content/RawAsset.h"
#include "engine/render/Camera.h"
#include "engine/render/Files.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Texture.h"
#include "engine/render/TrailRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

Ref<MeshRenderer> AddShape(const char* shape, Vec3 place, Color color) {
  AssetSource file;
  file.bytes = shape;
  auto renderer = SceneObject::Create("shape")->Add<MeshRenderer>();
  renderer->Owner()->SetPosition(place);
  renderer->SetShape(ReadMesh(file));
  auto material = std::make_shared<Material>(Shader::Find("Engine/Model"));
  material->SetMainColor(color);
  renderer->SetMaterials({material});
  return renderer;
}

// A floor, thirty units with trails, and 1,000 particles.
void Battle(benchmark::State& state) {
  World world({.offscreen = true});
  auto camera = SceneObject::Create("camera");
  camera->Add<Camera>();
  camera->SetPosition({0, 6, -9});
  camera->LookAt({0, 0, 0});
  AddShape(R"({"shape": "box", "size": [20, 0.1, 20]})", {}, {0.5f, 0.7f, 0.5f, 1});
  std::vector<Ref<SceneObject>> units;
  for (int i = 0; i < 30; ++i) {
    units.push_back(
        AddShape(R"({"shape": "capsule"})", {i % 6 * 2 - 5, 1, i / 6 * 2 - 4}, {0.9f, 0.5f, 0.3f, 1})->Owner());
    auto trail = units.back()->Add<TrailRenderer>();
    trail->SetTime(0.5f);
    trail->SetEndWidth(0);
  }
  auto fire = SceneObject::Create("fire")->Add<ParticleSystem>();
  fire->SetRate(500);
  fire->SetStartLifetime(2);
  fire->SetStartSize(0.3f);
  fire->SetStartSpeed(2);
  fire->SetShapeRadius(2);

  auto step = [&] {
    for (auto& unit : units) unit->SetPosition(unit->Position() + Vec3(Time::Frame() / 30 % 2 ? 0.05f : -0.05f, 0, 0));
    world.Step(1 / 30.0, true);
  };
  for (int i = 0; i < 90; ++i) step();
  CountAllocations count(state);
  for (auto _ : state) step();
  Graphics::Instance().Capture();  // waits for the last picture
}
BENCHMARK(Battle)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace engine
