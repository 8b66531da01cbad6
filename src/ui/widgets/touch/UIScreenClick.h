// The window that marks every touch with a small effect and a sound.
#pragma once

#include <vector>

#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

struct GUtilListenerEvent;

class UIScreenClick : public GUtilUISuper {
 public:
  Ref<SceneObject> showEffect(Vec2 sPosition);  // in units from the screen's top left corner
  void effetHideHD(const GUtilListenerEvent& event);

  void Start() override;
  void Update() override;

 private:
  Ref<SceneObject> IdleEffect();

  Ref<SceneObject> effect_;  // the pattern of the others
  std::vector<Ref<SceneObject>> effectList_;
};

}  // namespace Tolvane
