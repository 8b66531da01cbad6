#include "ui/widgets/DynamicTokenReplacer.h"

#include "engine/core/Services.h"

namespace Tolvane {

DynamicTokenReplacer& DynamicTokenReplacer::GetInstance() { return engine::Services::Get<DynamicTokenReplacer>(); }

namespace {

// Letters of any language, digits and "_".
bool IsWord(std::string_view text) {
  return !text.empty() &&
         std::ranges::all_of(text, [](unsigned char c) { return c >= 0x80 || std::isalnum(c) || c == '_'; });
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
