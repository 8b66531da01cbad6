// Draws a fading band behind a moving object.
#pragma once

#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

class TrailRenderer : public Renderer {
 public:
  TrailRenderer() : Renderer(Look::Flat) {}

  float Time() const { return time_; }  // how long a point stays, in seconds of game time
  void SetTime(float value) { time_ = value; }
  float StartWidth() const { return startWidth_; }  // at the object
  void SetStartWidth(float value) { startWidth_ = value; }
  float EndWidth() const { return endWidth_; }
  void SetEndWidth(float value) { endWidth_ = value; }

  void Clear();
  void Advance(float seconds);  // the frame does it

  void OnEnable() override;
  void OnDisable() override;
  Bounds WorldBounds() const override;
  void Draw(DrawList& list) override;
  static void Describe(TypeInfo<TrailRenderer>& type);

 private:
  struct Point {
    Vec3 position;
    float age;
  };
  float time_ = 5, startWidth_ = 1, endWidth_ = 1;
  std::vector<Point> points_;  // oldest first; the last follows the object
};

}  // namespace engine
