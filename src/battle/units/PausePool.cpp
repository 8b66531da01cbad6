#include "battle/units/PausePool.h"

#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct Pauses {
  OrderedMap<Ref<IPausedComponent>, PauseType> components;
  int skills = 0;
};
Pauses& State() { return engine::Services::Get<Pauses>(); }

void TellThoseOfSkills(void (IPausedComponent::*tell)()) {
  for (const auto& [component, type] : State().components) {
    if (component && type == PauseType::SkillAndButton) ((*component).*tell)();
  }
}

}  // namespace

void PausePool::AddKey(Ref<IPausedComponent> ip, PauseType pauseType) {
  if (pauseType == PauseType::None) return removeKey(ip);
  State().components.Set(ip, pauseType);
  if (pauseType == PauseType::SkillAndButton && State().skills > 0) ip->Pause();
}

void PausePool::removeKey(Ref<IPausedComponent> ip) { State().components.Erase(ip); }

void PausePool::PauseSkill() {
  if (++State().skills == 1) TellThoseOfSkills(&IPausedComponent::Pause);
}

void PausePool::ResumeSkill() {
  if (--State().skills > 0) return;
  State().skills = 0;
  TellThoseOfSkills(&IPausedComponent::Resume);
}

}  // namespace Tolvane
