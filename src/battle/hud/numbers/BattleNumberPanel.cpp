#include "battle/hud/numbers/BattleNumberPanel.h"

#include <glm/trigonometric.hpp>

#include "battle/hud/numbers/BattleNumberItem.h"
#include "battle/units/StepOrder.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Widget.h"

namespace Tolvane {
namespace {

void AddTo(std::optional<DamageInfo>& sum, const DamageInfo& record) {
  if (!sum) {
    sum = record;
    return;
  }
  sum->physicValue += record.physicValue;
  sum->magicValue += record.magicValue;
  sum->solidValue += record.solidValue;
  sum->healValue += record.healValue;
  sum->isCritical |= record.isCritical;
}

}  // namespace

void BattleNumberPanel::Show(const DamageInfo& damageInfo) {
  if (!current) return;
  if (!damageInfo.player) return UtilLog::Log("主角为null");
  if (damageInfo.target.Id() == 0) return UtilLog::LogError("受击方为null！");
  current->queued_.push_back(damageInfo);
}

void BattleNumberPanel::LateUpdate() {
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::Space)) ShowSamples();
  if (!queued_.empty()) ClearDamageInfo();
}

// For designers: one number in each animation, over the hero.
void BattleNumberPanel::ShowSamples() {
  if (!HeroEntity::instance) return;
  const Ref<SceneObject> hero = HeroEntity::instance->Owner();
  Show({.target = hero, .player = hero, .isDamage = true, .physicValue = 1234, .isHit = true});
  Show({.target = hero, .player = hero, .healValue = 567, .isHit = true});
  Show({.target = hero, .player = hero, .healValue = 890, .isHit = true, .isCritical = true});
  Show({.target = hero, .player = hero, .isDodge = true});
}

bool BattleNumberPanel::FindCameras() {
  if (!targetCamera) targetCamera = engine::Camera::Main();
  if (const Ref<SceneObject> object = uiCamera ? nullptr : engine::Find("UI Root (3D)/Camera"))
    uiCamera = object->Get<engine::Camera>();
  return targetCamera && uiCamera;
}

void BattleNumberPanel::ClearDamageInfo() {
  if (!cloneSourece || !FindCameras()) return queued_.clear();
  std::erase_if(queued_, [](const DamageInfo& record) { return !record.target; });
  while (!queued_.empty()) {
    const Ref<SceneObject> target = queued_.front().target;
    ShowRecordsOf(target);
    std::erase_if(queued_, [&](const DamageInfo& record) { return record.target == target; });
  }
}

// Words are never merged: a dodge must not hide the blows that did land.
void BattleNumberPanel::ShowRecordsOf(Ref<SceneObject> target) {
  std::optional<DamageInfo> combined;
  for (const DamageInfo& record : queued_) {
    if (record.target != target) continue;
    if (record.isCombin && !BattleNumberItem::WordOf(record))
      AddTo(combined, record);
    else
      CreatNum(record);
  }
  if (combined) CreatNum(*combined);
}

void BattleNumberPanel::CreatNum(const DamageInfo& record) {
  constexpr float kScatter = 0.2f * roleHeadOffset.y;
  constexpr float kAwayFromViewer = 0.6f;
  if (!BattleNumberItem::HasGlyphs(record)) return;
  Vec3 start = targetCamera->WorldToViewport(record.target->Position() + roleHeadOffset + RandomVector(kScatter));
  start.z = std::abs(uiCamera->Owner()->Position().z);

  const Vec3 direction = LaunchDirection(record, start);
  const Vec3 heading = Vec3(direction.x * speedScaleX, direction.y, kAwayFromViewer) + RandomVector(speedDirRandom);
  const Ref<BattleNumberItem> item = TakeItem();
  item->speed = engine::Normalize(heading) * (speed + random_.Float(0, speedRandom)) * engine::Time::FixedDelta();
  item->depth = itemDepth_++;
  item->Owner()->SetPosition(uiCamera->ViewportToWorld(start));
  item->Init(record);
}

// Upwards and away from the attacker, within the limits of tilt.
Vec3 BattleNumberPanel::LaunchDirection(const DamageInfo& record, Vec3 start) const {
  Vec3 direction(0.5f);
  if (record.attacker && record.attacker != record.target)
    direction = start - targetCamera->WorldToViewport(record.attacker->Position());
  direction.y = std::abs(direction.y);

  const float side = direction.x > 0 ? 1 : -1;
  const float tilt = engine::Angle(direction, {side, 0, 0});
  if (tilt >= tiltMin && tilt <= tiltMax) return direction;
  const float limit = glm::radians(tilt > tiltMax ? tiltMax : tiltMin);
  return {side * std::cos(limit), std::sin(limit), 0};
}

Vec3 BattleNumberPanel::RandomVector(float range) {
  return Vec3{random_.Unit(), random_.Unit(), random_.Unit()} * range;
}

Ref<BattleNumberItem> BattleNumberPanel::TakeItem() {
  std::erase_if(poolList_, [](const Ref<BattleNumberItem>& item) { return !item; });
  if (poolList_.empty()) return engine::AddChild(Owner(), cloneSourece);
  const Ref<BattleNumberItem> item = poolList_.front();
  poolList_.erase(poolList_.begin());
  return item;
}

void BattleNumberPanel::Push(Ref<BattleNumberItem> num) {
  if (!num || std::ranges::count(poolList_, num) > 0) return;
  poolList_.push_back(num);
  num->Owner()->SetActive(false);
}

void BattleNumberPanel::Clear() {
  queued_.clear();
  for (const Ref<BattleNumberItem>& item : Owner()->GetAllInChildren<BattleNumberItem>()) Push(item);
}

void BattleNumberPanel::Describe(engine::TypeInfo<BattleNumberPanel>& type) {
  type.Order(StepOrder::kDisplays);
  FIELDS(cloneSourece);
  OPTIONALS(uiCamera, targetCamera);
  FIELDS(gravity, speed, speedScaleX, speedRandom, speedDirRandom, tiltMin, tiltMax);
}

}  // namespace Tolvane
