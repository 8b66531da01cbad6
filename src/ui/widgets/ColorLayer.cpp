#include "ui/widgets/ColorLayer.h"

#include "engine/types/TypeInfo.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"

namespace Tolvane {

void ColorLayer::Awake() {
  instance_ = this;
  Hide();
}

void ColorLayer::Show(ColorLayerType layerType, bool isChange, Color from, Color to, float time) {
  constexpr int kAboveBand = 10;
  texture->SetEnabled(true);
  texture->SetDepth(static_cast<int>(layerType) + kAboveBand);
  texture->SetTint(from);
  tweenColor->SetEnabled(isChange);
  if (!isChange) return;
  tweenColor->from = from;
  tweenColor->to = to;
  tweenColor->duration = time;
  tweenColor->PlayForward();
  tweenColor->ResetToBeginning();
}

void ColorLayer::Hide() {
  if (texture) texture->SetEnabled(false);
}

void ColorLayer::Describe(engine::TypeInfo<ColorLayer>& type) { FIELDS(texture, tweenColor); }

Ref<UIManager> UIManager::GetInstance() {
  if (current_) return current_;
  const Ref<SceneObject> object = SceneObject::Create("UIManager");
  object->KeepAcrossScenes();
  current_ = object->Add<UIManager>();
  return current_;
}

void framework::UI::utils::AnimActionHelper::Describe(engine::TypeInfo<AnimActionHelper>& type) {
  METHODS(DestroySelf);
}

}  // namespace Tolvane
