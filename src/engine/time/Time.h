// The clocks that all code reads.
#pragma once

#include "engine/base/DateTime.h"

namespace engine {

template <class T>
class TypeInfo;

struct Time {
  static double Now();   // game time at the frame's start; it and Delta follow the scale
  static float Delta();  // inside FixedUpdate: FixedDelta
  static double UnscaledNow();
  static float UnscaledDelta();
  static double Real();  // seconds since the start, never set back
  static int Frame();
  static float FixedDelta();  // 0.02

  static float Scale();  // 0 stops game time; a negative scale counts as 0.
  static void SetScale(float scale);
  static int TargetRate();  // frames a second: 30 at first, 0 or less sets 60
  static void SetTargetRate(int rate);

  static DateTime Utc();                  // the device's clock
  static DateTime ToLocal(DateTime utc);  // with the zone's offset in force at that moment

  static void Describe(TypeInfo<Time>& type);  // for scripts
};

}  // namespace engine
