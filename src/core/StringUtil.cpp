#include "core/StringUtil.h"

#include <fmt/format.h>

namespace Tolvane {

std::string StringUtil::ToHex(std::string_view data) {
  std::string hex;
  for (unsigned char byte : data) hex += fmt::format("{:02x}", byte);
  return hex;
}

std::string StringUtil::Fill(std::string text, const std::vector<std::string>& list) {
  for (size_t i = 0; i < list.size(); ++i) {
    std::string mark = "{" + std::to_string(i) + "}";
    for (size_t at = 0; (at = text.find(mark, at)) != std::string::npos; at += list[i].size()) {
      text.replace(at, mark.size(), list[i]);
    }
  }
  return text;
}

std::string StringUtil::format(std::string text, const std::vector<std::string>& list) {
  std::vector<std::string> fromOne = {"{0}"};
  fromOne.insert(fromOne.end(), list.begin(), list.end());
  return Fill(std::move(text), fromOne);
}

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Common::Utils {

std::string StringUtil::GetSubStringList(std::string_view text, int length, std::vector<std::string>& list) {
  std::string first(text), rest = first;
  for (bool begun = false; !rest.empty(); begun = true) {
    int units = engine::Text::Length16(rest), cut = units;
    if (units * 2 >= length) {
      auto narrow = std::ranges::count_if(engine::Text::Points(engine::Text::Slice16(rest, 0, length)),
                                          [](char32_t letter) { return letter < 256; });
      cut = std::max(1, (length + static_cast<int>(narrow)) / 2);
    }
    std::string piece = engine::Text::Slice16(rest, 0, cut);
    rest = engine::Text::Slice16(rest, engine::Text::Length16(piece), units);
    if (!begun) first = piece;
    list.push_back(std::move(piece));
  }
  return first;
}

}  // namespace Tolvane::Mirel::View::Common::Utils
