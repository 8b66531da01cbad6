// How loaded things are held, whether they come from a bundle or are built in.
#pragma once

#include <memory>
#include <type_traits>

#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Component;

// Templates, and components on them, are scene objects outside every scene; all else is shared.
template <class T>
inline constexpr bool kOnTemplate = std::is_same_v<T, SceneObject> || std::is_base_of_v<Component, T>;
template <class T>
using Loaded = std::conditional_t<kOnTemplate<T>, Ref<T>, Asset<T>>;

struct LoadedTemplate;

// Something loaded, before its user's type is put on it.
struct AnyLoaded {
  Ref<SceneObject> root;
  std::shared_ptr<void> asset;
  std::shared_ptr<LoadedTemplate> record;  // keeps the template

  template <class T>
  static const char* Kind() {
    return TypeName<std::conditional_t<kOnTemplate<T>, SceneObject, T>>();
  }
  template <class T>
  Loaded<T> As() const {
    if constexpr (std::is_same_v<T, SceneObject>)
      return root;
    else if constexpr (kOnTemplate<T>)
      return root ? root->Get<T>() : Ref<T>();
    else
      return std::static_pointer_cast<T>(asset);
  }
};

}  // namespace engine
