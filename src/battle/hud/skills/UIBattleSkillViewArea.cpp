#include "battle/hud/skills/UIBattleSkillViewArea.h"

#include "assets/AssetsManager.h"
#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/hud/HudWindow.h"
#include "battle/skills/SkillProperty.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"

namespace Tolvane {
namespace {

// SkillProperty::chargeRangeType. All other kinds have no shape.
constexpr int kKindRange = 1, kKindSpot = 3, kKindSector = 4, kKindLane = 5, kKindSpotAtRange = 7;
constexpr float kUnlimitedRange = 2147483648.0f;

float Metres(float hundredths) { return hundredths / 100; }

Asset<engine::Material> MaterialOf(const Ref<SceneObject>& shape) {
  const Ref<engine::Renderer> renderer = shape ? shape->GetInChildren<engine::Renderer>(true) : nullptr;
  return renderer ? renderer->OwnMaterial() : nullptr;
}

// Turns the x axis to where the stick points on the ground, as the player sees it.
Quat RotationOf(Vec3 aim) {
  const Ref<CameraControlSuper> rig = CameraControlSuper::instance();
  const Ref<engine::Camera> camera = rig ? rig->mainCamera() : nullptr;
  const Vec3 right = camera ? camera->Owner()->Right() : Vec3(0, 0, 1);
  return engine::LookRotation(engine::LookRotation({-right.x, 0, -right.z}) * Vec3(aim.x, 0, aim.z));
}

}  // namespace

UIBattleSkillViewArea::UIBattleSkillViewArea()
    : view_(AssetsManager::LoadAndInstantiate("prefab/parts/UISkillArea", AssetsManager::AssetsType::UIPrefab)),
      shapes_{Hud::Child(view_, "RoundDir"), Hud::Child(view_, "RoundO"), Hud::Child(view_, "RecO"),
              Hud::Child(view_, "RecV")} {
  hide();
}

UIBattleSkillViewArea::~UIBattleSkillViewArea() { engine::Destroy(view_); }

void UIBattleSkillViewArea::SetColor(Color color) {
  if (std::exchange(color_, color) != color) viewChange_ = true;
}

void UIBattleSkillViewArea::hide() {
  viewChange_ = true;
  Hud::Show(view_, false);
}

void UIBattleSkillViewArea::draw(const SkillProperty& skill, Vec3 heroFeet, Vec3 aim) {
  if (!view_) return;
  const bool hasRange = skill.distanceMaxCast != kUnlimitedRange && skill.chargeRangeType > 0;
  view_->SetPosition(heroFeet);
  Hud::Show(shapes_[kRange], hasRange);
  drawViewHide(skill.chargeRangeType);
  SetNumber(kRange, "_Size", hasRange ? 2 * skill.distanceMaxCast : 0);
  LayAimedShape(skill, aim);
}

bool UIBattleSkillViewArea::IsShown(Shape shape, int rangeKind) {
  switch (rangeKind) {
    case kKindRange:
      return shape == kRange;
    case kKindSpot:
    case kKindSpotAtRange:
      return shape == kRange || shape == kSpot;
    case kKindSector:
      return shape == kRange || shape == kSector;
    case kKindLane:
      return shape == kLane;
    default:
      return false;
  }
}

void UIBattleSkillViewArea::drawViewHide(int rangeKind) {
  Hud::Show(view_, true);
  if (!std::exchange(viewChange_, false)) return;
  for (const Shape shape : {kLane, kRange, kSpot, kSector}) {
    Hud::Show(shapes_[shape], IsShown(shape, rangeKind));
    if (const auto material = MaterialOf(shapes_[shape])) material->SetColor("_TintColor", color_);
  }
}

void UIBattleSkillViewArea::LayAimedShape(const SkillProperty& skill, Vec3 aim) const {
  const int kind = skill.chargeRangeType;
  const Quat rotation = RotationOf(engine::Normalize(aim));
  if (IsShown(kSpot, kind)) {
    const float reach = skill.distanceMaxCast * (kind == kKindSpot ? glm::length(aim) : 1);
    SetNumber(kSpot, "_Size", 2 * Metres(skill.chargeRangeArg1));
    Hud::SetPosition(shapes_[kSpot], rotation * Vec3(reach, 0, 0));
  } else if (kind == kKindSector && shapes_[kSector]) {
    SetNumber(kSector, "_Size", 2 * Metres(skill.chargeRangeArg1));
    SetNumber(kSector, "_Angle", skill.chargeRangeArg2);
    shapes_[kSector]->SetLocalRotation(rotation);
  } else if (kind == kKindLane && shapes_[kLane]) {
    SetNumber(kLane, "_Height", Metres(skill.chargeRangeArg1));
    SetNumber(kLane, "_Width", Metres(skill.chargeRangeArg2));
    shapes_[kLane]->SetLocalRotation(rotation);
  }
}

void UIBattleSkillViewArea::SetNumber(Shape shape, const char* property, float value) const {
  if (const auto material = MaterialOf(shapes_[shape])) material->SetFloat(property, value);
}

std::optional<Vec3> UIBattleSkillViewArea::releaseData(const SkillProperty& skill) const {
  const auto along = [this](Shape shape, float metres) -> std::optional<Vec3> {
    if (!shapes_[shape]) return std::nullopt;
    return shapes_[shape]->Position() + shapes_[shape]->Right() * metres;
  };
  if (!isShow()) return std::nullopt;  // the shapes still lie where an earlier aim left them
  if (IsShown(kSpot, skill.chargeRangeType)) return along(kSpot, 0);
  if (skill.chargeRangeType == kKindSector) return along(kSector, Metres(skill.chargeRangeArg1));
  if (skill.chargeRangeType == kKindLane) return along(kLane, Metres(skill.chargeRangeArg2));
  return std::nullopt;
}

}  // namespace Tolvane
