// The base of the tags of buff scripts, and two tags that the script language does not offer yet.
#pragma once

#include <string>

#include "battle/skills/script/Phase.h"

namespace Tolvane {

class Entity;

// A buff tag runs its child tags first, then does its own work.
class BuffPhase : public ComposePhase {
 public:
  // Values of "TargetType". The last two only where a tag says so.
  static constexpr int TARGET_TYPE_SOURCE = 1;        // the buff's caster
  static constexpr int TARGET_TYPE_TARGET = 2;        // the unit that carries it
  static constexpr int TARGET_TYPE_EVENT_TARGET = 3;  // the unit of its last event
  static constexpr int TARGET_TYPE_SUMMON = 4;        // the summons of its unit
  static constexpr int TARGET_TYPE_COLLECTION = 99;   // the units of the variable in "Target"

  void invoke(ScriptRun& run) const override {
    RunSubPhaseList(run);
    Apply(*run.buff, run);
  }

 protected:
  virtual void Apply(BuffEntity& buff, ScriptRun& run) const = 0;
  static Entity* UnitOf(const BuffEntity& buff, int targetType);  // for types 1 to 3; null if it is gone
};

// Gives a unit another animator controller.
class BuffModifyControllerPhase : public BuffPhase {
 protected:
  static void SwitchController(Entity& unit, const std::string& name);
  Param targetType_{this, "TargetType"}, controllerName_{this, "ControllerName"};

 private:
  void Apply(BuffEntity& buff, ScriptRun& run) const override;
};

// Takes such a controller away again; the latest of the remaining ones takes over.
class BuffRemoveModifyControllerPhase : public BuffModifyControllerPhase {
  void Apply(BuffEntity& buff, ScriptRun& run) const override;
};

}  // namespace Tolvane
