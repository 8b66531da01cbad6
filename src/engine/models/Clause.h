// One statement of a model, sorted into its sizes, its options and its other words.
#pragma once

#include <array>
#include <initializer_list>

#include "engine/math/Math.h"
#include "engine/models/ModelScript.h"

namespace engine {

// In `ball .8 .7 .8 at 0 1 0 glow gold`, the numbers in front are the sizes, `at` and `glow` are options, and `gold`
// is a plain word.
class Clause {
 public:
  // `allowed` lists the options that this statement may have, parted by blanks. Any other option is refused, and so is
  // one with a wrong count of numbers.
  Clause(Words words, std::initializer_list<std::string_view> allowed);

  const std::vector<float>& Sizes() const { return sizes_; }
  const std::vector<std::string>& PlainWords() const { return plainWords_; }
  void ExpectSizes(size_t least, size_t most) const;  // and that all are above 0
  void ExpectNoPlainWords() const;

  bool Has(std::string_view option) const { return Find(option) != nullptr; }
  std::span<const float> Numbers(std::string_view option) const;  // empty without the option
  float Number(std::string_view option, float otherwise = 0) const;
  Vec2 Pair(std::string_view option, Vec2 otherwise = {}) const;
  Vec3 Vector(std::string_view option, Vec3 otherwise = {}) const;  // one number stands for all three
  std::string Name(std::string_view option, std::string_view otherwise = "") const;
  // The option's first number, which must be whole and within the bounds.
  int Count(std::string_view option, int least, int most) const;

 private:
  struct Option {
    std::string_view word;
    std::vector<float> numbers;
    std::string name;
  };
  const Option* Find(std::string_view option) const;

  std::vector<float> sizes_;
  std::vector<Option> options_;
  std::vector<std::string> plainWords_;
};

}  // namespace engine
