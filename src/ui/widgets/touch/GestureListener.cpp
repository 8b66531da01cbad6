#include "ui/widgets/touch/GestureListener.h"

#include "core/UtilLog.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"

namespace Tolvane {
namespace {

using Gesture = GestureResult::GestureTypes;
using Direction = GestureResult::SwipeDirectionTypes;

constexpr float kEndless = 1e6f;

// A diagonal counts as vertical.
Direction DirectionOf(Vec2 way) {
  if (way == Vec2()) return Direction::Unknown;
  if (std::abs(way.y) >= std::abs(way.x)) return way.y > 0 ? Direction::Up : Direction::Down;
  return way.x < 0 ? Direction::Left : Direction::Right;
}

}  // namespace

GestureResult::GestureResult(std::string name, GestureTypes gestureTypes, std::shared_ptr<const Points> trackPoints,
                             std::shared_ptr<const Colliders> clickColls)
    : gestureTypes(gestureTypes),
      name(std::move(name)),
      clickCount(static_cast<int>(clickColls->size())),
      trackPoints(trackPoints),
      clickColls(clickColls) {
  if (gestureTypes != Gesture::Swipe || trackPoints->empty()) return;
  swipeVector = engine::Normalize(Vec3(trackPoints->back() - trackPoints->front(), 0));
  swipeDirection = DirectionOf(swipeVector);
}

std::string GestureResult::ToString() const {
  constexpr const char* kGestures[] = {"Unknown", "Click", "LongPress", "Swipe", "Knead"};
  constexpr const char* kDirections[] = {"Unknown", "Up", "Down", "Left", "Right"};
  return fmt::format(
      "gestureTypes = {}\n\tname = {}\n\tclickCount = {}\n\ttrackPoints = {}\n\tclickColls = {}\n\t"
      "swipeVector = ({:.1f}, {:.1f})\n\tswipeDirection = {}\n\t",
      kGestures[static_cast<int>(gestureTypes) + 1], name, clickCount, trackPoints->size(), clickColls->size(),
      swipeVector.x, swipeVector.y, kDirections[static_cast<int>(swipeDirection) + 1]);
}

Ref<engine::Collider> GestureListener::GetCollByPosition(Vec2 mousePos) const {
  const auto hit = engine::Physics::Raycast(cam->ScreenToRay(mousePos), kEndless, eventMask);
  return hit && hit->object->Tag() == eventTag ? hit->collider : nullptr;
}

void GestureListener::CheckGesture() {
  const GestureResult decided("", Classify(), trackPoints_, clickColls_);
  result_ = decided;
  OnGetGesture.CallGuarded(decided);
}

Gesture GestureListener::Classify() const {
  const bool moved = Reached(std::nextafter(CLICK_DISTANCE_TOLERANCE, kEndless), kEndless);
  if (IsLong()) {
    if (Reached(KNEAD_DISTANCE_MIN, KNEAD_DISTANCE_MAX)) return Gesture::Knead;
    return moved ? Gesture::Unknown : Gesture::LongPress;
  }
  if (!moved) return clickColls_->size() == 1 ? Gesture::Click : Gesture::Unknown;
  const float length = glm::distance(trackPoints_->front(), trackPoints_->back());
  return length >= SWIPE_DISTANCE_THRESHOLD ? Gesture::Swipe : Gesture::Unknown;
}

bool GestureListener::IsLong() const { return engine::Time::Now() - startTime_ > LONG_PRESS_THRESHOLD; }

// Whether a recorded point lies in this range of distances from the first one.
bool GestureListener::Reached(float least, float below) const {
  return std::ranges::any_of(*trackPoints_, [&](Vec2 point) {
    const float distance = glm::distance(point, trackPoints_->front());
    return distance >= least && distance < below;
  });
}

void GestureListener::Update() {
  if (!cam) {
    UtilLog::LogError("未设置摄像机!");
    return;
  }
  const engine::Touch* touch = finger_.Follow();
  if (!touch) return;
  if (IsOver(*touch)) return End();
  if (touch->phase == engine::TouchPhase::Began) Begin(touch->position);
  Track(touch->position);
}

void GestureListener::Begin(Vec2 pointer) {
  startTime_ = engine::Time::Now();
  prevPos_ = pointer;
  trackPoints_->assign(1, pointer);
  clickColls_->clear();
  if (const Ref<engine::Collider> touched = GetCollByPosition(pointer)) clickColls_->push_back(touched);
  result_.reset();
  OnBegan.CallGuarded(pointer);
}

void GestureListener::Track(Vec2 pointer) {
  if (glm::distance(pointer, prevPos_) >= SAMPLE_DISTANCE) {
    trackPoints_->push_back(pointer);
    prevPos_ = pointer;
  }
  if (!result_ && IsLong()) CheckGesture();
  OnMoved.CallGuarded(pointer);
}

void GestureListener::End() {
  if (!result_) CheckGesture();
  OnEnded.CallGuarded(*result_);
}

void GestureListener::Describe(engine::TypeInfo<GestureListener>& type) {
  OPTIONALS(cam);
  FIELDS(eventMask, eventTag);
}

}  // namespace Tolvane
