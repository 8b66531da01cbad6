#include "ui/framework/panels/UIPanelSingle.h"

#include "audio/AudioManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "ui/widgets/UIEffectControl.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr const char* kOpen = "Open";
constexpr const char* kClose = "Close";

}  // namespace

void UIAnimationPanelBase::OpenPanel(UIDataPtr data) {
  UIPanelBase::OpenPanel(std::move(data));
  isLock = true;
  isOpen = true;
  ++transitions_;
  Play(kOpen, 0);
}

void UIAnimationPanelBase::ClosePanel(Function callback) {
  LeaveBackKey();
  if (!isOpen) return;
  isLock = m_Animator && m_Animator->ActiveAndEnabled() && m_Animator->HasState(kClose);
  isOpen = false;
  ++transitions_;
  if (isLock)
    Play(kClose, 0);
  else
    HideOrDestroy();
  callback();
}

void UIAnimationPanelBase::ResetPanel() {
  UIPanelBase::ResetPanel();
  ResetAnimation();
}

// The delay runs on the shared host, so that it goes on while this object is inactive.
void UIAnimationPanelBase::Play(const std::string& animName, float delay) {
  if (delay <= 0) Owner()->SetActive(true);
  UIEffectControl::GetInstance().StartCoroutineEx(delay, {this, [this, animName, asked = transitions_] {
                                                            if (asked == transitions_) PlayNow(animName);
                                                          }});
}

void UIAnimationPanelBase::PlayNow(const std::string& animName) {
  if (!m_Animator) m_Animator = Owner()->Get<engine::Animator>();
  Owner()->SetActive(m_Animator || animName != kClose);
  if (m_Animator) m_Animator->Play(animName);
}

void UIAnimationPanelBase::Pause() {
  if (m_Animator) m_Animator->SetSpeed(0);
}

void UIAnimationPanelBase::Resume() {
  if (m_Animator) m_Animator->SetSpeed(1);
}

void UIAnimationPanelBase::CancelAnimator() {
  if (m_Animator) m_Animator->SetEnabled(false);
}

void UIAnimationPanelBase::UseAnimator() {
  if (m_Animator) m_Animator->SetEnabled(true);
}

void UIAnimationPanelBase::EnterAnimation() { isLock = false; }
void UIAnimationPanelBase::QuitAnimation() { isLock = false; }
void UIAnimationPanelBase::Disappear() { HideOrDestroy(); }

// A clip's end call also comes when the clip is broken off, as "Close" is by a new opening.
void UIAnimationPanelBase::EndClosing() {
  if (!isOpen) Disappear();
}

void UIAnimationPanelBase::PlaySound(const std::string& residStr) {
  const std::optional<int64_t> sound = engine::Text::ToInt64(engine::Text::Replace(residStr, " ", ""));
  if (sound) Core::Manager::Audio::AudioManager::PlaySound(*sound);
}

void UIAnimationPanelBase::GC() { engine::Resources::ReclaimUnused(); }

void UIAnimationPanelBase::Awake() {
  UIPanelBase::Awake();
  m_Animator = Owner()->Get<engine::Animator>();
}

void UIAnimationPanelBase::Describe(engine::TypeInfo<UIAnimationPanelBase>& type) {
  using Self = UIAnimationPanelBase;
  METHODS(Play, Pause, Resume, CancelAnimator, UseAnimator, EnterAnimation, QuitAnimation);
  type.Method("Disappear", &Self::EndClosing);
  METHODS(PlaySound, GC);
}

void UIPanelSingle::Describe(engine::TypeInfo<UIPanelSingle>& type) {
  FIELDS(OnOpen, OnClose);
  METHODS(BindData);
}

}  // namespace Tolvane::Mirel::View::Panel
