// Tasks that compute, compare and store numbers.

#include "battle/units/ai/UnitTask.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

// Writes the result of an operation on two values to the blackboard. Fails when one of them cannot be read.
class CaluValueNode : public InstantAction {
 public:
  enum class CaluType { TYPE_ADD = 1, TYPE_MINUS, TYPE_MUTIPLY, TYPE_DEVIDE };

  static float Calu(CaluType type, float a, float b) {
    switch (type) {
      case CaluType::TYPE_ADD:
        return a + b;
      case CaluType::TYPE_MINUS:
        return a - b;
      case CaluType::TYPE_MUTIPLY:
        return a * b;
      case CaluType::TYPE_DEVIDE:
        return a / b;
    }
    return 0;
  }

  static void Describe(engine::TypeInfo<CaluValueNode>& type) {
    FIELDS(conditionType, value1, value2, targetBackgroundField);
  }

  CaluType conditionType = CaluType::TYPE_ADD;
  Operand value1, value2;
  engine::Param<float> targetBackgroundField;

 private:
  bool Run() override {
    const float a = ValueOf(value1), b = ValueOf(value2);
    if (a == Operand::kUnreadable || b == Operand::kUnreadable) return false;
    targetBackgroundField.Set(*board, Calu(conditionType, a, b));
    return true;
  }
};

// False also when one of the two values cannot be read.
class CompareValueNode : public UnitCondition {
 public:
  enum class ConditionType {
    TYPE_EQUALS = 1,
    TYPE_MORE_THAN,
    TYPE_MORE_AND_EQUALS_THAN,
    TYPE_LESS_THAN,
    TYPE_LESS_AND_EQUALS_THAN,
    TYPE_NOR,
  };

  bool OnCheck() override {
    if (!entity) return false;
    const float a = ValueOf(value1), b = ValueOf(value2);
    return a != Operand::kUnreadable && b != Operand::kUnreadable && Holds(a, b);
  }

  static void Describe(engine::TypeInfo<CompareValueNode>& type) { FIELDS(conditionType, value1, value2); }

  ConditionType conditionType = ConditionType::TYPE_EQUALS;
  Operand value1, value2;

 private:
  bool Holds(float a, float b) const {
    switch (conditionType) {
      case ConditionType::TYPE_EQUALS:
        return a == b;
      case ConditionType::TYPE_MORE_THAN:
        return a > b;
      case ConditionType::TYPE_MORE_AND_EQUALS_THAN:
        return a >= b;
      case ConditionType::TYPE_LESS_THAN:
        return a < b;
      case ConditionType::TYPE_LESS_AND_EQUALS_THAN:
        return a <= b;
      case ConditionType::TYPE_NOR:
        return a != b;
    }
    return false;
  }
};

// Copies a value to the blackboard.
class BlackboardVariableNode : public UnitAction {
 public:
  void OnExecute() override {
    blackBoardAtrr1.Set(*board, ValueOf(value));
    EndAction(static_cast<bool>(entity));
  }

  static void Describe(engine::TypeInfo<BlackboardVariableNode>& type) { FIELDS(value, blackBoardAtrr1); }

  Operand value;
  engine::Param<float> blackBoardAtrr1;
};

// The same under another name, which trees also use.
class BlackboardVariableQueueNode : public BlackboardVariableNode {};

// Writes the distance to the current target to the blackboard, in centimetres. Without a target it writes nothing.
class CaluDistanceNode : public InstantAction {
 public:
  static void Describe(engine::TypeInfo<CaluDistanceNode>& type) { FIELDS(veriable); }

  engine::Param<float> veriable;

 private:
  static constexpr float kCentimetres = 100;

  bool Run() override {
    if (const Ref<Entity> target = entity->currentTarget)
      veriable.Set(*board, glm::distance(agent->Position(), target->Owner()->Position()) * kCentimetres);
    return true;
  }
};

void RegisterValueNodes(engine::TypeRegistry& types) {
  using enum ValueParam::Type;
  types.AddEnum<ValueParam::Type>("Tolvane.ValueParam.Type", {{"TYPE_VALUE", TYPE_VALUE},
                                                              {"TYPE_BLACKBOARD", TYPE_BLACKBOARD},
                                                              {"TYPE_TARGET", TYPE_TARGET},
                                                              {"TYPE_TABLE", TYPE_TABLE},
                                                              {"TYPE_TARGET_FACTOR_VALUE", TYPE_TARGET_FACTOR_VALUE}});
  using enum CaluValueNode::CaluType;
  types.AddEnum<CaluValueNode::CaluType>("Tolvane.CaluValueNode.CaluType", {{"TYPE_ADD", TYPE_ADD},
                                                                            {"TYPE_MINUS", TYPE_MINUS},
                                                                            {"TYPE_MUTIPLY", TYPE_MUTIPLY},
                                                                            {"TYPE_DEVIDE", TYPE_DEVIDE}});
  using enum CompareValueNode::ConditionType;
  types.AddEnum<CompareValueNode::ConditionType>("Tolvane.CompareValueNode.ConditionType",
                                                 {{"TYPE_EQUALS", TYPE_EQUALS},
                                                  {"TYPE_MORE_THAN", TYPE_MORE_THAN},
                                                  {"TYPE_MORE_AND_EQUALS_THAN", TYPE_MORE_AND_EQUALS_THAN},
                                                  {"TYPE_LESS_THAN", TYPE_LESS_THAN},
                                                  {"TYPE_LESS_AND_EQUALS_THAN", TYPE_LESS_AND_EQUALS_THAN},
                                                  {"TYPE_NOR", TYPE_NOR}});
  types.Add<CaluValueNode>();
  types.Add<CompareValueNode>();
  types.Add<BlackboardVariableNode>();
  types.Add<BlackboardVariableQueueNode>();
  types.Add<CaluDistanceNode>();
}

}  // namespace Tolvane
