/*
 * Turns the attribute texts of an XML element into numbers, flags, vectors and speeds. Each
 * numeric or boolean parser wraps its text in an `Attribute`, whose `Refuse` throws a FormatError
 * naming element, attribute and value. The parsers build on each other: a vector is an array of
 * three, and a plain speed is read as a float.
 */
#include "battle/buffs/bullets/BaseTPL.h"

#include <pugixml.hpp>

#include "battle/buffs/bullets/BulletSysProperties.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace Tolvane {
namespace {

namespace Text = engine::Text;

constexpr std::string_view kSystem = "SYS", kRandom = "RANDOM", kProduct = "MULTY", kDistance = "DISTANCE";

// One attribute while it is being read.
struct Attribute {
  // Keeps a reference to the element and a view of its text, so it must not outlive either. An
  // absent attribute gives an empty text, the same as a blank one.
  Attribute(const pugi::xml_node& element, const char* name)
      : element(element), name(name), text(element.attribute(name).value()) {}

  bool IsBlank() const { return Text::Trim(text).empty(); }
  [[noreturn]] void Refuse() const { throw BaseTPL::FormatError(element, name); }

  template <class T>
  T Needed(const std::optional<T>& value) const {
    if (!value) Refuse();
    return *value;
  }
  float Number(std::string_view part) const { return Needed(Text::ToFloat(part)); }

  // The two terms of a function, which stand between `opening` characters and one closing delimiter.
  std::vector<std::string> Terms(size_t opening) const {
    // Without this test a text that ends right after the opening would make the length below wrap
    // around. The last character is dropped whatever it is: with `opening` 6, "MULTY(DISTANCE,
    // 0.5)" leaves "DISTANCE, 0.5".
    if (text.size() <= opening) Refuse();
    std::vector<std::string> terms = Text::Split(text.substr(opening, text.size() - opening - 1), ",");
    if (terms.size() != 2) Refuse();
    return terms;
  }

  const pugi::xml_node& element;
  const char* name;
  std::string_view text;
};

}  // namespace

float MetaValue::Evaluate(float distance) const {
  float product = factor;
  // With factor 0.5 and one distance term, a distance of 8 gives 4. Without distance terms the
  // factor comes back unchanged.
  for (int i = 0; i < distanceTerms; ++i) product *= distance;
  return product;
}

BaseTPL::FormatError::FormatError(const pugi::xml_node& element, const char* attribute)
    : std::runtime_error(
          fmt::format("<{}> cannot have {}=\"{}\"", element.name(), attribute, element.attribute(attribute).value())) {}

std::string BaseTPL::ParseText(const pugi::xml_node& element, const char* name) {
  return element.attribute(name).value();
}

int BaseTPL::ParseInt(const pugi::xml_node& element, const char* name) {
  const Attribute attribute(element, name);
  if (attribute.text.starts_with(kSystem)) return BulletSysProperties::kAskedFor;
  return attribute.IsBlank() ? 0 : attribute.Needed(Text::ToInt(attribute.text));
}

float BaseTPL::ParseFloat(const pugi::xml_node& element, const char* name) {
  const Attribute attribute(element, name);
  if (attribute.text.starts_with(kRandom)) {
    // Two characters follow the word because this form has two opening parentheses but one
    // closing: "RANDOM((1, 2)" loses 8 characters in front and 1 behind, which leaves "1, 2".
    const auto bounds = attribute.Terms(kRandom.size() + 2);
    const float from = attribute.Number(bounds[0]), to = attribute.Number(bounds[1]);
    return engine::Random::Shared().Float(from, to);
  }
  if (attribute.text.starts_with(kSystem)) return BulletSysProperties::kAskedFor;
  return attribute.IsBlank() ? 0 : attribute.Number(attribute.text);
}

bool BaseTPL::ParseBool(const pugi::xml_node& element, const char* name) {
  const Attribute attribute(element, name);
  const std::string word = Text::Lower(Text::Trim(attribute.text));
  // Case and outer blanks do not matter, but other words are refused, "1" and "yes" among them.
  if (!word.empty() && word != "true" && word != "false") attribute.Refuse();
  return word == "true";
}

Vec3 BaseTPL::ParseVector(const pugi::xml_node& element, const char* name) {
  const Attribute attribute(element, name);
  // Blank has to be caught here, since `ParseArray` refuses it.
  if (attribute.IsBlank()) return {};
  const std::vector<float> numbers = ParseArray(element, name);
  if (numbers.size() != 3) attribute.Refuse();
  return {numbers[0], numbers[1], numbers[2]};
}

std::vector<float> BaseTPL::ParseArray(const pugi::xml_node& element, const char* name) {
  const Attribute attribute(element, name);
  if (attribute.IsBlank()) attribute.Refuse();
  std::vector<float> numbers;
  for (const std::string& part : Text::Split(attribute.text, ",")) numbers.push_back(attribute.Number(part));
  return numbers;
}

MetaValue BaseTPL::ParseMetaValue(const pugi::xml_node& element, const char* name) {
  const Attribute attribute(element, name);
  // Going through `ParseFloat` lets a plain speed also be a "RANDOM" or "SYS" text.
  if (!attribute.text.starts_with(kProduct)) return {.factor = ParseFloat(element, name)};
  // Starts at 1 so that distance terms alone leave the factor neutral: "MULTY(DISTANCE, DISTANCE)"
  // becomes factor 1 with two terms, the distance squared.
  MetaValue product{.factor = 1};
  for (const std::string& term : attribute.Terms(kProduct.size() + 1)) {
    if (Text::Trim(term) == kDistance)
      ++product.distanceTerms;
    else
      product.factor *= attribute.Number(term);
  }
  return product;
}

}  // namespace Tolvane
