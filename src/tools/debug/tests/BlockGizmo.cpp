#include "tools/debug/tests/BlockGizmo.h"

#include <imgui/imgui.h>

#include "engine/app/App.h"
#include "engine/devgui/DevGui.h"
#include "engine/input/Screen.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"

namespace Assets::Script::Mirel::Level::Map {
namespace {

using Tolvane::Ref, Tolvane::SceneObject, Tolvane::Vec3;

constexpr int kBoxCorners = 8;  // bit 0 is the side in x, bit 1 in y, bit 2 in z
constexpr int kSides[][4] = {{0, 2, 6, 4}, {1, 3, 7, 5}, {0, 1, 5, 4}, {2, 3, 7, 6}, {0, 1, 3, 2}, {4, 5, 7, 6}};
constexpr ImU32 kFill = IM_COL32(38, 204, 26, 38), kEdge = IM_COL32(38, 204, 26, 191);

}  // namespace

void BlockGizmo::OnEnable() {
  if (engine::App::IsDeveloper()) engine::DevGui::OnDraw() += {this, &BlockGizmo::OnDrawGizmos};
}
void BlockGizmo::OnDisable() { engine::DevGui::OnDraw() -= {this, &BlockGizmo::OnDrawGizmos}; }

void BlockGizmo::OnDrawGizmos() const {
  const auto box = Owner()->Get<engine::BoxCollider>();
  const auto camera = engine::Camera::Main();
  if (!box || !camera) return;
  ImVec2 corners[kBoxCorners];
  for (int i = 0; i < kBoxCorners; ++i) {
    const Vec3 side(i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f);
    const Vec3 place = camera->WorldToScreen(Owner()->ToWorld(box->Center() + side * box->Size()));
    if (place.z < camera->Near()) return;  // the camera stands in it
    corners[i] = {place.x, static_cast<float>(engine::Screen::Height()) - place.y};
  }
  ImDrawList& list = *ImGui::GetBackgroundDrawList();
  for (const auto& [a, b, c, d] : kSides) {
    list.AddQuadFilled(corners[a], corners[b], corners[c], corners[d], kFill);
    list.AddQuad(corners[a], corners[b], corners[c], corners[d], kEdge);
  }
}

void DynamicColliderView::Update() {
  if (engine::App::IsDeveloper()) OnDrawGizmos();
}

void DynamicColliderView::OnDrawGizmos() {
  if (std::exchange(lastEnableState_, enable) == enable) return;
  for (const Ref<SceneObject>& child : Owner()->Children()) {
    if (!child->Name().starts_with("block")) continue;
    if (enable)
      child->GetOrAdd<BlockGizmo>();
    else if (const auto gizmo = child->Get<BlockGizmo>())
      engine::DestroyNow(gizmo);
  }
}

void DynamicColliderView::Describe(engine::TypeInfo<DynamicColliderView>& type) { FIELDS(enable); }

}  // namespace Assets::Script::Mirel::Level::Map
