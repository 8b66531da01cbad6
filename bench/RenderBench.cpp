// What a picture costs off-screen, in software, at the size of a phone. PICTURE=file.png keeps the last one.
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <fstream>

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
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiRoot.h"

// Our own allocations alone: the driver uses malloc.
static int64_t allocations = 0;
// malloc(0) may return null, which operator new must not do, so an empty request takes one byte.
// The array forms end up here too, unless they are replaced themselves.
void* operator new(size_t size) { return ++allocations, std::malloc(size ? size : 1); }
// Has to be free(), since the memory above comes from malloc().
void operator delete(void* place) noexcept { std::free(place); }
void operator delete(void* place, size_t) noexcept { std::free(place); }

namespace engine {
namespace {

// Parses the shape's text as if it were a file's content. It returns the renderer; Battle() gets
// at the object through Owner().
Ref<MeshRenderer> AddShape(const char* shape, Vec3 place, Color color) {
  AssetSource file;
  file.bytes = shape;
  auto renderer = SceneObject::Create("shape")->Add<MeshRenderer>();
  renderer->Owner()->SetPosition(place);
  renderer->SetShape(ReadMesh(file));
  // A material for each shape, so that a colour set on one leaves the others alone.
  auto material = std::make_shared<Material>(Shader::Find("Engine/Model"));
  material->SetMainColor(color);
  renderer->SetMaterials({material});
  return renderer;
}

// A screen full of cells, each with a frame, a picture and a text.
void AddCells() {
  auto root = SceneObject::Create("Root");
  root->Add<UiRoot>();
  auto view = AddChild(root)->Add<Camera>();
  view->Owner()->SetPosition({0, 0, -5});
  view->SetOrthographic(true);
  view->SetOrthographicSize(1);
  view->SetDepth(1);
  // Clearing depth alone keeps the colours already drawn, so the battle stays visible behind the
  // panel.
  view->SetClearing(ClearMode::Depth);
  root->SetLayer(8, true);
  // Bit 8 alone. The camera in Battle() has mask 1, which is layer 0, so neither draws the other's
  // layer.
  view->SetCullingMask(1 << 8);
  auto panel = AddChild(root);
  panel->Add<Panel>();
  for (int i = 0; i < 500; ++i) {
    auto cell = AddChild(panel);
    // 25 columns by 20 rows around the centre: x runs from -624 to 624, y from -342 to 342. Cell
    // 27 is in column 2 of row 1, at (-520, -306).
    cell->SetLocalPosition({i % 25 * 52 - 624, i / 25 * 36 - 342, 0});
    // First a frame of 48 x 34 at depth 0, then a picture of 38 x 24 at depth 10. The label's
    // depth of 20 goes beyond both.
    for (int size : {34, 24}) {
      auto picture = AddChild(cell)->Add<TextureWidget>();
      picture->SetPicture(Texture::White());
      picture->SetTint({0.3f, 0.01f * float(size), 0.7f, 0.8f});
      picture->SetWidth(size + 14);
      picture->SetHeight(size);
      picture->SetDepth(34 - size);
    }
    auto label = AddChild(cell)->Add<Label>();
    label->SetText(std::to_string(i));
    label->SetDepth(20);
  }
}

// A floor, thirty units with trails and 1,000 particles; with 1, a full panel over it.
void Battle(benchmark::State& state) {
  // Declared first, so that it is there before the objects and outlives the references to them
  // below.
  World world({.offscreen = true});
  if (state.range(0)) AddCells();
  auto camera = SceneObject::Create("camera");
  camera->Add<Camera>()->SetCullingMask(1);
  camera->SetPosition({0, 6, -9});
  camera->LookAt({0, 0, 0});
  AddShape(R"({"shape": "box", "size": [20, 0.1, 20]})", {}, {0.5f, 0.7f, 0.5f, 1});
  std::vector<Ref<SceneObject>> units;
  for (int i = 0; i < 30; ++i) {
    // Six to a row, five rows, two units apart. Unit 8 stands at x = 8 % 6 * 2 - 5 = -1 and z = 8
    // / 6 * 2 - 4 = -2.
    units.push_back(
        AddShape(R"({"shape": "capsule"})", {i % 6 * 2 - 5, 1, i / 6 * 2 - 4}, {0.9f, 0.5f, 0.3f, 1})->Owner());
    auto trail = units.back()->Add<TrailRenderer>();
    trail->SetTime(0.5f);
    trail->SetEndWidth(0);
  }
  auto fire = SceneObject::Create("fire")->Add<ParticleSystem>();
  // 500 a second, each living 2 seconds, level off at 1,000 particles.
  fire->SetRate(500);
  fire->SetStartLifetime(2);
  fire->SetStartSize(0.3f);
  fire->SetStartSpeed(2);
  fire->SetShapeRadius(2);

  // The units go one way for 30 frames and back for the next 30, 1.5 units in all. They stay near
  // their places, yet their trails always have something to draw.
  auto step = [&] {
    for (auto& unit : units) unit->SetPosition(unit->Position() + Vec3(Time::Frame() / 30 % 2 ? 0.05f : -0.05f, 0, 0));
    world.Step(1 / 30.0, true);
  };
  // Three seconds, longer than a particle's 2 and a trail's 0.5, so the timed pictures show the
  // full load.
  for (int i = 0; i < 90; ++i) step();
  int64_t before = allocations;
  for (auto _ : state) step();
  // The sum over all timed pictures, not the number for one.
  state.counters["allocations"] = static_cast<double>(allocations - before);
  Graphics::Instance().Capture();  // waits for the last picture
  if (const char* file = std::getenv("PICTURE")) std::ofstream(file) << Graphics::Instance().Capture().Png();
}
// Wall time, as the library otherwise goes by the CPU time of the calling thread and would miss
// drawing done on others.
BENCHMARK(Battle)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace engine
