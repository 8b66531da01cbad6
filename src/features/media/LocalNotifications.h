// The phone's reminders, which it shows while the game is away. There is no phone here: they wait in a list.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/math/Math.h"

namespace Tolvane {

struct LocalNotification {
  int id = 0;
  int64_t delay = 0;     // seconds
  int64_t interval = 0;  // seconds between two of them; 0: it comes once
  std::string title, message;
  Color background;
  bool sound = true, vibrate = true, lights = true;
  std::string largeIcon;
};

// An id names a group: another reminder of the same id stands beside the first, and cancelling takes them all.
struct LocalNotifications {
  static void Send(LocalNotification notification);
  static void Cancel(int id);
  static const std::vector<LocalNotification>& Waiting();
};

}  // namespace Tolvane
