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
  offsetArray.clear();
  for (size_t i = 0; i < children.size(); ++i) offsetArray.push_back(i * spacing());
  bot = offsetArray.empty() ? top : std::max(offsetArray.back(), top);
}

float GridBaseOnOffset::spacing() const { return arrangement == Horizontal ? cellWidth : cellHeight; }

void GridBaseOnOffset::SetOffset(float offset) {
  mOffset = offset;
  refreshAll();
}

void GridBaseOnOffset::move(Vec3 vec) { SetOffset(mOffset + (arrangement == Vertical ? vec.y : vec.x)); }

float GridBaseOnOffset::checkOffset() const { return std::clamp(mOffset, top, bot) - mOffset; }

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
  if (free == mFree) return;
  if (free)
    refreshTarget();
  else
    speed = 0;
  lastOffset = mOffset;  // or the glide's whole way would count as the next drag's first step
  mFree = free;
}

void GridBaseOnOffset::refreshTarget() {
  target = std::clamp(NearestSlot(mOffset + SPEED_EXPACT * speed) * spacing(), top, bot);
}

int GridBaseOnOffset::NearestSlot(float offset) const {
  return spacing() == 0 ? 0 : engine::RoundEven(offset / spacing());
}

void GridBaseOnOffset::moveToTarget() {
  const float way = target - mOffset;
  speed += way * moverate + (way > 0 ? moverate2 : -moverate2);
  if (std::abs(way) > kArrivalSteps * std::abs(speed)) {
    speed *= 1 - std::abs(speed / way);
    SetOffset(mOffset + speed);
    return;
  }
  SetOffset(target);
  speed = 0;
  std::exchange(onFinished, {})();
}

void GridBaseOnOffset::setTarget(int index) {
  target = index * spacing();
  SetFree(true);
}

int GridBaseOnOffset::chosenIndex() const {
  return std::clamp(NearestSlot(target), 0, static_cast<int>(children.size()) + 1);
}

void GridBaseOnOffset::Start() {
  Grid::Start();
  SetOffset(kFirstOffset);
}

void GridBaseOnOffset::Update() {
  if (mFree) {
    moveToTarget();
    return;
  }
  speed = (1 - SPEED_SAMPLING) * speed + SPEED_SAMPLING * (mOffset - lastOffset);
  lastOffset = mOffset;
}

void GridBaseOnOffset::Describe(engine::TypeInfo<GridBaseOnOffset>& type) { FIELDS(hideInactive, moverate, moverate2); }

}  // namespace Tolvane
