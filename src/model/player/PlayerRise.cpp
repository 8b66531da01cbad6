#include "model/player/PlayerRise.h"

#include "model/player/ObservablePlayer.h"

namespace Tolvane::Mirel::Data::Entity {

bool PlayerRise::Look(ObservablePlayer& player) {
  bool risen = false;
  auto look = [&](const auto& now, auto& seen) {
    if (!now.HasValue()) return;  // before the role is known
    risen = risen || now.Get() > seen.value_or(now.Get());
    seen = now.Get();
  };
  levelBefore_ = level_.value_or(player.Level());
  look(player.ObservarLevel(), level_);
  look(player.ObservarExp(), exp_);
  return risen;
}

}  // namespace Tolvane::Mirel::Data::Entity
