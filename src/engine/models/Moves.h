// All the motions of a figure in one text: poses, and states that pass through them.
#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "engine/models/ModelScript.h"

namespace engine {

class AnimatorController;

// Builds a controller with an ordinary clip for each state. Every clip drives every joint that any of them moves, so
// that nothing of one state is left over in the next. `moves` finds what the script uses, `models` its figure. Throws
// std::runtime_error, which names the line, for any mistake. The format is told in docs/models.md.
Asset<AnimatorController> BuildMoves(std::string name, const ModelScript& script, const ScriptFinder& moves,
                                     const ScriptFinder& models);

}  // namespace engine
