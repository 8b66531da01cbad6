#include "battle/fx/GLineTarget.h"

#include "assets/AssetsManager.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Material.h"

namespace Tolvane {
namespace {

constexpr const char* kMaterial = "characters/effects/material_target_line.mat";
constexpr float kWidth = 0.1f;
constexpr float kLeastSpacing = 0.01f;
constexpr int kMostSegments = 1000;  // a target may be parked far away

}  // namespace

void GLineTarget::Show() {
  if (!instance) instance = SceneObject::Create("______GLineTarget")->Add<GLineTarget>();
}

void GLineTarget::Start() {
  lineRender_ = Owner()->GetOrAdd<engine::LineRenderer>();
  lineRender_->SetWidthCurve({{{0, 0.1f}, {0.5f, 0.5f}, {1, 0.1f}}});
  lineRender_->SetWidth(kWidth);
  lineRender_->SetMaterials(
      {AssetsManager::LoadResources<engine::Material>(kMaterial, AssetsManager::AssetsType::Effect)});
}

void GLineTarget::Update() {
  const Ref<HeroEntity> hero = HeroEntity::instance;
  const bool isShown = hero && hero->currentTarget && !hero->isTargetLocked();
  lineRender_->SetEnabled(isShown);
  if (isShown) eventData(hero->headTopPosition(), hero->currentTarget->headTopPosition());
}

void GLineTarget::eventData(Vec3 from, Vec3 to) {
  curve_.pointArr = {from, (from + to) / 2.0f + Vec3(0, height, 0), to};
  const float halfDistance = curve_.distanceXZ();
  if (!(halfDistance > 0)) return;
  GMathBezier::mathCPPoint(curve_);
  GMathBezier::mathT(curve_);

  const float step = std::max(std::max(mul, kLeastSpacing) / halfDistance, 1.0f / kMostSegments);
  points_.clear();
  for (float t = 0; t <= 1; t += step) points_.push_back(GMathBezier::getBezier(curve_, t).result);
  lineRender_->SetPoints(points_);
}

}  // namespace Tolvane
