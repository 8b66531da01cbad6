// Shows a band along points, turned to the camera.
#pragma once

#include <span>
#include <vector>

#include "engine/math/Curve.h"
#include "engine/render/Renderer.h"

namespace engine {

class LineRenderer : public Renderer {
 public:
  LineRenderer() : Renderer(Look::Flat) {}

  const std::vector<Vec3>& Points() const { return points_; }
  void SetPoints(std::span<const Vec3> value) { points_.assign(value.begin(), value.end()); }
  const Curve& WidthCurve() const { return widthCurve_; }  // times the width, along 0..1 of the length
  void SetWidthCurve(Curve value) { widthCurve_ = std::move(value); }
  float Width() const { return width_; }
  void SetWidth(float value) { width_ = value; }
  bool WorldSpace() const { return worldSpace_; }  // else the points move with the object
  void SetWorldSpace(bool value) { worldSpace_ = value; }

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) override;
  static void Describe(TypeInfo<LineRenderer>& type);

 private:
  std::vector<Vec3> points_;
  Curve widthCurve_;
  float width_ = 1;
  bool worldSpace_ = true;
};

}  // namespace engine
