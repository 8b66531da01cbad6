#include "features/growth/reveals/PropertyRadar.h"

#include "config/Constants.h"
#include "config/TypeCsvServantClient.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace ScreenTools;

namespace {

constexpr Vec2 kSingle{72, 0}, kHeal{36, 63}, kControl{-36, 63}, kAoe{-72, 0}, kSupport{-36, -63}, kDefense{36, -63};

constexpr Color kFill = Kit::Rgb(0xFFC24B, 0.55f);

// A line that is drawn over the area.
void AddEdge(engine::Mesh& mesh, Vec3 from, Vec3 to) {
  constexpr float kHalfWidth = 1.2f;
  const Vec3 along = to - from;
  const Vec3 side = Vec3(-along.y, along.x, 0) * (kHalfWidth / std::max(glm::length(along), 1.0f));
  const int first = static_cast<int>(mesh.vertices.size());
  mesh.vertices.insert(mesh.vertices.end(), {from - side, from + side, to + side, to - side});
  mesh.colors.insert(mesh.colors.end(), 4, Kit::kGold);
  for (int corner : {0, 1, 2, 0, 2, 3}) mesh.triangles.push_back(first + corner);
}

}  // namespace

void PropertyRadar::Draw(int single, int aoe, int defense, int heal, int control, int support) {
  const auto point = [this](Vec2 tip, int grade) {
    const float share = static_cast<float>(VERTICES_COUNT - grade) / (VERTICES_COUNT - 1);
    return Vec3(tip * share, 1) * scale;
  };
  if (!mesh_) mesh_ = std::make_shared<engine::Mesh>();
  mesh_->Clear();
  mesh_->vertices = {Vec3(0, 0, scale), point(kSingle, single),   point(kHeal, heal),      point(kControl, control),
                     point(kAoe, aoe),  point(kSupport, support), point(kDefense, defense)};
  mesh_->colors.assign(VERTICES_COUNT, kFill);
  for (int corner = 1; corner < VERTICES_COUNT; ++corner) {
    const int next = corner % (VERTICES_COUNT - 1) + 1;
    mesh_->triangles.insert(mesh_->triangles.end(), {0, corner, next});
    AddEdge(*mesh_, mesh_->vertices[corner], mesh_->vertices[next]);
  }
  mesh_->Changed();
  if (meshFilter) meshFilter->SetShape(mesh_);

  const std::pair<Ref<engine::Sprite>, int> grades[] = {{singleIcon, single},   {healIcon, heal},
                                                        {supportIcon, support}, {aoeIcon, aoe},
                                                        {controlIcon, control}, {defenseIcon, defense}};
  for (const auto& [icon, grade] : grades) FitSprite(icon, GetEnumSprite(grade));
}

void PropertyRadar::Draw(const TypeCsvServantClient& servant) {
  Draw(servant.singleness, servant.aoe, servant.defense, servant.heal, servant.control, servant.support);
}

std::string PropertyRadar::GetEnumSprite(int grade) {
  constexpr const char* kGrades[] = {"SS", "S", "A", "B", "C", "D"};
  return grade >= 1 && grade <= std::ssize(kGrades) ? std::string("Attribute_Extent_") + kGrades[grade - 1] : "";
}

void PropertyRadar::Describe(engine::TypeInfo<PropertyRadar>& type) {
  FIELDS(scale, meshFilter, singleIcon, healIcon, supportIcon, aoeIcon, controlIcon, defenseIcon);
}

float StyleShareOf(const TypeCsvServantClient& servant) {
  const int whole = Constants::Number("STYLE_VALUE");
  return whole > 0 ? static_cast<float>(servant.style_num) / static_cast<float>(whole) : 0;
}

}  // namespace Tolvane
