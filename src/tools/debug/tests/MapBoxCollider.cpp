#include "tools/debug/tests/MapBoxCollider.h"

#include "assets/AssetsManager.h"
#include "core/GUtilListener.h"
#include "core/UtilLog.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

namespace Tolvane {
namespace {

using AssetsType = AssetsManager::AssetsType;

constexpr Color kCellColor{1, 1, 1, 1}, kSelectedCellColor{1, 0, 0, 1};
const Vec2 kCorners[] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
constexpr int kCornersPerCell = 4;
constexpr float kHeightUnit = 0.1f;

}  // namespace

void MapBoxCollider::Start() {
  mesh_ = std::make_shared<engine::Mesh>();
  meshRenderer_ = Owner()->GetOrAdd<engine::MeshRenderer>();
  meshRenderer_->SetShape(mesh_);
  if (!boxColliderData.material.empty())
    meshRenderer_->SetMaterials(
        {AssetsManager::LoadResources<engine::Material>(boxColliderData.material, AssetsType::Effect)});
  DrawAll();
  GUtilListener::addEventListener(MOUSE_DOWN_LISTENER, {this, &MapBoxCollider::drawViewColorSelectHD});
}

void MapBoxCollider::Update() {
  if (std::exchange(isDraw, false)) DrawAll();
  if (engine::Input::ButtonDown(0)) Click(engine::Input::Pointer());
}

void MapBoxCollider::DrawAll() {
  drawBox();
  drawView();
  drawObject();
}

void MapBoxCollider::drawBox() {
  const auto& [columns, rows, tileColumns, tileRows, material, cells] = boxColliderData;
  mesh_->Clear();
  for (int cell = 0; cell < columns * rows; ++cell) {
    const float height = cell < std::ssize(cells) ? static_cast<float>(cells[cell].y) * kHeightUnit : 0;
    const float x = static_cast<float>(cell % columns) - static_cast<float>(columns) / 2;
    const float z = static_cast<float>(cell / columns) - static_cast<float>(rows) / 2;
    const int corner = cell * kCornersPerCell;
    for (const Vec2& side : kCorners) mesh_->vertices.emplace_back(x + side.x, height, z + side.y);
    mesh_->triangles.insert(mesh_->triangles.end(),
                            {corner + 2, corner + 1, corner, corner + 3, corner + 1, corner + 2});
  }

  Ref<engine::BoxCollider> box = Owner()->Get<engine::BoxCollider>();
  if (!box) {
    box = Owner()->Add<engine::BoxCollider>();
    box->SetTrigger(true);
  }
  box->SetSize({columns, kHeightUnit, rows});

  if (editorIndex >= std::ssize(cells)) editorIndex = kNone;
  ColourCells(kNone);
}

// Colours and tiles only apply to a mesh that has as many corners.
void MapBoxCollider::ColourCells(int selected) {
  mesh_->colors.assign(mesh_->vertices.size(), kCellColor);
  if (selected >= 0 && selected < std::ssize(mesh_->colors) / kCornersPerCell)
    std::fill_n(mesh_->colors.begin() + std::ptrdiff_t{selected} * kCornersPerCell, kCornersPerCell,
                kSelectedCellColor);
  mesh_->Changed();
}

void MapBoxCollider::drawView() {
  auto& cells = boxColliderData.uvData;
  const int columns = std::max(boxColliderData.uvCountX, 1), rows = std::max(boxColliderData.uvCountY, 1);
  const Vec2 size(1 / static_cast<float>(columns), 1 / static_cast<float>(rows));
  mesh_->uv.clear();
  for (size_t i = 0; i < mesh_->vertices.size() / kCornersPerCell; ++i) {
    int tile = 0;
    if (i < cells.size() && !cells[i].allView.empty()) {
      const std::vector<int>& tiles = cells[i].allView;
      cells[i].nowIndex = std::clamp(cells[i].nowIndex, 0, static_cast<int>(tiles.size()) - 1);
      tile = tiles[cells[i].nowIndex];
    }
    const Vec2 from = Vec2(tile % columns, tile / columns) * size;
    for (const Vec2& side : kCorners) mesh_->uv.push_back(from + side * size);
  }
  mesh_->Changed();
}

void MapBoxCollider::drawObject() {
  for (const auto& [cell, object] : objectViewDic_) engine::Destroy(object);
  objectViewDic_.Clear();
  for (const MapObjectStruct& each : objectData.objects) {
    if (objectViewDic_.Contains(each.index)) {
      UtilLog::LogError("The same object in the collider index");
      continue;
    }
    const Ref<SceneObject> object = AssetsManager::LoadAndInstantiate(each.assets, AssetsType::Atlas);
    if (!object) continue;
    objectViewDic_[each.index] = object;
    object->SetParent(Owner(), false);
    object->SetLocalScale(Vec3(1));
    object->SetLocalRotation(Quat(1, 0, 0, 0));
    object->SetPosition(GetPositionByIndex(each.index));
  }
}

Vec3 MapBoxCollider::GetPositionByIndex(int sIndex) const {
  const auto& [columns, rows, tileColumns, tileRows, material, cells] = boxColliderData;
  if (sIndex < 0 || sIndex >= std::ssize(cells) || columns <= 0) return Owner()->Position();
  return Owner()->ToWorld({static_cast<float>(sIndex % columns) - static_cast<float>(columns - 1) / 2,
                           static_cast<float>(cells[sIndex].y) * kHeightUnit,
                           static_cast<float>(sIndex / columns) - static_cast<float>(rows - 1) / 2});
}

Asset<engine::Texture> MapBoxCollider::texture() const {
  const Asset<engine::Material> material = meshRenderer_ ? meshRenderer_->SharedMaterial() : nullptr;
  return material ? material->MainTexture() : nullptr;
}

void MapBoxCollider::Click(Vec2 pixel) {
  constexpr float kReach = 500;
  const Ref<engine::Camera> camera = engine::Camera::Main();
  const auto hit = camera ? engine::Physics::Raycast(camera->ScreenToRay(pixel), kReach) : std::nullopt;
  if (!hit || hit->object != Owner()) return;

  auto& [columns, rows, tileColumns, tileRows, material, cells] = boxColliderData;
  const Vec3 place = Owner()->ToLocal(hit->point);
  const auto numberOf = [](float along, int count) {
    return std::clamp(static_cast<int>(std::floor(along + static_cast<float>(count) / 2)), 0, std::max(count - 1, 0));
  };
  editorIndex = numberOf(place.x, columns) + numberOf(place.z, rows) * columns;
  GUtilListener::dispatch(MOUSE_DOWN_LISTENER, editorIndex);
  if (editorIndex >= std::ssize(cells)) return;
  ++cells[editorIndex].nowIndex;  // `drawView` keeps it at the last tile
  if (cells[editorIndex].allView.empty()) cells[editorIndex].nowIndex = 0;
  drawView();
}

void MapBoxCollider::drawViewColorSelectHD(const GUtilListenerEvent& sEvent) {
  ColourCells(sEvent.GetEventArgs<int>());
}

void MapBoxCollider::MapBoxColliderStruct::Describe(engine::TypeInfo<MapBoxColliderStruct>& type) {
  FIELDS(allView, isBlock, nowIndex, y);
}
void MapBoxCollider::MapBoxColliderData::Describe(engine::TypeInfo<MapBoxColliderData>& type) {
  FIELDS(mapSizeX, mapSizeY, uvCountX, uvCountY, material, uvData);
}
void MapBoxCollider::MapObjectStruct::Describe(engine::TypeInfo<MapObjectStruct>& type) {
  FIELDS(index, assets);
  type.Field("type", &MapObjectStruct::type);
}
void MapBoxCollider::MapObjectData::Describe(engine::TypeInfo<MapObjectData>& type) { FIELDS(objects); }

void MapBoxCollider::Describe(engine::TypeInfo<MapBoxCollider>& type) {
  FIELDS(boxColliderData, objectData, isDraw, editorFile);
}

}  // namespace Tolvane
