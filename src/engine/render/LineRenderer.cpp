#include "engine/render/LineRenderer.h"

#include <glm/geometric.hpp>

#include "engine/render/DrawList.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {

Bounds LineRenderer::WorldBounds() const {
  Vec3 start = points_.empty() ? Vec3() : points_[0];
  Bounds box{start, start};
  for (Vec3 each : points_) box.Add(each);
  if (!worldSpace_) box = Moved(box, Owner()->WorldMatrix());
  Vec3 margin(std::abs(width_) * 0.5f);
  return {box.min - margin, box.max + margin};
}

void LineRenderer::Draw(DrawList& list) {
  if (points_.size() < 2) return;
  float length = 0, so = 0;
  for (size_t i = 1; i < points_.size(); ++i) length += glm::distance(points_[i - 1], points_[i]);

  auto& band = list.Band();
  for (size_t i = 0; i < points_.size(); ++i) {
    if (i > 0) so += glm::distance(points_[i - 1], points_[i]);
    float along = length > 0 ? so / length : 0;
    float width = widthCurve_.keys.empty() ? width_ : width_ * widthCurve_.At(along);
    band.push_back({worldSpace_ ? points_[i] : Owner()->ToWorld(points_[i]), width, along});
  }
  list.AddBand(band);
}

void LineRenderer::Describe(TypeInfo<LineRenderer>& type) {
  type.Property("points", &LineRenderer::Points, &LineRenderer::SetPoints);
  type.Property("widthCurve", &LineRenderer::WidthCurve, &LineRenderer::SetWidthCurve);
  type.Property("width", &LineRenderer::Width, &LineRenderer::SetWidth);
  type.Property("worldSpace", &LineRenderer::WorldSpace, &LineRenderer::SetWorldSpace);
}

}  // namespace engine
