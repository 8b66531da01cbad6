// What stands on the stage: the enabled cameras and renderers, in no order.
#pragma once

#include <cstdint>
#include <vector>

namespace engine {

class Camera;
class ParticleSystem;
class Renderer;
class TrailRenderer;

struct Stage {
  static Stage& Instance();

  std::vector<Camera*> cameras;
  std::vector<Renderer*> renderers;
  std::vector<ParticleSystem*> particles;
  std::vector<TrailRenderer*> trails;

  uint32_t seeds = 0;  // so many particle systems have got their own chance

  void Advance(float seconds);  // particles and trails
};

// For lists whose order does not count.
template <class T>
void TakeOut(std::vector<T*>& list, const T* item) {
  for (T*& each : list) {
    if (each != item) continue;
    each = list.back();
    list.pop_back();
    return;
  }
}

}  // namespace engine
