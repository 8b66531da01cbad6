#pragma once

#include <vector>

#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

namespace engine {

// An endless list in a scroll view: a child that is half the list's length away from the middle of the view jumps to
// the other end.
class WrapList : public Component {
 public:
  float itemSize = 100;
  // A child stands at another place and is to be filled for it. Places count rightwards or downwards from the
  // beginning, where they are 0, and go below 0 as well.
  Delegate<void(Ref<SceneObject>, int)> onItem;

  void SortByName();  // takes the present children and lays them out from the beginning

  void Start() override;
  void LateUpdate() override;
  static void Describe(TypeInfo<WrapList>& type);

 private:
  void LayOut();
  bool IsHorizontal() const;
  void Put(const Ref<SceneObject>& child, int place);

  std::vector<Ref<SceneObject>> children_;
};

}  // namespace engine
