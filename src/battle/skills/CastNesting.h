// Stops skills that set each other off without end.
#pragma once

#include <cstdint>

namespace Tolvane {

// Lives on the stack around a cast, or a point of one, that a script, trigger or buff starts:
//   if (CastNesting nesting(skillID); nesting.IsAllowed()) ...
// Once the limit is reached, everything is refused until the outermost cast has returned; otherwise a skill that casts
// itself twice would still run 2^32 times.
class CastNesting {
 public:
  static constexpr int kMaxDepth = 32;

  explicit CastNesting(int64_t skillID);
  CastNesting(const CastNesting&) = delete;
  ~CastNesting();

  bool IsAllowed() const;
};

}  // namespace Tolvane
