#include "engine/ui/Anchor.h"

#include "engine/core/Services.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Places.h"
#include "engine/ui/UiLayout.h"

namespace engine {
namespace {

struct Notch {
  float pixels = 0;
};

}  // namespace

float Anchor::SideCut() { return Services::Get<Notch>().pixels; }
void Anchor::SetSideCut(float pixels) { Services::Get<Notch>().pixels = std::max(0.0f, pixels); }

void Anchor::SetCorner(Side value) {
  corner_ = value;
  Place();
}
void Anchor::SetView(Ref<Camera> value) {
  view_ = value;
  Place();
}
void Anchor::SetContainer(Ref<SceneObject> value) {
  container_ = value;
  Place();
}
void Anchor::SetPixelOffset(Vec2 value) {
  pixelOffset_ = value;
  Place();
}
void Anchor::SetUnCareCut(bool value) {
  unCareCut_ = value;
  Place();
}

void Anchor::OnEnable() {
  UiLayout::Instance().Add(*this);
  Place();
}

void Anchor::OnDisable() { UiLayout::Instance().Remove(*this); }

void Anchor::Place() {
  if (!ActiveAndEnabled()) return;
  Ref<SceneObject> parent = Owner()->Parent();
  if (!parent) return;
  Box2 area = container_ ? AreaOf(*container_, *parent) : view_ ? PictureOf(*view_, *parent) : ScreenOf(*parent);
  if (!unCareCut_) area = WithoutNotch(area);
  Vec3 place(area.At(ShareOf(corner_)) + pixelOffset_, Owner()->LocalPosition().z);
  if (Owner()->LocalPosition() != place) Owner()->SetLocalPosition(place);
}

void Anchor::Describe(TypeInfo<Anchor>& type) {
  type.Property("corner", &Anchor::Corner, &Anchor::SetCorner);
  type.Property("view", &Anchor::View, &Anchor::SetView);
  type.Property("container", &Anchor::Container, &Anchor::SetContainer);
  type.Property("pixelOffset", &Anchor::PixelOffset, &Anchor::SetPixelOffset);
  type.Property("unCareCut", &Anchor::UnCareCut, &Anchor::SetUnCareCut);
  STATICS(SideCut, SetSideCut);
}

}  // namespace engine
