#include "battle/skills/CastNesting.h"

#include "engine/core/LogOnce.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct Nesting {
  int depth = 0;
  bool isRunaway = false;
};
Nesting& State() { return engine::Services::Get<Nesting>(); }

}  // namespace

CastNesting::CastNesting(int64_t skillID) {
  if (++State().depth <= kMaxDepth) return;
  State().isRunaway = true;
  engine::LogOnce("skill {} is not cast: skills have set each other off {} casts deep", skillID, kMaxDepth);
}

CastNesting::~CastNesting() {
  if (--State().depth == 0) State().isRunaway = false;
}

bool CastNesting::IsAllowed() const { return !State().isRunaway; }

}  // namespace Tolvane
