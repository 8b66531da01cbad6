#include "features/chapters/retired/MapPoints.h"

#include "battle/levels/PlayModeMngr.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvMapPoint.h"
#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "features/activities/AwardUtils.h"
#include "model/GameState.h"
#include "rules/ActiveInfoHelper.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace ScreenTools;
namespace Text = engine::Text;

namespace {

constexpr const char* kPointName = "Map_";
constexpr const char* kIconName = "MapIcon_";

struct PointEntry {
  int64_t id = 0, parent = 0;
  Vec3 place;
};

// Unreadable entries and repeated ids are left out.
std::vector<PointEntry> ReadPoints(const TypeCsvMapPoint& row) {
  constexpr size_t kFields = 5;
  std::vector<PointEntry> points;
  for (const std::vector<std::string>& entry : row.point) {
    if (entry.size() < kFields) continue;
    const auto id = Text::ToInt64(entry[0]), parent = Text::ToInt64(entry[1]);
    const auto x = Text::ToInt(entry[2]), y = Text::ToInt(entry[3]), z = Text::ToInt(entry[4]);
    const bool isReadable = id && parent && x && y && z;
    if (!isReadable || std::ranges::find(points, *id, &PointEntry::id) != points.end()) {
      engine::Log::Error("map {}: the point \"{}\" is left out", row.ID, Text::Join(entry, ","));
      continue;
    }
    points.push_back({*id, *parent, Vec3(*x, *y, *z)});
  }
  return points;
}

float Sign(float value) { return value < 0 ? -1.0f : 1.0f; }
Vec3 QuarterTurn(Vec3 way, float direction) { return {-way.y * direction, way.x * direction, way.z}; }

void WriteStraightLine(engine::Mesh& mesh, Vec3 way, float width) {
  const Vec3 side = glm::normalize(way) * width;
  const Vec3 left = QuarterTurn(side, 1), right = QuarterTurn(side, -1);
  mesh.vertices = {left, right, left + way, right + way};
  mesh.uv = {{0, 0}, {0, 1}, {-1, 0}, {1, 1}};
  mesh.triangles = {0, 2, 1, 1, 2, 3};
}

// Along x first, then along y.
void WriteBentLine(engine::Mesh& mesh, Vec3 way, float width) {
  const float corner = width * Sign(way.y) * Sign(-way.x), up = Sign(way.y);
  const Vec3 low{0, -width, 0}, high{0, width, 0};
  mesh.vertices = {low,
                   high,
                   low + Vec3(way.x - corner, 0, 0),
                   high + Vec3(way.x + corner, 0, 0),
                   QuarterTurn(high, -up) + way,
                   QuarterTurn(high, up) + way};
  mesh.uv = {{0, 0}, {0, 1}, {-1, 0}, {1, 1}, {0, 1}, {0, 0}};
  mesh.triangles = {0, 2, 1, 1, 2, 3, 3, 2, 4, 4, 2, 5};
}

}  // namespace

// Points

bool UIMapPointLoad::UIMapPointLoadData::IsComplete() const {
  try {
    return Mirel::Data::Entity::ActiveInfoHelper::CheckActivityInstanceClear(ID) > 0;
  } catch (...) {
    engine::Log::Caught();
    return false;
  }
}

UIMapPointIconType UIMapPointLoad::UIMapPointLoadData::viewType() const {
  if (IsComplete()) return UIMapPointIconType::complete;
  return !parentPoint || parentPoint->IsComplete() ? UIMapPointIconType::unlock : UIMapPointIconType::islock;
}

// The map

void UIMapPointLoad::LoadByID(int64_t id) { LoadByData(GameTables().GetMapPoint(id)); }

void UIMapPointLoad::LoadByData(const TypeCsvMapPoint* row) {
  Clear();
  if (!row) return;
  DrawPoint(*row);
  DrawLine();
  DrawIcon();
}

UIMapPointLoad::UIMapPointLoadData* UIMapPointLoad::GetDataByID(int64_t id) {
  const auto found = pointHash_.find(id);
  return found == pointHash_.end() ? nullptr : &found->second;
}

std::vector<const UIMapPointLoad::UIMapPointLoadData*> UIMapPointLoad::pointList() const {
  std::vector<const UIMapPointLoadData*> points;
  for (const auto& [id, point] : pointHash_) points.push_back(&point);
  return points;
}

std::vector<int64_t> UIMapPointLoad::pointID() const {
  std::vector<int64_t> ids;
  for (const auto& [id, point] : pointHash_) ids.push_back(id);
  return ids;
}

Ref<SceneObject> UIMapPointLoad::Places() const {
  const Ref<SceneObject> source = Child(Owner(), POINT_PATH);
  return source ? source->Parent() : nullptr;
}

void UIMapPointLoad::Clear() {
  for (const Ref<SceneObject>& ground : bgList_) engine::Destroy(ground);
  bgList_.clear();
  for (const auto& [id, point] : pointHash_) {
    engine::Destroy(point.view);
    engine::Destroy(point.icon);
  }
  pointHash_.clear();
}

void UIMapPointLoad::DrawPoint(const TypeCsvMapPoint& row) {
  const Ref<SceneObject> source = Child(Owner(), POINT_PATH);
  if (!source) return;
  const std::vector<PointEntry> entries = ReadPoints(row);
  for (const PointEntry& entry : entries) {
    UIMapPointLoadData& point = pointHash_[entry.id];
    point.ID = entry.id;
    point.view = GUtilUISuper::cloneObject(source, kPointName + std::to_string(entry.id));
    point.view->SetLocalPosition(entry.place);
  }
  for (const PointEntry& entry : entries) {
    UIMapPointLoadData* parent = GetDataByID(entry.parent);
    if (!parent) continue;
    pointHash_[entry.id].parentPoint = parent;
    parent->nextPointData.push_back(&pointHash_[entry.id]);
  }
}

void UIMapPointLoad::DrawLine() {
  for (const auto& [id, point] : pointHash_) {
    if (point.view) DrawLineTo(point);
  }
}

void UIMapPointLoad::DrawLineTo(const UIMapPointLoadData& point) const {
  constexpr float kLevel = 10;  // up to this difference in height the line runs straight
  auto renderer = point.view->Get<engine::MeshRenderer>();
  if (renderer) renderer->SetShape(nullptr);
  if (!point.parentPoint || !point.parentPoint->view) return;
  if (!renderer) renderer = point.view->Add<engine::MeshRenderer>();
  const Vec3 way = point.parentPoint->view->LocalPosition() - point.view->LocalPosition();
  if (way == Vec3(0)) return;
  const auto mesh = std::make_shared<engine::Mesh>();
  std::abs(way.y) > kLevel ? WriteBentLine(*mesh, way, lineWidth) : WriteStraightLine(*mesh, way, lineWidth);
  mesh->colors.assign(mesh->vertices.size(), Color(0));
  mesh->Changed();
  renderer->SetShape(mesh);
  if (material) renderer->SetMaterials({material});
}

void UIMapPointLoad::DrawIcon() {
  static constexpr const char* kIcons[] = {"Checkpoint_Icon_2", "Checkpoint_Icon_1", "Checkpoint_Icon_3"};
  for (const auto& [id, point] : pointHash_) {
    if (point.view) SetSpriteName(point.view->Get<engine::Sprite>(), kIcons[static_cast<int>(point.viewType())]);
  }
}

void UIMapPointLoad::ModfineData() {
  const auto isGone = [](const UIMapPointLoadData& point) {
    return !point.view || point.view->Name() != kPointName + std::to_string(point.ID);
  };
  for (auto& [id, point] : pointHash_) {
    if (!isGone(point)) continue;
    for (UIMapPointLoadData* next : point.nextPointData) next->parentPoint = nullptr;
    if (point.parentPoint) std::erase(point.parentPoint->nextPointData, &point);
  }
  std::erase_if(pointHash_, [&](const auto& entry) { return isGone(entry.second); });
  const Ref<SceneObject> places = Places();
  for (const char* prefix : {kPointName, kIconName}) {
    for (int i = 0; places && i < places->ChildCount(); ++i) {
      const Ref<SceneObject> object = places->Child(i);
      const std::string& name = object->Name();
      const int64_t id = name.starts_with(prefix) ? Text::ToInt64(name.substr(strlen(prefix))).value_or(0) : 0;
      if (id <= 0) continue;
      if (prefix == kPointName && !GetDataByID(id)) pointHash_[id] = {.ID = id, .view = object};
      if (prefix == kIconName && GetDataByID(id)) pointHash_[id].icon = object;
    }
  }
}

void UIMapPointLoad::Describe(engine::TypeInfo<UIMapPointLoad>& type) { FIELDS(material, lineWidth); }

// The window

Ref<UIMapPointLoad> UIMapPoint::ViewMapPointLoad() const { return Owner()->Get<UIMapPointLoad>(); }

void UIMapPoint::LoadByID(int64_t id) {
  ViewMapPointLoad()->LoadByID(id);
  initListener();  // the points are new
}

void UIMapPoint::Map(const std::vector<std::string>& args) {
  const int64_t id = args.empty() ? 0 : Text::ToInt64(args[0]).value_or(0);
  const UIMapPointLoad::UIMapPointLoadData* point = ViewMapPointLoad()->GetDataByID(id);
  if (!point) return Warn(GlobalErrorCode::LV_INSTANCE_IS_NULL);
  if (point->viewType() == UIMapPointIconType::islock) return Warn(GlobalErrorCode::LV_INSTANCE_IS_LOCK);
  Mirel::Playmode::PlayModeMngr::GetInstance().GetNewActivityProgressLine(id);
  GoTo(UISceneID::LEVEL_DETAIL_SCENE, nullptr, StateOf(UISceneID::TRAINING_SCENE));
}

void UIMapPoint::Describe(engine::TypeInfo<UIMapPoint>& type) { METHODS(LoadByID, Map); }

int64_t& Mirel::View::Panel::TrainingPanelControl::ID() {
  return Mirel::Common::Utils::AwardUtils::GetInstance().trainingSceneID;
}

void Mirel::View::Panel::TrainingPanelControl::OpenPanel(UIDataPtr data) {
  UIPanelBase::OpenPanel(std::move(data));
  Owner()->GetOrAdd<UIMapPoint>()->LoadByID(ID());
}

}  // namespace Tolvane
