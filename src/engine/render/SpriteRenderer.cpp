/*
 * Turns a picture into one square in the object's plane, with HalfSize giving the same measure to
 * the bounds and to the drawing.
 */
#include "engine/render/SpriteRenderer.h"

#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

constexpr float kPixelsPerMetre = 100;

Vec3 HalfSize(const Asset<Texture>& picture) {
  // Half of each side, in metres: 200 pixels give 200 * 0.5 / 100 = 1, so the square reaches from
  // -1 to 1. Without a picture the bounds shrink to the object's place.
  return picture ? Vec3(float(picture->Width()), float(picture->Height()), 0) * (0.5f / kPixelsPerMetre) : Vec3();
}

}  // namespace

Bounds SpriteRenderer::WorldBounds() const {
  Vec3 half = HalfSize(picture_);
  return Moved({-half, half}, Owner()->WorldMatrix());
}

void SpriteRenderer::Draw(DrawList& list) {
  if (!picture_) return;
  Vec3 half = HalfSize(picture_);
  uint32_t color = PackColor(tint_);
  uint32_t normal = PackNormal(-Owner()->Forward());
  Vertex* corner = list.AddSquares(1, picture_.get());
  // From uv 0..1 to -1..1: uv (0, 1) gives (-1, 1), the top left corner. The order runs round the
  // square.
  for (Vec2 uv : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) {
    *corner++ = {Owner()->ToWorld(half * Vec3(uv * 2.0f - 1.0f, 0)), uv, color, normal};
  }
}

void SpriteRenderer::Describe(TypeInfo<SpriteRenderer>& type) {
  type.Property("picture", &SpriteRenderer::Picture, &SpriteRenderer::SetPicture);
  type.Property("tint", &SpriteRenderer::Tint, &SpriteRenderer::SetTint);
}

}  // namespace engine
