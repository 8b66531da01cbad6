/*
 * Reads an SVG text once, noting its default values and the places of its holes, and then fills
 * the holes for any layer. Fill and Fingerprint both merge the layer's values over the defaults
 * and hand them to a Filling, which works out one hole at a time. Fill puts the results between
 * the untouched stretches of text, while Fingerprint adds what the photos depend on to the digest
 * of the text. Neither changes the stencil, so one can serve many layers.
 */
#include "engine/content/pack/pictures/Stencil.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/base/Text.h"
#include "engine/codec/Codec.h"
#include "engine/content/pack/PhotoStudio.h"
#include "engine/content/pack/pictures/Lettering.h"
#include "engine/render/Palette.h"

namespace engine {
namespace {

constexpr std::string_view kDefaults = "<!-- defaults:";
constexpr const char* kOperators = "+-*/";
constexpr float kLargestNumber = 100'000;

std::string Hex(Color color) {
  auto byte = [](float share) { return std::lround(share * 255); };
  return fmt::format("#{:02X}{:02X}{:02X}{:02X}", byte(color.r), byte(color.g), byte(color.b), byte(color.a));
}

// Embeds the picture in the document itself, since the renderer follows no reference to a file.
std::string Address(const Image& image) { return "data:image/png;base64," + Base64(image.Png()); }

float Apply(char operation, float left, float right) {
  switch (operation) {
    case '+':
      return left + right;
    case '-':
      return left - right;
    case '*':
      return left * right;
    default:
      return left / right;
  }
}

}  // namespace

// Works out the holes for one layer.
class Stencil::Filling {
 public:
  // Keeps a reference to the tools, so a Filling must not outlive them.
  Filling(StencilValues values, const Tools& tools) : values_(std::move(values)), tools_(tools) {}

  std::string TextOf(const Hole& hole) const {
    const std::vector<std::string>& words = hole.words;
    // A single word is a formula. With more words, the first one and their number decide the kind
    // of hole.
    if (words.size() == 1) return ColorOrNumber(words[0]);
    if (Calls(hole, "symbol", 4)) {
      const std::string& name = Value(words[1]);
      return name.empty() ? "" : tools_.lettering.Symbol(name, Number(words[2]), {Number(words[3]), Number(words[4])});
    }
    if (Calls(hole, "word", 5)) {
      Vec2 middle(Number(words[3]), Number(words[4]));
      return tools_.lettering.Word(Value(words[1]), Number(words[2]), middle, Number(words[5]));
    }
    if (Calls(hole, "emoji", 1)) return Address(tools_.lettering.Emoji(Value(words[1])));
    if (IsPhoto(hole)) {
      std::optional<float> line;
      // Stays unset when the hole has no third argument or its value is empty. Otherwise it is
      // scaled to pixels like the width and height.
      if (words.size() > 3 && !Value(words[3]).empty()) line = Number(words[3]) * tools_.density;
      return Address(tools_.studio.Take(Value(words[1]), Value(words[2]), {Pixels("w"), Pixels("h"), line}));
    }
    throw std::runtime_error(fmt::format("{{{}}} is no kind of hole", Text::Join(words, " ")));
  }

  // What the hole depends on besides the stencil, the line, the palette and the fonts.
  std::string FingerprintOf(const Hole& hole) const {
    return IsPhoto(hole) ? tools_.studio.Fingerprint(Value(hole.words[1]), Value(hole.words[2])) : "";
  }

 private:
  static bool Calls(const Hole& hole, std::string_view function, size_t arguments) {
    return hole.words.size() == arguments + 1 && hole.words[0] == function;
  }

  static bool IsPhoto(const Hole& hole) { return Calls(hole, "photo", 2) || Calls(hole, "photo", 3); }

  const std::string& Value(std::string_view name) const {
    auto value = values_.find(name);
    if (value == values_.end()) throw std::runtime_error(fmt::format("there is no value \"{}\"", name));
    return value->second;
  }

  // The value of that name, or else the word itself.
  std::string_view Resolved(std::string_view word) const {
    auto value = values_.find(word);
    return value == values_.end() ? word : value->second;
  }

  std::string ColorOrNumber(std::string_view formula) const {
    std::string_view head = formula.substr(0, formula.find_first_of(kOperators)), first = Resolved(head);
    // A first operand that the palette knows makes the hole a colour, even if it would also read
    // as a number.
    if (!Palette::Parse(first) && Text::ToFloat(first)) return fmt::format("{:g}", Number(formula));
    // Puts the value in place of its name and keeps the modifiers: {c+32} with c=gold becomes
    // "gold+32", which the palette parses as a whole.
    std::string paint = std::string(first).append(formula.substr(head.size()));
    if (std::optional<Color> color = Palette::Parse(paint)) return Hex(*color);
    throw std::runtime_error(
        fmt::format("\"{}\" is neither a colour nor a number", Palette::Parse(first) ? paint : first));
  }

  float Number(std::string_view formula) const {
    // Cuts at the last operator and works out everything before it first, so there is no
    // precedence: 2+3*4 gives 20, and {w*0.5-2} with w=100 gives 48. Operators are sought in the
    // formula alone, so a value such as -8 keeps its sign.
    size_t last = formula.find_last_of(kOperators);
    bool single = last == formula.npos;
    std::string_view operand = Resolved(single ? formula : formula.substr(last + 1));
    std::optional<float> number = Text::ToFloat(operand);
    if (!number) throw std::runtime_error(fmt::format("\"{}\" is no number", operand));
    float result = single ? *number : Apply(formula[last], Number(formula.substr(0, last)), *number);
    // Written as a negation so that NaN fails too, as after 0/0. The recursion applies the limit
    // to partial results as well.
    if (!(std::abs(result) <= kLargestNumber)) throw std::runtime_error(fmt::format("{} is out of range", formula));
    return result;
  }

  int Pixels(std::string_view side) const { return static_cast<int>(Number(side)) * tools_.density; }

  StencilValues values_;
  const Tools& tools_;
};

// The digest is taken from the member, as the parameter has been moved from by then. This relies
// on text_ being declared before digest_.
Stencil::Stencil(std::string file, std::string text)
    : file_(std::move(file)), text_(std::move(text)), digest_(Sha1Hex(text_)) {
  constexpr size_t kLongestHole = 200;
  if (size_t begin = text_.find(kDefaults); begin != text_.npos) {
    begin += kDefaults.size();
    try {
      defaults_ = PictureLine::ParseValues(std::string_view(text_).substr(begin, text_.find("-->", begin) - begin));
    } catch (const std::exception& error) {
      Fail(begin, error.what());
    }
  }
  // The search goes on behind the last hole, so holes are in order and do not overlap. Any brace
  // in the text opens one, even in a comment or a style.
  for (size_t open = text_.find('{'); open != text_.npos; open = text_.find('{', holes_.back().end)) {
    size_t close = text_.find('}', open);
    if (close == text_.npos || close - open > kLongestHole) Fail(open, "a brace is not closed");
    holes_.push_back({open, close + 1, Text::Split(std::string_view(text_).substr(open + 1, close - open - 1), " ")});
  }
}

std::string Stencil::Fill(const PictureLayer& layer, const Tools& tools) const {
  Filling filling(ValuesOf(layer), tools);
  std::string svg;
  // The first byte not yet copied. After a hole at the very end it equals the length of the text,
  // which append accepts.
  size_t done = 0;
  for (const Hole& hole : holes_) {
    try {
      svg.append(text_, done, hole.begin - done).append(filling.TextOf(hole));
    } catch (const std::exception& error) {
      Fail(hole.begin, error.what());
    }
    done = hole.end;
  }
  return svg.append(text_, done);
}

std::string Stencil::Fingerprint(const PictureLayer& layer, const Tools& tools) const {
  // Merging the values here makes a name that the stencil does not take fail when the picture is
  // planned, before anything is drawn.
  Filling filling(ValuesOf(layer), tools);
  std::string fingerprint = digest_;
  for (const Hole& hole : holes_) fingerprint += filling.FingerprintOf(hole);
  return fingerprint;
}

StencilValues Stencil::ValuesOf(const PictureLayer& layer) const {
  StencilValues values = defaults_;
  for (const auto& [name, value] : layer.values) {
    if (!values.contains(name)) throw std::runtime_error(fmt::format("{} takes no value \"{}\"", file_, name));
    values[name] = value;
  }
  // Set last, so that the layer's size wins over a default or a value named w or h.
  values["w"] = std::to_string(layer.width);
  values["h"] = std::to_string(layer.height);
  return values;
}

void Stencil::Fail(size_t position, std::string_view fault) const {
  // The line is one more than the line breaks before the position.
  auto line = 1 + std::count(text_.begin(), text_.begin() + position, '\n');
  throw std::runtime_error(fmt::format("{} ({}:{})", fault, file_, line));
}

}  // namespace engine
