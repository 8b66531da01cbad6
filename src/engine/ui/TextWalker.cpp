#include "engine/ui/TextWalker.h"

#include "engine/ui/TextLayout.h"

namespace engine {
namespace {

// The character at `at` and its length; broken bytes count as one unknown character each.
char32_t PointAt(std::string_view text, size_t at, size_t& length) {
  auto byte = [&](size_t i) -> uint32_t { return at + i < text.size() ? static_cast<uint8_t>(text[at + i]) : 0; };
  uint32_t first = byte(0);
  length = 1;
  if (first < 0x80) return first;
  size_t following = first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
  if (following == 0 || first >= 0xF5) return 0xFFFD;
  uint32_t point = first & (0x3Fu >> following);
  for (size_t i = 1; i <= following; ++i) {
    if ((byte(i) & 0xC0) != 0x80) return 0xFFFD;
    point = point << 6 | (byte(i) & 0x3F);
  }
  static constexpr uint32_t kLeast[] = {0, 0x80, 0x800, 0x10000};
  if (point < kLeast[following] || point > 0x10FFFF || (point >= 0xD800 && point < 0xE000)) return 0xFFFD;
  length = following + 1;
  return point;
}

int HexDigit(char c) {
  return c >= '0' && c <= '9' ? c - '0' : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10 : -1;
}

uint32_t HexColor(std::string_view digits) {  // six or eight
  uint32_t value = 0;
  for (char c : digits) value = value << 4 | HexDigit(c);
  return digits.size() == 6 ? value << 8 | 0xFF : value;
}

}  // namespace

bool TextWalker::Next() {
  before = end;
  size_t at = end;
  if (markup_) {
    while (size_t length = TextLayout::TagAt(text_, at)) {
      Take(text_.substr(at, length));
      at += length;
    }
  }
  if (at >= text_.size()) {
    start = end = text_.size();
    return false;
  }
  size_t length;
  letter = PointAt(text_, at, length);
  start = at;
  end = at + length;
  return true;
}

void TextWalker::Take(std::string_view tag) {
  auto open = [&](Mark mark) {
    if (open_ == kDepth) {
      ++lost_;
      return false;
    }
    marks_[open_++] = mark;
    return true;
  };
  if (tag == "[b]") {
    bold_ += open(Bolder);
  } else if (tag == "[i]") {
    italic_ += open(Slanted);
  } else if (tag == "[-]") {
    if (lost_ > 0)
      --lost_;
    else if (open_ > 0)
      Close(open_ - 1);
  } else if (tag[1] == '/') {
    Mark ended = tag[2] == 'b' ? Bolder : Slanted;
    for (int i = open_; i-- > 0;) {
      if (marks_[i] == ended) return Close(i);
    }
  } else if (open(Tinted)) {
    colors_[color_++] = HexColor(tag.substr(1, tag.size() - 2));
  }
}

Color TextWalker::Tint() const {
  uint32_t value = colors_[color_ - 1];
  auto part = [&](int shift) { return (value >> shift & 0xFF) / 255.0f; };
  return {part(24), part(16), part(8), part(0)};
}

void TextWalker::Close(int mark) {
  Mark ended = marks_[mark];
  for (int i = mark + 1; i < open_; ++i) marks_[i - 1] = marks_[i];
  --open_;
  if (ended == Bolder)
    --bold_;
  else if (ended == Slanted)
    --italic_;
  else
    --color_;  // only [-] ends a colour, and then it is the latest one
}

bool IsEastAsian(char32_t c) {
  return (c >= 0x2E80 && c < 0xA4D0) || (c >= 0xAC00 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) ||
         (c >= 0xFE30 && c < 0xFE70) || (c >= 0xFF00 && c < 0xFFF0) || (c >= 0x20000 && c < 0x40000);
}

bool MayBreakBetween(char32_t left, char32_t right) {
  constexpr std::u32string_view kNeverFirst =
      U"、。，．・：；？！）］｝〕〉》」』】〟’”…‥ー々,.:;?!)]}%"
      U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
  constexpr std::u32string_view kNeverLast = U"（［｛〔〈《「『【〝‘“([{";
  if (!IsEastAsian(left) && !IsEastAsian(right)) return false;
  return kNeverFirst.find(right) == kNeverFirst.npos && kNeverLast.find(left) == kNeverLast.npos;
}

}  // namespace engine
