// The names by which lessons find buttons, and the sounds of buttons.
#pragma once

namespace Tolvane {

enum class UIBtnType {
#define BUTTON_TYPE(name, number) name = number,
#include "ui/framework/buttons/UIBtnTypes.inc"
#undef BUTTON_TYPE
};

enum class UIBtnSoundType {
#define BUTTON_SOUND(name, number, sound) name = number,
#include "ui/framework/buttons/UIBtnSounds.inc"
#undef BUTTON_SOUND
};

}  // namespace Tolvane
