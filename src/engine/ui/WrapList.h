#pragma once

#include <vector>

#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

namespace engine {

// An endless list in a scroll view: a child that leaves at one end comes back at the other.
class WrapList : public Component {
 public:
  float itemSize = 100;
  Delegate<void(Ref<SceneObject>, int)> onItem;  // a child stands at a new place: fill it; places go below 0
  void SortByName();

  void Start() override;
  void LateUpdate() override;
  static void Describe(TypeInfo<WrapList>& type);
};

}  // namespace engine
