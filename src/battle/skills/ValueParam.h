// Where a node of a behaviour tree takes a number from.
#pragma once

#include <string_view>

#include "battle/skills/targets/Target.h"

namespace Tolvane {

// A node fills one for each evaluation.
struct ValueParam {
  enum class Type { TYPE_VALUE = 1, TYPE_BLACKBOARD, TYPE_TARGET, TYPE_TABLE, TYPE_TARGET_FACTOR_VALUE };
  using enum Type;

  float GetValue() const;  // -1 if there is no such value

  Type valueType = TYPE_VALUE;
  float val = 0;                  // TYPE_VALUE: the number. TYPE_TARGET_FACTOR_VALUE: which attack interval, 1 to 4
  float blackBoardAtrr1 = 0;      // TYPE_BLACKBOARD: the entry's current value
  ReleaseTargetParam pm;          // TYPE_TARGET: the unit that this rule selects ...
  int valueIndex = 0;             // ... and which of its attributes
  std::string_view tableArgName;  // TYPE_TABLE: an argument of the tree
  Ref<Entity> entity;             // the unit that runs the tree
};

}  // namespace Tolvane
