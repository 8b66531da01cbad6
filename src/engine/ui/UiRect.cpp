#include "engine/ui/UiRect.h"

#include "engine/types/TypeRegistry.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Places.h"
#include "engine/ui/UiLayout.h"

namespace engine {

Vec2 ShareOf(Side side) {
  static constexpr float kShares[][2] = {{0, 0},    {0, 0.5f}, {0, 1},    {0.5f, 1},   {1, 1},
                                         {1, 0.5f}, {1, 0},    {0.5f, 0}, {0.5f, 0.5f}};
  const float* share =
      kShares[std::min(static_cast<size_t>(side), std::size(kShares) - 1)];  // content may give any number
  return {share[0], share[1]};
}

void UiRect::SetAlpha(float value) {
  if (value == alpha_) return;
  alpha_ = value;
  UiLayout::Instance().AlphaChanged();
}

// Rects that take part in the layout know the next one above; of others it is sought.
float UiRect::FinalAlpha() const {
  if (placed_) {
    int state = UiLayout::Instance().AlphaState();
    if (alphaState_ == state) return finalAlpha_;
    alphaState_ = state;
    return finalAlpha_ = Alpha() * (above_ ? above_->FinalAlpha() : 1);
  }
  Ref<SceneObject> parent = Owner()->Parent();
  Ref<UiRect> above = Owner()->Get<Panel>();
  if (above == this || !above) above = parent ? parent->GetInParents<UiRect>() : nullptr;
  return Alpha() * (above ? above->FinalAlpha() : 1);
}

void UiRect::UpdateAnchors() {
  const SceneObject& object = *Owner();
  Box2 area = LocalArea(), wanted = area;
  Box2 there;  // of the latest target: most edges have the same
  const SceneObject* latest = nullptr;
  auto follow = [&](const EdgeAnchor& anchor, int axis, float& edge) {
    const SceneObject* target = anchor.target.Get();
    if (!target) return;
    if (std::exchange(latest, target) != target) {
      UiLayout::Instance().FollowAnchors(UiLayout::Instance().tree.Find(*target));  // it goes first
      there = AreaOf(*target, object);
    }
    const float wish = there.min[axis] + there.Size()[axis] * anchor.relative + anchor.absolute;
    if (wish == edge) return;
    // A whole unit of the parent's space, so that it stays sharp.
    const float place = object.LocalPosition()[axis], scale = object.LocalScale()[axis];
    edge = scale == 0 ? wish : (std::round(place + wish * scale) - place) / scale;
  };
  follow(leftAnchor, 0, wanted.min.x);
  follow(rightAnchor, 0, wanted.max.x);
  follow(bottomAnchor, 1, wanted.min.y);
  follow(topAnchor, 1, wanted.max.y);
  if (wanted != area) SetLocalArea(wanted);
}

std::array<Vec3, 4> UiRect::LocalCorners() const {
  Box2 area = LocalArea();
  return {Vec3(area.min, 0), Vec3(area.min.x, area.max.y, 0), Vec3(area.max, 0), Vec3(area.max.x, area.min.y, 0)};
}

std::array<Vec3, 4> UiRect::WorldCorners() const {
  auto corners = LocalCorners();
  for (Vec3& corner : corners) corner = Owner()->ToWorld(corner);
  return corners;
}

void UiRect::Invalidate(bool children) {
  MarkChanged();
  alphaState_ = 0;
  if (children) UiLayout::Instance().AlphaChanged();
}

void UiRect::OnEnable() {
  UiLayout::Instance().tree.Add(*this);
  UpdateAnchors();
}

void UiRect::OnDisable() { UiLayout::Instance().tree.Remove(*this); }

void EdgeAnchor::Describe(TypeInfo<EdgeAnchor>& type) { FIELDS(target, relative, absolute); }

void UiRect::Describe(TypeInfo<UiRect>& type) {
  type.Property("alpha", &UiRect::Alpha, &UiRect::SetAlpha);
  type.Property("finalAlpha", &UiRect::FinalAlpha, nullptr);
  FIELDS(leftAnchor, rightAnchor, bottomAnchor, topAnchor);
  METHODS(UpdateAnchors, MarkChanged, Invalidate);
}

}  // namespace engine
