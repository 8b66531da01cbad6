#include "battle/skills/CLRMath.h"

#include "engine/base/Random.h"

namespace Tolvane {

int CLRMath::RandomInt(int min, int max) { return engine::Random::Shared().Int(min, max); }

float CLRMath::UniformRandomValue() {
  constexpr int kSteps = 10000;
  return static_cast<float>(RandomInt(0, kSteps)) / kSteps;
}

float CLRMath::UniformRandomValue(float r1, float r2) { return engine::Random::Shared().Float(r1, r2); }

}  // namespace Tolvane
