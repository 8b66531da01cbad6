#include "engine/ui/Grid.h"

#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScrollView.h"

namespace engine {

void Grid::Reposition() {
  due_ = false;
  int place = 0;
  for (const Ref<SceneObject>& child :
       SortedChildren(*Owner(), sorting == ByName, sorting == Custom ? compare : nullptr)) {
    int cell = perLine > 0 ? place % perLine : place, line = perLine > 0 ? place / perLine : 0;
    int column = arrangement == Horizontal ? cell : line, row = arrangement == Horizontal ? line : cell;
    child->SetLocalPosition({column * cellWidth, -row * cellHeight, child->LocalPosition().z});
    ++place;
  }
  if (Ref<ScrollView> view = Owner()->GetInParents<ScrollView>()) view->UpdateBars(true);
}

void Grid::RepositionNextUpdate() { due_ = true; }

void Grid::Start() { Reposition(); }

void Grid::Update() {
  if (due_) Reposition();
}

void Grid::Describe(TypeInfo<Grid>& type) {
  FIELDS(arrangement, sorting, perLine, cellWidth, cellHeight);
  METHODS(Reposition, RepositionNextUpdate);
}

}  // namespace engine
