#include "core/RegUtils.h"

#include <locale.h>
#include <wctype.h>

#include "engine/base/Text.h"

namespace Tolvane::Mirel::View::Common::Utils {
namespace {

constexpr size_t kShortestPassword = 6;
constexpr size_t kLongestPassword = 20;
constexpr size_t kPhoneDigits = 11;
constexpr size_t kLongestAddress = 254;  // characters
constexpr size_t kLongestCharacter = 4;  // bytes
constexpr std::u32string_view kConnectors = U"_\u203F\u2040\u2054\uFE33\uFE34\uFE4D\uFE4E\uFE4F\uFF3F";

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

std::string_view WithoutFinalLineFeed(std::string_view text) {
  return text.ends_with('\n') ? text.substr(0, text.size() - 1) : text;
}

// One or more words, with a single separator between each two.
bool IsJoinedWords(std::u32string_view text, std::u32string_view separators) {
  bool inWord = false;
  for (char32_t character : text) {
    const bool isSeparator = separators.find(character) != separators.npos;
    if (isSeparator ? !inWord : !RegUtils::IsWordCharacter(character)) return false;
    inWord = !isSeparator;
  }
  return inWord;
}

}  // namespace

bool RegUtils::CheckPasswordContent(std::string_view input) {
  input = WithoutFinalLineFeed(input);
  if (input.size() < kShortestPassword || input.size() > kLongestPassword) return false;
  const auto digits = std::ranges::count_if(input, IsDigit);
  const auto letters = std::ranges::count_if(input, IsLetter);
  return digits > 0 && letters > 0 && digits + letters == std::ssize(input);
}

bool RegUtils::CheckIsNumAndLong(std::string_view input) {
  return input.size() == kPhoneDigits && std::ranges::all_of(input, IsDigit);
}

bool RegUtils::IsLegalEmailAdress(std::string_view input) {
  input = WithoutFinalLineFeed(input);
  if (input.size() > kLongestAddress * kLongestCharacter) return false;
  const std::u32string address = engine::Text::Points(input);
  const size_t at = address.find('@');
  if (address.size() > kLongestAddress || at == address.npos) return false;
  const std::u32string host = address.substr(at + 1);
  return IsJoinedWords(address.substr(0, at), U"-+.") && IsJoinedWords(host, U"-.") && host.find('.') != host.npos;
}

bool RegUtils::IsWordCharacter(char32_t character) {
  if (kConnectors.find(character) != kConnectors.npos) return true;
  if (character < 0x80) return IsDigit(static_cast<char>(character)) || IsLetter(static_cast<char>(character));
  // The C library's Unicode tables, whatever locale the player runs in. Without them every script is let through.
  static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  return !unicode || iswalnum_l(character, unicode) || iswctype_l(character, wctype_l("combining", unicode), unicode);
}

}  // namespace Tolvane::Mirel::View::Common::Utils
