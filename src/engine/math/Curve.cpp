/*
 * Finds a curve's value at a time from the two keys around it and their slopes, and can set these
 * slopes for straight lines.
 */
#include "engine/math/Curve.h"

#include <algorithm>

namespace engine {

float Curve::At(float time) const {
  if (keys.empty()) return 0;
  // Stops at the first key after `time`, so the span below is above zero even where keys share a
  // time.
  auto next = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
  if (next == keys.begin()) return next->value;
  const Key& from = next[-1];
  if (next == keys.end()) return from.value;

  float span = next->time - from.time;
  float t = (time - from.time) / span, rest = 1 - t;
  return rest * rest * ((1 + 2 * t) * from.value + t * span * from.out) +
         t * t * ((1 + 2 * rest) * next->value - rest * span * next->in);
}

void Curve::Straighten() {
  for (Key& key : keys) key.in = key.out = 0;
  for (size_t i = 1; i < keys.size(); ++i) {
    float span = keys[i].time - keys[i - 1].time;
    if (span > 0) keys[i - 1].out = keys[i].in = (keys[i].value - keys[i - 1].value) / span;
  }
}

}  // namespace engine
