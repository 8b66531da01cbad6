#include "engine/render/Palette.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>

namespace engine {
namespace {

constexpr uint32_t kInk = 0x1B1533;    // what colours are shaded towards, in place of black
constexpr uint32_t kLight = 0xFFFBF0;  // and lightened towards

struct NamedColor {
  std::string_view name;
  uint32_t rgb;
};
constexpr NamedColor kColors[] = {
#define PALETTE_COLOR(name, constant, rgb) {#name, rgb},
#include "engine/render/Palette.inc"
#undef PALETTE_COLOR
};

constexpr const char* kModifiers = "+-/";

Color FromRgb(uint32_t rgb) { return {(rgb >> 16) / 255.0f, (rgb >> 8 & 0xFF) / 255.0f, (rgb & 0xFF) / 255.0f, 1}; }

std::optional<uint32_t> WholeNumber(std::string_view digits, int base) {
  uint32_t number = 0;
  const char* end = digits.data() + digits.size();
  auto read = std::from_chars(digits.data(), end, number, base);
  return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

std::optional<uint32_t> BaseColor(std::string_view word) {
  auto named = std::ranges::find(kColors, word, &NamedColor::name);
  if (named != std::end(kColors)) return named->rgb;
  if (word.starts_with('#')) word.remove_prefix(1);
  return word.size() == 6 ? WholeNumber(word, 16) : std::nullopt;
}

Color Modified(Color color, char modifier, float share) {
  if (modifier == '/') return {color.r, color.g, color.b, share};
  Color goal = FromRgb(modifier == '+' ? kLight : kInk);
  auto mix = [share](float from, float to) { return from + (to - from) * share; };
  return {mix(color.r, goal.r), mix(color.g, goal.g), mix(color.b, goal.b), color.a};
}

}  // namespace

std::optional<Color> Palette::Parse(std::string_view text) {
  size_t at = text.find_first_of(kModifiers);
  std::optional<uint32_t> base = BaseColor(text.substr(0, at));
  if (!base) return std::nullopt;
  Color color = FromRgb(*base);
  while (at != text.npos) {
    size_t next = text.find_first_of(kModifiers, at + 1);
    std::optional<uint32_t> percent = WholeNumber(text.substr(0, next).substr(at + 1), 10);
    if (!percent || *percent > 100) return std::nullopt;
    color = Modified(color, text[at], *percent / 100.0f);
    at = next;
  }
  return color;
}

std::string Palette::Fingerprint() {
  std::string all = fmt::format("{:06X}", kLight);
  for (const NamedColor& color : kColors) all += fmt::format(" {}={:06X}", color.name, color.rgb);
  return all;
}

}  // namespace engine
