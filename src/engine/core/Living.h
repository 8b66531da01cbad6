// What exists at the moment, to find what is never released. Each count is defined beside what it counts.
#pragma once

#include <map>
#include <string>

namespace engine::Living {

std::map<std::string, int> Objects();  // by class
int Subscriptions();                   // that have not ended
int Bundles();                         // open ones

}  // namespace engine::Living
