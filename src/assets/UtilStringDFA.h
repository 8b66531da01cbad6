// Finds forbidden words in what players write for others to read.
#pragma once

#include <string>
#include <string_view>

namespace Tolvane {

// Upper and lower case differ. A word is found across line breaks and, except in Korean, across blanks.
class UtilStringDFA : public engine::Component {
 public:
  static void Init();  // the word list is there a frame later; until then no word is forbidden

  static bool IsHasFuck(std::string_view sData);
  // Puts `sReapce` in place of each character of a word, and of what stands between its letters.
  static std::string RepaceFuck(const std::string& sData, std::string_view sReapce);

  static void AddFuck(std::string_view sData);  // more words, one a line

  void Awake() override;
  void Start() override;
};

}  // namespace Tolvane
