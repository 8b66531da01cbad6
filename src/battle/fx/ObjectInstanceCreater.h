// Instantiates templates once before a battle, so that their first real use does not stall.
#pragma once

#include <string>

namespace Tolvane {

class ObjectInstanceCreater {
 public:
  void CollectURL(const std::string& url);  // empty and repeated paths are ignored
  int GetCount() const { return static_cast<int>(dic_.size()); }

  Ref<SceneObject> CreateInstance(const std::string& url);
  Ref<SceneObject> CollectAndInstance(const std::string& url);
  void CreateAll();   // last path first
  void DestoryAll();  // destroys the instances and forgets the paths

 private:
  OrderedMap<std::string, Ref<SceneObject>> dic_;
};

}  // namespace Tolvane
