// A value over time, drawn through keys.
#pragma once

#include <vector>

namespace engine {

// A cubic between its keys; outside them it holds the end values. Without keys it is 0.
struct Curve {
  struct Key {
    float time = 0, value = 0;
    float in = 0, out = 0;  // slopes before and behind the key, in value per unit of time
    bool operator==(const Key&) const = default;
  };

  std::vector<Key> keys;  // in order of time

  float At(float time) const;
  void Straighten();  // sets all slopes so that straight lines join the keys
  bool operator==(const Curve&) const = default;
};

}  // namespace engine
