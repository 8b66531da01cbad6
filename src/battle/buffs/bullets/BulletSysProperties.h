// The numbers of a bullet that come from the agent who fires it.
#pragma once

namespace Tolvane {

// A template asks for one of them by writing a text that begins with "SYS" in place of a number.
struct BulletSysProperties {
  static constexpr int kAskedFor = -1;  // what such a text reads as

  float speed = 0;   // "SYS_SPD", metres a second
  float radius = 0;  // "SYS_RADIUS"
  int hitCount = 0;  // "SYS_HIT_COUNT"
};

}  // namespace Tolvane
