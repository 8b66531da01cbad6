// A grid for long lists of records that keeps cells only near the screen.
#pragma once

#include <unordered_map>
#include <vector>

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane::Mirel::View::Panel {

// Lies in a scroll view. A record has a cell while its place is on the screen or within a fifth of it; other cells wait
// in a pool. The list may be changed in place: the next frame follows it.
class UIResSpriteExGrid : public engine::Component {
 public:
  using Records = std::vector<UIDataPtr>;
  enum class Arrangement { Horizontal, Vertical };  // fills rows, or columns

  Records& Data() { return data_; }
  void SetData(Records records);
  virtual void Refresh();
  virtual void ItemDataChange(const UIDataPtr& data);  // redraws the record's cell, if it has one
  void ResetPosition();

  // The middle of the record's cell, from the container's top left corner; the lowest float if it is not in the list.
  Vec2 GetDataPos(const UIDataPtr& data) const;

  template <class T = UIPanelBase>
  std::vector<Ref<T>> GetChildren() const {
    std::vector<Ref<T>> cells;
    for (const auto& [data, cell] : drawingDataDict_) {
      if (Ref<T> typed = cell.template As<T>()) cells.push_back(typed);
    }
    return cells;
  }

  Ref<UIPanelBase> Get(const UIDataPtr& data);  // a bound cell from the pool or a new one; null if its class has none
  void Push2Pool(const UIDataPtr& data);
  void PushAll2Pool();  // does not unbind the cells

  bool isCreatAll = false;  // not read
  int cellWidth = 100;
  int cellHeight = 100;
  Arrangement arrangement = Arrangement::Horizontal;
  int limit = 5;  // cells in a line; 0 or less puts all in one
  Vec2 containerOffset{0, 0};
  Vec3 itemScale{1, 1, 1};
  Ref<engine::Widget> container;  // as large as the whole grid

  void Awake() override;
  void Update() override { Refresh(); }
  static void Describe(engine::TypeInfo<UIResSpriteExGrid>& type);

 private:
  int PerLine() const;
  Vec2 PositionAt(int index) const;
  void IndexRecords();
  void RecycleHiddenCells(const engine::Camera& camera);
  void DrawVisibleCells(const engine::Camera& camera);
  bool IsNearScreen(const engine::Camera& camera, int index) const;
  void ResizeContainer();
  Ref<UIPanelBase> TakeFromPool(const UIDataBase& data);
  void PutIntoPool(Ref<UIPanelBase> cell);

  Records data_;
  bool hasData_ = false;
  Records indexed_;  // the list as it was when firstIndex_ was built
  std::unordered_map<const UIDataBase*, int> firstIndex_;

  OrderedMap<UIDataPtr, Ref<UIPanelBase>> drawingDataDict_;
  Records removeList_;
  std::vector<Ref<UIPanelBase>> poolList_;
  Ref<SceneObject> poolContainer_;
};

}  // namespace Tolvane::Mirel::View::Panel
