// The small steps that every cell takes with the parts of its template. All of them skip a part that is missing.
#pragma once

#include <string>
#include <string_view>

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace Tolvane::CellParts {

// Cells find their parts by position. Both log an error and return null if the template lacks the part.
Ref<SceneObject> ChildAt(Ref<SceneObject> parent, int index);
void LogMissingComponent(const SceneObject& object);
template <class T>
Ref<T> ChildAt(Ref<SceneObject> parent, int index) {
  Ref<SceneObject> child = ChildAt(parent, index);
  Ref<T> part = child ? child->Get<T>() : nullptr;
  if (child && !part) LogMissingComponent(*child);
  return part;
}

// An object, given as itself or by one of its components.
class Part {
 public:
  Part(Ref<SceneObject> object) : object_(object) {}
  template <std::derived_from<engine::Component> T>
  Part(const Ref<T>& component) : object_(component ? component->Owner() : nullptr) {}

  const Ref<SceneObject>& Object() const { return object_; }

 private:
  Ref<SceneObject> object_;
};

void Show(Part part, bool shown = true);
inline void Hide(Part part) { Show(part, false); }
bool IsShown(Part part);
Vec2 PositionOf(Part part);
void Place(Part part, Vec2 position);
void Scale(Part part, float scale);

void SetText(Ref<engine::Label> label, std::string_view text);
void SetFontSize(Ref<engine::Label> label, int size);
void SetSize(Ref<engine::Widget> widget, int width, int height);
void SetSpriteName(Ref<engine::Sprite> sprite, std::string_view name);

// These also give the widget the size of the sprite.
void FitSprite(Ref<engine::Sprite> sprite, std::string_view name);  // from the atlas that it has
void FitSprite(Ref<engine::Sprite> sprite, Asset<engine::Atlas> atlas, std::string_view name);
void FitIcon(Ref<engine::Sprite> sprite, const std::string& name);  // from the atlas pool

void SetIcon(Ref<engine::Sprite> sprite, const std::string& name);  // from the atlas pool; keeps the widget's size

std::string CountText(int64_t count);  // "x12"
Color QualityTint(int quality);        // for the frames, which are drawn in silver; neutral outside 1 to 5

}  // namespace Tolvane::CellParts
