// Knows for each live rect which one stands above it and in which panel it is drawn. Internal to the toolkit.
#pragma once

#include <memory_resource>
#include <unordered_map>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class Panel;
class SceneObject;
class UiRect;
class Widget;

class UiTree {
 public:
  void Add(UiRect& rect);               // enabled
  void Remove(UiRect& rect);            // disabled or destroyed
  void SubtreeMoved(SceneObject& top);  // has another parent

  // Finds the places of all that came or moved since the last time; false if there was none.
  bool PlaceNew();

  UiRect* Find(const SceneObject& object) const;              // the live widget there, else the live panel, else null
  const std::vector<UiRect*>& Live() const { return live_; }  // with gaps; those above first

 private:
  struct Rects {
    Panel* panel = nullptr;
    Widget* widget = nullptr;
  };
  void Place(UiRect& rect);
  void Unplace(UiRect& rect);
  void Take(UiRect& rect);  // out of its panel
  void UnplaceBelow(const SceneObject& top);

  std::pmr::unsynchronized_pool_resource nodes_;  // so that showing a pooled widget again allocates nothing
  std::pmr::unordered_map<const SceneObject*, Rects> rects_{&nodes_};
  std::vector<UiRect*> live_;
  std::vector<Ref<UiRect>> unplaced_, placing_;
  int gaps_ = 0;
};

}  // namespace engine
