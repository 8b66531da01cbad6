#include "battle/fx/WarningArea.h"

#include "battle/fx/FocusTester.h"
#include "battle/units/CharacterBase.h"
#include "core/PausePool.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

using engine::Renderer;
using engine::ShaderId;

constexpr float kFull = 0.5f;  // of a tint's channel
constexpr float kFadeSeconds = 0.5f;
constexpr float kSkipAfterBreak = 0.1f;
constexpr float kWidestSector = 175;  // half its angle; anything wider has no edges

const ShaderId kTint = "_TintColor", kSubClipRadius = "_SubClipRadius", kSubClipHeight = "_SubClipHeight";

Color FadedRed(float seconds) { return {kFull, 0, 0, kFull * (1 - seconds / kFadeSeconds)}; }

Asset<engine::Material> MaterialOf(const Ref<Renderer>& part) { return part ? part->OwnMaterial() : nullptr; }

void SetNumber(const Ref<Renderer>& part, ShaderId property, float value) {
  if (const auto material = MaterialOf(part)) material->SetFloat(property, value);
}

void SetTint(const Ref<Renderer>& part, Color tint) {
  if (const auto material = MaterialOf(part)) material->SetColor(kTint, tint);
}

}  // namespace

void WarningArea::Start() {
  if (master) _PauseType = master->_PauseType;
  if (master && breakable) master->OnBreak += {this, &WarningArea::OnBreak};
  PausePool::AddKey(this, _PauseType);
  reset();
}

void WarningArea::OnDestroy() {
  PausePool::removeKey(this);
  if (master) master->OnBreak -= {this, &WarningArea::OnBreak};
}

void WarningArea::reset() {
  timer_ = 0;
  ApplySize();
  setColor(tintColor);
  SetFill(0);
}

void WarningArea::Update() {
  if (!isPaused) refresh();
}

void WarningArea::refresh() {
  timer_ += engine::Time::Delta();
  if (canInterupt) runingTime_ += engine::Time::Delta();
  const float fading = std::max(timer_ - duration - afterdelay, 0.0f);
  if (canInterupt ? runingTime_ > removeTime : fading > kFadeSeconds) return Remove();
  // An interruption never brightens an area that is fading already.
  if (canInterupt) return setColor(FadedRed(std::min(std::max(runingTime_, fading), kFadeSeconds)));

  const float charged = timer_ < duration ? timer_ / duration : 1;
  setColor(charged < 1 ? Color{kFull, (1 - charged) * kFull, 0, kFull} : FadedRed(fading));
  SetFill(duration > 0 ? charged + fading / duration : 1);
}

void WarningArea::OnBreak() {
  timer_ = std::max(duration + kSkipAfterBreak, timer_);
  Resume();
}

// The sector

// Up to DEF_RADIUS the shader cuts the circle out of the disc; beyond that the disc grows.
void WarningAreaCircle::ApplySize() {
  if (limitByBlock) radius = std::min(radius, FocusTester::GetMaxRadius(*Owner(), halfSideAngles));
  const float scale = radius / DEF_RADIUS;
  clipRadius_ = std::min(scale, 1.0f) / 2;
  if (round && scale > 1) round->Owner()->SetLocalScale(Vec3(scale));
  SetNumber(round, "_ClipRadius", clipRadius_);
  SetNumber(round, "_ClipAngle", glm::radians(halfSideAngles));
  PlaceEdge(leftLine, 1);
  PlaceEdge(rightLine, -1);
}

void WarningAreaCircle::PlaceEdge(const Ref<SceneObject>& line, float side) const {
  if (!line) return;
  line->SetActive(halfSideAngles <= kWidestSector);
  line->SetLocalScale({radius / DEF_RADIUS, side, 1});
  line->SetLocalEulerAngles({0, 0, side * halfSideAngles});
}

void WarningAreaCircle::setColor(Color tint) {
  SetTint(round, tint);
  for (const Ref<SceneObject>& line : {leftLine, rightLine}) {
    if (line) SetTint(line->GetInChildren<Renderer>(), tint);
  }
}

void WarningAreaCircle::SetFill(float share) { SetNumber(round, kSubClipRadius, share * clipRadius_); }

// The lane

void WarningAreaSqr::ApplySize() {
  if (limitByBlock) height = std::min(height, FocusTester::GetMaxSqrLength(*Owner(), width));
  clipHeight_ = std::min(height / DEF_HEIGHT, 1.0f);
  SetNumber(sqr, "_ClipHeight", clipHeight_);
  SetNumber(sqr, "_ClipWidth", width / DEF_WIDTH);
  Owner()->SetLocalScale({2 * width, 1, 2 * height});
}

void WarningAreaSqr::setColor(Color tint) { SetTint(sqr, tint); }
void WarningAreaSqr::SetFill(float share) { SetNumber(sqr, kSubClipHeight, share * clipHeight_); }

void WarningArea::Describe(engine::TypeInfo<WarningArea>& type) {
  FIELDS(afterdelay, limitByBlock, _PauseType, tintColor);
}

void WarningAreaCircle::Describe(engine::TypeInfo<WarningAreaCircle>& type) {
  FIELDS(round);
  OPTIONALS(leftLine, rightLine);
}

void WarningAreaSqr::Describe(engine::TypeInfo<WarningAreaSqr>& type) { FIELDS(sqr); }

}  // namespace Tolvane
