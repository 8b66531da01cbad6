/*
 * Lays out a list of records as a grid but gives cells only to records whose places are near the
 * screen. SetData stores the list, and Refresh, which Update runs each frame, compares it with the
 * indexed copy, returns far cells to the pool, draws the near ones and resizes the container.
 * drawingDataDict_ ties each drawn record to its cell, while poolList_ holds the spare cells until
 * a record of a matching class needs one.
 */
#include "ui/items/UIResSpriteExGrid.h"

#include <ranges>

#include "core/GlobalConstant.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiCamera.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr float kViewMargin = 0.2f;  // of the screen, on every side
constexpr int kContainerDepth = -9999;
constexpr float kNewCellScale = 0.8f;
constexpr std::string_view kRootName = "UI Root (3D)";

// Prefers an interface camera whose parent bears the root's name; the main camera is the fallback.
Ref<engine::Camera> FindCamera() {
  for (const Ref<engine::UiCamera>& candidate : engine::UiCamera::All()) {
    Ref<SceneObject> parent = candidate->Owner()->Parent();
    if (parent && parent->Name() == kRootName) return candidate->Owner()->Get<engine::Camera>();
  }
  return UITool::GetMainCamera();
}

// All grids share the camera found first. While none is found, the search repeats with each
// Refresh, which then draws no cells.
Ref<engine::Camera> ViewCamera() {
  static Ref<engine::Camera> s_Camera;
  if (!s_Camera) s_Camera = FindCamera();
  return s_Camera;
}

// Writing an unchanged pose would still make the interface lay the cell out again.
void KeepPose(SceneObject& object, Vec2 position, Vec3 scale) {
  if (object.LocalPosition() != Vec3(position, 0)) object.SetLocalPosition({position, 0});
  if (object.LocalScale() != scale) object.SetLocalScale(scale);
}

}  // namespace

// Also runs with the first list, which a panel may set before it becomes active.
void UIResSpriteExGrid::Awake() {
  // The container doubles as the sign that the setup has run, so the call from SetData and the
  // engine's own do not build it twice.
  if (container) return;
  Ref<SceneObject> parent = Owner()->Parent();
  poolContainer_ = engine::AddChild(parent ? parent : Owner());
  poolContainer_->SetName("Pool");
  // Being inactive, this object hides the cells put below it. It lies outside the container, so
  // PushAll2Pool does not meet pooled cells again.
  poolContainer_->SetActive(false);

  Ref<SceneObject> holder = engine::AddChild(Owner());
  holder->SetName("Container");
  holder->Add<engine::BoxCollider>();  // so that the gaps between the cells drag the list, too
  holder->Add<engine::DragScrollView>();
  container = holder->Add<engine::Widget>();
  // PositionAt counts from the top left corner, so a change of size must leave that corner in
  // place.
  container->SetPivot(engine::Side::TopLeft);
  container->SetDepth(kContainerDepth);
  container->SetResizeCollider(true);
}

void UIResSpriteExGrid::SetData(Records records) {
  UIResSpriteExGrid::Awake();
  // Every cell goes back, even if its record is also in the new list, so all visible records are
  // bound afresh.
  PushAll2Pool();
  data_ = std::move(records);
  hasData_ = true;
  Refresh();
}

void UIResSpriteExGrid::Refresh() {
  // Records added through Data() are drawn only once SetData has been called.
  if (!hasData_ || !container) return;
  KeepPose(*container->Owner(), containerOffset, container->Owner()->LocalScale());
  // This compares pointers, not contents: a record changed in place keeps its cell as drawn until
  // ItemDataChange is called.
  if (indexed_ != data_) IndexRecords();
  if (Ref<engine::Camera> camera = ViewCamera()) {
    RecycleHiddenCells(*camera);  // first, so that the records that scroll in get these cells
    DrawVisibleCells(*camera);
  }
  ResizeContainer();
}

void UIResSpriteExGrid::IndexRecords() {
  // The copy also keeps the records alive, so the raw pointers used as keys stay valid.
  indexed_ = data_;
  firstIndex_.clear();
  for (int i = 0; i < std::ssize(indexed_); ++i) {
    // emplace keeps the first place of a duplicate. For the list A, null, B, A the index holds A
    // at 0 and B at 2; places 1 and 3 stay empty.
    if (indexed_[i]) firstIndex_.emplace(indexed_[i].get(), i);
  }
}

// Collects first and recycles afterwards, because Push2Pool erases from the dictionary being
// walked here.
void UIResSpriteExGrid::RecycleHiddenCells(const engine::Camera& camera) {
  for (const auto& [data, cell] : drawingDataDict_) {
    const auto index = firstIndex_.find(data.get());
    if (index == firstIndex_.end() || !IsNearScreen(camera, index->second)) removeList_.push_back(data);
  }
  for (const UIDataPtr& data : removeList_) Push2Pool(data);
  removeList_.clear();
}

// Walks the indexed copy, since binding a cell runs code that may change the list.
void UIResSpriteExGrid::DrawVisibleCells(const engine::Camera& camera) {
  for (int i = 0; i < std::ssize(indexed_); ++i) {
    if (!indexed_[i] || !IsNearScreen(camera, i) || firstIndex_.at(indexed_[i].get()) != i) continue;
    const UIDataPtr data = indexed_[i];
    // Binding happens only when a record gets its cell; a cell already drawn is merely moved, so
    // changed sizes or offsets show in the next frame.
    if (!drawingDataDict_.Contains(data)) {
      Ref<UIPanelBase> cell = Get(data);
      drawingDataDict_[data] = cell;  // also null, so that a record without a cell is not reported in every frame
      if (cell) cell->Owner()->SetName(std::to_string(i));
    }
    if (Ref<UIPanelBase> cell = drawingDataDict_[data]) KeepPose(*cell->Owner(), PositionAt(i), itemScale);
  }
}

// Tests the middle of the cell alone, from -0.2 up to but not including 1.2 of the screen on both
// axes. The margin therefore has to cover half a cell.
bool UIResSpriteExGrid::IsNearScreen(const engine::Camera& camera, int index) const {
  const Vec3 point = camera.WorldToViewport(container->Owner()->ToWorld({PositionAt(index), 0}));
  auto inside = [](float share) { return share >= -kViewMargin && share < 1 + kViewMargin; };
  return inside(point.x) && inside(point.y);
}

int UIResSpriteExGrid::PerLine() const { return limit >= 1 ? limit : std::numeric_limits<int>::max(); }

Vec2 UIResSpriteExGrid::PositionAt(int index) const {
  const int line = index / PerLine();
  const int place = index % PerLine();
  const Vec2 columnAndRow = arrangement == Arrangement::Horizontal ? Vec2(place, line) : Vec2(line, place);
  return (columnAndRow + 0.5f) * Vec2(cellWidth, -cellHeight);
}

Vec2 UIResSpriteExGrid::GetDataPos(const UIDataPtr& data) const {
  const auto found = std::ranges::find(data_, data);
  if (found == data_.end()) return Vec2(std::numeric_limits<float>::lowest());
  return PositionAt(static_cast<int>(found - data_.begin()));
}

// A full last line reserves one more.
void UIResSpriteExGrid::ResizeContainer() {
  const int count = static_cast<int>(data_.size());
  const int across = std::min(PerLine(), count);
  // For 12 records and limit 5 this gives 3 lines, and 10 records give 3 as well. An empty list
  // still has one.
  const int lines = count / PerLine() + 1;
  const bool rows = arrangement == Arrangement::Horizontal;
  ScreenTools::SetSize(container, cellWidth * (rows ? across : lines), cellHeight * (rows ? lines : across));
}

void UIResSpriteExGrid::ItemDataChange(const UIDataPtr& data) {
  // Indexing a missing record would add an entry without a cell, and DrawVisibleCells would then
  // take the record as already handled.
  if (!drawingDataDict_.Contains(data)) return;
  if (Ref<UIPanelBase> cell = drawingDataDict_[data]) cell->Bind(data);
}

void UIResSpriteExGrid::ResetPosition() {
  if (Ref<engine::ScrollView> view = Owner()->Get<engine::ScrollView>()) view->ResetPosition();
}

// Does not enter the cell in drawingDataDict_; DrawVisibleCells does that for the cells it asks
// for.
Ref<UIPanelBase> UIResSpriteExGrid::Get(const UIDataPtr& data) {
  if (!data || !container) return nullptr;
  Ref<UIPanelBase> cell = TakeFromPool(*data);
  if (!cell) cell = UIPanelBase::Create(data, kNewCellScale, container->Owner(), AssetsManager::AssetsType::UIPrefab);
  if (!cell) return nullptr;
  cell->Owner()->SetParent(container->Owner(), false);
  cell->Bind(data);
  return cell;
}

Ref<UIPanelBase> UIResSpriteExGrid::TakeFromPool(const UIDataBase& data) {
  const UIPanelBaseCfg* config = UIPanelBase::CellConfigOf(data);
  const engine::Type* wanted = config ? engine::TypeRegistry::Instance().Find(config->type) : nullptr;
  // Takes the cell returned last whose class is exactly the configured one; a subclass does not
  // match.
  for (auto pooled = poolList_.rbegin(); wanted && pooled != poolList_.rend(); ++pooled) {
    UIPanelBase* cell = pooled->Get();
    if (!cell || typeid(*cell) != wanted->CompilerType()) continue;
    // The base of a reverse iterator points one element further on, hence the step before
    // converting.
    poolList_.erase(std::next(pooled).base());
    return cell;
  }
  return nullptr;
}

void UIResSpriteExGrid::PutIntoPool(Ref<UIPanelBase> cell) {
  poolList_.push_back(cell);
  cell->Owner()->SetParent(poolContainer_, false);
  cell->Owner()->SetLocalPosition({0, 0, 0});
}

void UIResSpriteExGrid::Push2Pool(const UIDataPtr& data) {
  if (!drawingDataDict_.Contains(data)) return;
  if (Ref<UIPanelBase> cell = drawingDataDict_[data]) {
    PutIntoPool(cell);
    cell->Unbind(data);
  }
  // Entries without a cell are erased too, so such a record gets another try when it comes near
  // the screen again.
  drawingDataDict_.Erase(data);
}

void UIResSpriteExGrid::PushAll2Pool() {
  drawingDataDict_.Clear();
  if (!container) return;
  // A copy, since moving a cell to the pool changes the container's children.
  const std::vector<Ref<SceneObject>> children = container->Owner()->Children();
  // Pushed in reverse, the first child ends up last in the pool, where TakeFromPool looks first;
  // cells of one class are thus reused in their old order.
  for (const Ref<SceneObject>& child : std::views::reverse(children)) {
    if (Ref<UIPanelBase> cell = child->Get<UIPanelBase>()) PutIntoPool(cell);
  }
}

void UIResSpriteExGrid::Describe(engine::TypeInfo<UIResSpriteExGrid>& type) {
  FIELDS(isCreatAll, cellWidth, cellHeight, arrangement, limit, containerOffset, itemScale);
}

}  // namespace Tolvane::Mirel::View::Panel
