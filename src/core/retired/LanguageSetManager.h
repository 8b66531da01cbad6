// Where the local database keeps the texts of a language.
#pragma once

namespace Tolvane {

enum class LanguageSet { chinese_mainland };

struct LanguageSetManager {
  static constexpr const char* DictTableName = "Dictionary";
  static constexpr const char* DictTablePKName = "ID";
  static constexpr LanguageSet CurrLanguage = LanguageSet::chinese_mainland;
  static constexpr const char* DictLanguageColums[] = {"content_chinese"};  // by LanguageSet

  static constexpr const char* getCurrDictLangColName() { return DictLanguageColums[static_cast<int>(CurrLanguage)]; }
};

}  // namespace Tolvane
