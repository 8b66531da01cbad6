#pragma once

#include <string>
#include <string_view>

#include "engine/math/Math.h"
#include "engine/ui/Font.h"

namespace engine {

enum class FontStyle { Normal, Bold, Italic, BoldItalic };

struct TextStyle {
  Asset<Font> font;  // null for the default font
  FontStyle fontStyle = FontStyle::Normal;
  int fontSize = 20;
  int spacingX = 0, spacingY = 0;  // between glyphs and between lines
  int width = 0, height = 0;       // 0: no limit, also for the lines
  int maxLines = 0;
  bool markup = true;
};

// Measures and breaks texts as labels show them.
//
// Markup is [RRGGBB], [RRGGBBAA], [b] [/b] [i] [/i]; [-] ends the latest colour or style that is still open. Anything
// else in brackets is plain text.
struct TextLayout {
  struct Wrapped {
    std::string text;  // with line breaks
    size_t fitted;     // bytes of the input that are shown; never ends inside a character or tag
    bool all;          // nothing was left out
  };
  static Wrapped Wrap(std::string_view text, const TextStyle& style);
  // Closing marks may begin a line: for callers that hang them behind the line before.
  static Wrapped WrapLoosely(std::string_view text, const TextStyle& style);
  static Vec2 Size(std::string_view text, const TextStyle& style);  // breaks only where the text has line breaks

  static float GlyphWidth(char32_t glyph, char32_t previous, const TextStyle& style);  // with kerning; 0: not printed
  static size_t TagAt(std::string_view text, size_t position);  // length of the tag that starts there, or 0
  static std::string Escape(std::string_view foreign);          // Neutralises markup and line breaks in foreign text.
};

}  // namespace engine
