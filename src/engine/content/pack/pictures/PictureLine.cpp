/*
 * Turns the text that describes a picture into layers with sizes, offsets and values, and turns a
 * name with braces into the names and lines of a series. A line is cut into words first, then at
 * each lone "+", and every stretch between becomes one layer. The settings "at" and "border" leave
 * a layer's values on the way, so what remains is meant for its stencil. Faults are thrown without
 * a place, which the caller has to add.
 */
#include "engine/content/pack/pictures/PictureLine.h"

#include <fmt/core.h>

#include <algorithm>
#include <span>
#include <stdexcept>

#include "engine/base/Text.h"

namespace engine {
namespace {

constexpr size_t kMostLayers = 32;
constexpr size_t kLongestSeries = 1000;

// Cuts at blanks, except between single quotes.
std::vector<std::string> Words(std::string_view text) {
  // Starts with one empty word so that back() is valid. Runs of blanks leave empty words behind,
  // which are erased at the end.
  std::vector<std::string> words(1);
  bool quoted = false;
  // Quotes are dropped wherever they stand, so text='Level up' becomes the single word "text=Level
  // up". The cast keeps UTF-8 bytes above 127 from being negative and counting as blanks.
  for (char c : text) {
    if (c == '\'')
      quoted = !quoted;
    else if (quoted || static_cast<unsigned char>(c) > ' ')
      words.back() += c;
    else
      words.emplace_back();
  }
  if (quoted) throw std::runtime_error("a quote is not closed");
  std::erase(words, "");
  return words;
}

StencilValues ReadValues(std::span<const std::string> words) {
  StencilValues values;
  for (const std::string& word : words) {
    size_t equals = word.find('=');
    if (equals == word.npos || equals == 0) throw std::runtime_error(fmt::format("\"{}\" is no name=value", word));
    // The first "=" cuts, so a value may hold more of them or be empty. A name given twice keeps
    // its last value.
    values[word.substr(0, equals)] = word.substr(equals + 1);
  }
  return values;
}

// Whole numbers from `least` to the largest size; empty when any part is not one.
std::vector<int> Numbers(std::string_view text, std::string_view separator, int least) {
  std::vector<int> numbers;
  for (const std::string& part : Text::Split(text, separator)) {
    std::optional<int> number = Text::ToInt(part);
    if (!number || *number < least || *number > PictureLine::kLargest) return {};
    numbers.push_back(*number);
  }
  return numbers;
}

PictureLayer ReadLayer(std::span<const std::string> words) {
  if (words.size() < 2) throw std::runtime_error("a layer begins with a stencil and a size");
  std::vector<int> size = Numbers(words[1], "x", 1);
  if (size.empty() || size.size() > 2) {
    throw std::runtime_error(
        fmt::format("\"{}\" is no size like 64 or 64x60, from 1 to {}", words[1], PictureLine::kLargest));
  }
  // A single number is both front and back, so "64" gives 64x64.
  PictureLayer layer{words[0], size.front(), size.back(), 0, 0, ReadValues(words.subspan(2))};
  // Taken out of the values, because a stencil refuses names that are not among its defaults.
  if (auto at = layer.values.extract("at")) {
    std::vector<int> place = Numbers(at.mapped(), ",", -PictureLine::kLargest);
    if (place.size() != 2) throw std::runtime_error("at takes two numbers, like at=12,-8");
    layer.x = place[0];
    layer.y = place[1];
  }
  return layer;
}

std::array<int, 4> ReadBorder(std::string_view text, const PictureLayer& first) {
  std::vector<int> sides = Numbers(text, ",", 0);
  if (sides.empty() || 4 % sides.size() != 0) throw std::runtime_error("border takes one, two or four numbers");
  std::array<int, 4> border;
  // Repeats a short list: "4,8" gives left 4, bottom 8, right 4, top 8. Three numbers fail the
  // test above, since 4 % 3 is 1.
  for (size_t i = 0; i < border.size(); ++i) border[i] = sides[i % sides.size()];
  if (border[0] + border[2] > first.width || border[1] + border[3] > first.height)
    throw std::runtime_error("the border is larger than the picture");
  return border;
}

void CheckSeriesLength(int64_t length) {
  if (length < 1 || length > int64_t{kLongestSeries})
    throw std::runtime_error(fmt::format("a series has 1 to {} members", kLongestSeries));
}

// The members of "0..9" or "gold,rose". Numbers are padded with zeros to the length of the first.
std::vector<std::string> Members(std::string_view braced) {
  size_t dots = braced.find("..");
  if (dots == braced.npos) return Text::Split(braced, ",");
  std::optional<int> first = Text::ToInt(braced.substr(0, dots)), last = Text::ToInt(braced.substr(dots + 2));
  if (!first || !last) throw std::runtime_error(fmt::format("{{{}}} is no range like {{0..9}}", braced));
  // Checked before the loop, so that a huge range fills no memory. The sum is in 64 bits because
  // two ints can lie further apart than an int holds. A backward range like 9..0 gives -8 and is
  // refused.
  CheckSeriesLength(int64_t{*last} - *first + 1);
  std::vector<std::string> members;
  // The position of the dots is the length of the first number: "001..003" pads to three digits,
  // while "8..11" gives 8, 9, 10, 11.
  for (int64_t number = *first; number <= *last; ++number) members.push_back(fmt::format("{:0{}}", number, dots));
  return members;
}

// Replaces the leftmost pair of braces and calls itself for the rest, so the last pair changes
// fastest: "a_{0..1}_{x,y}" gives a_0_x, a_0_y, a_1_x, a_1_y.
void Expand(const NamedLine& series, int pair, std::vector<NamedLine>& all) {
  size_t open = series.name.find('{'), close = series.name.find('}', open);
  if (open == std::string::npos) {
    all.push_back(series);
    // Counts the whole result so far, which also bounds the product of several pairs.
    return CheckSeriesLength(std::ssize(all));
  }
  if (close == std::string::npos) throw std::runtime_error("a brace is not closed");
  if (pair > 9) throw std::runtime_error("a name has at most nine pairs of braces");
  for (const std::string& member : Members(std::string_view(series.name).substr(open + 1, close - open - 1))) {
    Expand({series.name.substr(0, open) + member + series.name.substr(close + 1),
            Text::Replace(series.line, fmt::format("${}", pair), member)},
           pair + 1, all);
  }
}

}  // namespace

PictureLine PictureLine::Parse(std::string_view text) {
  const std::vector<std::string> words = Words(text);
  PictureLine line;
  for (auto begin = words.begin();;) {
    auto end = std::find(begin, words.end(), "+");
    line.layers.push_back(ReadLayer({begin, end}));
    // Any layer may carry the border, and the last one given wins. It is measured against the
    // first layer, which sets the picture's size.
    if (auto border = line.layers.back().values.extract("border"))
      line.border = ReadBorder(border.mapped(), line.layers.front());
    if (line.layers.size() > kMostLayers) throw std::runtime_error(fmt::format("more than {} layers", kMostLayers));
    if (end == words.end()) return line;
    begin = end + 1;
  }
}

StencilValues PictureLine::ParseValues(std::string_view text) { return ReadValues(Words(text)); }

std::vector<NamedLine> ExpandSeries(const NamedLine& series) {
  std::vector<NamedLine> all;
  Expand(series, 1, all);
  return all;
}

}  // namespace engine
