/*
 * Wraps engine objects for cells whose templates may lack a part. The setters skip a null part and
 * the getters answer with a default, so callers need no checks of their own. Whenever a sprite
 * changes its atlas, the old name is cleared first, then the sheet is set and the new name last.
 */
#include "ui/items/CellParts.h"

#include "assets/AtlasPool.h"
#include "engine/render/Palette.h"

namespace Tolvane::CellParts {

Ref<SceneObject> ChildAt(Ref<SceneObject> parent, int index) {
  Ref<SceneObject> child = parent ? parent->Child(index) : nullptr;
  // A null parent is not reported, so in nested ChildAt calls only the first missing child is
  // logged.
  if (parent && !child) engine::Log::Error("{} has no child {}", parent->Path(), index);
  return child;
}

void LogMissingComponent(const SceneObject& object) {
  engine::Log::Error("{} is not the part that its cell expects", object.Path());
}

void Show(Part part, bool shown) {
  if (part.Object()) part.Object()->SetActive(shown);
}

bool IsShown(Part part) { return part.Object() && part.Object()->ActiveSelf(); }

Vec2 PositionOf(Part part) { return part.Object() ? Vec2(part.Object()->LocalPosition()) : Vec2(0); }

void Place(Part part, Vec2 position) {
  // The depth becomes 0, so a part loses whatever z it had.
  if (part.Object()) part.Object()->SetLocalPosition({position, 0});
}

void Scale(Part part, float scale) {
  if (part.Object()) part.Object()->SetLocalScale(Vec3(scale));
}

void SetText(Ref<engine::Label> label, std::string_view text) {
  if (label) label->SetText(text);
}

void SetFontSize(Ref<engine::Label> label, int size) {
  if (label) label->SetFontSize(size);
}

void SetSize(Ref<engine::Widget> widget, int width, int height) {
  if (!widget) return;
  widget->SetWidth(width);
  widget->SetHeight(height);
}

void SetSpriteName(Ref<engine::Sprite> sprite, std::string_view name) {
  if (sprite) sprite->SetSpriteName(name);
}

void FitSprite(Ref<engine::Sprite> sprite, std::string_view name) {
  if (!sprite) return;
  sprite->SetSpriteName(name);
  sprite->FitPicture();
}

void FitSprite(Ref<engine::Sprite> sprite, Asset<engine::Atlas> atlas, std::string_view name) {
  if (!sprite) return;
  sprite->SetSpriteName("");  // the new atlas need not have the old name
  sprite->SetSheet(std::move(atlas));
  FitSprite(sprite, name);
}

void FitIcon(Ref<engine::Sprite> sprite, const std::string& name) {
  SetIcon(sprite, name);
  if (sprite) sprite->FitPicture();
}

void SetIcon(Ref<engine::Sprite> sprite, const std::string& name) {
  if (!sprite) return;
  sprite->SetSpriteName("");
  // The icon's name serves twice, as the key to its atlas and as the sprite within it.
  sprite->SetSheet(AtlasPool::getInstance().getAtlast(name));
  sprite->SetSpriteName(name);
}

std::string CountText(int64_t count) { return fmt::format("x{}", count); }

Color QualityTint(int quality) {
  static constexpr const char* kTints[] = {"mist", "grey+20", "mint", "sky", "violet", "gold"};
  // Qualities 1 to 5 take grey+20 to gold; 0, negative numbers and 6 upwards fall back to mist.
  // The result of Parse is dereferenced unchecked, so each entry in kTints must be a tint the
  // palette can parse.
  return *engine::Palette::Parse(kTints[quality > 0 && quality < std::ssize(kTints) ? quality : 0]);
}

}  // namespace Tolvane::CellParts
