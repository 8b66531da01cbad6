// Switches all input to the interface off for a while.
#pragma once

#include "core/Function.h"

namespace Tolvane {

struct InteractionUtils {
  static void Sleep(float durtation);  // seconds; does nothing, and prolongs nothing, while it sleeps
  static void WakeUp();
  static bool IsSleeping();

  static void Describe(engine::TypeInfo<InteractionUtils>& type);
};

}  // namespace Tolvane
