#include "battle/skills/triggers/TriggerManager.h"

#include <ranges>

#include "battle/skills/EventCondition.h"
#include "battle/skills/ListCopy.h"
#include "battle/skills/triggers/PassiveTrigger.h"
#include "battle/units/Entity.h"

namespace Tolvane {

TriggerManager::~TriggerManager() {
  for (const auto& trigger : triggers) trigger->Detach();
}

void TriggerManager::OnInit(Entity& owner) { unit = &owner; }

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

void TriggerManager::AddTrigger(std::shared_ptr<PassiveTrigger> trigger) { triggers.push_back(std::move(trigger)); }

void TriggerManager::OnStart() {
  const ListCopy walk(triggers);
  for (const auto& trigger : walk | std::views::reverse) {
    const bool wasRemoved = std::ranges::find(triggers, trigger) == triggers.end();
    if (!wasRemoved) trigger->OnInit(*unit, *this);
  }
}

void TriggerManager::OnUpdate() {
  const ListCopy walk(triggers);
  for (const auto& trigger : walk | std::views::reverse)
    if (trigger->IsAttached()) trigger->OnUpdate();
}

void TriggerManager::OnEvent(const BaseEvent& evt) {
  if (triggers.empty()) return;
  const EventCondition record = EventCondition::CreateFromEvent(evt);
  for (const auto& trigger : ListCopy(triggers))
    if (trigger->IsAttached()) trigger->OnEvent(evt, record);
}

void TriggerManager::Pause() {
  for (const auto& trigger : triggers) trigger->Pause();
}

void TriggerManager::Resume() {
  for (const auto& trigger : triggers) trigger->Resume();
}

void TriggerManager::RemoveTrigger(const PassiveTrigger& trigger) {
  std::erase_if(triggers, [id = trigger.triggerVO.id](const auto& each) {
    if (each->triggerVO.id != id) return false;
    each->Detach();
    return true;
  });
}

PassiveTrigger* TriggerManager::GetTrigger(int64_t uuid) const {
  const auto found = std::ranges::find(triggers, uuid, &PassiveTrigger::UUID);
  return found != triggers.end() ? found->get() : nullptr;
}

}  // namespace Tolvane
