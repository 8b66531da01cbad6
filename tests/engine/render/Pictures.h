// Small scenes for tests that look at what is drawn, or would be.
#pragma once

#include <fmt/format.h>

#include "engine/app/World.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"

namespace engine {

inline constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1}, kBlack{0, 0, 0, 1}, kWhite{1, 1, 1, 1};

// The colour of a pixel, from the bottom left, as text: "255 0 0".
inline std::string PixelAt(const Image& image, int x, int y) {
  const uint8_t* pixel = &image.rgba[(size_t(image.height - 1 - y) * size_t(image.width) + size_t(x)) * 4];
  return fmt::format("{} {} {}", pixel[0], pixel[1], pixel[2]);
}

// An orthographic camera that looks along z at a square of 10 x 10 metres, a metre being ten pixels.
inline Ref<Camera> AddFlatCamera() {
  Screen::Set(100, 100);
  auto object = SceneObject::Create("camera");
  object->SetPosition({0, 0, -10});
  object->SetTag("MainCamera");
  auto camera = object->Add<Camera>();
  camera->SetOrthographic(true);
  camera->SetOrthographicSize(5);
  camera->SetBackground(kBlack);
  return camera;
}

inline Asset<Mesh> MakeQuad(float size) {
  auto mesh = std::make_shared<Mesh>();
  float half = size / 2;
  mesh->vertices = {{-half, -half, 0}, {-half, half, 0}, {half, half, 0}, {half, -half, 0}};
  mesh->uv = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  mesh->triangles = {0, 1, 2, 0, 2, 3};
  return mesh;
}

inline Asset<Material> MakeMaterial(Color color, const char* shader = "Engine/Unlit") {
  auto material = std::make_shared<Material>(Shader::Find(shader));
  material->SetMainColor(color);
  return material;
}

inline Ref<MeshRenderer> AddQuad(Vec3 place, float size, Asset<Material> material) {
  auto object = SceneObject::Create("quad");
  object->SetPosition(place);
  auto renderer = object->Add<MeshRenderer>();
  renderer->SetShape(MakeQuad(size));
  renderer->SetMaterials({std::move(material)});
  return renderer;
}

}  // namespace engine
