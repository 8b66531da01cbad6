#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

namespace engine {

// On the content of a scroll view: after a drag the child nearest to the middle of the view slides there.
class CenterOnChild : public Component {
 public:
  void Recenter();  // on the nearest
  void CenterOn(Ref<SceneObject> child);
  const Ref<SceneObject>& Centered() const { return centered_; }

  float springStrength = 8;
  Signal<Ref<SceneObject>> OnCenter;  // a child is being centred

  void Start() override;
  static void Describe(TypeInfo<CenterOnChild>& type);

 private:
  void DragEnded();
  Ref<SceneObject> centered_;
};

}  // namespace engine
