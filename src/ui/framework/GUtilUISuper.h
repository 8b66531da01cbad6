// The base of windows that code opens by their class.
// Incomplete: only show; no registry, animation or click routing.
#pragma once

#include <string>

namespace Tolvane {

//   GUtilUISuper::show<UIAlert>("UIAlert")->setButton(true, "Yes", "");
class GUtilUISuper : public engine::Component {
 public:
  // The window that is open already, or a new one on a copy of its template.
  template <class T>
  static Ref<T> show(const std::string& name) {
    Ref<T> open = engine::FindFirst<T>();
    return open ? open : MakeObject(name)->GetOrAdd<T>();
  }

 private:
  static Ref<SceneObject> MakeObject(const std::string& name);
};

}  // namespace Tolvane
