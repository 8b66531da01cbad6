#include "ui/widgets/layout/Followers.h"

#include "engine/render/Camera.h"
#include "engine/render/TrailRenderer.h"
#include "engine/ui/Sprite.h"

namespace Tolvane {

void ViewPosCorr::Start() {
  if (cam) cacheZ_ = glm::distance(Owner()->Position(), cam->Owner()->Position());
}

void ViewPosCorr::Update() {
  if (cam && target)
    Owner()->SetPosition(cam->ScreenToWorld(Vec3(Vec2(cam->WorldToScreen(target->Position())), cacheZ_)));
}

void ViewPosCorr::Describe(engine::TypeInfo<ViewPosCorr>& type) { OPTIONALS(cam, target); }

void WidgetSync::Follow(bool isTween) {
  PositionSync::Follow(isTween);
  if (target && !targetWidget_) targetWidget_ = target->Get<engine::Widget>();
  if (targetWidget_ && targetByCamera) widget_->SetAlpha(targetWidget_->Owner()->ActiveInHierarchy() ? 1 : 0);
}

// A copy of this object comes with the widget already.
void WidgetSync::Awake() { widget_ = Owner()->GetOrAdd<engine::Widget>(); }

void DepthChanger::ChangeDepth(int i) {
  constexpr int kFront = 3;
  constexpr int kBack = 1;
  if (i != 0 && i != 1) return;
  uw1->SetDepth(i == 1 ? kFront : kBack);
  uw2->SetDepth(i == 1 ? kBack : kFront);
}

void DepthChanger::Describe(engine::TypeInfo<DepthChanger>& type) {
  FIELDS(uw1, uw2);
  METHODS(ChangeDepth);
}

void UIBasicSpriteAnim::Awake() { uiBasicSprite_ = Owner()->Get<engine::BasicSprite>(); }

void UIBasicSpriteAnim::Update() {
  if (uiBasicSprite_) uiBasicSprite_->SetFillAmount(fillAmount);
}

void UIBasicSpriteAnim::Describe(engine::TypeInfo<UIBasicSpriteAnim>& type) { FIELDS(fillAmount); }

void UIParticlePanel::Start() {
  Panel::Start();
  engine::Log::Error("已经废弃！   name:{}", Owner()->Name());
}

namespace Mirel::View::Panel {

void TargetPrompt::Check() {
  const bool shown = target && glm::dot(showDirection, Vec2(target->Position() - Owner()->Position())) > 0;
  if (const auto widget = Owner()->Get<engine::Widget>()) widget->SetAlpha(shown ? 1 : 0);
}

void TargetPrompt::Describe(engine::TypeInfo<TargetPrompt>& type) {
  FIELDS(showDirection);
  OPTIONALS(target);
}

void TrailControl::Awake() {
  if (!target) target = Owner();
  firstScale_ = target->LocalScale().x;
  trail_ = Owner()->Get<engine::TrailRenderer>();
  if (!trail_) return;
  firstStartWidth_ = trail_->StartWidth();
  firstEndWidth_ = trail_->EndWidth();
}

void TrailControl::Update() {
  if (!trail_ || !target || firstScale_ == 0) return;
  const float factor = target->LocalScale().x / firstScale_;
  trail_->SetStartWidth(firstStartWidth_ * factor);
  trail_->SetEndWidth(firstEndWidth_ * factor);
}

void TrailControl::Describe(engine::TypeInfo<TrailControl>& type) { OPTIONALS(target); }

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
