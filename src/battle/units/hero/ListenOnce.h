// For listeners that are added again whenever a battle restarts, which does not clear the event bus.
#pragma once

#include "core/EventEngine.h"

namespace Tolvane {

// The handler must be a method: lambdas never compare equal.
template <class Event>
void ListenOnce(const Framework::Event::EventHandler<Event>& handler) {
  Framework::Event::EventEngine::RmListener<Event>(handler);
  Framework::Event::EventEngine::NewListener<Event>(handler);
}

}  // namespace Tolvane
