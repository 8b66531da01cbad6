#include "battle/skills/triggers/RandomValues.h"

#include <limits>
#include <unordered_map>

#include "battle/skills/CLRMath.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"

namespace Tolvane {
namespace {

auto& randomValues() { return engine::Services::Get<std::unordered_map<int64_t, RandomValues>>(); }

}  // namespace

// The seed itself comes from the shared generator, so that a seeded battle repeats.
void RandomValues::Refill() { InitValues(CLRMath::RandomInt(1, std::numeric_limits<int>::max())); }

void RandomValues::InitValues(uint32_t seed) {
  if (seed != 0) engine::Random::Shared().Seed(seed);
  for (float& value : values_) value = CLRMath::UniformRandomValue();
  index_ = 0;
}

float RandomValues::Value() {
  const float value = values_[index_];
  if (++index_ == maxValueNum) Refill();
  return value;
}

void CLRMath::AddRandomValue(int64_t randomID) {
  if (randomID == 0) return UtilLog::LogError("randomID is error!");
  randomValues().try_emplace(randomID);
}

float CLRMath::RandomValue(int64_t randomID) {
  if (randomID == 0) return UniformRandomValue();
  const auto sequence = randomValues().find(randomID);
  if (sequence != randomValues().end()) return sequence->second.Value();
  UtilLog::LogError("Can not find this random : {}", randomID);
  return 0;
}

}  // namespace Tolvane
