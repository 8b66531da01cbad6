// What became of a node or task.
#pragma once

namespace engine {

enum class Status {
  Failure,
  Success,
  Running,  // not finished; executed again next time
  Resting,  // reset, not executed since
  Error,
  Optional,  // disabled: others pass over it
};

}  // namespace engine
