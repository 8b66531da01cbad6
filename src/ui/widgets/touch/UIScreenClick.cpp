#include "ui/widgets/touch/UIScreenClick.h"

#include "audio/AudioManager.h"
#include "core/GUtilListener.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"

namespace Tolvane {
namespace {

constexpr double kEffectSeconds = 1.5;
constexpr int64_t kTapSound = 99120100647;

}  // namespace

Ref<SceneObject> UIScreenClick::showEffect(Vec2 sPosition) {
  if (!effect_) return nullptr;
  const Ref<SceneObject> effect = IdleEffect();
  effect->SetLocalPosition(Vec3(sPosition, 0));
  effect->SetActive(true);
  GUtilListener::calledTime({this, &UIScreenClick::effetHideHD}, kEffectSeconds, {}, effect);
  Mirel::Core::Manager::Audio::AudioManager::PlaySound(kTapSound);
  return effect;
}

Ref<SceneObject> UIScreenClick::IdleEffect() {
  const auto idle = std::ranges::find_if(effectList_, [](const auto& effect) { return !effect->ActiveSelf(); });
  if (idle != effectList_.end()) return *idle;
  return effectList_.emplace_back(cloneObject(effect_, fmt::format("effect_{}", effectList_.size())));
}

void UIScreenClick::effetHideHD(const GUtilListenerEvent& event) {
  const auto effect = event.GetEventArgs<Ref<SceneObject>>();
  if (effect && !isDestroy_) effect->SetActive(false);
}

void UIScreenClick::Start() {
  GUtilUISuper::Start();
  effect_ = Owner()->FindChild("TopLeft/click_eff");
  if (effect_) effect_->SetActive(false);
}

void UIScreenClick::Update() {
  for (const engine::Touch& touch : engine::Input::Touches()) {
    if (touch.phase != engine::TouchPhase::Began) continue;
    const Vec2 share = touch.position / Vec2(engine::Screen::Width(), engine::Screen::Height());
    showEffect({share.x * screenWidth(), (share.y - 1) * screenHeight()});
  }
}

}  // namespace Tolvane
