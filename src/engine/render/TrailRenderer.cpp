/*
 * Keeps a list of places where the object has been and draws a band through them. Advance ages the
 * points, drops the old ones and adds the present place; Draw only reads them. While enabled, the
 * renderer stands in the Stage's list of trails, which is how Advance reaches it.
 */
#include "engine/render/TrailRenderer.h"

#include <glm/geometric.hpp>

#include "engine/render/DrawList.h"
#include "engine/render/Stage.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {
namespace {

constexpr float kStep = 0.1f;  // metres between the points that stay

}  // namespace

void TrailRenderer::Clear() { points_.clear(); }

void TrailRenderer::Advance(float seconds) {
  for (Point& each : points_) each.age += seconds;
  // Ages fall from front to back, so everything before the first young enough point can go.
  auto firstLiving = std::ranges::find_if(points_, [&](const Point& each) { return each.age < time_; });
  points_.erase(points_.begin(), firstLiving);

  Vec3 here = Owner()->Position();
  size_t count = points_.size();
  // The last point moves along until it is a step away from the one before; then it stays and a
  // new one follows the object. From a point at 0, places 0.04 and 0.08 overwrite each other, and
  // 0.12 leaves 0.08 standing.
  if (count < 2 || glm::distance(points_[count - 2].position, here) >= kStep) {
    points_.push_back({here, 0});
  } else {
    points_.back() = {here, 0};
  }
}

void TrailRenderer::OnEnable() {
  Renderer::OnEnable();
  // Otherwise the band would stretch from where the object was when disabled.
  Clear();
  Stage::Instance().trails.push_back(this);
}

void TrailRenderer::OnDisable() {
  Renderer::OnDisable();
  TakeOut(Stage::Instance().trails, static_cast<const TrailRenderer*>(this));
}

Bounds TrailRenderer::WorldBounds() const {
  Vec3 here = Owner()->Position();
  Bounds box{here, here};
  for (const Point& each : points_) box.Add(each.position);
  Vec3 margin(std::max(std::abs(startWidth_), std::abs(endWidth_)) * 0.5f);
  return {box.min - margin, box.max + margin};
}

// The picture's left edge lies at the object, its right edge where points fade out.
void TrailRenderer::Draw(DrawList& list) {
  // Also keeps the division below from meeting zero.
  if (time_ <= 0) return;
  auto& band = list.Band();
  for (size_t i = points_.size(); i-- > 0;) {
    float age = std::min(points_[i].age / time_, 1.0f);
    // At age 2.5 of 5, widths 1 and 0 give 0.5, and the picture is read at its middle.
    band.push_back({points_[i].position, startWidth_ + (endWidth_ - startWidth_) * age, age});
  }
  list.AddBand(band);
}

void TrailRenderer::Describe(TypeInfo<TrailRenderer>& type) {
  type.Property("time", &TrailRenderer::Time, &TrailRenderer::SetTime);
  type.Property("startWidth", &TrailRenderer::StartWidth, &TrailRenderer::SetStartWidth);
  type.Property("endWidth", &TrailRenderer::EndWidth, &TrailRenderer::SetEndWidth);
}

}  // namespace engine
