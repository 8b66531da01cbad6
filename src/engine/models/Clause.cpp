/*
 * Sorts the words of a statement into sizes, options and plain words in one pass from left to
 * right, then answers questions about them by option name. The constructor checks each option
 * against a table of value counts and the caller's lists, so the getters can index what they find.
 * Getters return a default for an option that is absent, and the narrower ones refuse values that
 * do not suit the question.
 */
#include "engine/models/Clause.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// What follows an option. The first five have the values of their counts.
enum class Takes { Nothing, One, Two, Three, Four, OneOrThree, TwoOrThree, Name };

struct OptionRule {
  std::string_view word;
  Takes takes;
};

constexpr OptionRule kOptions[] = {
    // placing
    {"at", Takes::Three},
    {"turn", Takes::Three},
    {"scale", Takes::OneOrThree},
    {"mirror", Takes::Nothing},
    {"row", Takes::Four},
    {"around", Takes::One},
    {"scatter", Takes::Three},
    {"arc", Takes::Two},
    // painting
    {"vary", Takes::One},
    {"flat", Takes::Nothing},
    {"glow", Takes::Nothing},
    {"bare", Takes::Nothing},
    {"fine", Takes::Nothing},
    {"soft", Takes::Nothing},
    {"light", Takes::Nothing},
    // single shapes
    {"sides", Takes::One},
    {"dome", Takes::Nothing},
    {"face", Takes::Nothing},
    {"round", Takes::One},
    {"top", Takes::One},
    {"rough", Takes::One},
    {"hole", Takes::One},
    {"core", Takes::One},
    {"on", Takes::Two},
    {"tilt", Takes::One},
    {"bend", Takes::One},
    {"half", Takes::Nothing},
    {"from", Takes::TwoOrThree},
    {"via", Takes::Three},
    {"to", Takes::TwoOrThree},
    {"facing", Takes::Three},
    {"cone", Takes::Nothing},
    {"rod", Takes::Nothing},
    {"flare", Takes::One},
    // objects
    {"hidden", Takes::Nothing},
    {"of", Takes::Name},
    {"named", Takes::Name},
    {"layer", Takes::Name},
};

bool Fits(Takes takes, size_t count) {
  if (takes == Takes::OneOrThree) return count == 1 || count == 3;
  if (takes == Takes::TwoOrThree) return count == 2 || count == 3;
  // The cast works because Nothing to Four have the values 0 to 4. Name fails here: the
  // constructor asks about it only when no word is left to be the name.
  return takes != Takes::Name && count == static_cast<size_t>(takes);
}

// Compares whole words, so that "on" is not found inside "cone".
bool Lists(std::string_view list, std::string_view word) {
  while (!list.empty()) {
    std::string_view first = list.substr(0, list.find(' '));
    if (first == word) return true;
    // The last word has no blank after it: with "at" left, size + 1 is 3 but only 2 letters can
    // go.
    list.remove_prefix(std::min(first.size() + 1, list.size()));
  }
  return false;
}

// Moves `words` on past the numbers, up to the first word that is not one; it may take none.
std::vector<float> TakeNumbers(Words& words) {
  std::vector<float> numbers;
  for (std::optional<float> number; !words.empty() && (number = ReadNumber(words[0])); words = words.subspan(1)) {
    numbers.push_back(*number);
  }
  return numbers;
}

// Needs at least one word. The reference is to the string behind the span, so it outlasts the step
// forward.
const std::string& TakeWord(Words& words) {
  const std::string& word = words[0];
  words = words.subspan(1);
  return word;
}

}  // namespace

// TakeNumbers shortens the parameter itself, so the body starts at the first word that is not a
// number.
Clause::Clause(Words words, std::initializer_list<std::string_view> allowed) : sizes_(TakeNumbers(words)) {
  while (!words.empty()) {
    const std::string& word = TakeWord(words);
    auto rule = std::ranges::find(kOptions, word, &OptionRule::word);
    if (rule == std::end(kOptions)) {
      plainWords_.push_back(word);
      continue;
    }
    bool isAllowed = std::ranges::any_of(allowed, [&](std::string_view list) { return Lists(list, word); });
    // An option given twice is refused as well, so Find never has to choose between two.
    if (!isAllowed || Has(word)) Refuse("\"{}\" has no place here", word);
    if (rule->takes == Takes::Name && !words.empty()) {
      // The next word is the name whatever it says: in "named at", "at" is no option. The option's
      // own word is kept as a view into the constant table, not into the statement.
      options_.push_back({rule->word, {}, TakeWord(words)});
      continue;
    }
    options_.push_back({rule->word, TakeNumbers(words), ""});
    if (!Fits(rule->takes, options_.back().numbers.size())) Refuse("\"{}\" has too few or too many values", word);
  }
}

void Clause::ExpectSizes(size_t least, size_t most) const {
  if (sizes_.size() < least || sizes_.size() > most) Refuse("too few or too many sizes");
  if (std::ranges::any_of(sizes_, [](float size) { return size <= 0; })) Refuse("a size must be above 0");
}

void Clause::ExpectNoPlainWords() const {
  if (!plainWords_.empty()) Refuse("unknown word \"{}\"", plainWords_[0]);
}

const Clause::Option* Clause::Find(std::string_view option) const {
  auto found = std::ranges::find(options_, option, &Option::word);
  return found == options_.end() ? nullptr : &*found;
}

std::span<const float> Clause::Numbers(std::string_view option) const {
  const Option* found = Find(option);
  return found ? std::span<const float>(found->numbers) : std::span<const float>();
}

float Clause::Number(std::string_view option, float otherwise) const {
  auto numbers = Numbers(option);
  return numbers.empty() ? otherwise : numbers[0];
}

Vec2 Clause::Pair(std::string_view option, Vec2 otherwise) const {
  auto numbers = Numbers(option);
  if (numbers.empty()) return otherwise;
  // An option that takes two or three numbers may pass the constructor with three, so the count is
  // checked again for this caller.
  if (numbers.size() != 2) Refuse("\"{}\" takes two numbers here", option);
  return {numbers[0], numbers[1]};
}

Vec3 Clause::Vector(std::string_view option, Vec3 otherwise) const {
  auto numbers = Numbers(option);
  if (numbers.empty()) return otherwise;
  if (numbers.size() == 1) return Vec3(numbers[0]);
  if (numbers.size() != 3) Refuse("\"{}\" takes three numbers here", option);
  return {numbers[0], numbers[1], numbers[2]};
}

std::string Clause::Name(std::string_view option, std::string_view otherwise) const {
  const Option* found = Find(option);
  return found ? found->name : std::string(otherwise);
}

int Clause::Count(std::string_view option, int least, int most) const {
  float count = Number(option);
  // An absent option counts as 0, which is refused if `least` is above that. The bounds are
  // compared as floats before the cast, so a huge number cannot overflow the int; 2.5 fails
  // because its floor is 2.
  if (count != std::floor(count) || count < float(least) || count > float(most)) {
    Refuse("\"{}\" takes a whole number from {} to {}", option, least, most);
  }
  return static_cast<int>(count);
}

}  // namespace engine
