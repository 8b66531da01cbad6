// Runs the components' own code, so that a fault in it costs one log line and nothing else.
#pragma once

#include <string>

#include "engine/core/Log.h"

namespace engine {

class Component;

std::string DescribeComponent(const void* component);  // its object's path and its type, for the log

// `name` appears in the log. Returns false if the call threw.
template <class Call>
bool Guarded(const char* name, Component& component, Call call) {
  Log::Running running(name, &component, &DescribeComponent);
  try {
    call(component);
    return true;
  } catch (...) {
    Log::Caught();
    return false;
  }
}

}  // namespace engine
