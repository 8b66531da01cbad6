#include "battle/fx/RendererUtil.h"

#include <ranges>

#include "assets/AssetsManager.h"
#include "battle/fx/WarningArea.h"
#include "battle/skills/Skill.h"
#include "battle/units/Entity.h"
#include "battle/units/GroundMath.h"
#include "battle/units/Hierarchy.h"

namespace Tolvane {
namespace {

enum ChargeRange { kAroundTargets = 3, kSector = 4, kRectangle = 5 };
constexpr float kCentimetresPerMetre = 100;
constexpr float kHeightAboveFloor = 0.1f;
constexpr float kHalfTurn = 180;

template <class Area>
Ref<Area> Create(const char* path, const Ref<CharacterBase>& master, bool breakable, float duration, Vec3 position) {
  if (!master) return nullptr;
  const Ref<SceneObject> model = AssetsManager::LoadResources(path, AssetsManager::AssetsType::Effect);
  if (!model || !model->Get<Area>()) return nullptr;
  const Ref<Area> area = engine::Instantiate(model->Get<Area>());
  RendererUtil::SetProperties(*area, master, breakable, duration, position);
  return area;
}

std::vector<Ref<BaseRenderer>> CirclesAroundTargets(const Skill& skill, float radius, float duration) {
  std::vector<Ref<BaseRenderer>> areas;
  const Target& targets = skill.releaseTarget;
  if (targets.type == Target::TYPE_POINT) {
    for (const Vec3& point : targets.points | std::views::reverse) {
      // The height lifts a point at the world's origin off the zero that stands for the caster's place.
      const Vec3 place = WithHeight(point, kHeightAboveFloor);
      areas.push_back(RendererUtil::CreateCircleRenderer(skill.entity, true, radius, duration, place));
    }
  } else {
    for (const Ref<Entity>& unit : targets.entities | std::views::reverse)
      areas.push_back(RendererUtil::CreateCircleRenderer(unit, true, radius, duration));
  }
  return areas;
}

}  // namespace

std::vector<Ref<BaseRenderer>> RendererUtil::DisplayWarningRenderer(const Skill& skill) {
  const SkillProperty& charge = skill.property;
  const float duration = charge.warningRangeTime != 0 ? charge.warningRangeTime : charge.chargeTime;
  const float size = charge.chargeRangeArg1 / kCentimetresPerMetre;

  std::vector<Ref<BaseRenderer>> areas;
  switch (charge.chargeRangeType) {
    case kAroundTargets:
      areas = CirclesAroundTargets(skill, size, duration);
      break;
    case kSector:
      areas = {CreateSectorRenderer(skill.entity, true, charge.chargeRangeArg2 / 2, size, duration)};
      break;
    case kRectangle:
      areas = {CreateRectRenderer(skill.entity, true, size, charge.chargeRangeArg2 / kCentimetresPerMetre, duration)};
      break;
  }
  std::erase_if(areas, [](const Ref<BaseRenderer>& area) { return !area; });
  return areas;
}

Ref<WarningAreaSqr> RendererUtil::CreateRectRenderer(Ref<CharacterBase> master, bool breakable, float width,
                                                     float height, float duration) {
  const auto area = Create<WarningAreaSqr>(RESOURCE_RECT, master, breakable, duration, {});
  if (!area) return nullptr;
  area->width = width;
  area->height = height;
  return area;
}

Ref<WarningAreaCircle> RendererUtil::CreateSectorRenderer(Ref<CharacterBase> master, bool breakable,
                                                          float halfSideAngles, float radius, float duration,
                                                          Vec3 position) {
  const auto area = Create<WarningAreaCircle>(RESOURCE_CIRCLE, master, breakable, duration, position);
  if (!area) return nullptr;
  area->halfSideAngles = halfSideAngles;
  area->radius = radius;
  return area;
}

Ref<WarningAreaCircle> RendererUtil::CreateCircleRenderer(Ref<CharacterBase> master, bool breakable, float radius,
                                                          float duration, Vec3 position) {
  return CreateSectorRenderer(master, breakable, kHalfTurn, radius, duration, position);
}

void RendererUtil::SetProperties(BaseRenderer& area, Ref<CharacterBase> master, bool breakable, float duration,
                                 Vec3 position) {
  SceneObject& object = *area.Owner();
  if (position == Vec3(0) && master) {
    position = master->Owner()->LocalPosition();
    object.SetEulerAngles(master->Owner()->LocalEulerAngles() + Vec3(0, kHalfTurn, 0));  // units face backwards
  }
  object.SetPosition(WithHeight(position, FloorHeight() + kHeightAboveFloor));
  object.SetParent(Hierarchy::mainLayer());
  area.duration = duration;
  area.breakable = breakable;
  area.master = master;
}

}  // namespace Tolvane
