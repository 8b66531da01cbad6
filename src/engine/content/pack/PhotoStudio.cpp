#include "engine/content/pack/PhotoStudio.h"

#include <algorithm>

#include "engine/codec/Codec.h"
#include "engine/files/Files.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Removal.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

constexpr int kVersion = 2;  // raise it when this file or the shapes of models change what a photo shows

constexpr int kDetail = 40;
constexpr float kTurn = 196;                      // degrees: towards the camera, and a little aside
constexpr float kDistance = 20;                   // metres
constexpr float kOutline = 0.019f;                // metres, and wider in proportion ...
constexpr float kWidestViewAtThatOutline = 1.7f;  // ... in a view wider than this
constexpr int kOversampling = 4;                  // pixels drawn for one of the photo, along each side
constexpr int kLargestFilm = 1024 * 1024;         // pixels: a larger photo is taken in strips

// What shades a photo, besides the model's own files.
constexpr const char* kShadingFiles[] = {"shaders/figure.shader", "shaders/scenery.shader", "shaders/soft.shader"};

// Returns no value for a missing file, and for a name that leads out of the resources.
std::optional<Bytes> ReadResource(const std::string& content, const std::string& file) {
  std::optional<std::string> path = Files::Inside(content + "/resources", file);
  return path && Files::Exists(*path) ? Files::Read(*path) : std::nullopt;
}

const Model::View& ViewOf(const Model& model, const std::string& modelName, const std::string& name) {
  auto view = std::ranges::find(model.views, name, &Model::View::name);
  if (view == model.views.end()) Refuse("the model \"{}\" has no view \"{}\"", modelName, name);
  return *view;
}

// Averages blocks of premultiplied pixels into straight ones, and adds them to a photo.
void AddShrunk(const Image& film, std::vector<uint8_t>& photo) {
  const size_t width = size_t(film.width / kOversampling);
  std::vector<std::array<int, 4>> sums(width * size_t(film.height / kOversampling));
  const uint8_t* source = film.rgba.data();
  for (int y = 0; y < film.height; ++y) {
    for (int x = 0; x < film.width; ++x) {
      for (int& channel : sums[size_t(y / kOversampling) * width + size_t(x / kOversampling)]) channel += *source++;
    }
  }
  for (auto [red, green, blue, alpha] : sums) {
    for (int channel : {red, green, blue}) photo.push_back(uint8_t(std::min(255, 255 * channel / std::max(alpha, 1))));
    photo.push_back(uint8_t(alpha / (kOversampling * kOversampling)));
  }
}

// The objects of one photo, which are gone with it.
class Sitting {
 public:
  Sitting(Model& model, const Model::View& view, PhotoStudio::Format format)
      : format_(format), root_(SceneObject::Create("photo")) {
    Ref<SceneObject> sitter = SceneObject::Create("sitter", root_);
    model.MakeObjects(sitter);
    sitter->SetLocalEulerAngles({0, kTurn, 0});
    middle_ = sitter->ToWorld(view.center);
    shownHeight_ = std::min(view.size.y, view.size.x * float(format.height) / float(format.width));
    float outline = format.line ? *format.line * shownHeight_ / float(format.height)
                                : kOutline * std::max(1.0f, view.size.x / kWidestViewAtThatOutline);
    for (const Ref<Renderer>& renderer : sitter->GetAllInChildren<Renderer>()) {
      renderer->OwnMaterial()->SetFloat("_Outline", outline);
    }
  }
  // The packer has no frames, at whose end the memory of objects is freed.
  ~Sitting() {
    DestroyNow(root_);
    Removal::Instance().EndFrame();
  }

  // A photo of another shape than the view shows less of it, never more.
  Image Draw() {
    Image photo{format_.width, format_.height, {}};
    const int rows = std::clamp(kLargestFilm / (photo.width * kOversampling * kOversampling), 1, photo.height);
    const float rowHeight = shownHeight_ / float(photo.height);
    Asset<RenderTexture> film = RenderTexture::Temporary(photo.width * kOversampling, rows * kOversampling, 24);
    Ref<SceneObject> eye = SceneObject::Create("camera", root_);
    Ref<Camera> camera = eye->Add<Camera>();
    camera->SetOrthographic(true);
    camera->SetOrthographicSize(rowHeight * float(rows) / 2);
    camera->SetFar(2 * kDistance);
    camera->SetBackground({0, 0, 0, 0});
    camera->SetTarget(film);
    for (int top = 0; top < photo.height; top += rows) {
      const float rowsAboveMiddle = float(photo.height - rows) / 2 - float(top);
      eye->SetPosition(middle_ + Vec3(0, rowsAboveMiddle * rowHeight, -kDistance));
      camera->Render();
      AddShrunk(film->Read(), photo.rgba);
    }
    photo.rgba.resize(size_t{4} * size_t(photo.width) * size_t(photo.height));  // the last strip may reach further
    return photo;
  }

 private:
  PhotoStudio::Format format_;
  float shownHeight_ = 0;  // metres
  Ref<SceneObject> root_;
  Vec3 middle_;
};

}  // namespace

std::string PhotoStudio::Fingerprint(const std::string& model, const std::string& view) {
  const Sitter& sitter = SitterNamed(model);
  return fmt::format("photo {} {} {} {}", kVersion, model, ViewOf(sitter.model, model, view).name, sitter.digest);
}

Image PhotoStudio::Take(const std::string& model, const std::string& view, Format format) {
  Graphics& graphics = Graphics::Instance();
  if (!graphics.HasContext() && !graphics.StartOffscreen()) Refuse("photos need OpenGL 3.3, which this machine lacks");
  std::string sources;
  Model closeUp = Build(model, {.detail = kDetail}, sources);
  return Sitting(closeUp, ViewOf(closeUp, model, view), format).Draw();
}

const PhotoStudio::Sitter& PhotoStudio::SitterNamed(const std::string& name) {
  if (auto known = sitters_.find(name); known != sitters_.end()) return known->second;
  std::string sources;
  Model model = Build(name, {.shapes = false}, sources);
  for (const char* file : kShadingFiles) sources += ReadResource(content_, file).value_or("");
  sources += ReadResource(content_, Model::MaterialPath(model.material) + ".material.json").value_or("");
  return sitters_[name] = {std::move(model), Md5Hex(sources)};
}

// Reads the files themselves and not the library's assets: `sources` needs their bytes.
Model PhotoStudio::Build(const std::string& name, Model::Options options, std::string& sources) const {
  auto find = [&](const std::string& used) -> std::shared_ptr<const ModelScript> {
    for (const char* ending : {".model", ".part"}) {
      std::string file = Model::kFolder + used + ending;
      std::optional<Bytes> text = ReadResource(content_, file);
      if (!text) continue;
      sources += *text;
      return std::make_shared<ModelScript>(file, *text);
    }
    return nullptr;
  };
  return Model::BuildNamed(name, find, options);
}

}  // namespace engine
