// The sprites that code names directly.
#pragma once

namespace Tolvane {

// A base class of UIUtil, through which screens use it.
struct SpriteNames {
#define SPRITE(name, sprite) static constexpr const char* name = sprite;
#include "core/SpriteNames.inc"
#undef SPRITE
};

}  // namespace Tolvane
