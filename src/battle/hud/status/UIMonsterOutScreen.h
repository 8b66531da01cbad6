// The arrow that points to a monster outside the view.
#pragma once

#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

class Entity;

// Sits at the screen's edge while its monster is out of view, and closes itself when the monster is gone for good.
class UIMonsterOutScreen : public GUtilUISuper {
 public:
  static void PointAt(Ref<Entity> monster);  // opens a new arrow; does nothing without a HUD

  Ref<Entity> entity;

  void Start() override;
  void LateUpdate() override;
  static void Describe(engine::TypeInfo<UIMonsterOutScreen>& type);

 private:
  void eventPosition();

  Ref<engine::Sprite> view_;
};

}  // namespace Tolvane
