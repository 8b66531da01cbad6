// Puts live values into texts of the language tables.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {

// "Gives #{SPDesc(1001|1|$string_argu1|$string_argu2)} energy" tells the skill's value at the servant's present level.
// What cannot be worked out stays as it stands, with a line in the error log.
struct SqlStringUtil {
  static std::string GetResult(const std::string& inputStr);

  // The functions that texts may name, with what stands between their brackets.
  using Args = std::vector<std::string>;
  static std::string GetStamina(const Args&);
  static std::string GetGold(const Args&);
  static std::string GetDiamond(const Args&);
  static std::string GetLevel(const Args&);
  static std::string SPDesc(const Args& arg);   // servant or weapon, its skill, columns of the base and of the growth
  static std::string SPLevel(const Args& arg);  // servant or weapon, its skill: the level on which that depends
  static std::string WPLevel(const Args& arg);
  static float GetSPDescArgu(int64_t skillId, const std::string& arguname);

  // An older form: "#{$1 of $2}" takes the first and the second of the names.
  static std::string getString(const std::string& orignal, const Args& names);
};

}  // namespace Tolvane
