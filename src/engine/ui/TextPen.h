// Advances over glyphs for both measuring and drawing, so that the two agree. Internal to the toolkit.
#pragma once

#include "engine/ui/Glyphs.h"
#include "engine/ui/TextLayout.h"

namespace engine {

// The extra width of a bold glyph.
inline float BoldExtra(int fontSize) { return fontSize / 24.0f; }

// The glyphs of one line: Try one, then Keep it or begin a new line with it.
class TextPen {
 public:
  explicit TextPen(const TextStyle& style)
      : style_(style), bold_(style.fontStyle == FontStyle::Bold || style.fontStyle == FontStyle::BoldItalic) {}

  float Try(char32_t character, bool bold);  // Returns the line's width with this glyph.
  void Keep();
  void Restart() {
    width_ = 0;
    begun_ = false;
  }

  const Letter& Latest() const { return letter_; }
  float Start() const { return start_; }  // of the last glyph
  float Width() const { return width_; }
  bool Begun() const { return begun_; }  // True once the line has a glyph.

 private:
  const TextStyle& style_;
  const bool bold_;
  Letter letter_, last_;
  float width_ = 0, start_ = 0, end_ = 0;
  bool begun_ = false;
};

// As TextLayout::Wrap. `cutWord`: a word was too long for a line.
TextLayout::Wrapped WrapText(std::string_view text, const TextStyle& style, bool& cutWord);

}  // namespace engine
