#pragma once

#include <string>
#include <string_view>

#include "engine/ui/TextLayout.h"
#include "engine/ui/Widget.h"

namespace engine {

// What happens when the text does not fit the label.
enum class Overflow {
  Shrink,            // the font size is reduced until the text fits
  Clamp,             // what does not fit is left out
  ResizeFreely,      // the label takes the text's size
  ResizeHeight,      // wrapped at the width, as high as it needs
  ResizeThenShrink,  // the same up to maxLines; a longer text shrinks to them
};
// Automatic: the pivot's side. Justified: the lines fill the label, but for short ones, which stand at the left.
enum class Alignment { Automatic, Left, Center, Right, Justified };

// A text widget. Its size is up to date as soon as the text has been set.
class Label : public Widget {
 public:
  const std::string& Text() const { return text_; }
  void SetText(std::string_view value);  // Pass texts from other players through TextLayout::Escape.
  const Asset<Font>& TextFont() const { return font_; }
  void SetTextFont(Asset<Font> value);
  int FontSize() const { return fontSize_; }
  void SetFontSize(int value);
  int MaxLines() const { return maxLines_; }
  void SetMaxLines(int value);
  int SpacingX() const { return spacingX_; }
  void SetSpacingX(int value);
  int SpacingY() const { return spacingY_; }
  void SetSpacingY(int value);
  FontStyle Style() const { return style_; }
  void SetStyle(FontStyle value);
  Alignment Align() const { return align_; }
  void SetAlign(Alignment value);
  Overflow OverflowMethod() const { return overflow_; }
  void SetOverflowMethod(Overflow value);
  bool Markup() const { return markup_; }
  void SetMarkup(bool value);
  Color OutlineColor() const { return outline_; }  // transparent: no outline
  void SetOutlineColor(Color value);

  Vec2 PrintedSize() const;
  int FittedSize() const;          // the font size after shrinking
  bool ShowsAll() const;           // false if the text is cut
  TextStyle GetTextStyle() const;  // to measure other texts as this label would show them

  void Fill(Geometry& out) override;
  void FitPicture() override;
  static void Describe(TypeInfo<Label>& type);

 protected:
  const Asset<Material>& BaseMaterial() const override;
  const Asset<Texture>& BaseTexture() const override;
  void Resized() override { settled_ = false; }
  void Settle() override;

 private:
  friend class Typewriter;
  template <class T>
  void Change(T& setting, T value);

  std::string text_, shown_;  // shown: with line breaks, cut to what fits
  Asset<Font> font_;
  int fontSize_ = 20, maxLines_ = 0, spacingX_ = 0, spacingY_ = 0;
  FontStyle style_ = FontStyle::Normal;
  Alignment align_ = Alignment::Automatic;
  Overflow overflow_ = Overflow::Shrink;
  bool markup_ = true;
  Color outline_{0, 0, 0, 0};

  bool settled_ = false;  // Whether the fields below match the settings above.
  int fittedSize_ = 20;   // the font size after shrinking
  bool showsAll_ = true;
  Vec2 printed_;
  int revealed_ = INT32_MAX;  // How many glyphs a typewriter has revealed.
};

}  // namespace engine
