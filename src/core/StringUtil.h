// Small helpers for texts.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"

namespace Tolvane {

struct StringUtil {
  static std::string ToHex(std::string_view data);                                    // two lower-case digits a byte
  static std::string Fill(std::string text, const std::vector<std::string>& list);    // "{0}" is the first one
  static std::string format(std::string text, const std::vector<std::string>& list);  // "{1}" is the first one
};

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Common::Utils {

struct StringUtil {
  // "3|5|8", as request arguments list ids.
  template <class List>
  static std::string ListAndSplitTagToString(const List& list, std::string_view tag);

  // Cuts a text into pieces that are at most `length` wide, where Latin letters are one wide and all others two.
  // Returns the first piece.
  static std::string GetSubStringList(std::string_view text, int length, std::vector<std::string>& list);

 private:
  static const std::string& TextOf(const std::string& item) { return item; }
  template <class T>
  static std::string TextOf(const T& item) {
    if constexpr (std::is_arithmetic_v<T>)
      return engine::Text::Of(item);
    else
      return Value(item).Text();
  }
};

template <class List>
std::string StringUtil::ListAndSplitTagToString(const List& list, std::string_view tag) {
  std::string text;
  for (const auto& item : list) text.append(TextOf(item)).append(tag);
  return text.substr(0, text.size() - (text.empty() ? 0 : tag.size()));
}

}  // namespace Tolvane::Mirel::View::Common::Utils
