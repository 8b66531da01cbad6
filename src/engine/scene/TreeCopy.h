// Copies a scene object with its subtree. References inside the tree point into the copy.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

class TreeCopy {
 public:
  explicit TreeCopy(const SceneObject& source);
  ~TreeCopy() { Unpair(); }
  TreeCopy(const TreeCopy&) = delete;

  SceneObject& Root() const { return *root_; }  // among the templates before Enter
  Object* Of(const Ref<Object>& original) const { return original.GetHandle().Twin(); }  // its copy, before Enter
  Ref<SceneObject> Enter(const Ref<SceneObject>& parent);

 private:
  struct Original {
    Handle handle;
    Object* before;  // its twin in another copy under way
  };
  SceneObject* CopyObjects(const SceneObject& source);
  void CopyComponent(const Component& source, SceneObject& owner);
  void CopyFields(const SceneObject& source);
  void Pair(const Object& original, Object& copy);
  void Unpair();

  std::vector<Original> originals_;
  SceneObject* root_;
};

}  // namespace engine
