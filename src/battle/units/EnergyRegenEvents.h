// The bus events that drive the hero's energy regeneration.
#pragma once

#include "core/EventEngine.h"

namespace Tolvane::Mirel::Battle::Event {

// The hero has entered its battle state.
struct EnergyRegenActiveEvent : Framework::Event::EventBase {};

// A blow has ended, or the hero has run out of a skill.
struct EnergyRegenFadeoutEvent : Framework::Event::EventBase {};

}  // namespace Tolvane::Mirel::Battle::Event
