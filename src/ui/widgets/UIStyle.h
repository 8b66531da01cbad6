// The measures that all screens share, and the colours that some texts have by name.
#pragma once

#include "ui/framework/KitColors.h"

namespace Tolvane::Mirel::View::Panel {

struct UIStyle {
  static constexpr Color Text_ActivityRule1Red = Kit::kRose;
  static constexpr Color Text_ActivityRule1Green = Kit::kMint;
  static constexpr Color Text_Zero = Kit::kRose;
  static constexpr Color Text_Lottery_Blue = Kit::kSky;
  static constexpr Color Text_White_Lock = Kit::kGrey;
  static constexpr Color Text_White_Unlock = Kit::kCream;
};

// The screen that templates are designed for, and the widest and narrowest shapes that they adapt to.
struct UIConstant {
  static constexpr int SCREEN_EDITOR_WIDTH = 1334;
  static constexpr int SCREEN_EDITOR_HEIGHT = 750;
  static constexpr float SCREEN_ASPECT_RATIO_EDITOR = float{SCREEN_EDITOR_WIDTH} / SCREEN_EDITOR_HEIGHT;
  static constexpr float SCREEN_ASPECT_RATIO_FROM = 2;
  static constexpr float SCREEN_ASPECT_RATIO_TO = 4.0f / 3;
};

struct UIEnum {};

}  // namespace Tolvane::Mirel::View::Panel
