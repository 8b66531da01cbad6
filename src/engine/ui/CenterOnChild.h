#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

namespace engine {

// In a scroll view: after a drag the child nearest to the panel's centre slides there.
class CenterOnChild : public Component {
 public:
  void Recenter();  // on the nearest
  void CenterOn(Ref<SceneObject> child);
  const Ref<SceneObject>& Centered() const { return centered_; }

  float springStrength = 8;
  Signal<Ref<SceneObject>> OnCenter;

  void OnEnable() override;
  void Start() override;
  void OnDisable() override;
  static void Describe(TypeInfo<CenterOnChild>& type);

 private:
  Ref<SceneObject> centered_;
};

}  // namespace engine
