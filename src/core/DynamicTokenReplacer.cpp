#include "core/DynamicTokenReplacer.h"

#include "core/RegUtils.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"

namespace Tolvane {

DynamicTokenReplacer& DynamicTokenReplacer::GetInstance() { return engine::Services::Get<DynamicTokenReplacer>(); }

namespace {

bool IsWord(std::string_view text) {
  using Mirel::View::Common::Utils::RegUtils;
  return !text.empty() && std::ranges::all_of(engine::Text::Points(text), RegUtils::IsWordCharacter);
}

}  // namespace

std::string DynamicTokenReplacer::Replace(std::string_view srcWord) const {
  std::string replaced;
  while (true) {
    const size_t begin = srcWord.find("[%");
    const size_t end = begin == srcWord.npos ? begin : srcWord.find('%', begin + 2);
    if (end == srcWord.npos) return replaced.append(srcWord);

    const bool isToken = srcWord.substr(end).starts_with("%]") && IsWord(srcWord.substr(begin + 2, end - begin - 2));
    replaced += srcWord.substr(0, begin);
    replaced += isToken ? ValueOf(std::string(srcWord.substr(begin, end + 2 - begin))) : "[%";
    srcWord.remove_prefix(isToken ? end + 2 : begin + 2);
  }
}

std::string DynamicTokenReplacer::ValueOf(const std::string& token) const {
  if (auto value = tokens_.find(token); value != tokens_.end()) return value->second;
  return token == RoleName ? "#主角名未定义" : "";
}

}  // namespace Tolvane
