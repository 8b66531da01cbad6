#pragma once

#include "core/Edition.h"

namespace Tolvane {

// The column of a table's texts in this language.
template <class Row>
std::string Row::* TextColumn(Edition::Language language) {
  constexpr std::string Row::* kColumns[] = {&Row::content_chinese, &Row::content_tw, &Row::content_jp,
                                             &Row::content_kr, &Row::content_en};
  const auto index = static_cast<size_t>(language);
  return kColumns[index < std::size(kColumns) ? index : 0];
}

// The language in which texts are shown to those who have chosen this one. If the tables have none in it, that is
// English, or Chinese where its column is empty.
Edition::Language TextLanguage(Edition::Language chosen);

}  // namespace Tolvane
