// What the game's actions and conditions share: their unit, its command slot, target rules and values.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "battle/skills/ValueParam.h"
#include "battle/units/Entity.h"
#include "battle/units/ai/BehaviorUtil.h"
#include "engine/graph/Node.h"
#include "engine/graph/Param.h"
#include "engine/graph/Task.h"

namespace Tolvane {

// Selects units as a skill selects its release target: {"type": 10, "arguments": [500, 2]}.
class TargetRule {
 public:
  ReleaseTargetParam Param() const;                    // with the arguments rounded
  const Target* SelectUnits(const Ref<Entity>& self);  // null without `self`, and for a rule that selects points
  Ref<Entity> SelectUnit(const Ref<Entity>& self);
  static void Describe(engine::TypeInfo<TargetRule>& type);

  int type = 0;
  std::vector<double> arguments;  // up to five

 private:
  Target selected_;  // kept for its capacity
};

// A number that a designer gives, or says where to take from. The fields are those of ValueParam.
struct Operand {
  static constexpr float kUnreadable = -1;

  float GetValue(const Ref<Entity>& unit, engine::Blackboard& board) const;
  static void Describe(engine::TypeInfo<Operand>& type);

  ValueParam::Type valueType = ValueParam::TYPE_VALUE;
  float val = 0;
  engine::Param<float> blackBoardAtrr;
  TargetRule target;
  int valueIndex = 0;
  std::string tableArgName;
};

// Whatever else a task remembers, it must drop in ResetOnStop: its tree will serve another monster.
template <class Kind>
class UnitTask : public Kind {
 public:
  std::string OnInit() override {
    entity = this->agent ? this->agent->template Get<Entity>() : nullptr;
    return {};
  }

 protected:
  AITreePool::AITreePoolData* Slot() const { return AITreePool::instance().Item(this->agent); }  // null once it is gone
  bool IsCasting() const { return Slot() && Slot()->type() == AITreeType::releaseSkill; }
  float ValueOf(const Operand& operand) const { return operand.GetValue(entity, *this->board); }

  template <class... T>
  void Trace(fmt::format_string<T...> format, T&&... values) const {
    if (!BehaviorUtil::IsTraced(entity)) return;
    BehaviorUtil::Log(entity, *this->node, fmt::format(format, std::forward<T>(values)...),
                      dynamic_cast<const ILogParam*>(this));
  }

  Ref<Entity> entity;  // the unit on the agent; null if it has none
};

using UnitAction = UnitTask<engine::ActionTask>;
using UnitCondition = UnitTask<engine::ConditionTask>;

// An action that is done within the tick in which it starts, and that fails without a unit.
class InstantAction : public UnitAction {
 public:
  void OnExecute() final { EndAction(entity && Run()); }

 protected:
  virtual bool Run() = 0;
};

}  // namespace Tolvane
