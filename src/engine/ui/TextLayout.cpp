#include "engine/ui/TextLayout.h"

#include <optional>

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

namespace {

// Copies a text line by line, as far as its style has room for it.
class LineBreaker {
 public:
  LineBreaker(std::string_view text, const TextStyle& style, bool isLoose = false)
      : text_(text), style_(style), walker_(text, style.markup), pen_(style), fitted_(text.size()), isLoose_(isLoose) {
    out_.reserve(text.size() + 8);
    const int lineHeight = std::max(1, style.fontSize + style.spacingY);
    if (style.maxLines > 0) mostLines_ = style.maxLines;
    if (style.height > 0) mostLines_ = std::min(mostLines_, std::max(1, (style.height + style.spacingY) / lineHeight));
  }

  TextLayout::Wrapped Run() {
    for (TextWalker here = walker_; walker_.Next(); here = walker_) {
      const bool goesOn = walker_.letter == '\n' ? TakeLineBreak(here) : TakeLetter(here);
      if (!goesOn) return {std::move(out_), fitted_, isWhole_};
    }
    out_.append(text_, std::min(walker_.before, text_.size()));  // tags behind the last letter
    return {std::move(out_), fitted_, isWhole_};
  }
  bool HasCutWord() const { return hasCutWord_; }

 private:
  struct Break {  // where the current line may end
    TextWalker next;
    size_t out;
    bool atBlank;  // the line break replaces a blank
  };

  // These return false when there is no room for the rest. `here` stands in front of the letter.
  bool TakeLineBreak(const TextWalker& here) {
    if (lines_ == mostLines_) {
      if (!OnlyBlanksFollow(here)) StopAt(here, out_.size());
      return false;
    }
    Copy();
    BeginLine();
    return true;
  }

  bool TakeLetter(const TextWalker& here) {
    const char32_t letter = walker_.letter;
    if (pen_.Begun() && !IsBlank(letter) && MayBreakBefore(letter)) lastBreak_ = Break{here, out_.size(), false};
    const float width = pen_.Try(letter, walker_.Bold());
    if (style_.width > 0 && width > style_.width + kGrace && !IsBlank(letter)) return WrapBefore(here);
    pen_.Keep();
    Copy();
    previous_ = letter;
    if (letter == ' ') lastBreak_ = Break{walker_, out_.size(), true};
    return true;
  }

  bool MayBreakBefore(char32_t letter) const {
    return isLoose_ ? IsEastAsian(letter) || IsEastAsian(previous_) : MayBreakBetween(previous_, letter);
  }

  bool WrapBefore(const TextWalker& here) {
    if (!pen_.Begun()) return StopAt(here, out_.size());  // not even one letter fits
    hasCutWord_ |= !lastBreak_;
    const Break end = lastBreak_.value_or(Break{here, out_.size(), false});
    if (lines_ == mostLines_) return StopAt(end.next, end.out);
    out_.resize(end.out - end.atBlank);
    out_ += '\n';
    walker_ = end.next;
    BeginLine();
    return true;
  }

  bool StopAt(const TextWalker& rest, size_t keep) {
    out_.resize(keep);
    fitted_ = rest.end;
    isWhole_ = false;
    return false;
  }

  void Copy() { out_.append(text_, walker_.before, walker_.end - walker_.before); }  // the letter and its tags

  void BeginLine() {
    ++lines_;
    previous_ = 0;
    pen_.Restart();
    lastBreak_.reset();
  }

  std::string_view text_;
  const TextStyle& style_;
  TextWalker walker_;
  TextPen pen_;
  std::string out_;
  size_t fitted_;
  const bool isLoose_;
  bool isWhole_ = true, hasCutWord_ = false;
  int lines_ = 1, mostLines_ = INT32_MAX;
  char32_t previous_ = 0;  // letter of the line
  std::optional<Break> lastBreak_;
};

}  // namespace

TextLayout::Wrapped WrapText(std::string_view text, const TextStyle& style, bool& cutWord) {
  LineBreaker breaker(text, style);
  TextLayout::Wrapped wrapped = breaker.Run();
  cutWord = breaker.HasCutWord();
  return wrapped;
}

TextLayout::Wrapped TextLayout::WrapLoosely(std::string_view text, const TextStyle& style) {
  return LineBreaker(text, style, true).Run();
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
