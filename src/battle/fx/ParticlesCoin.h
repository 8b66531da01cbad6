// The coins that spill from a beaten monster.
// Incomplete: nothing is emitted.
#pragma once

namespace Tolvane {

struct ParticlesCoin {
  static void Emit(int count, Vec3 position, Vec3 direction) {}
};

}  // namespace Tolvane
