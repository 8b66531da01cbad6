#include "config/TextLanguage.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvDictionaryStatic.h"
#include "core/EnumName.h"

namespace Tolvane {

// A language with texts has one for its own name.
Edition::Language TextLanguage(Edition::Language chosen) {
  const TypeCsvDictionaryStatic* name = ManagerCsv::GetInstance().GetDictionaryStatic(EnumName(chosen));
  if (!name) return chosen;
  const std::string& own = name->*TextColumn<TypeCsvDictionaryStatic>(chosen);
  if (own.empty()) return Edition::Language::cn;
  return own == name->content_en ? Edition::Language::en : chosen;
}

}  // namespace Tolvane
