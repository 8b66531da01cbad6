/*
 * Fills a rune directly from the given values without checking them; the first argument becomes
 * its own id, separate from its kind.
 */
#include "model/ObservableSingleRune.h"

namespace Tolvane::Mirel::Data::Entity {

ObservableSingleRune::ObservableSingleRune(int64_t fakeid, int64_t kindid, int level, int64_t exp, bool isLock,
                                           int breakCount, int promote)
    : KindId_(kindid),
      Level_(level),
      Exp_(exp),
      IsLock_(isLock),
      BreakCount_(breakCount),
      Promote_(promote),
      id_(fakeid) {}

}  // namespace Tolvane::Mirel::Data::Entity
