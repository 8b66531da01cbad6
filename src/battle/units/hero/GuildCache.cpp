#include "battle/units/hero/GuildCache.h"

#include "battle/skills/PropertiesVO.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"

namespace Tolvane {
namespace {

constexpr float kNeverCritical = -1;

bool HasHero() {
  if (!HeroEntity::instance) engine::Log::Warning("no hero.");
  return static_cast<bool>(HeroEntity::instance);
}

BuildPowerAndSharp& Gauges() { return HeroEntity::instance->GetBuildPowerAndSharp(); }

}  // namespace

void GuildCache::SetCriticalRates(CriticalRates rates) {
  PropertiesVO& property = *HeroEntity::instance->GetProperty();
  property.BPCR.SetBasicValue(rates.critValuePhsic);
  property.BMCR.SetBasicValue(rates.critValueMagic);
}

void GuildCache::OpenNoCrit() {
  if (!HasHero()) return;
  const PropertiesVO& property = *HeroEntity::instance->GetProperty();
  if (!saved_) saved_ = {property.BPCR.GetValue(), property.BMCR.GetValue()};
  SetCriticalRates({kNeverCritical, kNeverCritical});
}

void GuildCache::CloseNoCrit() {
  if (!HasHero()) return;
  if (!saved_) return engine::Log::Error("No cache .");
  SetCriticalRates(*saved_);
  saved_.reset();
}

void GuildCache::OpenReducePower(float rate, int64_t cardID) {
  if (!HasHero()) return;
  BuildPowerAndSharp& gauges = Gauges();
  gauges.guildPowerServantID = cardID;
  if (cardID == 0) {
    gauges.guildAllPowerRate = rate;
  } else {
    gauges.guildServantPowerRate = rate;
  }
}

void GuildCache::OpenReduceSharp(float rate, int64_t cardID) {
  if (!HasHero()) return;
  Gauges().guildSharpRate = rate;
  Gauges().guildSharpServantID = cardID;
}

void GuildCache::ReachMaxSharp(int64_t cardID) {
  if (HasHero()) Gauges().ResetSharpToMax(cardID);
}

void GuildCache::Clear() {
  if (saved_) engine::Log::Error("function revertToCrit not called, should make property tobe origin");
  if (HeroEntity::instance) {
    CloseReducePower(0);
    Gauges().guildServantPowerRate = 1;
    CloseReduceSharp();
    if (saved_) SetCriticalRates(*saved_);
  }
  saved_.reset();
}

}  // namespace Tolvane
