#include "ui/widgets/touch/GridBaseOnOffset.h"

#include "engine/ui/UiRect.h"

namespace Tolvane {
namespace {

constexpr float kFirstOffset = 400;
constexpr float kArrivalSteps = 1.2f;  // a glide ends when its target is this many steps away

// For each unit of a child's distance from the offset
constexpr float kFading = 0.0008f;
constexpr float kCrowding = 0.00041667f;
constexpr float kShrinking = 0.001f;

}  // namespace

void GridBaseOnOffset::reset() {
  children = Owner()->Children();
  std::erase_if(children, [this](const auto& child) { return !child || (hideInactive && !child->ActiveSelf()); });
  offsetArray_.clear();
  for (size_t i = 0; i < children.size(); ++i) offsetArray_.push_back(i * spacing());
  bot_ = offsetArray_.empty() ? top_ : std::max(offsetArray_.back(), top_);
}

float GridBaseOnOffset::spacing() const { return arrangement == Horizontal ? cellWidth : cellHeight; }

void GridBaseOnOffset::SetOffset(float offset) {
  offset_ = offset;
  refreshAll();
}

void GridBaseOnOffset::move(Vec3 vec) { SetOffset(offset_ + (arrangement == Vertical ? vec.y : vec.x)); }

float GridBaseOnOffset::checkOffset() const { return std::clamp(offset_, top_, bot_) - offset_; }

void GridBaseOnOffset::refreshAll() {
  for (int i = 0; i < std::ssize(children); ++i) {
    if (children[i]) refreshChildAt(i);
  }
}

void GridBaseOnOffset::refreshChildAt(int index) {
  const float distance = DistanceTo(index);
  const float away = std::abs(distance);
  const Ref<SceneObject>& child = children[index];
  setTargetAlpha(child, std::max(1 - kFading * away, 0.0f));
  child->SetLocalPosition({0, distance * (1 - kCrowding * away), 0});
  child->SetLocalScale(Vec3(std::max(1 - kShrinking * away, 0.0f)));
}

void GridBaseOnOffset::setTargetAlpha(Ref<SceneObject> go, float value) {
  if (const Ref<engine::UiRect> rect = go->GetInChildren<engine::UiRect>()) rect->SetAlpha(value);
}

void GridBaseOnOffset::SetFree(bool free) {
  if (free == free_) return;
  if (free)
    refreshTarget();
  else
    speed_ = 0;
  lastOffset_ = offset_;  // or the glide's whole way would count as the next drag's first step
  free_ = free;
}

void GridBaseOnOffset::refreshTarget() {
  target_ = std::clamp(NearestSlot(offset_ + SPEED_EXPACT * speed_) * spacing(), top_, bot_);
}

int GridBaseOnOffset::NearestSlot(float offset) const {
  return spacing() == 0 ? 0 : engine::RoundEven(offset / spacing());
}

void GridBaseOnOffset::moveToTarget() {
  const float way = target_ - offset_;
  speed_ += way * moverate + (way > 0 ? moverate2 : -moverate2);
  if (std::abs(way) > kArrivalSteps * std::abs(speed_)) {
    speed_ *= 1 - std::abs(speed_ / way);
    SetOffset(offset_ + speed_);
    return;
  }
  SetOffset(target_);
  speed_ = 0;
  std::exchange(onFinished, {})();
}

void GridBaseOnOffset::setTarget(int index) {
  target_ = index * spacing();
  SetFree(true);
}

int GridBaseOnOffset::chosenIndex() const {
  return std::clamp(NearestSlot(target_), 0, static_cast<int>(children.size()) + 1);
}

void GridBaseOnOffset::Start() {
  Grid::Start();
  SetOffset(kFirstOffset);
}

void GridBaseOnOffset::Update() {
  if (free_) {
    moveToTarget();
    return;
  }
  speed_ = (1 - SPEED_SAMPLING) * speed_ + SPEED_SAMPLING * (offset_ - lastOffset_);
  lastOffset_ = offset_;
}

void GridBaseOnOffset::Describe(engine::TypeInfo<GridBaseOnOffset>& type) { FIELDS(hideInactive, moverate, moverate2); }

}  // namespace Tolvane
