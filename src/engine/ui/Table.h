#pragma once

#include "engine/base/Delegate.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

namespace engine {

// Lays its children out in rows as high and columns as wide as their widest child. Inactive children take no cell.
class Table : public Component {
 public:
  enum Sorting { None, ByName, Custom } sorting = None;
  int columns = 0;  // 0: one row
  Vec2 padding;     // around each child; may be negative
  Delegate<int(Ref<SceneObject>, Ref<SceneObject>)> compare;

  virtual void Reposition();
  void RepositionNextUpdate();

  void Start() override;
  void Update() override;
  static void Describe(TypeInfo<Table>& type);

 private:
  bool due_ = false;
};

}  // namespace engine
