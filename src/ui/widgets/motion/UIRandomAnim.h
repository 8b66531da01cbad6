// A roulette: a highlight runs over some positions, slows down and stops on the chosen one.
#pragma once

#include <vector>

#include "engine/tween/Ease.h"
#include "engine/tween/Tween.h"

namespace Tolvane::Mirel::View::Panel {

class UIRandomAnim : public engine::Component {
 public:
  // A run that is still going is completed first, with its callbacks.
  void PlayAnim(std::vector<Ref<SceneObject>> posList, Ref<SceneObject> selectAtLast);

  engine::Ease ease = engine::Ease::OutQuart;
  float rate = 10;                                   // steps a second, on average
  int loop = 6;                                      // passes over the positions; the last one ends on the chosen
  Ref<SceneObject> select;                           // the highlight
  Delegate<void(Ref<SceneObject>)> OnCurrentSelect;  // in every frame of a run
  Delegate<void(Ref<SceneObject>)> OnAnimComplete;

  static void Describe(engine::TypeInfo<UIRandomAnim>& type);

 private:
  void Highlight(Ref<SceneObject> position);

  engine::Tween run_;
};

}  // namespace Tolvane::Mirel::View::Panel
