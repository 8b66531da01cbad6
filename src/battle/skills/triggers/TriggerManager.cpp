#include "battle/skills/triggers/TriggerManager.h"

#include <ranges>

#include "battle/skills/EventCondition.h"
#include "battle/skills/ListCopy.h"
#include "battle/skills/triggers/PassiveTrigger.h"
#include "battle/units/Entity.h"

namespace Tolvane {

TriggerManager::~TriggerManager() {
  for (const auto& trigger : triggers_) trigger->Detach();
}

void TriggerManager::OnInit(Entity& owner) { unit_ = &owner; }

void TriggerManager::AddTrigger(const TriggerVO& record) {
  switch (record.type) {
    case TriggerVO::TRIGGER_TYPE_CONST:
      return AddTrigger(std::make_shared<ConstantTrigger>(record));
    case TriggerVO::TRIGGER_TYPE_TIMER:
      return AddTrigger(std::make_shared<TimeTrigger>(record));
    case TriggerVO::TRIGGER_TYPE_EVENT:
      return AddTrigger(std::make_shared<EventTrigger>(record));
  }
}

void TriggerManager::AddTrigger(std::shared_ptr<PassiveTrigger> trigger) { triggers_.push_back(std::move(trigger)); }

void TriggerManager::OnStart() {
  const ListCopy walk(triggers_);
  for (const auto& trigger : walk | std::views::reverse) {
    const bool wasRemoved = std::ranges::find(triggers_, trigger) == triggers_.end();
    if (!wasRemoved) trigger->OnInit(*unit_, *this);
  }
}

void TriggerManager::OnUpdate() {
  const ListCopy walk(triggers_);
  for (const auto& trigger : walk | std::views::reverse)
    if (trigger->IsAttached()) trigger->OnUpdate();
}

void TriggerManager::OnEvent(const BaseEvent& evt) {
  if (triggers_.empty()) return;
  const EventCondition record = EventCondition::CreateFromEvent(evt);
  for (const auto& trigger : ListCopy(triggers_))
    if (trigger->IsAttached()) trigger->OnEvent(evt, record);
}

void TriggerManager::Pause() {
  for (const auto& trigger : triggers_) trigger->Pause();
}

void TriggerManager::Resume() {
  for (const auto& trigger : triggers_) trigger->Resume();
}

void TriggerManager::RemoveTrigger(const PassiveTrigger& trigger) {
  std::erase_if(triggers_, [id = trigger.triggerVO.id](const auto& each) {
    if (each->triggerVO.id != id) return false;
    each->Detach();
    return true;
  });
}

PassiveTrigger* TriggerManager::GetTrigger(int64_t uuid) const {
  const auto found = std::ranges::find(triggers_, uuid, &PassiveTrigger::UUID);
  return found != triggers_.end() ? found->get() : nullptr;
}

}  // namespace Tolvane
