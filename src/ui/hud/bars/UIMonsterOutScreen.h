// The arrow at the screen's edge that points at a monster outside the view.
// Incomplete: no arrow is opened.
#pragma once

namespace Tolvane {

class Entity;

struct UIMonsterOutScreen {
  static void PointAt(Ref<Entity> entity) {}  // opens a new arrow window for the monster
};

}  // namespace Tolvane
