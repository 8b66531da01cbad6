// Copies a scene object with its subtree. References inside the tree point into the copy.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

class TreeCopy {
 public:
  explicit TreeCopy(const SceneObject& source);
  ~TreeCopy();
  TreeCopy(const TreeCopy&) = delete;

  SceneObject& Root() const { return *root_; }  // asleep, and without a parent yet
  Object* Of(const Ref<Object>& original) const { return original.GetHandle().Twin(); }

 private:
  struct Original {
    Handle handle;
    Object* before;  // its twin in another copy under way
  };
  SceneObject* CopyObjects(const SceneObject& source);
  void CopyComponent(const Component& source, SceneObject& owner);
  void CopyFields(const SceneObject& source);
  void Pair(const Object& original, Object& copy);

  std::vector<Original> originals_;
  SceneObject* root_;
};

}  // namespace engine
