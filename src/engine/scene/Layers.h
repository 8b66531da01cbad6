// The layers' names, from project.json. 0 is Default, 8 is UI.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

class SceneObject;

int LayerNumber(std::string_view name);    // -1 when unknown
const std::string& LayerName(int number);  // "" when unknown
uint32_t InterfaceLayers();                // one bit a layer: those whose colliders are buttons, not things

// Moves the object to a layer, and with it every object below it that was on the same layer as the object.
void MoveToLayer(SceneObject& top, int layer);

}  // namespace engine
