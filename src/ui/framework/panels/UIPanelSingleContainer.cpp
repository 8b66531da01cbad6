#include "ui/framework/panels/UIPanelSingleContainer.h"

#include <ranges>
#include <unordered_set>

#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "engine/ui/Widget.h"

namespace Tolvane::Mirel::View::Panel {

using AssetsType = AssetsManager::AssetsType;

void UIPanelSingleContainer::Init() {
  if (std::exchange(init_, true)) return;
  if (!childrenList.empty()) source = childrenList.front();
  grid_ = Owner()->GetInChildren<engine::Grid>(true);
  table_ = Owner()->GetInChildren<engine::Table>(true);
  container_ = table_ ? table_->Owner() : grid_ ? grid_->Owner() : Owner();
  poolContainer_ = SceneObject::Create("Pool", Owner()->Parent());
  poolContainer_->SetActive(false);
  if (const auto view = Owner()->GetInChildren<engine::ScrollView>(true)) view->disableDragIfFits = true;
}

const UIPanelSingleContainer::Cells& UIPanelSingleContainer::Children() {
  Init();
  return childrenList;
}

const UIPanelSingleContainer::Cells& UIPanelSingleContainer::Create(const std::vector<UIDataPtr>& dataList,
                                                                    float scale) {
  Init();
  const bool isShorter = dataList.size() < childrenList.size();
  Cells cells = TakeMatchingChildren(dataList);
  childrenList.clear();
  PoolAllBut(cells);
  for (size_t i = 0; i < cells.size(); ++i) {
    if (cells[i])
      cells[i]->SetData(dataList[i]);
    else
      cells[i] = Get(dataList[i]);
    if (!cells[i]) continue;
    const Ref<SceneObject> object = cells[i]->Owner();
    object->SetActive(true);
    object->SetParent(container_, false);
    object->SetLocalScale(Vec3(scale));
    object->SetSiblingIndex(container_->ChildCount() - 1);
    childrenList.push_back(cells[i]);
  }
  LayOut(isShorter);
  return childrenList;
}

UIPanelSingleContainer::Cells::iterator UIPanelSingleContainer::FindChild(int64_t id) {
  return std::ranges::find_if(
      childrenList, [id](const Ref<UIPanelBase>& child) { return child && child->Data() && child->Data()->id == id; });
}

// One slot for each record, empty where no child shows its id.
UIPanelSingleContainer::Cells UIPanelSingleContainer::TakeMatchingChildren(const std::vector<UIDataPtr>& dataList) {
  Cells cells(dataList.size());
  for (size_t i = 0; i < cells.size(); ++i) {
    const auto match = dataList[i] ? FindChild(dataList[i]->id) : childrenList.end();
    if (match == childrenList.end()) continue;
    cells[i] = *match;
    childrenList.erase(match);
  }
  return cells;
}

void UIPanelSingleContainer::PoolAllBut(const Cells& kept) {
  std::unordered_set<const UIPanelBase*> stays;
  for (const Ref<UIPanelBase>& cell : kept) stays.insert(cell.Get());
  const std::vector<Ref<SceneObject>> objects = container_->Children();
  for (const Ref<SceneObject>& object : objects | std::views::reverse) {
    const Ref<UIPanelBase> cell = object ? object->Get<UIPanelBase>() : nullptr;
    if (cell && !stays.contains(cell.Get())) Push2Pool(cell);
  }
}

void UIPanelSingleContainer::LayOut(bool isShorter) {
  if (grid_) {
    grid_->Owner()->SetActive(true);
    grid_->RepositionNextUpdate();
    grid_->Reposition();
  } else if (table_) {
    table_->RepositionNextUpdate();
    table_->Reposition();
  }
  if (!isReposition) {
    const auto own = isShorter ? Owner()->GetInChildren<engine::ScrollView>(true) : nullptr;
    if (own) own->RestrictWithinBounds(true);  // it may have been scrolled to cells that are gone
    return;
  }
  if (const auto view = container_->GetInParents<engine::ScrollView>()) view->ResetPosition();
  if (const auto centring = Owner()->GetInChildren<engine::CenterOnChild>()) centring->Recenter();
}

Ref<UIPanelBase> UIPanelSingleContainer::Get(const UIDataPtr& data) {
  constexpr float kCreationScale = 0.8f;
  if (!data) return nullptr;
  Init();
  const AssetsType type = AssetsManager::isMemoryUnloadOnClose() ? sourceType : AssetsType::UIPrefab;
  if (!source && !sourcePath.empty()) {
    if (const Ref<SceneObject> loaded = AssetsManager::LoadResources(sourcePath, type))
      source = loaded->Get<UIPanelBase>();
  }

  Ref<UIPanelBase> cell = TakeFromPool(*data);
  if (!cell)
    cell = source ? engine::AddChild(container_, source) : UIPanelBase::Create(data, kCreationScale, container_, type);
  if (!cell) return nullptr;
  const Ref<SceneObject> object = cell->Owner();
  object->SetParent(container_, false);
  object->SetLocalPosition({});
  object->SetLocalEulerAngles({});
  object->SetLocalScale(Vec3(1));
  cell->SetData(data);
  return cell;
}

// Copies of one source are all alike, so the oldest will do. Otherwise it takes the latest of the record's cell class.
Ref<UIPanelBase> UIPanelSingleContainer::TakeFromPool(const UIDataBase& data) {
  std::erase_if(poolList_, [](const Ref<UIPanelBase>& cell) { return !cell; });
  if (poolList_.empty()) return nullptr;
  Ref<UIPanelBase> taken = source ? poolList_.front() : nullptr;
  if (const UIPanelBaseCfg* config = source ? nullptr : UIPanelBase::CellConfigOf(data)) {
    const engine::TypeRegistry& types = engine::TypeRegistry::Instance();
    const engine::Type* wanted = types.Find(config->type);
    const auto fits = [&](const Ref<UIPanelBase>& cell) { return types.Of(typeid(*cell)) == wanted; };
    if (const auto latest = std::find_if(poolList_.rbegin(), poolList_.rend(), fits); latest != poolList_.rend())
      taken = *latest;
  }
  std::erase(poolList_, taken);
  return taken;
}

void UIPanelSingleContainer::Push2Pool(Ref<UIPanelBase> item) {
  if (!item) return;
  Init();
  item->Owner()->SetParent(poolContainer_, false);
  if (std::ranges::find(poolList_, item) == poolList_.end()) poolList_.push_back(item);
  std::erase(childrenList, item);
}

Ref<UIPanelBase> UIPanelSingleContainer::OpenChild(int64_t id, UIDataPtr childData, bool closeOther) {
  Init();
  if (closeOther && current) current->ClosePanel({});
  const auto listed = FindChild(id);
  const bool isNew = listed == childrenList.end();
  const Ref<UIPanelBase> child = isNew ? Get(childData) : *listed;
  if (!child) {
    engine::Log::Error("{} has no child with the id {}", Owner()->Path(), id);
    return nullptr;
  }
  if (isNew) childrenList.push_back(child);
  child->OpenPanel(childData ? childData : child->Data());
  current = child;
  return child;
}

Ref<UIPanelBase> UIPanelSingleContainer::Switch(int64_t id, UIDataPtr childData) {
  return current && current->IsOpen() && current->id == id ? current : OpenChild(id, std::move(childData), true);
}

void UIPanelSingleContainer::CenterChild(Ref<UIPanelBase> item) {
  Init();
  const auto centring = Owner()->GetInChildren<engine::CenterOnChild>();
  if (!item || !centring) return;
  centring->Recenter();
  centring->CenterOn(item->Owner());
}

void UIPanelSingleContainer::Describe(engine::TypeInfo<UIPanelSingleContainer>& type) {
  using Self = UIPanelSingleContainer;
  FIELDS(sourcePath, sourceType);
  OPTIONALS(source);
  FIELDS(isReposition, childrenList);
  type.Method("Create", static_cast<const Cells& (Self::*)(const std::vector<UIDataPtr>&, float)>(&Self::Create));
  METHODS(Children, Get, Push2Pool, OpenChild, CenterChild);
}

// UIContainerWithSlider

void UIContainerWithSlider::Init() {
  UIPanelSingleContainer::Init();
  if (const auto view = Owner()->GetInChildren<engine::ScrollView>(true)) view->disableDragIfFits = false;
}

Ref<SceneObject> UIContainerWithSlider::Centered() const { return center ? center->Centered() : nullptr; }

float UIContainerWithSlider::Closeness(const SceneObject& cell) const {
  if (falloffDist <= 0) return 0;
  const Ref<SceneObject> space = anchorPoint->Parent();
  const Vec3 position = space ? space->ToLocal(cell.Position()) : cell.Position();
  return std::clamp(1 - glm::distance(position, anchorPoint->LocalPosition()) / falloffDist, 0.0f, 1.0f);
}

// By index: a handler may change the list.
void UIContainerWithSlider::Update() {
  for (size_t i = 0; anchorPoint && i < Children().size(); ++i) {
    const Ref<UIPanelBase> cell = childrenList[i];
    if (!cell) continue;
    const float closeness = Closeness(*cell->Owner());
    const float scale = std::lerp(minScale, maxScale, closeness);
    cell->Owner()->SetLocalScale({scale, scale, 1});
    OnEffectChange(cell, closeness);
  }
}

void UIContainerWithSlider::Describe(engine::TypeInfo<UIContainerWithSlider>& type) {
  OPTIONALS(anchorPoint, center);
  FIELDS(falloffDist, minScale, maxScale);
}

// LoadUIPanelSingle

Ref<UIPanelSingle> LoadUIPanelSingle::GetUIPanelSingle(AssetsType sType) {
  if (!uiPanelSingle_) uiPanelSingle_ = Load(sType);
  if (uiPanelSingle_)
    uiPanelSingle_->Owner()->SetActive(true);
  else
    UtilLog::LogError("[Error]>>path>>{}\nthere is no template with a UIPanelSingle", path);
  return uiPanelSingle_;
}

Ref<UIPanelSingle> LoadUIPanelSingle::Load(AssetsType sType) const {
  const Ref<SceneObject> source = path.empty() ? nullptr : AssetsManager::LoadResources(path, sType);
  if (!source || !source->Get<UIPanelSingle>()) return nullptr;
  const Ref<SceneObject> instance = engine::AddChild(Owner(), source);
  instance->SetName(source->Name());
  instance->SetActive(false);
  return instance->Get<UIPanelSingle>();
}

void LoadUIPanelSingle::OnEnable() {
  if (uiPanelSingle_) uiPanelSingle_->Owner()->SetActive(false);
}

void LoadUIPanelSingle::Describe(engine::TypeInfo<LoadUIPanelSingle>& type) {
  FIELDS(path);
  type.Optional("uiPanelSingle", &LoadUIPanelSingle::uiPanelSingle_);
  METHODS(GetUIPanelSingle);
}

}  // namespace Tolvane::Mirel::View::Panel
