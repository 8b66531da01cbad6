#include "engine/ui/Grid.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScrollView.h"

namespace engine {

void Grid::Reposition() {
  due_ = false;
  const auto children = SortedChildren(*Owner(), sorting == ByName, sorting == Custom ? compare : nullptr);
  int inFirst = static_cast<int>(children.size());
  if (perLine > 0) inFirst = std::min(inFirst, perLine);
  const float before = centred ? static_cast<float>(inFirst - 1) / 2 : 0;  // cells
  int place = 0;
  for (const Ref<SceneObject>& child : children) {
    int cell = perLine > 0 ? place % perLine : place, line = perLine > 0 ? place / perLine : 0;
    int column = arrangement == Horizontal ? cell : line, row = arrangement == Horizontal ? line : cell;
    const Vec2 shift = arrangement == Horizontal ? Vec2(before, 0) : Vec2(0, before);
    child->SetLocalPosition({(column - shift.x) * cellWidth, (shift.y - row) * cellHeight, child->LocalPosition().z});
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
  FIELDS(arrangement, sorting, perLine, centred, cellWidth, cellHeight);
  METHODS(Reposition, RepositionNextUpdate);
}

}  // namespace engine
