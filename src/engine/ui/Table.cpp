#include "engine/ui/Table.h"

#include "engine/math/Shapes.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widget.h"

namespace engine {

void Table::Reposition() {
  due_ = false;
  auto children = SortedChildren(*Owner(), sorting == ByName, sorting == Custom ? compare : nullptr);
  size_t perRow = std::max<size_t>(children.size(), 1);
  if (columns > 0) perRow = std::min<size_t>(perRow, columns);

  std::vector<Bounds> boxes;  // around the place of each child
  std::vector<float> widths(perRow), heights(children.size() / perRow + 1);
  for (size_t i = 0; i < children.size(); ++i) {
    Bounds box = Widget::Around(children[i], Owner());
    box.min -= children[i]->LocalPosition();
    box.max -= children[i]->LocalPosition();
    boxes.push_back(box);
    float& width = widths[i % perRow];
    float& height = heights[i / perRow];
    width = std::max(width, box.Size().x + 2 * padding.x);
    height = std::max(height, box.Size().y + 2 * padding.y);
  }

  Vec2 corner;
  for (size_t i = 0; i < children.size(); ++i) {
    if (i > 0 && i % perRow == 0) corner = {0, corner.y - heights[i / perRow - 1]};
    children[i]->SetLocalPosition(
        {corner.x + padding.x - boxes[i].min.x, corner.y - padding.y - boxes[i].max.y, children[i]->LocalPosition().z});
    corner.x += widths[i % perRow];
  }
  if (Ref<ScrollView> view = Owner()->GetInParents<ScrollView>()) view->UpdateBars(true);
}

void Table::RepositionNextUpdate() { due_ = true; }

void Table::Start() { Reposition(); }

void Table::Update() {
  if (due_) Reposition();
}

void Table::Describe(TypeInfo<Table>& type) {
  FIELDS(columns, padding, sorting);
  METHODS(Reposition, RepositionNextUpdate);
}

}  // namespace engine
