// Types that older templates and scripts name.
#pragma once

#include "model/NotifyingRecord.h"

namespace Tolvane {

// One entry of the bag.
class SinglePackageInfo : public NotifyingRecord {
 public:
  NOTIFYING(int, ID);
  NOTIFYING(int, number);
};

// Both only mark their panels.
class PayPanelController : public engine::Component {};
class SignPanelController : public engine::Component {};

}  // namespace Tolvane
