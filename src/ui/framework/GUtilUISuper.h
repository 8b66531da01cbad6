// The base of windows that code opens by their class.
#pragma once

#include <string>

namespace Tolvane {

class GUtilUISuper : public engine::Component {
 public:
  // The window that is open already, or a new one.
  template <class T>
  static Ref<T> show(const std::string& name) {
    Ref<T> open = engine::FindFirst<T>();
    return open ? open : SceneObject::Create(name)->Add<T>();
  }
};

}  // namespace Tolvane
