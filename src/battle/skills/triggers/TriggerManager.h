// The passive triggers of one unit.
#pragma once

#include <memory>
#include <vector>

namespace Tolvane {

class Entity;
class PassiveTrigger;
struct BaseEvent;
struct TriggerVO;

// Triggers cast skills, whose events come back here, and they remove themselves: all walks are safe against both.
class TriggerManager {
 public:
  using Triggers = std::vector<std::shared_ptr<PassiveTrigger>>;

  TriggerManager() = default;
  TriggerManager(const TriggerManager&) = delete;
  ~TriggerManager();

  void OnInit(Entity& unit);
  void AddTrigger(const TriggerVO& record);  // of the record's type; an unknown type adds nothing
  void AddTrigger(std::shared_ptr<PassiveTrigger> trigger);
  void OnStart();  // at the unit's spawn, after all have been added

  void OnUpdate();
  void OnEvent(const BaseEvent& evt);
  void Pause();  // holds the timers during a battle pause
  void Resume();

  void RemoveTrigger(const PassiveTrigger& trigger);  // and all others with its record id
  PassiveTrigger* GetTrigger(int64_t uuid) const;
  const Triggers& GetTriggers() const { return triggers_; }

 private:
  Triggers triggers_;
  Ref<Entity> unit_;
};

}  // namespace Tolvane
