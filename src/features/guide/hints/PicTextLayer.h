// One hint: a picture with a caption, or a text whose arrow points at something.
// Incomplete: shows nothing, so that each hint counts as closed.
#pragma once

#include <string>

#include "engine/ui/UiRect.h"

namespace Tolvane::Mirel::Guide::Content {

class PicTextLayer : public engine::Component {
 public:
  enum class Style { Vertical, Horizontal, Arrow, Text };
  enum class ArrowStyle {
    Left,
    LeftTop,
    LeftBottom,
    Right,
    RightTop,
    RightBottom,
    Top,
    TopLeft,
    TopRight,
    Bottom,
    BottomLeft,
    BottomRight
  };
  enum class ArrowPositionStyle { Anchor, ButtonEX, Mob };
  enum class CloseStyle { Screen, Button, NoClose };
  enum class ArrowCloseStyle { Screen, NoClose };

  // `arg` is the key of the button or the name of the monster that the arrow points at.
  void Show(const std::string& label, float offset_x, float offset_y, ArrowStyle arrowStyle, float offsetArrow,
            ArrowPositionStyle arrowPositionStyle, const std::string& arg, engine::Side side,
            ArrowCloseStyle arrowCloseStyle) {}
  void Show(const std::string& picName, const std::string& label, Style style, float offset_x, float offset_y,
            CloseStyle closeStyle, bool isLanguage) {}
  bool isNext() const { return true; }  // the player has closed it
  void Hide() {}
};

}  // namespace Tolvane::Mirel::Guide::Content
