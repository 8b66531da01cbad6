#include "config/TextLanguage.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvDictionaryStatic.h"
#include "core/EnumName.h"

namespace Tolvane {

// A language with texts has one for its own name.
Edition::Language TextLanguage(Edition::Language chosen) {
  using Row = TypeCsvDictionaryStatic;
  constexpr std::string Row::* kColumns[] = {&Row::content_chinese, &Row::content_tw, &Row::content_jp,
                                             &Row::content_kr, &Row::content_en};
  const Row* name = ManagerCsv::GetInstance().GetDictionaryStatic(EnumName(chosen));
  if (!name) return chosen;
  const std::string& own = name->*kColumns[static_cast<size_t>(chosen)];
  if (own.empty()) return Edition::Language::cn;
  return own == name->content_en ? Edition::Language::en : chosen;
}

}  // namespace Tolvane
