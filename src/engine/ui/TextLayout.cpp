#include "engine/ui/TextLayout.h"

#include "engine/ui/TextPen.h"
#include "engine/ui/TextWalker.h"

namespace engine {
namespace {

constexpr float kGrace = 0.01f;                 // of a unit, for sums of many widths
constexpr std::string_view kJoiner = "\u2060";  // takes no room and breaks no line

bool IsBlank(char32_t letter) {
  return letter == ' ' || letter == '\t' || letter == '\n' || letter == '\r' || letter == 0x3000;
}

bool OnlyBlanksFollow(TextWalker walker) {
  while (walker.Next()) {
    if (!IsBlank(walker.letter)) return false;
  }
  return true;
}

}  // namespace

float TextPen::Try(char32_t character, bool bold) {
  letter_ = Glyphs::Instance().Find(style_.font, character);
  start_ = end_ = width_;
  if (letter_.advance == 0) return end_;
  if (begun_) start_ += Glyphs::Instance().Kerning(last_, letter_) * style_.fontSize + style_.spacingX;
  end_ = start_ + letter_.advance * style_.fontSize;
  if (bold || bold_) end_ += BoldExtra(style_.fontSize);
  return end_;
}

void TextPen::Keep() {
  if (letter_.advance == 0) return;
  width_ = end_;
  last_ = letter_;
  begun_ = true;
}

TextLayout::Wrapped TextLayout::Wrap(std::string_view text, const TextStyle& style) {
  bool cutWord;
  return WrapText(text, style, cutWord);
}

TextLayout::Wrapped WrapText(std::string_view text, const TextStyle& style, bool& cutWord) {
  cutWord = false;
  std::string out;
  out.reserve(text.size() + 8);
  int lineHeight = std::max(1, style.fontSize + style.spacingY);
  int most = style.maxLines > 0 ? style.maxLines : INT32_MAX;
  if (style.height > 0) most = std::min(most, std::max(1, (style.height + style.spacingY) / lineHeight));

  struct Break {  // where the present line may end
    TextWalker next;
    size_t out;
    bool blank;  // a blank stands there, which the line break replaces
  };
  TextWalker walker(text, style.markup);
  Break chance{walker, 0, false};
  bool canBreak = false;
  TextPen pen(style);
  int lines = 1;
  char32_t previous = 0;
  auto stopAt = [&](const TextWalker& rest, size_t keep) {
    out.resize(keep);
    return TextLayout::Wrapped{std::move(out), rest.end, false};
  };

  for (TextWalker here = walker; walker.Next(); here = walker) {
    if (walker.letter == '\n') {
      if (lines == most) {
        if (OnlyBlanksFollow(here)) return {std::move(out), text.size(), true};
        return stopAt(here, out.size());
      }
      out.append(text, walker.before, walker.end - walker.before);
      ++lines;
      previous = 0;
      pen.Restart();
      canBreak = false;
      continue;
    }
    if (pen.Begun() && !IsBlank(walker.letter) && (IsEastAsian(walker.letter) || IsEastAsian(previous))) {
      chance = {here, out.size(), false};
      canBreak = true;
    }

    float width = pen.Try(walker.letter, walker.Bold());
    if (style.width > 0 && width > style.width + kGrace && !IsBlank(walker.letter)) {
      if (!pen.Begun()) return stopAt(here, out.size());  // not even one letter fits
      if (!canBreak) {
        cutWord = true;
        chance = {here, out.size(), false};
      }
      if (lines == most) return stopAt(chance.next, chance.out);
      out.resize(chance.out - chance.blank);
      out += '\n';
      ++lines;
      previous = 0;
      walker = chance.next;
      pen.Restart();
      canBreak = false;
      continue;
    }
    pen.Keep();
    out.append(text, walker.before, walker.end - walker.before);
    previous = walker.letter;
    if (walker.letter != ' ') continue;
    chance = {walker, out.size(), true};
    canBreak = true;
  }
  out.append(text, std::min(walker.before, text.size()));  // marks behind the last letter
  return {std::move(out), text.size(), true};
}

Vec2 TextLayout::Size(std::string_view text, const TextStyle& style) {
  TextWalker walker(text, style.markup);
  TextPen pen(style);
  float widest = 0;
  int lines = 0;
  while (walker.Next()) {
    lines = std::max(lines, 1);
    if (walker.letter == '\n') {
      ++lines;
      pen.Restart();
      continue;
    }
    widest = std::max(widest, pen.Try(walker.letter, walker.Bold()));
    pen.Keep();
  }
  return {widest, std::max(0, lines * (style.fontSize + style.spacingY) - style.spacingY)};
}

float TextLayout::GlyphWidth(char32_t glyph, char32_t previous, const TextStyle& style) {
  TextPen pen(style);
  float before = 0;
  if (previous) {
    before = pen.Try(previous, false);
    pen.Keep();
  }
  return pen.Try(glyph, false) - before;
}

size_t TextLayout::TagAt(std::string_view text, size_t position) {
  if (position >= text.size() || text[position] != '[') return 0;
  std::string_view tag = text.substr(position, 10);
  for (std::string_view known : {"[-]", "[b]", "[i]", "[/b]", "[/i]"}) {
    if (tag.starts_with(known)) return known.size();
  }
  size_t digits = tag.find_first_not_of("0123456789abcdefABCDEF", 1);
  return (digits == 7 || digits == 9) && tag[digits] == ']' ? digits + 1 : 0;
}

// A tag may also be made of a text and what stands around it: "[" + "FF0000" + "]". So every bracket gets a joiner
// behind it, and so does the place in front of a text that could be the inside of a tag.
std::string TextLayout::Escape(std::string_view foreign) {
  std::string safe;
  size_t inside = std::min(foreign.find_first_not_of("0123456789abcdefABCDEF-/i"), foreign.size());
  if (inside == foreign.size() || foreign[inside] == ']') safe = kJoiner;
  for (char c : foreign) {
    safe += c == '\n' ? ' ' : c;
    if (c == '[') safe += kJoiner;
  }
  return safe;
}

}  // namespace engine
