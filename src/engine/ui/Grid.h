#pragma once

#include <vector>

#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

namespace engine {

// Lays its children out in cells of one size. It does so once by itself, in Start. Inactive children take no cell.
class Grid : public Component {
 public:
  enum Arrangement { Horizontal, Vertical } arrangement = Horizontal;  // the cells of a line make a row or a column
  enum Sorting { None, ByName, Custom } sorting = None;                // None: the order of siblings
  float cellWidth = 200, cellHeight = 200;
  int perLine = 0;       // 0: one line
  bool centred = false;  // the lines stand around the grid's place, as wide as the first; else they begin there
  Delegate<int(Ref<SceneObject>, Ref<SceneObject>)> compare;  // for Custom: below 0 when the first goes first

  virtual void Reposition();
  void RepositionNextUpdate();

  void Start() override;
  void Update() override;
  static void Describe(TypeInfo<Grid>& type);

 private:
  bool due_ = false;
};

}  // namespace engine
