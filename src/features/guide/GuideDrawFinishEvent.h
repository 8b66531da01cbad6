// The tutorial's draw has been answered.
#pragma once

#include "core/EventEngine.h"

namespace Tolvane::Mirel::Guide::Event {

struct GuideDrawFinishEvent : Framework::Event::EventBase {};

}  // namespace Tolvane::Mirel::Guide::Event
