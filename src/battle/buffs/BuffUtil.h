// Adds, stacks, drives and removes the buffs of a unit.
#pragma once

#include <memory>
#include <vector>

namespace Tolvane {

class BuffEntity;
class Entity;
struct BaseEvent;
struct BuffProperty;
struct BuffSourcePropDTO;

// A unit owns its buffs in two lists. A new buff waits in `buffCache` until the end of the unit's next update: until
// then it acts through the groups and can be stacked, but it is not updated, hears no events and `GetBuff` misses it.
struct BuffUtil {
  using Buff = std::shared_ptr<BuffEntity>;
  using Snapshot = std::shared_ptr<const BuffSourcePropDTO>;

  // Returns the buff that now carries the application (new, stacked or kept), or null if it was refused.
  static Buff AddBuff(int64_t buffID, Ref<Entity> unit, Ref<Entity> source, const Snapshot& buffSourceVO, int layer);
  // The same, followed by the buffs that the resulting one names as attached. This is what most callers want.
  static Buff AddBuffWithAttached(int64_t buffID, Ref<Entity> unit, Ref<Entity> source, const Snapshot& buffSourceVO,
                                  int layer);
  static bool checkAddCondition(const BuffProperty& buffVo, Entity& unit);
  static Buff CreateNewBuffComponent(int64_t buffID, Entity& unit, int layerCount, Ref<Entity> source,
                                     const Snapshot& buffSourceVO);  // started, but not yet in the unit's lists
  static Buff GetBuffByType(int type);                               // not initialised; null for an unknown kind

  static Buff GetBuff(int64_t buffId, const Entity& unit);  // the newest of that id, or null
  static std::vector<Buff> GetAllBuffComponents(const Entity& unit);
  static std::vector<Buff> GetAllBuffComponentsFromCache(const Entity& unit);

  // The unit's own calls
  static void UpdateBuffs(Entity& unit);  // once a step; then the waiting buffs join the running ones
  static void DeliverEvent(Entity& unit, const BaseEvent& evt);
  static void BreakAllBuffs(Entity& unit);  // at its death: interrupts those that end with it, and all waiting ones
  static void PauseAllBuffs(Entity& unit);  // at the battle's end: no more ticks

  // These destroy silently, without interrupt or end.
  static void RemoveBuff(int64_t buffId, Entity& unit);  // every buff of that id
  static void RemoveAllBuffs(Entity& unit);

  static void ShowBuffInfo(int type, Entity& unit, Ref<Entity> soure);  // `BuffProperty::BUFF_TEXT_...`
};

}  // namespace Tolvane
