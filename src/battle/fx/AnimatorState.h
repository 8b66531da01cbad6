// The states of a unit's animator: logic and scripts speak in codes, animators in names.
#pragma once

#include <string_view>

namespace Tolvane {

struct AnimatorState {
  // Each gives a code and a name: RUN and S_RUN.
#define STATE(constant, code, name)     \
  static constexpr int constant = code; \
  static constexpr std::string_view S_##constant = name;
#include "battle/fx/AnimatorStates.inc"
  // The converter does not know these.
  STATE(IDLE, 0, "idle")
  STATE(SKILL, 23, "skill")
  STATE(DEAD_CUT, 41, "dead_cut")
  STATE(DEAD_CRUSH, 42, "dead_crash")
#undef STATE

  static constexpr int FREE_PLAY = -1;
  static constexpr int QUEST_FAILED = 22;
  static constexpr std::string_view S_DRAW = "draw";
  static constexpr std::string_view S_JUMP_START = "jump_down";
  static constexpr std::string_view S_JUMP_LOOP = "jump_down_loop";
  static constexpr std::string_view S_JUMP_END = "jump_down_end";
};

struct AnimatorStateConverter {
  static std::string_view AnimaOfState(int state);  // empty for an unknown code
  static int StateOfAnima(std::string_view name);   // 0 for an unknown name
};

}  // namespace Tolvane
