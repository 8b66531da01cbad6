// The colours and measures that all screens share.
#pragma once

namespace Tolvane::Mirel::View::Panel {

constexpr Color ColorOfBytes(int red, int green, int blue) { return {red / 255.0f, green / 255.0f, blue / 255.0f, 1}; }

struct UIStyle {
  static constexpr Color Text_ActivityRule1Red = ColorOfBytes(252, 96, 75);
  static constexpr Color Text_ActivityRule1Green = ColorOfBytes(90, 250, 131);
  static constexpr Color Text_Zero = ColorOfBytes(217, 64, 85);
  static constexpr Color Text_Lottery_Blue = ColorOfBytes(68, 179, 253);
  static constexpr Color Text_White_Lock = ColorOfBytes(128, 128, 128);
  static constexpr Color Text_White_Unlock = ColorOfBytes(205, 205, 205);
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
