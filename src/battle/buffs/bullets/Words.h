// Tables from the words of "motion.xml" to what they mean.
#pragma once

#include <cstddef>
#include <string_view>

namespace Tolvane {

template <class T>
struct Word {
  std::string_view text;
  T meaning;
};

// The meaning of the word that equals `text`; zero for any other text.
template <class T, size_t N>
T MeaningOf(std::string_view text, const Word<T> (&words)[N]) {
  for (const Word<T>& word : words) {
    if (word.text == text) return word.meaning;
  }
  return T();
}

// The meaning of the first word of the table that `text` contains.
template <class T, size_t N>
T FirstMeaningIn(std::string_view text, const Word<T> (&words)[N], T otherwise) {
  for (const Word<T>& word : words) {
    if (text.find(word.text) != std::string_view::npos) return word.meaning;
  }
  return otherwise;
}

}  // namespace Tolvane
