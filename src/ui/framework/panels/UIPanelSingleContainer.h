// Lists of cells, one for each record, and the placeholder of a panel that is loaded on first use.
#pragma once

#include <concepts>
#include <string>
#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// Cells are copies of the first entry of `childrenList`, or of the template at `sourcePath`; without either,
// UIPanelBase::Create picks them by the class of their record. They go into the grid or table found below.
//   mails->Create(records, 1);
class UIPanelSingleContainer : public engine::Component {
 public:
  using Cells = std::vector<Ref<UIPanelBase>>;

  virtual void Init();  // once; every operation runs it first
  const Cells& Children();

  // Shows the records in their order. A cell whose record's id is still listed is kept and redrawn; the others are
  // pooled. A record that gets no cell is left out.
  const Cells& Create(const std::vector<UIDataPtr>& dataList, float scale = 1);
  template <class Data>
  const Cells& Create(const std::vector<std::shared_ptr<Data>>& dataList, float scale = 1) {
    return Create(std::vector<UIDataPtr>(dataList.begin(), dataList.end()), scale);
  }
  template <std::derived_from<UIDataBase> Data>
  const Cells& Create(const std::vector<Data>& records, float scale = 1) {  // of copies
    std::vector<UIDataPtr> dataList;
    for (const Data& record : records) dataList.push_back(std::make_shared<Data>(record));
    return Create(dataList, scale);
  }

  Ref<UIPanelBase> Get(const UIDataPtr& data);  // a pooled or new cell that shows it; not yet one of Children
  virtual void Push2Pool(Ref<UIPanelBase> item);

  // Opens the child with that id, or else a new one for `childData`. Returns null if there is neither.
  Ref<UIPanelBase> OpenChild(int64_t id, UIDataPtr childData, bool closeOther);
  // The same for the only one to be open, but leaves it as it is if it is open already.
  Ref<UIPanelBase> Switch(int64_t id, UIDataPtr childData);
  void CenterChild(Ref<UIPanelBase> item);

  std::string sourcePath;
  AssetsManager::AssetsType sourceType = AssetsManager::AssetsType::UIPrefab;
  bool isReposition = true;  // Create scrolls back to the beginning
  Ref<UIPanelBase> source;
  Cells childrenList;
  Ref<UIPanelBase> current;  // opened last by OpenChild

  void Awake() override { Init(); }
  static void Describe(engine::TypeInfo<UIPanelSingleContainer>& type);

 private:
  Cells::iterator FindChild(int64_t id);
  Cells TakeMatchingChildren(const std::vector<UIDataPtr>& dataList);
  void PoolAllBut(const Cells& kept);
  Ref<UIPanelBase> TakeFromPool(const UIDataBase& data);
  void LayOut(bool isShorter);

  Ref<engine::Grid> grid_;
  Ref<engine::Table> table_;
  Ref<SceneObject> container_;      // the parent of the shown cells
  Ref<SceneObject> poolContainer_;  // inactive, and outside the layout
  Cells poolList_;                  // oldest first
  bool init_ = false;
};

// Scales its cells by their distance from a point; the centred one is the selection.
class UIContainerWithSlider : public UIPanelSingleContainer {
 public:
  void Init() override;  // even a short row slides
  template <class T>
  Ref<T> GetSelect() const {
    const Ref<SceneObject> selected = Centered();
    return selected ? selected->Get<T>() : nullptr;
  }

  Ref<SceneObject> anchorPoint;  // the point of full size
  float falloffDist = 200;
  float minScale = 0.8f;
  float maxScale = 1;
  Ref<engine::CenterOnChild> center;
  Signal<Ref<UIPanelBase>, float> OnEffectChange;  // each frame, with the cell's closeness from 0 to 1

  void Update() override;
  static void Describe(engine::TypeInfo<UIContainerWithSlider>& type);

 private:
  Ref<SceneObject> Centered() const;
  float Closeness(const SceneObject& cell) const;
};

// Its panel is hidden again whenever the placeholder is enabled. A template may give it one that is there already.
class LoadUIPanelSingle : public engine::Component {
 public:
  Ref<UIPanelSingle> GetUIPanelSingle(AssetsManager::AssetsType sType);  // loads and shows it; null if that fails
  Ref<UIPanelSingle> uiPanelSingle() const { return uiPanelSingle_; }

  std::string path;

  void OnEnable() override;
  static void Describe(engine::TypeInfo<LoadUIPanelSingle>& type);

 private:
  Ref<UIPanelSingle> Load(AssetsManager::AssetsType sType) const;

  Ref<UIPanelSingle> uiPanelSingle_;
};

}  // namespace Tolvane::Mirel::View::Panel
