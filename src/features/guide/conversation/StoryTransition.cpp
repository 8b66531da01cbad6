#include "features/guide/conversation/StoryTransition.h"

#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Widget.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/widgets/motion/GuideAnimUtil.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

constexpr float animTimeMaxDefault = 0.6f;  // seconds

Color Mix(Color from, Color to, float share) {
  const auto mix = [share](float a, float b) { return glm::mix(a, b, share); };
  return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

}  // namespace

void StoryTransition::Open(bool isInstantFinish) {
  if (GetIsRunning()) return UtilLog::Log("重复调用 已经打开过了");
  Owner()->SetActive(true);
  centerTex->Owner()->SetActive(!isInstantFinish);
  bgTex->Owner()->SetActive(false);
  if (isInstantFinish)
    ShowCover();
  else
    Run(&StoryTransition::OpenTransition, animTimeMaxDefault);
}

void StoryTransition::Close() {
  if (!GetIsRunning()) return UtilLog::Log("尚未open 无法close");
  Run(&StoryTransition::CloseTransition, animTimeMaxDefault);
}

void StoryTransition::Fade(Color from, Color to, float fadeTime) {
  if (!GetIsRunning()) return UtilLog::Log("尚未open 无法FadeIn");
  srcCol_ = from;
  desCol_ = to;
  centerTex->Owner()->SetActive(true);
  Run(&StoryTransition::FrontMaskFadeAnim, fadeTime);
}

// What is under way comes to its end at once.
void StoryTransition::Run(Step step, float seconds) {
  if (isRunningAnim_) {
    animation_.Stop();
    centerTex->Owner()->SetActive(step == &StoryTransition::FrontMaskFadeAnim);
    ShowCover();
  }
  animation_ = StartRoutine(RunAnim(step, seconds));
}

engine::Routine StoryTransition::RunAnim(Step step, float seconds) {
  isRunningAnim_ = true;
  for (float time = 0, ratio = 0; ratio < 1; time += GuideAnimUtil::kStep) {
    ratio = isInstantFinish_ || seconds <= 0 ? 1 : std::min(time / seconds, 1.0f);
    (this->*step)(ratio);
    if (ratio < 1) co_await engine::NextFrame();
  }
  isRunningAnim_ = isInstantFinish_ = false;
}

// The mask flashes up and away, and at its peak the cover comes on.
void StoryTransition::OpenTransition(float ratio) {
  constexpr float kPeak = 0.95f;
  const float alpha = ratio < 0.5f ? 2 * ratio : 2 * (1 - ratio);
  centerTex->SetAlpha(alpha);
  if (alpha >= kPeak || ratio >= 0.5f) ShowCover();
  if (ratio >= 1) centerTex->Owner()->SetActive(false);
}

void StoryTransition::CloseTransition(float ratio) {
  bgTex->SetAlpha(1 - ratio);
  if (ratio >= 1) Owner()->SetActive(false);
}

void StoryTransition::FrontMaskFadeAnim(float ratio) {
  const Color tint = Mix(srcCol_, desCol_, ratio);
  centerTex->SetTint(tint);
  if (ratio >= 1 && tint.a <= 0) centerTex->Owner()->SetActive(false);
}

void StoryTransition::OnDisable() {
  isRunningAnim_ = isInstantFinish_ = false;
  UIWindowsManager::GetInstance().Close(*this);
}

void StoryTransition::ShowCover() {
  bgTex->Owner()->SetActive(true);
  bgTex->SetAlpha(1);
}

void StoryTransition::Describe(engine::TypeInfo<StoryTransition>& type) { FIELDS(centerTex, bgTex); }

}  // namespace Tolvane::Mirel::Guide::Content
