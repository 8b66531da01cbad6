// An observer of an object's world transform.
#pragma once

#include "engine/base/Ref.h"

namespace engine {

class SceneObject;

// Notified during the write that changes the world pose, and not again until the pose has been read.
class PoseWatcher {
 public:
  explicit PoseWatcher(SceneObject& object);
  virtual ~PoseWatcher();
  PoseWatcher(const PoseWatcher&) = delete;
  PoseWatcher& operator=(const PoseWatcher&) = delete;

 private:
  friend class SceneObject;
  virtual void PoseChanged() = 0;  // Must only set a flag: it may not read or move objects.

  Ref<SceneObject> object_;
  PoseWatcher* next_;
};

}  // namespace engine
