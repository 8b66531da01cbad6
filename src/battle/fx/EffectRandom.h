// The random numbers of effects that only change looks.
#pragma once

#include "engine/base/Random.h"
#include "engine/core/Services.h"

namespace Tolvane {

// A generator apart from Random::Shared, so that what is shown never changes how a battle goes.
inline engine::Random& EffectRandom() {
  struct Generator {
    engine::Random random{1};
  };
  return engine::Services::Get<Generator>().random;
}

}  // namespace Tolvane
