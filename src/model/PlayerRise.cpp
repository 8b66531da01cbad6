/*
 * Compares level and experience with the last look and stores them for the next. The first look
 * that finds a level sets the start and reports no rise.
 */
#include "model/PlayerRise.h"

#include "model/ObservablePlayer.h"

namespace Tolvane::Mirel::Data::Entity {

bool PlayerRise::Look(ObservablePlayer& player) {
  if (!player.ObservarLevel().HasValue()) return false;
  int level = player.Level();
  int64_t exp = player.Exp();
  levelBefore_ = level_.value_or(level);
  bool risen = level > levelBefore_ || exp > exp_.value_or(exp);
  level_ = level, exp_ = exp;
  return risen;
}

}  // namespace Tolvane::Mirel::Data::Entity
