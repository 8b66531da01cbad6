// The parents of top-level objects: a hidden root for each loaded scene, one for objects kept across scenes, and one
// for templates, which is never active.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class SceneObject;

class SceneTops {
 public:
  static SceneTops& Instance();

  SceneObject& Active();  // of the active scene: new objects stand here
  SceneObject& Kept();
  SceneObject& Templates();

  const std::string& ActiveName();
  bool IsLoaded(std::string_view name) const;  // in any letter case
  int CountObjects() const;                    // of the loaded scenes and the kept ones, inactive ones too
  // Moves a loaded scene out of the templates and wakes it. The first scene becomes the active one.
  void Add(std::string name, SceneObject& scene);
  void RemoveScenes();  // with their last hooks
  void RemoveAll();     // the world ends: kept objects, templates and all memory as well

  SceneTops();
  ~SceneTops() { RemoveAll(); }

 private:
  struct Scene {
    std::string name;
    SceneObject* top;
  };
  SceneObject* MakeTop(int place, bool wakes);
  void RemoveLoaded();

  std::vector<Scene> scenes_;
  SceneObject* kept_ = nullptr;
  SceneObject* templates_ = nullptr;
  int loads_ = 0;            // so far
  bool isRemoving_ = false;  // scenes made now never wake: they take what last hooks still make
  bool isEnding_ = false;    // neither does a new top for kept objects
};

}  // namespace engine
