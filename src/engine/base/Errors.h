// Exceptions that report a caller's broken precondition.
#pragma once

#include <stdexcept>

namespace engine {

// An empty handle, or one whose object has been removed, was used.
struct MissingReference : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A boxed value was read as another kind than it holds.
struct WrongKind : std::runtime_error {
  using std::runtime_error::runtime_error;
};

}  // namespace engine
