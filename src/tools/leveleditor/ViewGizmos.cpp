/*
 * Projects markers from the level onto the screen and adds them as flat shapes to ImGui's
 * background list. DrawLevel and DrawSelection first set node_, in whose local space the sphere
 * methods take their centre and radius, and color, which the shapes are drawn with. Project needs
 * node_ and would dereference null without it. The list is fetched in the constructor, so an
 * object belongs to the ImGui frame in which it was made.
 */
#include "tools/leveleditor/ViewGizmos.h"

#include <imgui/imgui.h>

#include "battle/levels/runtime/ZoneObjects.h"
#include "engine/input/Screen.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "tools/leveleditor/MonsterAttr.h"

namespace Tolvane::LevelDesign {
namespace {

constexpr Color kZone{0.45f, 0.85f, 1, 0.8f}, kChosen{1, 1, 1, 1};

ImU32 Packed(Color color) { return ImGui::ColorConvertFloat4ToU32({color.r, color.g, color.b, color.a}); }
ImVec2 At(Vec2 pixel) { return {pixel.x, pixel.y}; }

}  // namespace

ViewGizmos::ViewGizmos(const engine::Camera& camera) : camera_(camera), list_(*ImGui::GetBackgroundDrawList()) {}

void ViewGizmos::DrawLevel(const SceneObject& root) {
  for (const auto& trigger : root.GetAllInChildren<Mirel::Level::Trigger::ColliderTrigger>()) {
    color = kZone;
    if (const auto box = trigger->Owner()->Get<engine::BoxCollider>()) DrawBox(*box);
  }
  constexpr size_t kMostMarkers = 500;  // one list of the library has room for some 900
  std::vector<Ref<MonsterAttr>> monsters = root.GetAllInChildren<MonsterAttr>();
  // The minimum also keeps resize from growing the list with null entries, which the loop would
  // dereference.
  monsters.resize(std::min(monsters.size(), kMostMarkers));
  for (const Ref<MonsterAttr>& monster : monsters) {
    // Must come before OnDrawGizmos, which calls back into DrawSphere and DrawWireSphere.
    node_ = monster->Owner().Get();
    monster->OnDrawGizmos(*this);
  }
}

void ViewGizmos::DrawSelection(const SceneObject& node) {
  constexpr float kRadius = 0.8f;  // metres
  node_ = &node;
  color = kChosen;
  DrawWireSphere({}, kRadius);
  // Uses the same projection as the circle just drawn, so the name starts 4 pixels right of its
  // edge even when the circle was enlarged to the smallest size.
  const Circle circle = Project({}, kRadius);
  list_.AddText(At(circle.center + Vec2(circle.radius + 4, -7)), Packed(color), node.Name().c_str());
}

// The library counts from the top.
Vec2 ViewGizmos::PixelOf(Vec3 point) const {
  const Vec3 pixel = camera_.WorldToScreen(point);
  // On a screen 1080 pixels high, a point at 1000 from the bottom lands at 80 from the top.
  return {pixel.x, float(engine::Screen::Height()) - pixel.y};
}

// However far the camera is, a marker can be seen.
ViewGizmos::Circle ViewGizmos::Project(Vec3 center, float radius) const {
  constexpr float kSmallest = 6, kLargest = 1e5f;  // pixels; the library fails at huge circles
  // The second point lies to the camera's right, so the radius shows at its full width from
  // whatever side one looks. Of the object's scale only x counts.
  const Vec3 point = node_->ToWorld(center), side = camera_.Owner()->Right() * (radius * node_->WorldScale().x);
  const Vec2 pixel = PixelOf(point);
  const float pixels = glm::distance(pixel, PixelOf(point + side));
  // 3 pixels become 6, 40 stay 40, and 200000 become 6. A distance that is not a number fails the
  // comparison too and also ends at the smallest size.
  return {pixel, pixels < kLargest ? std::max(pixels, kSmallest) : kSmallest};
}

void ViewGizmos::DrawSphere(Vec3 center, float radius) {
  const Circle circle = Project(center, radius);
  list_.AddCircleFilled(At(circle.center), circle.radius, Packed(color));
}

void ViewGizmos::DrawWireSphere(Vec3 center, float radius) {
  const Circle circle = Project(center, radius);
  // With 0 segments ImGui chooses their number from the radius.
  list_.AddCircle(At(circle.center), circle.radius, Packed(color), 0, 1.5f);
}

// Its outline on the ground.
void ViewGizmos::DrawBox(const engine::BoxCollider& box) {
  const Vec3 half = box.Size() / 2.0f, center = box.Center();
  std::array<ImVec2, 4> corners;
  // The corners go round the rectangle in turn; another order would make the closed line cross
  // itself.
  constexpr std::array kCorners{Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)};
  std::ranges::transform(kCorners, corners.begin(), [&](Vec2 corner) {
    // The corner's y runs along the box's z, and the height is that of the bottom face. A box of
    // size (4, 2, 6) centred at (0, 1, 0) has its first corner at (-2, 0, -3).
    const Vec3 place(center.x + corner.x * half.x, center.y - half.y, center.z + corner.y * half.z);
    return At(PixelOf(box.Owner()->ToWorld(place)));
  });
  list_.AddPolyline(corners.data(), static_cast<int>(corners.size()), Packed(color), ImDrawFlags_Closed, 1.5f);
}

}  // namespace Tolvane::LevelDesign
