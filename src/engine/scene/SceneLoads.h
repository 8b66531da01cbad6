// The queue of pending scene loads.
#pragma once

#include <deque>
#include <memory>
#include <string>
#include <string_view>

#include "engine/content/Template.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

namespace engine {

class SceneLoads {
 public:
  static SceneLoads& Instance();

  // Where scenes come from; tests may put their own in its place.
  static inline Ref<SceneObject> (*find)(std::string_view name) = &LoadSceneTemplate;

  std::shared_ptr<SceneLoad> Add(std::string name, SceneMode mode);  // Returns null if there is no such scene.
  void Step();                                                       // the Scenes phase

 private:
  struct Waiting {
    std::string name;
    SceneMode mode;
    int since;               // frame
    Ref<SceneObject> scene;  // a copy of its own, so that the bundle may be closed meanwhile
    std::shared_ptr<SceneLoad> load;
  };
  void DropFirst(size_t count);

  std::deque<Waiting> waiting_;  // in the order asked
};

}  // namespace engine
