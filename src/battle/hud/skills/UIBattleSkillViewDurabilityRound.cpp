#include "battle/hud/skills/UIBattleSkillViewDurabilityRound.h"

#include <ranges>

#include "battle/hud/skills/UIBattleSkill.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"

namespace Tolvane {
namespace {

using Dial = UIBattleSkillViewDurabilityRound;

// The shorter turn between two angles, signed.
float TurnBetween(float from, float to) { return std::remainder(to - from, 360.0f); }

// Holds an angle to the arc of that many slots, with a margin.
float HoldToArc(float degrees, size_t slots) {
  constexpr std::pair<float, float> kArcs[] = {{120, 150}, {90, 180}, {80, 190}, {70, 200}};
  if (slots < 1 || slots > std::size(kArcs)) return degrees;
  return std::clamp(degrees, kArcs[slots - 1].first, kArcs[slots - 1].second);
}

}  // namespace

Dial::UIBattleSkillViewDurabilityRound(Ref<SceneObject> view, std::vector<Ref<engine::Widget>> sectors,
                                       FunctionUIBattleSkillViewSkillJoystick onWeapon)
    : view_(view), viewDurabilitySelectRoundList_(std::move(sectors)), listenerWeaponHD_(std::move(onWeapon)) {}

void Dial::show() {
  if (const auto turning = view_->Get<engine::TweenRotation>()) turning->SetEnabled(false);
  finger_.FollowPress();
  isShow_ = !finger_.IsLifted();
}

void Dial::eventView(std::span<View> views) {
  FadeSectors();
  if (!isShow_) return;
  View* pointed = GetCurrentWeapon(views);
  MoveToWeaponAnim(pointed, false);
  if (pointed) LightSector(pointed->slot());
  if (!finger_.IsLifted()) return;
  if (pointed) listenerWeaponHD_(*pointed);
  hide();
}

void Dial::MoveToWeaponAnim(const View* view, bool isTween) const {
  constexpr float kSeconds = 0.3f;
  if (!view) return;
  const float angle = AngleTo(Hud::PositionOf(view->viewSkill()));
  if (!isTween) return Hud::SetAngle(view_, angle);
  const float current = view_->LocalEulerAngles().z;
  engine::TweenRotation::Begin(view_, kSeconds, {0, 0, current + TurnBetween(current, angle)});
}

// From 0 to 360, counter-clockwise from the right.
float Dial::AngleTo(Vec3 position) const {
  const Vec3 way = position - view_->LocalPosition();
  const float degrees = glm::degrees(std::atan2(way.y, way.x));
  return degrees < 0 ? degrees + 360 : degrees;
}

Dial::View* Dial::GetCurrentWeapon(std::span<View> views) const {
  auto visible = views | std::views::filter([](const View& view) { return !view.isBattleSkillHideType(); });
  const float pointer = HoldToArc(AngleTo(Finger::ToCornerUnits(finger_.Position())), std::ranges::distance(visible));
  const auto nearest = std::ranges::min_element(visible, {}, [&](const View& view) {
    return std::abs(TurnBetween(pointer, AngleTo(Hud::PositionOf(view.viewSkill()))));
  });
  return nearest == visible.end() ? nullptr : &*nearest;
}

void Dial::FadeSectors() const {
  constexpr float kSharePerFrame = 0.164f, kFaintest = 0.005f;
  for (const Ref<engine::Widget>& sector : viewDurabilitySelectRoundList_) {
    if (sector && sector->Alpha() > kFaintest) sector->SetAlpha(sector->Alpha() * (1 - kSharePerFrame));
  }
}

void Dial::LightSector(int slot) const {
  if (slot >= std::ssize(viewDurabilitySelectRoundList_)) return;
  const Ref<engine::Widget> sector = viewDurabilitySelectRoundList_[slot];
  if (!sector) return;
  sector->SetAlpha(1);
  for (const auto& sprite : sector->Owner()->GetAllInChildren<engine::Sprite>())
    sprite->SetTint(UIBattleSkill::CDWeapon() > 0 ? Kit::kRose : Kit::kWhite);
}

}  // namespace Tolvane
