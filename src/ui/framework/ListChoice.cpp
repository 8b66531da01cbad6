#include "ui/framework/ListChoice.h"

#include "engine/ui/ScrollView.h"

namespace Tolvane {

Ref<SceneObject> ListChoice::ListOf(const engine::Component& cell) {
  const Ref<engine::ScrollView> view = cell.Owner()->GetInParents<engine::ScrollView>();
  if (view) return view->Owner();
  const Ref<SceneObject> parent = cell.Owner()->Parent();
  return parent ? parent : cell.Owner();
}

Ref<engine::Component> ListChoice::Replace(engine::Component& cell) {
  Ref<engine::Component> last = std::exchange(ListOf(cell)->GetOrAdd<ListChoice>()->chosen_, &cell);
  return last.Get() == &cell ? nullptr : last;
}

bool ListChoice::Is(const engine::Component& cell) {
  const Ref<ListChoice> choice = ListOf(cell)->Get<ListChoice>();
  return choice && choice->chosen_.Get() == &cell;
}

void ListChoice::Leave(const engine::Component& cell) {
  if (Is(cell)) ListOf(cell)->Get<ListChoice>()->chosen_ = nullptr;
}

}  // namespace Tolvane
