#include "battle/fx/AniCombiner.h"
#include "battle/fx/EffectBase.h"
#include "battle/fx/EffectsBander.h"
#include "battle/fx/GEffectLine.h"
#include "battle/fx/ParticleSucider.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattleFx(engine::TypeRegistry& types) {
  types.Add<AniCombiner>();
  types.Add<AniCombinerEx>();
  types.Add<Assets::Test::Delay>();
  types.Add<EffectBase>();
  types.Add<EffectsBander>();
  types.Add<GEffectLine>();
  types.Add<ParticleLightOff>();
  types.Add<ParticleSucider>();
  types.Add<ParticleUnlooper>();
}

}  // namespace Tolvane
