#include "engine/ui/WrapList.h"

#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Places.h"
#include "engine/ui/ScrollView.h"

namespace engine {

void WrapList::Start() {
  children_ = SortedChildren(*Owner(), false, nullptr);
  LayOut();
}

void WrapList::SortByName() {
  children_ = SortedChildren(*Owner(), true, nullptr);
  LayOut();
}

void WrapList::LayOut() {
  for (size_t i = 0; i < children_.size(); ++i) Put(children_[i], static_cast<int>(i));
}

void WrapList::Put(const Ref<SceneObject>& child, int place) {
  float way = place * itemSize;
  child->SetLocalPosition(IsHorizontal() ? Vec3(way, 0, 0) : Vec3(0, -way, 0));
  onItem(child, place);
}

bool WrapList::IsHorizontal() const {
  Ref<ScrollView> view = Owner()->GetInParents<ScrollView>();
  return !view || view->CanMoveHorizontally();
}

void WrapList::LateUpdate() {
  std::erase_if(children_, [](const Ref<SceneObject>& child) { return !child; });
  Ref<Panel> panel = Owner()->GetInParents<Panel>();
  int count = static_cast<int>(children_.size());
  if (!panel || count == 0 || itemSize <= 0) return;
  bool horizontal = IsHorizontal();
  Vec2 middle = Transformed(SpaceMatrix(*panel->Owner(), *Owner()), panel->LocalArea()).Center();
  float center = (horizontal ? middle.x : -middle.y) / itemSize;  // in places
  bool jumped = false;
  for (size_t i = 0; i < children_.size(); ++i) {
    Ref<SceneObject> child = children_[i];
    Vec3 position = child->LocalPosition();
    int place = static_cast<int>(std::lround((horizontal ? position.x : -position.y) / itemSize));
    int rounds = static_cast<int>(std::lround((center - place) / count));  // whole lengths of the list
    if (rounds == 0) continue;
    Put(child, place + rounds * count);
    jumped = true;
  }
  Ref<ScrollView> view = jumped ? Owner()->GetInParents<ScrollView>() : nullptr;
  if (view) view->UpdateBars(true);  // the content has other edges now
}

void WrapList::Describe(TypeInfo<WrapList>& type) {
  FIELDS(itemSize);
  METHODS(SortByName);
}

}  // namespace engine
