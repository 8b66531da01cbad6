// Ties the servant screens to the servant that is being looked at.
// Incomplete: binds nothing.
#pragma once

#include "core/UtilLog.h"
#include "engine/core/Services.h"

namespace Tolvane::Mirel::View::Panel {

class SingleServantEvent {
 public:
  static SingleServantEvent& GetInstance() { return engine::Services::Get<SingleServantEvent>(); }

  void Rebind() { UtilLog::Log("SingleServantEvent: Rebind"); }
};

}  // namespace Tolvane::Mirel::View::Panel
