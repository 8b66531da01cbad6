#include "battle/units/HitRandom.h"

#include "battle/skills/CLRMath.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

HitRandom::RandomRow RowOf(int rate, int times) {
  const auto found = HitRandom::table().find({rate, times});
  if (found != HitRandom::table().end()) return found->second;
  UtilLog::LogError("Can not find the random table row.");
  return {};
}

}  // namespace

HitRandom::Table& HitRandom::table() { return engine::Services::Get<Table>(); }

void HitRandom::GenTableRow(int rate, int times, float initRate, float increaseRate) {
  table().try_emplace({rate, times}, RandomRow{initRate, increaseRate});
}

HitRandom::HitRandom(int rate, int hitCountMax)
    : row_(RowOf(rate, hitCountMax)), hitCountMax_(hitCountMax), curRate_(row_.initRate) {}

bool HitRandom::IsHit(int64_t randomId) {
  if (++curCount_ < hitCountMax_) {
    rnd_ = CLRMath::RandomValue(randomId);
    if (rnd_ > curRate_) {
      curRate_ += row_.increaseRate;
      return false;
    }
  }
  curCount_ = 0;
  curRate_ = row_.initRate;
  return true;
}

}  // namespace Tolvane
