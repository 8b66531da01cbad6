// The server's time as the client knows it, and the game clock.
#pragma once

namespace Tolvane {

// Server time is counted in seconds since 0001-01-01 00:00 UTC. Once set it runs on with real time, also while the game
// is paused; before, it counts from 0.
struct GUtilTime {
  static constexpr engine::DateTime UTC_START{621'355'968'000'000'000};  // 1970-01-01 00:00

  static double serverTime();
  static void SetServerTime(double seconds);
  static engine::DateTime serverTimeFormat();     // UTC
  static engine::DateTime serverTimeLocalTime();  // in the edition's zone
  static engine::DateTime serverTimeFormatLocal() { return serverTimeLocalTime(); }
  static int64_t toUtcTimestamp();         // whole seconds since UTC_START
  static double timeForamt(double stamp);  // seconds until that server time, 0 when it is past
  static int HourOffset();                 // of the edition's zone from UTC

  // Advanced by the scheduler; it follows the time scale.
  static double gameTime();
  static void SetGameTime(double seconds);

  static void Describe(engine::TypeInfo<GUtilTime>& type);
};

}  // namespace Tolvane
