#include "support/Translation.h"

#include <map>
#include <set>

#include "assets/AssetsManager.h"
#include "config/TextLanguage.h"
#include "config/TypeCsvDictionary.h"
#include "config/TypeCsvDictionaryStatic.h"
#include "config/UtilCsvReader.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct Translations {
  Translations() {
    Read<TypeCsvDictionary>("Dictionary");
    Read<TypeCsvDictionaryStatic>("DictionaryStatic");
  }

  template <class Row>
  void Read(const char* table) {
    const UtilCsvReader reader(AssetsManager::LoadText(fmt::format("Config/ClientExel/{}.csv", table)).value_or(""));
    const auto own = TextColumn<Row>(Edition::language());
    for (const auto& row : reader.getTableAndNew<Row>())
      pairs.emplace(row.content_en, (row.*own).empty() ? row.content_chinese : row.*own);
  }

  std::set<std::pair<std::string, std::string>> pairs;  // of an English text and that of the player's language
};
const auto& Pairs() {
  return engine::Services::Get<std::map<Edition::Language, Translations>>()[Edition::language()].pairs;
}

}  // namespace

bool IsTranslated(std::string_view english, const std::string& text) {
  return Edition::language() != Edition::Language::en && Pairs().contains({std::string(english), text});
}

bool HasTranslation(const std::string& text) {
  const bool hasWords = std::ranges::any_of(text, [](unsigned char letter) { return std::isalpha(letter); });
  if (Edition::language() == Edition::Language::en || !hasWords) return false;
  const auto pair = Pairs().lower_bound({text, ""});
  return pair != Pairs().end() && pair->first == text && !Pairs().contains({text, text});
}

}  // namespace Tolvane
