#include "battle/fx/camera/CallSkillAnimUnit.h"

#include "audio/AudioContainer.h"
#include "battle/fx/AniEvent.h"
#include "battle/fx/SkillAnimManager.h"
#include "battle/fx/camera/UIBattleSkipAnim.h"

namespace Tolvane {

constexpr float kSecondsBeforeSkip = 1;

void CallSkillAnimUnit::InitEvents() { AniEventListener::Subscribe(Owner(), {this, &CallSkillAnimUnit::onEvent}); }

void CallSkillAnimUnit::OnEnable() {
  time_ = 0;
  isSkip_ = false;
}

void CallSkillAnimUnit::Update() {
  time_ += engine::Time::Delta();
  const Ref<UIBattleSkipAnim> catcher = UIBattleSkipAnim::instance();
  if (time_ >= kSecondsBeforeSkip && catcher && !catcher->Owner()->ActiveSelf()) catcher->show(this);
}

void CallSkillAnimUnit::OnDisable() {
  if (const Ref<UIBattleSkipAnim> catcher = UIBattleSkipAnim::instance()) catcher->hide();
}

void CallSkillAnimUnit::onEvent(std::string_view evtName, Ref<SceneObject>) {
  if (evtName == "anim_end") End();
}

void CallSkillAnimUnit::skip() {
  if (const auto sound = Owner()->Get<Mirel::Core::Manager::Audio::AudioContainer>()) sound->doStop();
  isSkip_ = true;
  End();
}

void CallSkillAnimUnit::End() {
  if (ActiveAndEnabled()) SkillAnimManager::SwitchBackMainCamera(isSkip_);
}

}  // namespace Tolvane
