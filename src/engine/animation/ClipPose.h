// A clip tied to the parts of one object.
#pragma once

#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class AnimationClip;
class SceneObject;

class ClipPose {
 public:
  ClipPose(Asset<AnimationClip> clip, Ref<SceneObject> root);
  ~ClipPose();

  void Begin();                            // remembers the present values, to come from them
  void Show(float time, float share = 1);  // share of the clip's pose; the rest is what was kept

 private:
  struct Part;
  Asset<AnimationClip> clip_;
  std::vector<Part> parts_;
};

}  // namespace engine
