#include "engine/ui/UiTree.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiLayout.h"
#include "engine/ui/Widget.h"

namespace engine {

void UiTree::Add(UiRect& rect) {
  SceneObject& object = *rect.Owner();
  Rects& here = rects_[&object];
  if (auto* panel = dynamic_cast<Panel*>(&rect)) {
    here.panel = panel;
    if (here.widget) Unplace(*here.widget);
  } else {
    here.widget = static_cast<Widget*>(&rect);
  }
  rect.liveIndex_ = static_cast<int>(live_.size());
  live_.push_back(&rect);
  unplaced_.push_back(&rect);
  UnplaceBelow(object);
}

void UiTree::Remove(UiRect& rect) {
  if (rect.liveIndex_ < 0) return;
  live_[rect.liveIndex_] = nullptr;
  rect.liveIndex_ = -1;
  ++gaps_;
  Take(rect);

  const SceneObject& object = *rect.Owner();
  auto here = rects_.find(&object);
  if (here == rects_.end()) return;
  if (here->second.panel == &rect) {
    here->second.panel = nullptr;
    if (here->second.widget) Unplace(*here->second.widget);
  } else if (here->second.widget == &rect) {
    here->second.widget = nullptr;
  }
  if (!here->second.panel && !here->second.widget) rects_.erase(here);
  if (object.ActiveInHierarchy()) UnplaceBelow(object);  // else they go as well
}

void UiTree::SubtreeMoved(SceneObject& top) {
  if (auto here = rects_.find(&top); here != rects_.end()) {
    if (here->second.panel) Unplace(*here->second.panel);
    if (here->second.widget) Unplace(*here->second.widget);
  }
  UnplaceBelow(top);
}

bool UiTree::PlaceNew() {
  if (gaps_ > 0) {
    std::erase(live_, nullptr);
    for (size_t i = 0; i < live_.size(); ++i) live_[i]->liveIndex_ = static_cast<int>(i);
    gaps_ = 0;
  }
  bool any = false;
  while (!unplaced_.empty()) {  // placing may make a panel
    placing_.swap(unplaced_);
    for (const Ref<UiRect>& rect : placing_) {
      if (rect && rect->liveIndex_ >= 0) {
        Place(*rect);
        any = true;
      }
    }
    placing_.clear();
  }
  return any;
}

UiRect* UiTree::Find(const SceneObject& object) const {
  auto here = rects_.find(&object);
  if (here == rects_.end()) return nullptr;
  return here->second.widget ? static_cast<UiRect*>(here->second.widget) : here->second.panel;
}

void UiTree::Place(UiRect& rect) {
  if (rect.placed_) return;
  Ref<SceneObject> object = rect.Owner();
  const Rects& here = rects_[object.Get()];
  bool isPanel = rect.panel_ == &rect;
  UiRect* above = isPanel ? nullptr : here.panel;
  bool inDeadPanel = !isPanel && !above && object->Get<Panel>();  // switched off: it shows nothing
  for (Ref<SceneObject> parent = object->Parent(); !above && !inDeadPanel && parent; parent = parent->Parent()) {
    above = Find(*parent);
    inDeadPanel = !above && !isPanel && parent->Get<Panel>();
  }
  if (above) Place(*above);
  rect.placed_ = true;
  rect.above_ = above;
  rect.alphaState_ = 0;
  if (isPanel) return;

  rect.panel_ = above ? above->panel_ : nullptr;
  if (!above && !inDeadPanel) {
    rect.placed_ = false;
    Panel::Of(object);  // a new one at the top; the rect is placed in it next
    unplaced_.push_back(&rect);
    return;
  }
  if (rect.panel_) UiLayout::Instance().Put(static_cast<Widget&>(rect), *rect.panel_);
}

void UiTree::Unplace(UiRect& rect) {
  if (!rect.placed_) return;
  Take(rect);
  unplaced_.push_back(&rect);
}

void UiTree::Take(UiRect& rect) {
  rect.placed_ = false;
  if (rect.panel_ != &rect) UiLayout::Instance().Take(static_cast<Widget&>(rect));
}

void UiTree::UnplaceBelow(const SceneObject& top) {
  for (int i = 0; i < top.ChildCount(); ++i) {
    Ref<SceneObject> child = top.Child(i);
    if (!child) continue;
    if (auto here = rects_.find(child.Get()); here != rects_.end()) {
      if (here->second.panel) Unplace(*here->second.panel);
      if (here->second.widget) Unplace(*here->second.widget);
    }
    UnplaceBelow(*child);
  }
}

}  // namespace engine
