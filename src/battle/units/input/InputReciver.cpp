#include "battle/units/input/InputReciver.h"

#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/units/ConstData.h"
#include "battle/units/EntityPool.h"
#include "battle/units/Hierarchy.h"
#include "battle/units/MngrData.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/input/HitBox.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Anchor.h"
#include "ui/framework/MngrUI.h"

namespace Tolvane {
namespace {

constexpr float kRayLength = 1000;
constexpr float kSlideThreshold = 10;  // pixels
constexpr double kLongestTap = 1;      // seconds; a finger that rests longer means the monster under it when it lifts

// The layout, in pixels of the reference screen
const Vec2 kReferenceScreen{1334, 750};
constexpr float kStickMargin = 16;
constexpr float kTopBarHeight = 90;
constexpr float kSkillButtonWidth = 140;
constexpr float kSkillStripHeight = 210;
constexpr float kSkillDiscRadius = 610;

Vec2 ScreenSize() { return Vec2(engine::Screen::Width(), engine::Screen::Height()); }

Vec2 ScreenScale() { return ScreenSize() / kReferenceScreen; }

Vec2 SkillCorner() { return {ScreenSize().x - engine::Anchor::SideCut(), 0}; }

bool HasRoundButtons() { return MngrData::instance().UIBattleSkillType() == MngrData::UIBattleSkillTypeEnum::Round; }

// The one that the touch area follows; null without one.
const engine::Touch* CurrentFinger() {
  const Ref<HitBox> area = HitBox::GetInstance();
  return area ? area->CurrentTouch() : nullptr;
}

// Up on the screen is away from the camera.
void RunAlong(Vec2 drag) {
  const Ref<HeroEntity> hero = HeroEntity::instance;
  const Ref<CameraControlSuper> camera = CameraControlSuper::instance();
  if (!hero || !camera) return;
  const Vec3 view = hero->feetPosition() - camera->Owner()->Position();
  hero->OnSlidingStart(engine::LookRotation({view.x, 0, view.z}) * Vec3(drag.x, 0, drag.y));
}

}  // namespace

// --- Picking

void InputReciver::Start() {
  instance = this;
  if (!hero) hero = Owner()->Get<HeroEntity>();
  const Ref<HitBox> area = HitBox::GetInstance();
  if (!area) return;
  area->onMouseDown += {this, &InputReciver::MouseDown};
  area->onPress += {this, &InputReciver::PressMouse};
  area->onRelease += {this, &InputReciver::ReleaseMouse};
}

Ref<Entity> InputReciver::SelectMonsterByPos() {
  const Ref<engine::Camera> camera = engine::Camera::Main();
  if (!camera || !HeroEntity::instance || HeroEntity::instance->isOfflineTest) return {};
  EntityPool::GetInstance().GetEnemyEntities(HeroEntity::instance, enemies_);
  std::erase_if(enemies_, [](const Ref<Entity>& enemy) { return !enemy->IsMonster(); });
  const engine::Touch* finger = CurrentFinger();
  const engine::Ray ray = camera->ScreenToRay(finger ? finger->position : engine::Input::Pointer());
  const Ref<Entity> hit = MonsterHitBy(ray);
  return hit ? hit : MonsterBeside(ray);
}

Ref<Entity> InputReciver::MonsterHitBy(const engine::Ray& ray) const {
  for (const Ref<Entity>& monster : enemies_) {
    if (monster->cannotChoose() || monster->IsTeammate(HeroEntity::instance) || !monster->collider()) continue;
    if (monster->collider()->Raycast(ray, kRayLength)) return monster;
  }
  return {};
}

Ref<Entity> InputReciver::MonsterBeside(const engine::Ray& ray) const {
  const Ref<SceneObject> plane = Hierarchy::groundPlane();
  const Ref<engine::Collider> ground = plane ? plane->Get<engine::Collider>() : Ref<engine::Collider>();
  const std::optional<engine::RayHit> hit = ground ? ground->Raycast(ray, kRayLength) : std::nullopt;
  if (!hit) return {};

  Ref<Entity> nearest;
  float shortest = RELEASE_SEARCH_RANGE;
  for (const Ref<Entity>& monster : enemies_) {
    const float distance = glm::distance(monster->feetPosition(), hit->point);
    if (distance >= shortest) continue;
    nearest = monster;
    shortest = distance;
  }
  return nearest;
}

void InputReciver::Describe(engine::TypeInfo<InputReciver>& type) { OPTIONALS(hero); }

// --- Layout

void InputReciverMkII::Start() {
  InputReciver::Start();
  ResetRect();
  engine::Screen::Resized() += {this, &InputReciverMkII::ResetRect};
}

void InputReciverMkII::ResetRect() {
  MAX_DRAG_DISTANCE = dragRatio * kReferenceScreen.y;
  const Vec2 margin = (MAX_DRAG_DISTANCE + kStickMargin) * ScreenScale();
  const Vec2 size = ScreenSize() - 2.0f * margin - Vec2(engine::Anchor::SideCut(), kTopBarHeight * ScreenScale().y);
  rect = {margin.x, margin.y, std::max(size.x, 0.0f), std::max(size.y, 0.0f)};
}

int InputReciverMkII::skillCount() {
  return static_cast<int>(Mirel::Level::BattlePlayerSettingManager::GetInstance().GetCurrSvInfoList().size());
}

float InputReciverMkII::skillWidth() {
  const int slots = skillCount() > 0 ? skillCount() + 1 : 0;
  return static_cast<float>(slots) * kSkillButtonWidth * ScreenScale().x;
}

float InputReciverMkII::skillHeight() { return kSkillStripHeight * ScreenScale().y; }

float InputReciverMkII::skillRadius() {
  const Vec2 pixelsPerUnit = ScreenSize() / Vec2(MngrUI::screenWidth(), MngrUI::screenHeight());
  return std::max(pixelsPerUnit.x, pixelsPerUnit.y) * kSkillDiscRadius;
}

bool InputReciverMkII::IsCurrPointInSkillBtnRegion(Vec2 point) const {
  if (skillCount() == 0) return false;
  if (HasRoundButtons()) return glm::distance(point, SkillCorner()) <= skillRadius();
  return point.x >= ScreenSize().x - skillWidth() && point.y <= skillHeight();
}

// --- The finger

Vec2 InputReciverMkII::getCurrentPoint() const {
  const engine::Touch* finger = CurrentFinger();
  return finger ? finger->position : Vec2(0);
}

bool InputReciverMkII::IsFingerResting() {
  return instance && !instance->isSliding && engine::Time::Now() >= instance->pressedAt_ + kLongestTap;
}

void InputReciverMkII::MouseDown() {
  if (IsCurrPointInSkillBtnRegion(getCurrentPoint())) return;
  mouseStartPoint = currMousePoint = getCurrentPoint();
  SaveSelectedMonsterOnPress();
  pressedAt_ = engine::Time::Now();
  isSliding = false;
}

void InputReciverMkII::PressMouse() {
  if (glm::distance(getCurrentPoint(), mouseStartPoint) > kSlideThreshold) isSliding = true;
  if (isSliding) Sliding();
}

void InputReciverMkII::ReleaseMouse() {
  const bool hasStayed = glm::distance(getCurrentPoint(), mouseStartPoint) <= kSlideThreshold;
  const bool isTap = hasStayed && !IsFingerResting();
  mouseStartPoint = Vec2(ConstData::EMPTY_POSITION);
  reachRect = false;
  if (!hero) hero = HeroEntity::instance;
  if (hero && isSliding) {
    hero->AdvExecFinishMove();
  } else if (hero && isTap && EntityPool::IsCanSelected(unitOnPress_)) {
    hero->OnTapUnit(unitOnPress_);  // even if he has run on since, or the camera has moved
  } else if (hero) {
    const Ref<Entity> unit = SelectMonsterByPos();
    if (hasStayed || unit == unitOnPress_) hero->OnTapUnit(unit);
  }
  isSliding = false;
}

void InputReciverMkII::Sliding() {
  currMousePoint = getCurrentPoint();
  const bool floats = !MngrData::instance().IsLockJoyStick();
  reachRect = floats && IsCurrPointInSkillBtnRegion(currMousePoint);
  if (reachRect) PushOriginOutOfButtons();

  const Vec2 drag = currMousePoint - mouseStartPoint;
  if (floats && !reachRect && glm::length(drag) > MAX_DRAG_DISTANCE) DragOrigin(drag);
  RunAlong(drag);
}

void InputReciverMkII::PushOriginOutOfButtons() {
  Vec2 origin{currMousePoint.x, rect.y + skillHeight()};
  if (HasRoundButtons()) {
    const Vec2 corner = SkillCorner();
    const Vec2 outwards = Vec2(std::min(currMousePoint.x, corner.x), currMousePoint.y) - corner;
    origin = corner + glm::normalize(outwards == Vec2(0) ? Vec2(-1, 1) : outwards) * skillRadius();
  }
  mouseStartPoint = ClampToRect(origin);
}

// Held by an edge, the origin slides along it and keeps the finger at the stick's radius on the axis that is free.
void InputReciverMkII::DragOrigin(Vec2 drag) {
  const Vec2 alongEdges = mouseStartPoint + drag - glm::clamp(drag, -MAX_DRAG_DISTANCE, MAX_DRAG_DISTANCE);
  Vec2 origin = currMousePoint - glm::normalize(drag) * MAX_DRAG_DISTANCE;
  if (ClampToRect(origin).x != origin.x) {
    origin.y = alongEdges.y;
    reachRect = true;
  }
  if (ClampToRect(origin).y != origin.y) {
    origin.x = alongEdges.x;
    reachRect = true;
  }
  mouseStartPoint = ClampToRect(origin);
}

Vec2 InputReciverMkII::ClampToRect(Vec2 point) const {
  return glm::clamp(point, Vec2(rect.x, rect.y), Vec2(rect.x + rect.width, rect.y + rect.height));
}

void InputReciverMkII::Describe(engine::TypeInfo<InputReciverMkII>& type) { FIELDS(dragRatio); }

}  // namespace Tolvane
