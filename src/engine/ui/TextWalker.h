// Iterates over the characters of a text and applies its markup. Internal to the toolkit.
#pragma once

#include <cstdint>
#include <string_view>

#include "engine/math/Math.h"

namespace engine {

// A plain value: a copy goes on from the same place.
class TextWalker {
 public:
  TextWalker(std::string_view text, bool markup) : text_(text), markup_(markup) {}

  bool Next();  // Advances to the next character; returns false at the end.

  char32_t letter = 0;
  size_t before = 0;  // where the letter before ended; tags may stand between
  size_t start = 0, end = 0;
  bool Bold() const { return bold_ > 0; }
  bool Italic() const { return italic_ > 0; }
  bool Colored() const { return color_ > 0; }
  Color Tint() const;  // the markup's

 private:
  enum Mark : uint8_t { Tinted, Bolder, Slanted };
  static constexpr int kDepth = 16;  // more marks than that stay without effect

  void Take(std::string_view tag);
  void Close(int mark);

  std::string_view text_;
  bool markup_;
  uint8_t open_ = 0, color_ = 0, bold_ = 0, italic_ = 0;
  int lost_ = 0;
  Mark marks_[kDepth];
  uint32_t colors_[kDepth];  // RRGGBBAA
};

bool IsEastAsian(char32_t letter);
// Lines break beside East Asian letters, but never before a closing mark or a small letter, nor after an opening mark.
bool MayBreakBetween(char32_t left, char32_t right);

}  // namespace engine
