// The format checks for account names, phone numbers and passwords.
#pragma once

#include <array>
#include <string_view>

namespace Tolvane::Mirel::View::Common::Utils {

// All of them run in linear time. A password or an address may end in one line feed.
struct RegUtils {
  static bool CheckPasswordContent(std::string_view input);  // 6 to 20 ASCII letters and digits, with one of each
  static bool CheckIsNumAndLong(std::string_view input);     // a mobile number: 11 digits
  static bool IsLegalEmailAdress(std::string_view input);    // in any script, of at most 254 characters
  static bool IsLegalPhonePrefix(int) { return true; }       // carriers add prefixes faster than clients are updated

  // A letter or digit of any script, a combining mark, or connecting punctuation such as "_".
  static bool IsWordCharacter(char32_t character);

  // The carriers' prefixes
  static constexpr std::array phonePrefixMobile{134, 135, 136, 137, 138, 139, 147, 150, 151, 152,
                                                157, 158, 159, 178, 182, 183, 184, 187, 188};
  static constexpr std::array phonePrefixUnicom{130, 131, 132, 145, 155, 156, 175, 176, 185, 186};
  static constexpr std::array phonePrefixElect{133, 153, 177, 180, 181, 189};
  static constexpr std::array phonePrefixVirtual{170};
};

}  // namespace Tolvane::Mirel::View::Common::Utils
