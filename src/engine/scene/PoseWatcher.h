// Hears that an object stands elsewhere.
#pragma once

#include "engine/base/Ref.h"

namespace engine {

class SceneObject;

// Told inside the write that changes the world's pose, and not again before somebody has read the pose.
class PoseWatcher {
 public:
  explicit PoseWatcher(SceneObject& object);
  virtual ~PoseWatcher();
  PoseWatcher(const PoseWatcher&) = delete;
  PoseWatcher& operator=(const PoseWatcher&) = delete;

 private:
  friend class SceneObject;
  virtual void PoseChanged() = 0;  // only takes a note: reading or moving objects has to wait

  Ref<SceneObject> object_;
  PoseWatcher* next_;
};

}  // namespace engine
