// The layers' names, from project.json. 0 is Default, 8 is UI.
#pragma once

#include <string>
#include <string_view>

namespace engine {

int LayerNumber(std::string_view name);    // -1 when unknown
const std::string& LayerName(int number);  // "" when unknown

}  // namespace engine
