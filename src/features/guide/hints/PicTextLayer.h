// One hint: a picture with a caption, or a text whose arrow points at something.
#pragma once

#include <string>

#include "engine/ui/Box2.h"
#include "engine/ui/UiRect.h"

namespace engine {
class Anchor;
}

namespace Tolvane::Mirel::Guide::Content {

class PicTextLayer : public engine::Component {
 public:
  enum class Style { Vertical, Horizontal, Arrow, Text };
  enum class ArrowStyle {  // the edge of the bubble at which the arrow is, and the end of that edge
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

  // `arg` is the key of the button or the name of the monster that the arrow points at, `side` one of the screen. The
  // tip lies at the offsets from there; the bubble may be moved along the arrow's edge by `offsetArrow`.
  void Show(const std::string& text, float offset_x, float offset_y, ArrowStyle arrowStyle, float offsetArrow,
            ArrowPositionStyle arrowPositionStyle, const std::string& arg, engine::Side side,
            ArrowCloseStyle arrowCloseStyle);
  void Show(std::string picName, const std::string& text, Style style, float offset_x, float offset_y,
            CloseStyle closeStyle, bool isLanguage);
  bool isNext() const { return !Owner()->ActiveSelf(); }  // it is closed
  int Hint() const { return hint_; }                      // a number for each that is shown
  void Hide();

  // Set by the template
  Ref<engine::Label> label;
  Ref<engine::TextureWidget> texture;
  Ref<engine::Sprite> spriteBG, spriteArrow;
  Ref<SceneObject> button;       // takes the taps beside the bubble
  Ref<SceneObject> buttonClose;  // for CloseStyle::Button
  Ref<SceneObject> shade;        // behind pictures
  Ref<SceneObject> tapToGoOn;    // below them
  Ref<engine::Anchor> trsPosition;

  static void Describe(engine::TypeInfo<PicTextLayer>& type);

 private:
  void Begin(const std::string& text, CloseStyle closeStyle);
  void FitText(int widest);
  void StyleControl(Style style, Vec2 offset);
  void ArrowStyleControl(ArrowStyle style, Vec2 tip, float slide);
  void Frame(const engine::Box2& content);
  void Place(Vec2 position);

  engine::Routine CalcLastScale();
  engine::Routine CalcLastScaleArrow();
  engine::Routine CalcArrowLastPosition2ButtonEX(Ref<SceneObject> target);
  void CalcArrowLastPosition2Mob(const std::string& name);
  void OnTap();
  void Click() { Hide(); }

  CloseStyle closeStyle_ = CloseStyle::NoClose;
  int hint_ = 0;
};

}  // namespace Tolvane::Mirel::Guide::Content
